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

AmountDialog::AmountDialog(std::string_view layout, Size size, const PropsEntity& item, Cap cap, Confirm confirm)
    : BaseDialog(layout), cap_(cap), confirm_(std::move(confirm)) {
  addView<DialogStyle5>({.size = size});
  isCanceledOnTouchOutside = true;
  Label& name = InjectView<Label>("name");
  name.setText(item.name());
  name.setColor(item.getTextColor());
  InjectView<Label>("haveNum").setText(std::to_string(item.num()));
  for (const auto& [button, by] : kSteps) OnClick(button, [this, by = by] { step(by); });
  OnClick("cancelBtn", [this] { dismiss(); });
}

void AmountDialog::step(int64_t by) {
  if (by > 0 && amount_ >= cap_.amount) return hint(text(cap_.hint));
  amount_ = std::max<int64_t>(1, std::min(amount_ + by, cap_.amount));
  showAmount();
}

void AmountDialog::confirm() {
  confirm_(amount_);
  dismiss();
}

// --- Using

PropUseDialog::PropUseDialog(const PropsEntity& item, Confirm use)
    : AmountDialog("view/storage/PropUseDialog", {700, 340}, item, capOf(item), std::move(use)) {
  OnClick("sureBtn", [this] { confirm(); });
  showAmount();
}

AmountDialog::Cap PropUseDialog::capOf(const PropsEntity& item) {
  const int64_t limit = item.maxUseLimit();
  return limit > 0 && item.num > limit ? Cap{limit, kMostAtOnce} : Cap{item.num, kUsesAll};
}

void PropUseDialog::showAmount() { InjectView<Label>("useNum").setText(std::to_string(amount_)); }

// --- Selling

PropSaleDialog::PropSaleDialog(const PropsEntity& item, Confirm sell)
    : AmountDialog("view/storage/PropSaleDialog", {700, 400}, item, {item.num, kSellsAll}, std::move(sell)),
      name_(item.name()),
      price_(item.price()) {
  OnClick("sureBtn", [this] { askAgain(); });
  showAmount();
}

void PropSaleDialog::showAmount() {
  InjectView<Label>("sellNum").setText(std::to_string(amount_));
  InjectView<Label>("priceNum").setText(std::to_string(amount_ * price_));
}

void PropSaleDialog::askAgain() {
  const auto answered = [this, shown = Ref<>(node())](int button) {
    if (shown && button == 1) confirm();
  };
  alert().show({.title = text(kSellTitle),
                .content = text(kSellQuestion) + name_ + "x" + std::to_string(amount_),
                .size = {450, 250},
                .flags = {{text(kCancel)}, {text(kSell), AlertButton::Red}},
                .btnClickFunc = answered});
}

}  // namespace storage
