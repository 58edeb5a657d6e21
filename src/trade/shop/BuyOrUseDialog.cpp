/*
 * Lets the player use or buy one piece of the item that stands first in the award. Both buttons
 * send a request, and its answer calls refresh(), which reads price, stock and energy from the
 * models again; nothing is counted here. The answers are tied to life(), since they touch the
 * dialog.
 */
#include "shop/BuyOrUseDialog.h"

#include "award/AwardList.h"
#include "core/TextUtil.h"
#include "player/UserInfoModel.h"
#include "shop/PropShopModel.h"
#include "shop/ShopService.h"
#include "storage/StorageModel.h"
#include "storage/StorageService.h"
#include "ui/DialogStyle.h"

namespace shop {

namespace {
constexpr TextId kBought = 8029_text;
}  // namespace
using namespace award;

BuyOrUseDialog::BuyOrUseDialog(const Value& award) : BaseDialog("view/common/BuyOrUseDialog"), itemId_(award[0]["id"]) {
  addView<DialogStyle1>(
      {.size = {695, 485}, .titleUrl = "Resources/common/title/goumaitili.png", .onClose = [this] { dismiss(); }});
  auto& list = addViewTo<AwardList>(InjectView("Image_5"), AwardList::Params{.award = award});
  list.node().setPosition({80, 300});
  // The first entry's name label shows the item's description instead. An empty list has no such
  // label.
  if (!list.getList().empty()) list.getList()[0]->name.setText(storage::PropsEntity(itemId_).desc());
  OnClick("useBtn", [this] { use(); });
  OnClick("buyBtn", [this] { buy(); });
  InjectView("forSale").setVisible(model<PropShopModel>().getShopPropsOfItem(itemId_));
  refresh();
}

void BuyOrUseDialog::refresh() {
  const int64_t limit = model<player::UserInfoModel>().getEnergyLimitByVipLevel();
  InjectView("topTxt").setVisible(player::commander().energy < limit);  // this line says that energy is lacking
  // The price is read again each time, since a purchase may have raised it in the model.
  if (const auto* goods = model<PropShopModel>().getShopPropsOfItem(itemId_)) {
    costNum.setText(std::to_string(goods->number));
    buyBtn.setPrice(goods->number);
  }
  remainNum.setText(std::to_string(model<storage::StorageModel>().getPropNumByID(itemId_)));
}

void BuyOrUseDialog::use() {
  storage::StorageService::use(itemId_, 1, {life(), [this](const Value&) { refresh(); }});
}

void BuyOrUseDialog::buy() {
  const auto thank = [this](const Value& reply) {
    // `consume` may be absent; then there is no hint, but the numbers are still renewed.
    if (reply["consume"].exists()) hint(text(kBought) + " " + reply["consume"]["num"].text());
    refresh();
  };
  ShopService::buyProp(model<PropShopModel>().getShopPropsOfItem(itemId_)->id, 1, {life(), thank});
}

}  // namespace shop
