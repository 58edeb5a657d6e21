// The player picks up to four passengers as material for another one, and sees beforehand how strong that one becomes.
#pragma once
#include "passenger/Pieces.h"
#include "ui/BaseDialog.h"

namespace passenger {

class UpgradeDialog : public BaseDialog {
 public:
  UpgradeDialog(int64_t pupilUid, std::function<void()> onUpgraded);

 private:
  void refresh() override;
  void showProspect(const PassengerEntity& pupil);
  bool isPicked(int64_t uniqueId) const;
  int64_t gain() const;  // the XP that the picked ones are worth

  void toggle(const PassengerPtr& material);
  void pickForHim();
  void upgrade();

  const int64_t pupilUid_;
  const std::function<void()> onUpgraded_;
  std::vector<int64_t> picked_;

  std::vector<PassengerCell*> slots_;
  PassengerGrid& material_;
  PassengerCard& card = addViewTo<PassengerCard>(InjectView("card"));
  BonusRows& bonus = addViewTo<BonusRows>(InjectView("bonus"));
};

}  // namespace passenger
