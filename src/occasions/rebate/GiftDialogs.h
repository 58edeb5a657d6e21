// The gifts that one recharge earns: any first one, and a single one of a certain size. Each has one button, which
// leads to the store until the gift is earned and then claims it.
#pragma once
#include "ui/BaseDialog.h"

namespace rebate {

class GiftDialog : public BaseDialog {
 protected:
  // `earned` is the field of the event's record that tells so.
  GiftDialog(std::string_view layout, const char* name, const char* earned);
  void act();

  const char* const name_;
  const Value record_;
  const bool isEarned_;
};

class FirstPayDialog : public GiftDialog {
 public:
  FirstPayDialog();

 private:
  void showGift(const Value& awards);
};

class SingleRechargeDialog : public GiftDialog {
 public:
  SingleRechargeDialog();
};

}  // namespace rebate
