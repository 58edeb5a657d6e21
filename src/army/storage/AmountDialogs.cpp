/*
 * Lets the player pick an amount between 1 and a cap, then hands it to the caller's callback. The
 * base class does the stepping and clamping, and gets the limit and the display from the derived
 * dialogs through cap() and showAmount(). Using confirms at once, while selling asks once more.
 */
#include "storage/AmountDialogs.h"

#include <algorithm>

#include "ui/Alert.h"
#include "ui/DialogStyle.h"

namespace storage {

namespace {
constexpr TextId kUsesAll = 80012_text, kMostAtOnce = 80013_text, kSellsAll = 32006_text;
constexpr TextId kSellQuestion = 32001_text, kSellTitle = 32002_text, kCancel = 32003_text, kSell = 32004_text;
constexpr std::pair<const char*, int> kSteps[] = {
    {"minus10Btn", -10}, {"minusBtn", -1}, {"addBtn", 1}, {"add10Btn", 10}};
}  // namespace

AmountDialog::AmountDialog(std::string_view layout, Size size, std::shared_ptr<PropsEntity> item, Confirm confirm)
    : BaseDialog(layout), item_(std::move(item)), confirm_(std::move(confirm)) {
  addView<DialogStyle5>({.size = size});
  isCanceledOnTouchOutside = true;
  Label& name = InjectView<Label>("name");
  name.setText(item_->name());
  name.setColor(item_->getTextColor());
  for (const auto& [button, by] : kSteps) OnClick(button, [this, by = by] { step(by); });
  OnClose("cancelBtn", {}, kUsualTap);
}

void AmountDialog::refresh() {
  if (item_->num <= 0) return dismiss();
  InjectView<Label>("haveNum").setText(std::to_string(item_->num()));
  // The cap may have shrunk since the last choice: 10 chosen with 4 left becomes 4.
  amount_ = std::min(amount_, cap().amount);
  showAmount();
}

void AmountDialog::step(int64_t by) {
  // Only a step up from the cap itself gives the hint. With a cap of 15, a step of 10 from 11
  // stops at 15 without one, and a step of -10 from 5 stops at 1.
  if (by > 0 && amount_ >= cap().amount) return hint(text(cap().hint));
  amount_ = std::max<int64_t>(1, std::min(amount_ + by, cap().amount));
  showAmount();
}

void AmountDialog::confirm() {
  confirm_(amount_);
  dismiss();
}

// --- Using

PropUseDialog::PropUseDialog(std::shared_ptr<PropsEntity> item, Confirm use)
    : AmountDialog("view/storage/PropUseDialog", {700, 340}, std::move(item), std::move(use)) {
  OnClick("sureBtn", [this] { confirm(); });
  // This can't move to the base constructor, where cap() and showAmount() are still pure virtual.
  refresh();
}

AmountDialog::Cap PropUseDialog::cap() const {
  const int64_t limit = item_->maxUseLimit();
  // With a limit of 50, 80 items give a cap of 50, and 30 items a cap of 30. With a limit of 0 the
  // cap is the whole count.
  return limit > 0 && item_->num > limit ? Cap{limit, kMostAtOnce} : Cap{item_->num, kUsesAll};
}

void PropUseDialog::showAmount() { InjectView<Label>("useNum").setText(std::to_string(amount_)); }

// --- Selling

PropSaleDialog::PropSaleDialog(std::shared_ptr<PropsEntity> item, Confirm sell)
    : AmountDialog("view/storage/PropSaleDialog", {700, 400}, std::move(item), std::move(sell)) {
  OnClick("sureBtn", [this] { askAgain(); });
  refresh();
}

AmountDialog::Cap PropSaleDialog::cap() const { return {item_->num, kSellsAll}; }

void PropSaleDialog::showAmount() {
  InjectView<Label>("sellNum").setText(std::to_string(amount_));
  InjectView<Label>("priceNum").setText(std::to_string(amount_ * item_->price()));
}

void PropSaleDialog::askAgain() {
  // The answer may come when this dialog is gone, so `shown` is tested before `this` is used.
  // Button 1 stands for the sale, the second of the flags.
  const auto answered = [this, shown = Ref<>(node())](int button) {
    if (shown && button == 1) confirm();
  };
  alert().show({.title = text(kSellTitle),
                .content = text(kSellQuestion) + item_->name() + " x" + std::to_string(amount_),
                .size = {450, 250},
                .flags = {{text(kCancel)}, {text(kSell)}},
                .isLastRed = true,
                .btnClickFunc = answered});
}

}  // namespace storage
