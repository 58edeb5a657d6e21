#include "shop/install.h"

#include "core/Dru.h"
#include "core/MainCommand.h"
#include "engine/Pictures.h"
#include "engine/Stage.h"
#include "rules/AwardType.h"
#include "shop/BuyOrUseDialog.h"
#include "shop/PropShopView.h"
#include "shop/ShopService.h"
#include "shop/ShopView.h"
#include "shop/TankShopView.h"

namespace shop {

namespace {
// Reading its large pictures would hold up the frame in which it opens.
struct Entrance : BaseModel {
  void open() {
    Life& life = opening.emplace();  // a second tap takes the place of the first
    auto& pictures = *Stage::current().pictures;
    for (const char* file : {"Resources/shop/zcgc_0002.jpg", "Resources/shop/zcgc_0003.jpg", "Resources/shop/wares.png",
                             "Resources/common/frame/kuang01.png"})
      pictures.load(file, life, {});
    pictures.load("Resources/shop/zcgc_0001.jpg", life, [] { showScreen<ShopView>(); });
  }
  std::optional<Life> opening;
};

void openBuyOrUse(const Value& award) {
  const Value offered =
      award.size()
          ? award
          : Value::list({Value::record({{"type", AwardType::STORAGE}, {"id", Shop::kEnergyItem}, {"num", 1}})});
  ShopService::propsList({login().life, [offered](const Value&) { showDialog<BuyOrUseDialog>(offered); }});
}

void openPropShop(const Value& extendData) {
  ShopService::propsList(
      {login().life, [idx = extendData["idx"].whole(1)](const Value&) { showScreen<PropShopView>(idx); }});
}
}  // namespace

void install() {
  MainCommand::onOpen(ModuleType::SHOP, [](const Value&) { model<Entrance>().open(); });
  MainCommand::onOpen(ModuleType::TANK_SHOP, [](const Value&) { showScreen<TankShopView>(); });
  MainCommand::onOpen(ModuleType::PROP_SHOP, openPropShop);
  MainCommand::onOpen(ModuleType::BUY_OR_USE, openBuyOrUse);
}

}  // namespace shop
