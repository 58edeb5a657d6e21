// A raid: the player repeats a won checkpoint once, five or ten times without watching a fight. The awards of the runs
// appear row by row, and a stamp ends the list.
#pragma once
#include <array>

#include "award/ItemIcon.h"
#include "campaign/CampaignEntities.h"
#include "engine/Button.h"
#include "engine/TableView.h"
#include "ui/BaseDialog.h"

namespace campaign {

// A row with the awards of one run, or with those that any run may bring: four of them at most.
class AutoFightItem : public BaseView {
 public:
  static constexpr int kSlots = 4;
  AutoFightItem();

  void setData(const std::string& title, const Value& gains);
  float runThisAnimation();  // returns the seconds that it takes
  float lastAt() const;      // x of the last icon's middle, from the row's left edge

 private:
  std::array<award::ItemIcon*, kSlots> icons_;
  int maxItem_ = 1;
};

class AutoFightDialog : public BaseDialog {
 public:
  explicit AutoFightDialog(const CampaignCheckpointEntity& checkpoint);
  void onEnter() override;

 private:
  void refresh() override;
  void showPreview();
  int64_t attemptsLeft() const;  // no limit where attempts aren't counted
  void choose(int runs, const Node& row);
  void raid();
  void runAutoFight(int runs, const Value& list);
  void fill(Node& row, int index);
  void revealNext();
  void finish();
  void after(float seconds, std::function<void()> step);

  const CampaignCheckpointEntity checkpoint_;
  int clickTimes_ = 1;  // how many runs the player has chosen
  int tableMax_ = 0;    // how many runs the last raid had
  int revealed_ = 0;
  Value awardList_;

  std::array<Node*, 3> choices_{&InjectView("choice1"), &InjectView("choice2"), &InjectView("choice3")};
  Node& preview = InjectView("preview");
  Label& attemptsTxt = InjectView<Label>("attemptsTxt");
  Label& possibleTxt = InjectView<Label>("possibleTxt");
  Node& selectSign = InjectView("selectSign");
  Button& autoFightBtn = InjectView<Button>("autoFightBtn");
  TableView& fightTableView = InjectView<TableView>("fightTableView");
  Ref<> stamp_;
};

}  // namespace campaign
