// A list of any length. It makes only as many rows as are visible. A row that scrolls out is filled anew for one that
// scrolls in:
//   list.show({.count = [&] { return mails.size(); },
//              .size = {435, 103},
//              .make = [&] { return makeMailRow(); },
//              .fill = [&](Node& row, int index) { ... },
//              .tap = [&](int index) { read(mails[index]); }});
//
// A row leaves the stage before it is filled anew and comes back after, so its view hears onExit and onEnter.
#pragma once
#include <functional>
#include <map>
#include <vector>

#include "engine/ScrollView.h"

class TableView : public ScrollView {
 public:
  struct Rows {
    std::function<int()> count;
    Size size;                                       // of each row ...
    std::function<Size(int index)> sizeOf;           // ... unless they differ
    std::function<Own<Node>()> make;                 // a new row, as yet without an index
    std::function<void(Node& row, int index)> fill;  // makes a row show the item of that index
    std::function<void(int index)> tap;              // on the row itself, not on a button in it
  };

  explicit TableView(Size size = {}, Way way = Upright);  // rows follow each other down or to the right
  void show(Rows rows);                                   // shows these rows, from the first one on

  // Asks for the count, sizes and contents of all rows again. The table stays where it is scrolled to, and a running
  // scroll goes on.
  void reload();
  void reload(int index);
  Node* row(int index) const;  // nothing while it isn't seen

 protected:
  void placeContent() override;

 private:
  struct Cell;
  void fillView();
  void putAllAway();
  void putAway(int index);
  void putUp(int index);
  void nextFrame(void (TableView::*change)());

  Rows rows_;
  std::vector<float> edges_{0};  // where each row begins, and where the last one ends
  std::map<int, Cell*> cells_;   // the rows on the stage, by index
  std::vector<Own<Node>> spare_;
  bool busy_ = false;  // rows are coming and going
};
