// The race's past: the four heroes of each month, and anybody's battles to watch again.
#pragma once
#include "engine/TableView.h"
#include "ui/BaseDialog.h"

namespace race {

inline constexpr char kTitleUrl[] = "greatest_race/res/greatest_race_title.png";
inline constexpr int kRules = 28;

class HeroView : public BaseView {
 public:
  explicit HeroView(const Value& history);

 private:
  void updateView(const Value& history);
  void turn(int64_t dir);

  int64_t month_ = 0;
};

class UserCombatDialog : public BaseDialog {
 public:
  UserCombatDialog(const Value& user, const Value& log);
};

// His battles of that month; without one, of the present race. A hint when there are none.
void showRecords(int64_t kid, const Value& month, const Life& owner);

// Rows of that layout: each shows a record's title in the node so named, its rival in `vs_info` if there is room for
// him, and plays its battle at `btn`.
void listCombats(TableView& list, const Value& log, const char* layout, Size row, const char* titleNode);

}  // namespace race
