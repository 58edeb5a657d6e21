/*
 * Connects the arena, its shop and the war between servers to the events, the login and the city.
 * install only registers functions and settings, which are used when the player or the server
 * gives occasion. The gifts take two of these ways: the login step stores them in ServiceWarModel,
 * and a visit to the city shows them from there.
 */
#include "arena/ArenaView.h"
#include "arena/ServiceWarModel.h"
#include "arena/Welfare.h"
#include "core/CityGate.h"
#include "core/LoginSteps.h"
#include "events/Event.h"
#include "exchange/ExchangeShop.h"
#include "rules/FeatureAwards.h"
#include "rules/modules/Front.h"

namespace arena {

namespace {
constexpr exchange::Shop kShop{.table = "arena_shop",
                               .stockMethod = "arena.shop",
                               .exchangeMethod = "arena.exchange",
                               .currency = AwardType::PRESTIGE,
                               .titleUrl = "Resources/arena/jssd.png",
                               .tip = 4006_text,
                               .lastPage = 9,
                               .soldOut = 4013_text,
                               .tooPoor = 4009_text,
                               .title = 4010_text,
                               .beforeCost = 4007_text,
                               .afterCost = 4008_text,
                               .cancel = 4011_text,
                               .confirm = 4012_text};
}  // namespace

void install() {
  events::onEvent(ModuleType::ARENA, {.fetch = ArenaService::getList,
                                      .layouts = {"csd/view/arena/ArenaView"},
                                      .open = [] { showScreen<ArenaView>(); }});
  // Unlike the arena, this event names no layouts and no screen to open.
  events::onEvent(ModuleType::SER_WAR, {.fetch = ServiceWarService::getList, .module = "servicewar"});
  onState(LoginStep::ServiceWar, [](const Value& reply) { model<ServiceWarModel>().SetAllAwardsList(reply["main"]); });
  exchange::addShop(ModuleType::ARENA_SHOP, kShop);
  constexpr int kAfterAllElse = 90;
  // The number is the key of the visit, so another one stored under 90 would take the place of
  // this one.
  cityGate().visits[kAfterAllElse] = Welfare::showIfDue;
}

}  // namespace arena
