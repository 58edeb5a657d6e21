#include "shop/install.h"

#include "core/Dru.h"
#include "core/MainCommand.h"
#include "rules/AwardType.h"
#include "shop/BuyOrUseDialog.h"
#include "shop/ShopService.h"

namespace {
constexpr int kEnergyItem = 1;

void openBuyOrUse(const Value& award) {
  const Value offered =
      award.size() ? award
                   : Value::list({Value::record({{"type", AwardType::STORAGE}, {"id", kEnergyItem}, {"num", 1}})});
  ShopService::propsList({dru.life, [offered](const Value&) { showDialog<shop::BuyOrUseDialog>(offered); }});
}
}  // namespace

void shop::install() { MainCommand::onOpen(ModuleType::BUY_OR_USE, openBuyOrUse); }
