// The clan war: qualifiers and semi-finals of single commanders, a final of eight clans, and a shop for its tokens.
#include "core/Holdings.h"
#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "legionwar/LegionWarService.h"
#include "legionwar/Panels.h"
#include "rules/modules/Clan.h"
#include "ui/Modules.h"

namespace legionwar {

namespace {
constexpr TextId kClosed = 70033_text;

Value stock() {
  Value left = Value::record();
  for (const WarShopRow& offer : war().shopList) left[std::to_string(offer.id)] = offer.remain_num;
  return left;
}
}  // namespace

void install() {
  onHoldings("stock of the clan war", "legion.shop", stock);
  MainCommand::onOpen(ModuleType::LE_WAR, [](const Value&) {
    if (isClosedWar()) return hint(text(kClosed));
    war().init();
    LegionWarService::get(true, Modules::opening(kModule, {"legion_war/res/bg.jpg"}, showMainView));
  });
}

}  // namespace legionwar
