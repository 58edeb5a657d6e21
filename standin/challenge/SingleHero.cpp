// The single hero. One tank climbs a ladder of duels, for soul fragments. `multiple` stakes several attempts on one
// fight.
#include <algorithm>

#include "rules/AwardType.h"
#include "rules/FeatureAwards.h"
#include "rules/modules/Front.h"
#include "standin/Latest.h"
#include "standin/challenge/Mode.h"

namespace challenge {
using namespace battle;

namespace single_hero {
// A commander's record keeps his `tank`, the last checkpoint that he has made `complete`, and `since` when.
// For each checkpoint, the world keeps the latest fights in which commanders won there for the first time, so that
// others can watch them: the `fight`, and its `entry` in the list from which one is chosen.
constexpr std::string_view kHero = "single hero";
constexpr std::string_view kSpent = "hero attempts", kBought = "hero purchases";
constexpr int64_t kAttempts = 5, kMostBought = 10, kPrice = 20, kHighestMultiple = 3, kListed = 20;
constexpr size_t kKeptOfEach = 3;

const Value& checkpoints() { return table("single_hero_checkpoint"); }
int64_t completeOf(const Commander& commander) { return commander[kHero]["complete"].whole(); }
// Derived from the two daily counters and never stored: with 2 bought and 6 spent, 5 + 2 - 6
// leaves 1.
int64_t attemptsLeft(const Commander& commander) {
  return kAttempts + commander.today(kBought) - commander.today(kSpent);
}

// Gives 0 when there is no such tank any more, so that a stale id reaches neither the client nor
// the fight.
int64_t heroOf(const Commander& commander) {
  const int64_t uid = commander[kHero]["tank"].whole();
  return commander["tank"][uid].exists() ? uid : 0;  // the tank may have been dismantled
}

// `current` is the next checkpoint to fight, capped at the last one: on a ladder of 100, a
// commander who has completed 100 still gets 100, not 101. This takes the ids to run from 1
// without gaps.
Value stateOf(const Commander& commander) {
  const int64_t complete = completeOf(commander);
  return Value::record(
      {{"single_hero", Value::record({{"buy_times", commander.today(kBought)},
                                      {"current", std::min<int64_t>(complete + 1, checkpoints().size())},
                                      {"tank_unique_id", heroOf(commander)},
                                      {"complete", complete},
                                      {"left_free_times", attemptsLeft(commander)}})}});
}

Value entryOf(const Commander& commander) {
  return Value::record({{"kid", commander.id()},
                        {"nickname", commander.nickname()},
                        {"level", commander.level()},
                        {"complete", completeOf(commander)}});
}

const Value& victoriesAt(const Game& game, const Value& checkpointId) {
  return game.world.shared[kHero][checkpointId.whole()];
}

// The new victory goes in front of those already kept for the checkpoint, and kKeptOfEach limits
// how many stay. The fight is stored packed, and `video` hands it to historyOf.
void keepVictory(Game& game, const Commander& commander, const Value& checkpointId, const Fight& fight) {
  const Value victory = Value::record({{"entry", entryOf(commander)}, {"fight", packed(fight)}});
  game.world.shared[kHero][checkpointId.text()] = headedBy(victory, victoriesAt(game, checkpointId), kKeptOfEach);
}

// Only the tank's id is saved, so every later duel uses the tank as it is by then.
Value lineUp(Game& game, Commander& commander, const Value& p) {
  const int64_t uid = p["unique_id"].whole();
  if (!commander["tank"][uid].exists()) return refuseAsUnarmed(game);
  commander[kHero]["tank"] = uid;
  return stateOf(commander);
}

// Everything that can refuse comes before the attempts are counted, so a refused request costs
// nothing.
Value attack(Game& game, Commander& commander, const Value& p) {
  const int64_t id = p["checkpoint_id"].whole(), multiple = p["multiple"].whole(1);
  const Value& row = checkpoints()[id];
  // Checkpoints already won may be fought again, but only one new one is open: after completing 7,
  // 8 is allowed and 9 is not.
  if (!row.exists() || id > completeOf(commander) + 1 || multiple < 1 || multiple > kHighestMultiple)
    return refuseAsOutOfReach(game);
  if (attemptsLeft(commander) < multiple) return game.refuse(Refusal::kNoChallengesLeft);
  // The hero is passed as a lineup of its own, at p_2, in place of the commander's usual
  // formation.
  Fight fight{.left = sideOf(game, commander, Value::record({{"p_2", heroOf(commander)}})),
              .right = squadOf(game, "single_hero_monster", row)};
  if (!fight.left.isAlive()) return refuseAsUnarmed(game);
  fight.ext["bg_id"] = row["bg_icon_id"];

  // The whole stake is spent whatever the outcome: a `multiple` of 3 takes three attempts for one
  // fight, and a defeat gives none back.
  commander.countToday(kSpent, multiple);
  const Result result = engage(commander, fight);
  // Must be worked out before `complete` is raised below, or no victory would count as the first.
  const bool isFirst = result.isWon() && id > completeOf(commander);
  if (isFirst) {
    commander[kHero]["complete"] = id;
    commander[kHero]["since"] = worldTime();
    // Comes after `complete` is set, because entryOf reads it for the list of victories.
    keepVictory(game, commander, id, fight);
  }
  Value reply = stateOf(commander);
  reply["fight_result"] = result.record;
  // Only one of the staked attempts can earn the first award. With first_num 50, num 10 and a
  // `multiple` of 3, a first victory pays 50 + 2 * 10 = 70, and a repeated one 10 + 2 * 10 = 30.
  const int64_t fragments = row[isFirst ? "first_num" : "num"].whole() + (multiple - 1) * row["num"].whole();
  if (result.isWon()) reply["award"] = commander.receive(AwardType::TYPE_SOUL_FRAGMENT, 0, fragments);
  return reply;
}

// A purchase raises only the day's count, from which attemptsLeft derives the extra attempt. With
// all 10 bought, a commander has 15 attempts a day.
Value buy(Game& game, Commander& commander, const Value&) {
  if (commander.today(kBought) >= kMostBought) return game.refuse(Refusal::kNoPurchasesLeft);
  commander.pay(AwardType::DIAMOND, kPrice);
  commander.countToday(kBought);
  return stateOf(commander);
}

Value strategies(Game& game, Commander&, const Value& p) {
  Value list = Value::list();
  for (const Value& victory : victoriesAt(game, p["checkpoint_id"]).items()) list.add(victory["entry"]);
  return Value::record({{"list", list}});
}

// Finds the fight by checkpoint and winner. Since newer victories push out older ones, a fight
// that was listed a moment ago may be gone, which is refused as a lost report.
Value video(Game& game, Commander& commander, const Value& p) {
  for (const Value& victory : victoriesAt(game, p["checkpoint_id"]).items()) {
    if (victory["entry"]["kid"].whole() != p["att_kid"].whole()) continue;
    Value reply = strategies(game, commander, p);
    reply["fight_result"] = historyOf(victory["fight"]);
    return reply;
  }
  return game.refuse(Refusal::kReportGone);
}

Value ranking(Game& game, Commander& commander, const Value&) {
  std::vector<const Commander*> climbers;
  for (const auto& [id, player] : game.world.commanders)
    if (completeOf(player) > 0) climbers.push_back(&player);
  // Negating `complete` puts the farthest climbers first; among equals, the one who got there
  // earlier leads. So 12 completed beats 11, whenever either was reached.
  std::ranges::stable_sort(
      climbers, {}, [](const Commander* one) { return std::pair(-completeOf(*one), (*one)[kHero]["since"].whole()); });
  Value list = Value::list(), mine = entryOf(commander);
  // A commander who has completed nothing isn't among the climbers and keeps this rank 0.
  mine["rank"] = 0;
  for (int64_t rank = 0; const Commander* climber : climbers) {
    Value entry = entryOf(*climber);
    entry["rank"] = ++rank;
    if (climber->id() == commander.id()) mine = entry;
    // The loop runs on past the listed ranks, so that a commander in place 57 still finds his own
    // rank in `myrank`.
    if (rank <= kListed) list.add(entry);
  }
  return Value::record({{"rank", list}, {"myrank", mine}});
}
}  // namespace single_hero

void addSingleHero(Game& game) {
  using namespace single_hero;
  addMode(game, ModuleType::SIGNLE_HERO, {.hasScreens = false},
          {{"singlehero.get", [](Game&, Commander& commander, const Value&) { return stateOf(commander); }},
           {"singlehero.lineup", lineUp},
           {"singlehero.attack", attack},
           {"singlehero.buy", buy},
           {"singlehero.getList", strategies},
           {"singlehero.getRankList", ranking},
           {"SingleHero.video", video}});
}

}  // namespace challenge
