// The greatest race's hall of fame: the four heroes of each month, and the battles of each entrant, which can be
// watched again.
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

// Shows an entrant's battles of `month`; if `month` is empty, those of the present race. If he has none, a hint says
// so.
void showRecords(int64_t kid, const Value& month, const Life& owner);

// Lists battles, a row each. `titleNode` names the label for a battle's title; the opponent is written in `vs_info`, if
// the layout has it, and `btn` plays the battle.
void listCombats(TableView& list, const Value& log, const char* layout, Size row, const char* titleNode);

}  // namespace race
