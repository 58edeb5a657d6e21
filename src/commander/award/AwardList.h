// A grid of awards. The middles of its first row lie one cell below the grid's position, and the other rows follow.
//
//   Own<Node> prizes = create<AwardList>(AwardList::Params{.award = row["award"], .len = 4});
#pragma once
#include <vector>

#include "award/AwardView.h"

namespace award {

class AwardList : public BaseView {
 public:
  enum Align { Left = 1, Centre, Right };
  struct Params {
    Value award;
    bool hasName = true;
    int len = 3;          // awards in a row
    Align type = Centre;  // where the awards stand if there are fewer than `len`
    Size cellSize{240, 180};
    float itemScale = 1;
    bool isPub = false;  // marks each award with the word "TAVERN"
  };
  explicit AwardList(const Params& params);

  void update(const Value& award);  // shows other awards, with the same Params
  const std::vector<AwardView*>& getList() const { return list_; }
  float getHeight() const;

 private:
  Params params_;
  std::vector<AwardView*> list_;
};

}  // namespace award
