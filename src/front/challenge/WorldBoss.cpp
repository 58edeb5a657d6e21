/*
 * Keeps the state of the boss fight and the table of rank awards, and sends the requests that
 * change them. Replies to getList() and attack() pass through init(), which also rebuilds the
 * awards, and those to inspire() and reset() through update() alone. An attack updates the model
 * before its battle is shown.
 */
#include "challenge/WorldBoss.h"

#include "battle/playBattle.h"
#include "core/Config.h"
#include "core/TextUtil.h"
#include "rules/Ranks.h"

namespace challenge {

namespace {
constexpr TextId kRankAndBelow = 65002_text, kRank = 65003_text;

// An endless band names just its first rank. Otherwise a band from 4 to 10 adds "~10" to the text
// for rank 4, and a band of one rank adds nothing.
std::string rangeOf(RankBand ranks) {
  if (ranks.isEndless()) return text(kRankAndBelow, ranks.first);
  return text(kRank, ranks.first) + (ranks.first == ranks.last ? "" : "~" + std::to_string(ranks.last));
}

void takeAll(const Value& reply) { model<WorldBossModel>().init(reply); }
void takeChanges(const Value& reply) { model<WorldBossModel>().update(reply); }
}  // namespace

void WorldBossModel::init(const Value& reply) {
  update(reply);
  // init() runs again after each attack, and without this the bands would pile up.
  awardList.clear();
  for (const auto& [id, band] : config("boss_award").fields())
    awardList.push_back({rangeOf(RankBand(band)), band["award"]});
}

// A reply may bring just some of the parts. Those that are absent keep their former values, so a
// partial reply doesn't reset the ranking or the player's bonuses.
void BossFight::update(const Value& reply) {
  if (const Value& own = reply["user_boss"]; own.exists()) {
    attack_plus = own["attack_plus"].number();
    inspire1 = own["inspire_times1"].whole();
    inspire2 = own["inspire_times2"].whole();
    cd = own["cd_time"].whole();
  }
  if (reply["rank_list"].exists()) list = reply["rank_list"];
  if (const Value& place = reply["my_rank"]; place.exists()) {
    my_rank = place["rank"].whole();
    my_hurt = place["hurt"].whole();
  }
  // Falls back on the present value, so a missing field doesn't show the boss as beaten.
  left_blood = reply["left_blood"].whole(left_blood);
}

void WorldBossService::getList(Answer answer) { Http::ask("boss.get", {}, takeAll, std::move(answer)); }

void WorldBossService::inspire(int type, Answer answer) {
  Http::send("boss.inspire", Value::record({{"type", type}}), takeChanges, std::move(answer));
}

void WorldBossService::reset(Answer answer) { Http::send("boss.reset", {}, takeChanges, std::move(answer)); }

void WorldBossService::attack(Answer answer) {
  const auto take = [](const Value& reply) {
    takeAll(reply);
    battle::watchBattle(reply["fight_result"]);
  };
  Http::send("boss.attack", {}, take, std::move(answer), {.essentials = {"fight_result"}});
}

// Nothing to take from the reply: every reply sets the server's clock.
void WorldBossService::refresh(Answer answer) { Http::ask("boss.getTime", {}, {}, std::move(answer)); }

}  // namespace challenge
