/*
 * Ties the shop's screens and its dialog to the module types that open them. The openers differ in
 * what has to arrive first: the shop and the tank shop wait for their pictures, the dialog for the
 * list of goods, and the prop shop for both, pictures before list.
 */
#include "core/Dru.h"
#include "core/Holdings.h"
#include "core/MainCommand.h"
#include "engine/Layout.h"
#include "rules/AwardType.h"
#include "rules/modules/Trade.h"
#include "shop/BuyOrUseDialog.h"
#include "shop/PropShopModel.h"
#include "shop/PropShopView.h"
#include "shop/ShopService.h"
#include "shop/ShopView.h"
#include "shop/TankShopView.h"
#include "ui/LargePictures.h"

namespace shop {

namespace {
void openShop(const Value&) {
  afterPictures(picturesOf("csd/view/shop/ShopView"), [] { showScreen<ShopView>(); });
}

void openTankShop(const Value&) {
  afterPictures(picturesOf("csd/view/shop/TankShopView"), [] { showScreen<TankShopView>(); });
}

void openBuyOrUse(const Value& award) {
  // An award of size 0 is replaced by a list with one record, a single energy item, so the dialog
  // has something to offer.
  const Value offered =
      award.size()
          ? award
          : Value::list({Value::record({{"type", AwardType::STORAGE}, {"id", Shop::kEnergyItem}, {"num", 1}})});
  ShopService::propsList({login().life, [offered](const Value&) { showDialog<BuyOrUseDialog>(offered); }});
}

void openPropShop(const Value& extendData) {
  // idx is read now and kept by value, as the screen opens after two waits. Without an idx it is
  // 1.
  const auto show = [idx = extendData["idx"].whole(1)](const Value&) { showScreen<PropShopView>(idx); };
  afterPictures(picturesOf("csd/view/shop/PropShopView"), [show] { ShopService::propsList({login().life, show}); });
}

Value heldPrices() {
  Value prices = Value::record();
  // The keys are ids as text: goods with id 12 and number 3 give "12": 3. If an id comes twice,
  // the later entry holds.
  for (const ShopPropEntity& goods : model<PropShopModel>().list) prices[std::to_string(goods.id)] = goods.number;
  return prices;
}
}  // namespace

void install() {
  MainCommand::onOpen(ModuleType::SHOP, openShop);
  MainCommand::onOpen(ModuleType::TANK_SHOP, openTankShop);
  MainCommand::onOpen(ModuleType::PROP_SHOP, openPropShop);
  onHoldings("prices of the shop", "shop.propsList", heldPrices);
  MainCommand::onOpen(ModuleType::BUY_OR_USE, openBuyOrUse);
}

}  // namespace shop
