// What the clan's screens are made of.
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
Color rowColor(const Value& row);  // of a ranking, in which the player's own stands out
void goHome(TextId news);          // out of a clan that is his no more

class Piece : public BaseView {
 public:
  explicit Piece(const std::string& layout, const std::string& module = "legion")
      : BaseView(module + "/ui/" + layout) {}

 protected:
  // Words that are wider than their room shrink.
  Label& write(std::string_view label, const std::string& words, float room = 0);
  void showExperience(const LegionEntity& legion);  // on `level`, `bar` and `bar_num`
  void showGround(bool isOwn);                      // of a row, on `bg_cell`

  // Lists rows of a kind on the table `list`.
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

// Level, members and notice of a clan. On the player's own, the notice can be edited by those who may.
class IntroduceCell : public Piece {
 public:
  explicit IntroduceCell(bool isModify = false);
  void render(const LegionEntity& legion);

 private:
  bool isEditable() const { return isModify_ && clan().commander.canModify(); }
  const bool isModify_;
};

// The page of clans that the model holds, beside the introduction of the selected one.
class LegionRankList : public Piece {
 public:
  enum Mode { IS_OPERATE, IS_WATCH };  // for one who looks for a clan; for one who has his own
  explicit LegionRankList(Mode mode);
  void fetch(const Value& params);

 private:
  void refresh() override;
  void update();  // to another page
  void select(int index);
  void turn(bool canTurn, int by);

  int selectIdx_ = 0;
  TableView& rankList = InjectView<TableView>("list");
  IntroduceCell& intro = addViewTo<IntroduceCell>(InjectView("intro"));
};

}  // namespace legion
