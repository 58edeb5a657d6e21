/*
 * Keeps the chosen number in `params_.num`. The four buttons go through step(), which holds it
 * within the limits, to setNum(), which writes the number and the total; confirm() hands the
 * number to the caller.
 */
#include "ui/ExchangeDialog.h"

#include <algorithm>

#include "core/TextUtil.h"
#include "ui/DialogStyle.h"

namespace {
constexpr TextId kChooseSome = 8030_text, kNoMore = 8031_text;
}

ExchangeDialog::ExchangeDialog(const Params& params, std::function<void(int64_t)> onConfirm)
    : BaseDialog("view/shop/PurchaseDialog"), params_(params), onConfirm_(std::move(onConfirm)) {
  addView<DialogStyle3>({.size = {600, 400}, .onClose = [this] { dismiss(); }});
  InjectView<Label>("name").setText(params.goodsName);
  InjectView<Label>("possessNum").setText(std::to_string(params.goodsNum));
  InjectView("des").setVisible(false);  // the words "Click to enter manually": this dialog only has buttons
  exchangeNum.setVisible(true);
  // Shows the starting number as it was given, without holding it to `min` and `max`.
  setNum(params.num);

  OnClick("minus10Btn", [this] { step(-10); });
  OnClick("minusBtn", [this] { step(-1); });
  OnClick("addBtn", [this] { step(1); });
  OnClick("add10Btn", [this] { step(10); });
  const TapOptions closing{.audioType = SoundType::BTN_CLOSE};
  OnClose("cancelBtn", {}, closing);
  OnClick(
      "sureBtn", [this] { confirm(); }, closing);
}

void ExchangeDialog::setNum(int64_t num) {
  params_.num = num;
  exchangeNum.setText(std::to_string(num));
  totalPrice.setText(std::to_string(num * params_.price));
}

// With a `max` of 25, +10 leads from 1 to 11, 21 and 25, and a further tap brings the hint. At
// `min`, a tap on minus changes nothing and says nothing.
void ExchangeDialog::step(int64_t by) {
  if (by > 0 && params_.num >= params_.max) return hint(text(kNoMore));
  setNum(by > 0 ? std::min(params_.num + by, params_.max) : std::max(params_.num + by, params_.min));
}

void ExchangeDialog::confirm() {
  // Can happen when `min` or the starting number is 0.
  if (params_.num <= 0) return hint(text(kChooseSome));
  onConfirm_(params_.num);
  // Comes last, since the members belong to a view that is removed here.
  dismiss();
}
