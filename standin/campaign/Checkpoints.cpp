/*
 * Handles what a commander asks for at one checkpoint: the enemy's power, a fight, a mop-up, and
 * the reports of others. Fight and mop-up take the same path: check how far he has come, take the
 * attempts, then pay for each victory. They share commander["campaign"], where `won` opens the
 * next checkpoint and `attempts` counts the tries by checkpoint id. The reports are gathered anew
 * for the list and again for the one that is watched.
 */
#include "standin/campaign/Checkpoints.h"

#include <algorithm>

#include "base/Text.h"
#include "rules/AwardType.h"
#include "rules/Campaign.h"
#include "standin/battle/Reports.h"
#include "standin/battle/Samples.h"
#include "standin/battle/Sides.h"
#include "standin/campaign/Campaign.h"
#include "standin/campaign/Fights.h"
#include "standin/campaign/Progress.h"

namespace campaign {
namespace {
constexpr int64_t kCertain = 1000;  // the `drop_rate` of a drop that always comes

Value detailsOf(const Value& checkpoint) {
  return Value::record({{"checkpoint_id", checkpoint["checkpoint_id"]}, {"is_elite", isEliteCheckpoint(checkpoint)}});
}

// Pays for the attempts and counts them. False when an elite checkpoint has too few left today.
bool takeAttempts(Commander& commander, const Value& checkpoint, int64_t count) {
  const std::string id = checkpoint["checkpoint_id"].text();
  // A copy, because the entry is replaced below. An entry from an earlier day counts as nothing:
  // with 2 tries today, a mop-up of 5 makes 7, but with 2 from yesterday it makes 5.
  const Value last = commander["campaign"]["attempts"][id];
  const int64_t times = count + (dayOf(last["times_uptime"].whole()) == today() ? last["times"].whole() : 0);
  commander["campaign"]["attempts"][id] = Value::record({{"times", times}, {"times_uptime", worldTime()}});
  commander.pay(AwardType::ENERGY, count * checkpointEnergy(checkpoint));
  // Tries at ordinary checkpoints are counted too, but have no limit.
  return !isEliteCheckpoint(checkpoint) || times <= kEliteAttempts;
}

Value refuseAttempts(const Game& game) {
  return game.refuse("Not enough attempts left here today.", "该关卡今日剩余次数不足。");
}

// Pays a victory's awards; the result lists them for the reply.
Value payWin(Commander& commander, const Value& checkpoint, bool isFirst) {
  // A copy, so that the drops added below don't get into the table.
  Value awards = checkpoint[isFirst ? "first_award" : "award"];
  // The drops come all together or not at all. A `drop_rate` of 250 brings them about one time in
  // four, also on a first victory.
  if (commander.draw(kCertain) < checkpoint["drop_rate"].whole())
    for (const Value& drop : checkpoint["drop_award"].items()) awards.add(drop);
  const Value received = commander.receive(awards);
  commander.learn(checkpoint[isFirst ? "first_exp" : "exp"].whole());
  return received;
}
}  // namespace

// The power of the monsters, not of the commander who asks.
Value fightPower(Game& game, Commander&, const Value& checkpoint, const Value&) {
  return Value::record({{"fight_power", battle::squadOf(game, "monster", checkpoint).fightPower()}});
}

Value attack(Game& game, Commander& commander, const Value& checkpoint, const Value&) {
  const int64_t id = checkpoint["checkpoint_id"].whole();
  // With 12 won, checkpoint 13 may be tried and 14 may not.
  if (id > currentCheckpoint(commander)) return game.refuse("Win the previous checkpoint first.", "请先通关前一关。");
  // Taken before the fight, so a defeat costs an attempt and energy as well.
  if (!takeAttempts(commander, checkpoint, 1)) return refuseAttempts(game);
  battle::Fight fight = fightFor(game, commander, checkpoint);
  if (!fight.left.isAlive()) return game.refuse(Refusal::kEmptyFormation);

  // Must be settled before `won` changes below; after that, this checkpoint is no longer the
  // current one.
  const bool isFirst = id == currentCheckpoint(commander);
  // Takes the place of the checkpoint's own monsters. Whoever comes back later meets those instead
  // of the giant.
  if (isFirst && checkpoint["is_rescue"].flag()) battle::stageRescue(game, fight);
  fight.ext["skip"] = int(!isFirst);  // whoever has won here before need not watch the fight
  const battle::Result result =
      battle::engage(commander, fight, Value::record({{"place", replaceAll(checkpoint["show_no"].text(), "_", "-")}}));
  Value awards = Value::list();
  if (result.isWon()) {
    if (isFirst) {
      commander["campaign"]["won"] = id;
      // Only first victories become reports. The fight is kept after engage has set its seed, so
      // it can be played again.
      keepReport(game, checkpoint, {commander.id(), fight});
    }
    awards = payWin(commander, checkpoint, isFirst);
    Value details = detailsOf(checkpoint);
    details["is_first"] = isFirst;
    commander.did(kWonCheckpoint, 1, details);
  }
  // Read after the victory is stored, so the reply already shows the next checkpoint as open.
  Value reply = progressOf(commander);
  reply["fight_result"] = result.record;
  reply["award"] = awards;
  return reply;
}

Value raid(Game& game, Commander& commander, const Value& checkpoint, const Value& p) {
  const int64_t runs = p["times"].whole();
  if (!std::ranges::count(kRaidRuns, runs)) return game.refuse("Mop up 1, 5 or 10 times.", "只能扫荡1、5或10次。");
  // Stricter than for a fight: with 12 won, the limit is 12, not 13.
  if (checkpoint["checkpoint_id"].whole() > checkpointsWon(commander))
    return game.refuse("Win this checkpoint once before a mop-up.", "先通关一次才能扫荡。");
  // All runs are taken at once. If an elite checkpoint has too few left for them, the whole mop-up
  // is refused rather than cut short.
  if (!takeAttempts(commander, checkpoint, runs)) return refuseAttempts(game);

  Value list = Value::record();
  // Each run draws its own drops, and its awards are listed under its number, from "1".
  for (int64_t run = 1; run <= runs; ++run)
    list[std::to_string(run)] = Value::record({{"award", payWin(commander, checkpoint, false)},
                                               {"user_exp", Value::record({{"add_exp", checkpoint["exp"]}})}});
  commander.did(kRaided, runs, detailsOf(checkpoint));
  return Value::record({{"list", list}});
}

Value videoList(Game& game, Commander& commander, const Value& checkpoint, const Value&) {
  Value list = Value::list();
  for (const auto& [kid, fight] : reportsFor(game, commander, checkpoint))
    list.add(Value::record({{"nickname", fight.left.nickname}, {"level", fight.left.level}, {"kid", kid}}));
  return Value::record({{"list", list}});
}

Value video(Game& game, Commander& commander, const Value& checkpoint, const Value& p) {
  // Gathers the same reports as videoList. One that other reports have pushed out since then is
  // not found, and the reader is told that it is gone.
  for (auto& [kid, fight] : reportsFor(game, commander, checkpoint)) {
    if (kid == p["att_kid"].whole()) return Value::record({{"fight_result", battle::historyOf(battle::packed(fight))}});
  }
  return game.refuse(Refusal::kReportGone);
}

}  // namespace campaign
