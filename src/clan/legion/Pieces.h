// The parts of which the clan's screens are built.
#pragma once
#include "core/Http.h"
#include "core/TextUtil.h"
#include "engine/Button.h"
#include "engine/TableView.h"
#include "legion/LegionModel.h"
#include "ui/BaseView.h"

namespace legion {

inline constexpr char kClanTitle[] = "legion/res/juntuan.png", kClubTitle[] = "legion/res/jtjlb_08.png";

inline const TextStyle kPlaceholderStyle{.size = 24, .color = {140, 140, 130}};

std::string levelText(int64_t level);
bool isPlayer(int64_t kid);
Color rowColor(const Value& row);  // for a row of a ranking; the player's own row has another colour
void goHome(TextId news);          // back to the city, when the player no longer belongs to the clan

class Piece : public BaseView {
 public:
  explicit Piece(const std::string& layout, const std::string& module = "legion")
      : BaseView(module + "/ui/" + layout) {}

 protected:
  // Sets a label's text and shrinks it to the width `room`, if that is given.
  Label& write(std::string_view label, const std::string& words, float room = 0);
  void showExperience(const LegionEntity& legion);  // fills the nodes `level`, `bar` and `bar_num`
  void showGround(bool isOwn);                      // the background of a list's row, in the node `bg_cell`

  // Fills the table `list` with rows of the type Cell.
  template <class Cell, class... Arguments>
  TableView& showRows(Size size, std::function<size_t()> count, std::function<void(Cell&, int index)> fill,
                      std::function<void(int index)> tap, Arguments... arguments) {
    auto& list = InjectView<TableView>("list");
    list.show({.count = [count] { return int(count()); },
               .size = size,
               .make = [=] { return create<Cell>(arguments...); },
               .fill = [fill](Node& row, int index) { fill(viewOf<Cell>(row), index); },
               .tap = tap});
    return list;
  }
};

// A full screen under the clan's header.
class Screen : public Piece {
 protected:
  Screen(const std::string& layout, const char* titleUrl, bool showLine, const std::string& module = "legion");
  virtual void close() { dismiss(); }
};

// A clan's level, members and notice. For the player's own clan, the leaders can edit the notice here.
class IntroduceCell : public Piece {
 public:
  explicit IntroduceCell(bool isModify = false);
  void render(const LegionEntity& legion);

 private:
  bool isEditable() const { return isModify_ && clan().commander.canModify(); }
  const bool isModify_;
};

// One page of the ranking of clans, with the introduction of the selected clan beside it.
class LegionRankList : public Piece {
 public:
  enum Mode { IS_OPERATE, IS_WATCH };  // IS_OPERATE for a player who looks for a clan, IS_WATCH for a clan's member
  explicit LegionRankList(Mode mode);
  void fetch(const Value& params);

 private:
  void refresh() override;
  void update();  // after another page has come
  void select(int index);
  void turn(bool canTurn, int by);

  int selectIdx_ = 0;
  TableView& rankList = InjectView<TableView>("list");
  IntroduceCell& intro = addViewTo<IntroduceCell>(InjectView("intro"));
};

}  // namespace legion
