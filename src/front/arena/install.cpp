#include "arena/ArenaView.h"
#include "arena/ServiceWarModel.h"
#include "arena/Welfare.h"
#include "core/CityGate.h"
#include "core/GuideGate.h"
#include "core/LoginSteps.h"
#include "events/Event.h"
#include "exchange/ExchangeShop.h"
#include "rules/modules/Front.h"

namespace arena {

void install() {
  events::onEvent(ModuleType::ARENA, {.fetch = ArenaService::getList, .open = [] {
                                        showScreen<ArenaView>();
                                        guideGate().nextTiggerGuide();
                                      }});
  events::onEvent(ModuleType::SER_WAR, {.fetch = ServiceWarService::getList, .module = "servicewar"});
  onState(LoginStep::ServiceWar, [](const Value& reply) { model<ServiceWarModel>().SetAllAwardsList(reply["main"]); });
  exchange::holdStock("arena_shop", "arena.shop");
  constexpr int kAfterAllElse = 90;
  cityGate().visits[kAfterAllElse] = Welfare::showIfDue;
}

}  // namespace arena
