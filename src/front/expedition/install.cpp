/*
 * Registers the expedition's screen, shop, serving tanks and login data with the registries that
 * the game's parts share. Calling install() only hands over a table and callbacks; the models are
 * looked up later, when a callback runs. Data then goes both ways: servingTanks() reads the
 * garage, and the login reply writes morale into the expedition's own garage model.
 */
#include "core/Holdings.h"
#include "core/LoginSteps.h"
#include "events/Event.h"
#include "exchange/ExchangeShop.h"
#include "expedition/FightJapanModel.h"
#include "expedition/FightJapanService.h"
#include "expedition/FightJapanView.h"
#include "rules/FeatureAwards.h"
#include "rules/modules/Front.h"
#include "tank/GarageModel.h"

namespace expedition {
namespace {
constexpr exchange::Shop kDepot{.table = "expedition_shop",
                                .stockMethod = "expedition.expeditionShop",
                                .exchangeMethod = "expedition.exchange",
                                .currency = AwardType::EXPEDITION_COINS,
                                .titleUrl = "Resources/common/title/fj_exchange_title.png",
                                .lastPage = 4,
                                .soldOut = 13025_text,
                                .tooPoor = 13028_text,
                                .title = 13029_text,
                                .beforeCost = 13026_text,
                                .afterCost = 13027_text,
                                .cancel = 13030_text,
                                .confirm = 13031_text,
                                .isConfirmRed = true};

// Maps the unique id of each serving tank, as text, to 1. A tank whose expedition_status is zero
// gets no entry, so a missing key means that it isn't serving: of tanks 7 and 9 with only 9
// serving, the result is {"9": 1}.
Value servingTanks() {
  Value serving = Value::record();
  for (const auto& [uniqueId, tank] : model<tank::GarageModel>().tanks().all())
    if (tank->expedition_status) serving[std::to_string(uniqueId)] = 1;
  return serving;
}
}  // namespace

void install() {
  events::onEvent(ModuleType::FIGHT_JAPAN, {.fetch = FightJapanService::getList,
                                            .layouts = {"csd/view/fightJapan/FightJapanView"},
                                            .open = [] { showScreen<FightJapanView>(); }});
  exchange::addShop(ModuleType::F_J_EX_SHOP, kDepot);
  onHoldings("tanks of the expedition", servingTanks);
  onState(LoginStep::Expedition,
          [](const Value& reply) { model<FightJapanGarageModel>().updateMorale(reply["main"]); });
}

}  // namespace expedition
