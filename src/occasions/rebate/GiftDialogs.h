// The two gifts for recharging: one for the first recharge of any amount, one for a single recharge of a certain size.
// In each dialog, one and the same button leads to the store until the gift is earned, and then claims it.
#pragma once
#include "rules/RewardStatus.h"
#include "ui/BaseDialog.h"

namespace rebate {

class GiftDialog : public BaseDialog {
 protected:
  // `earned` names the field of the event's record that holds the gift's status.
  GiftDialog(std::string_view layout, const char* name, const char* earned);
  void onEnter() override { refresh(); }
  void refresh() final;  // closes the dialog if the gift has been claimed meanwhile
  virtual void showButton(bool isEarned) = 0;
  void act();

  Value record() const;

 private:
  RewardStatus status() const { return RewardStatus(record()[earned_].whole()); }

  const char *const name_, *const earned_;
  bool isEarned_ = false;
};

class FirstPayDialog : public GiftDialog {
 public:
  FirstPayDialog();

 private:
  void showButton(bool isEarned) override;
  void showGift(const Value& awards);
};

class SingleRechargeDialog : public GiftDialog {
 public:
  SingleRechargeDialog();

 private:
  void showButton(bool isEarned) override;
};

}  // namespace rebate
