/*
 * Sends the requests about the clan's boss and stores the replies in the shared model. Replies to
 * get and attack also rebuild the list of prizes; those to inspire and reset only pass through
 * update.
 */
#include "legionmodes/LegionBoss.h"

#include "battle/playBattle.h"
#include "core/Config.h"

namespace legionmodes {

namespace {
void takeAll(const Value& reply) { model<LegionBossModel>().init(reply); }
void takeBoss(const Value& reply) { model<LegionBossModel>().update(reply); }
}  // namespace

void LegionBossModel::init(const Value& reply) {
  update(reply);
  // init runs again after each attack, so without this the prizes would be listed twice.
  awardList.clear();
  for (const auto& [rank, row] : config("legion_boss_rank_award").fields()) awardList.push_back(row);
}

void LegionBossService::get(Answer answer) { Http::ask("legionboss.get", {}, takeAll, std::move(answer)); }

void LegionBossService::inspire(int type, Answer answer) {
  Http::send("legionboss.inspire", Value::record({{"type", type}}), takeBoss, std::move(answer));
}

void LegionBossService::reset(Answer answer) { Http::send("legionboss.reset", {}, takeBoss, std::move(answer)); }

void LegionBossService::attack(Answer answer) {
  const auto take = [](const Value& reply) {
    // The model is up to date before the playback starts.
    takeAll(reply);
    battle::watchBattle(reply["fight_result"]);
  };
  Http::send("legionboss.attack", {}, take, std::move(answer), {.essentials = {"fight_result"}});
}

}  // namespace legionmodes
