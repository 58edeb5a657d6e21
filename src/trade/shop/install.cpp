#include "core/Dru.h"
#include "core/Holdings.h"
#include "core/MainCommand.h"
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
constexpr char kGround[] = "Resources/shop/zcgc_0001.jpg";

void openShop(const Value&) {
  afterPictures(
      {kGround, "Resources/shop/zcgc_0002.jpg", "Resources/shop/zcgc_0003.jpg", "Resources/common/frame/kuang01.png"},
      [] { showScreen<ShopView>(); });
}

void openTankShop(const Value&) {
  afterPictures({kGround}, [] { showScreen<TankShopView>(); });
}

void openBuyOrUse(const Value& award) {
  const Value offered =
      award.size()
          ? award
          : Value::list({Value::record({{"type", AwardType::STORAGE}, {"id", Shop::kEnergyItem}, {"num", 1}})});
  ShopService::propsList({login().life, [offered](const Value&) { showDialog<BuyOrUseDialog>(offered); }});
}

void openPropShop(const Value& extendData) {
  const auto show = [idx = extendData["idx"].whole(1)](const Value&) { showScreen<PropShopView>(idx); };
  afterPictures({kGround}, [show] { ShopService::propsList({login().life, show}); });
}

Value heldPrices() {
  Value prices = Value::record();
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
