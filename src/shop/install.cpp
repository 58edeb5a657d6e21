#include "shop/install.h"

#include "core/Dru.h"
#include "core/MainCommand.h"
#include "rules/AwardType.h"
#include "shop/BuyOrUseDialog.h"
#include "shop/ShopService.h"

namespace shop {

namespace {
constexpr int kEnergyItem = 1;

void openBuyOrUse(const Value& award) {
  const Value offered =
      award.size() ? award
                   : Value::list({Value::record({{"type", AwardType::STORAGE}, {"id", kEnergyItem}, {"num", 1}})});
  ShopService::propsList({dru.life, [offered](const Value&) { showDialog<BuyOrUseDialog>(offered); }});
}
}  // namespace

void install() { MainCommand::onOpen(ModuleType::BUY_OR_USE, openBuyOrUse); }

}  // namespace shop
