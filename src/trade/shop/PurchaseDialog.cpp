/*
 * Lets the player settle on a number of pieces and hands it to the callback. The box may hold
 * unfinished text, while `num_` holds the number last taken over. The step buttons and confirm()
 * therefore begin with readBox(), which carries the text into `num_`, and setNum() carries `num_`
 * back into the box and the total.
 */
#include "shop/PurchaseDialog.h"

#include "core/TextUtil.h"
#include "player/UserInfoModel.h"
#include "storage/StorageModel.h"
#include "ui/DialogStyle.h"

namespace shop {
namespace {
constexpr TextId kChooseSome = 31010_text, kNoMore = 31011_text, kTypeANumber = 120501_text;

// Experience cards are counted by the commander, other items by the storage.
int64_t ownedOf(int64_t itemId) {
  return itemId == Shop::kExpCardItem ? player::commander().expCard()
                                      : model<storage::StorageModel>().getPropNumByID(itemId);
}

// Empty text passes too, so callers must handle it before converting: std::stoll throws on it.
bool isNumber(const std::string& typed) { return typed.find_first_not_of("0123456789") == std::string::npos; }
}  // namespace

PurchaseDialog::PurchaseDialog(const ShopPropEntity& goods, std::function<void(int64_t)> callback)
    : BaseDialog("view/shop/PurchaseDialog"),
      itemId_(goods.shop_id()),
      price_(goods.number),
      most_(goods.row["max_buy_limit"].whole()),
      callback_(std::move(callback)) {
  addView<DialogStyle5>({.size = {700, 400}});
  InjectView("title").setPosition({300, 368});  // below the edge, since this frame has no title plate
  const storage::PropsEntity item(itemId_);
  InjectView<Label>("name").setText(item.name());
  InjectView<Label>("name").setColor(item.getTextColor());
  InjectView<Sprite>("priceIcon").setPicture(goods.priceIcon());
  accountTxt.setVisible(true);
  accountTxt.onChange = [this] { showTotal(); };
  accountTxt.onEnd = [this] { endEditing(); };
  setNum(1);
  refresh();

  for (const auto& [button, by] : {std::pair{"minus10Btn", -10}, {"minusBtn", -1}, {"addBtn", 1}, {"add10Btn", 10}})
    OnClick(button, [this, by = by] { step(by); });
  OnClose("cancelBtn", {}, kUsualTap);
  OnClick("sureBtn", [this] { confirm(); });
}

void PurchaseDialog::refresh() { InjectView<Label>("possessNum").setText(std::to_string(ownedOf(itemId_))); }

void PurchaseDialog::setNum(int64_t num) {
  num_ = num;
  accountTxt.propose(std::to_string(num));
  showTotal();
}

// While the player types, the total is what he would pay if he stopped there.
void PurchaseDialog::showTotal() {
  const std::string& typed = accountTxt.text();
  if (!isNumber(typed)) return;
  // At a price of 20 and a limit of 50, typing 80 shows 1000, and an empty box shows 20. Only the
  // display is limited here; `num_` stays.
  const int64_t num = typed.empty() ? 1 : std::min<int64_t>(std::stoll(typed), most_);
  InjectView<Label>("totalPrice").setText(std::to_string(num * price_));
}

bool PurchaseDialog::readBox() {
  const std::string& typed = accountTxt.text();
  if (!isNumber(typed)) {
    hint(text(kTypeANumber));
    return false;
  }
  if (!typed.empty()) num_ = std::stoll(typed);  // the box holds four digits at most
  return true;
}

void PurchaseDialog::endEditing() {
  if (accountTxt.text().empty()) return setNum(1);
  // With a limit of 50, 80 becomes 50. A typed 0 stays, and confirm() turns it down.
  if (readBox()) setNum(std::min(num_, most_));
}

void PurchaseDialog::step(int64_t by) {
  if (!readBox()) return;
  if (by > 0 && num_ >= most_) return hint(text(kNoMore));
  // With a limit of 50, 45 and +10 give 50, and 5 and -10 give 1.
  setNum(std::max<int64_t>(std::min(num_ + by, most_), 1));
}

void PurchaseDialog::confirm() {
  if (!readBox()) return;
  if (num_ == 0) return hint(text(kChooseSome));
  // The callback belongs to the dialog, so it runs before the dialog is dismissed.
  callback_(num_);
  dismiss();
}

}  // namespace shop
