/*
 * Asks the server for the state of several modes and events, and keeps each reply whole in
 * ModuleStates under the module's name, where a later reply replaces the former one.
 */
#include "specials/ModuleStates.h"

namespace specials {

namespace {
void askFor(const char* module, const char* method, Answer answer) {
  // Captures just the pointer, which still holds when the reply comes, because the callers below
  // pass string literals.
  const auto keep = [module](const Value& reply) { model<ModuleStates>().of[module] = reply; };
  Http::ask(method, Value::record(), keep, std::move(answer));
}
}  // namespace

void FameService::getList(Answer answer) { askFor("fame", "fame.getList", std::move(answer)); }
void OfferARewardService::get(Answer answer) { askFor("offer_a_reward", "offerareward.get", std::move(answer)); }
void WarPictureService::get(Answer answer) { askFor("war_picture", "warpicture.get", std::move(answer)); }
void PayEveryDayService::get(Answer answer) { askFor("pay_everyday", "payeveryday.get", std::move(answer)); }
void KeluboTreasuryService::get(Answer answer) { askFor("kelubo_treasury", "kelubotreasury.get", std::move(answer)); }
void BeatEnemyService::get(Answer answer) { askFor("beat_enemy", "beatenemy.get", std::move(answer)); }

}  // namespace specials
