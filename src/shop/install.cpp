/*
 * Registers the shop's screens and its buy-or-use dialog. Those that show items first ask for the
 * list of goods and open when it has come.
 */
#include "shop/install.h"

#include "core/Dru.h"
#include "core/MainCommand.h"
#include "rules/AwardType.h"
#include "shop/BuyOrUseDialog.h"
#include "shop/PropShopView.h"
#include "shop/ShopService.h"
#include "shop/ShopView.h"
#include "shop/TankShopView.h"

namespace shop {

namespace {
void openBuyOrUse(const Value& award) {
  // With no award named, one energy item is offered.
  const Value offered =
      award.size()
          ? award
          : Value::list({Value::record({{"type", AwardType::STORAGE}, {"id", Shop::kEnergyItem}, {"num", 1}})});
  ShopService::propsList({dru.life, [offered](const Value&) { showDialog<BuyOrUseDialog>(offered); }});
}

void openPropShop(const Value& extendData) {
  // The index is read now, because the screen opens later; it is 1 if the caller gives none.
  ShopService::propsList(
      {login().life, [idx = extendData["idx"].whole(1)](const Value&) { showScreen<PropShopView>(idx); }});
}
}  // namespace

void install() {
  MainCommand::onOpen(ModuleType::SHOP, [](const Value&) { showScreen<ShopView>(); });
  MainCommand::onOpen(ModuleType::TANK_SHOP, [](const Value&) { showScreen<TankShopView>(); });
  MainCommand::onOpen(ModuleType::PROP_SHOP, openPropShop);
  MainCommand::onOpen(ModuleType::BUY_OR_USE, openBuyOrUse);
}

}  // namespace shop
