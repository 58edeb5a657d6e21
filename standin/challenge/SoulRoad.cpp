// The soul road: checkpoints in scenes, which pay soul fragments and now and then a soul. The farthest checkpoint that
// a commander has won pays him a daily award.
#include "rules/SoulRoad.h"

#include "rules/AwardType.h"
#include "rules/FeatureAwards.h"
#include "rules/modules/Front.h"
#include "standin/challenge/Mode.h"

namespace challenge {
using namespace battle;

namespace soul_road {
// Under this name, a commander's record keeps the last checkpoint that he has won.
constexpr std::string_view kComplete = "soul road";
constexpr std::string_view kSpent = "soul road attempts", kBought = "soul road purchases", kDrawn = "soul road award";
constexpr int64_t kFreeAttempts = 10, kLongestRaid = 50, kDoublePrice = 50, kCertain = 10000;

const Value& checkpointOf(int64_t id) { return table("soul_road_checkpoint")[id]; }
int64_t completeOf(const Commander& commander) { return commander[kComplete].whole(); }
int64_t attemptsLeft(const Commander& commander) {
  return kFreeAttempts + commander.today(kBought) - commander.today(kSpent);
}

// The current checkpoint is the one after the last won, and its scene is the one being played, so
// the scene before it is complete. If checkpoint 10 opens scene 2, a commander who has won 9 gets
// `current_scene` 2 and `complete_scene` 1. At the end of the road no row follows, so both name
// the last scene.
Value stateOf(const Commander& commander) {
  const int64_t complete = completeOf(commander), free = std::max<int64_t>(0, kFreeAttempts - commander.today(kSpent));
  const bool isAtEnd = !checkpointOf(complete + 1).exists();
  const int64_t current = isAtEnd ? complete : complete + 1, scene = checkpointOf(current)["scene_id"].whole();
  return Value::record({{"soul_road", Value::record({{"current_scene", scene},
                                                     {"complete_scene", isAtEnd ? scene : scene - 1},
                                                     {"buy_times", commander.today(kBought)},
                                                     {"current", current},
                                                     {"complete", complete},
                                                     {"left_free_times", free},
                                                     {"left_buy_times", attemptsLeft(commander) - free},
                                                     {"is_draw_daily_award", commander.today(kDrawn)}})}});
}

// `fragments` names the column to pay from, `first_num` or `num`. The drop is decided anew on each
// call, so every round of a raid has its own chance.
Value loot(Commander& commander, const Value& row, const char* fragments) {
  Value awards = Value::list({awardOf(AwardType::TYPE_SOUL_FRAGMENT, 0, row[fragments].whole())});
  // The rate counts in parts of kCertain: a `drop_rate` of 2500 adds the drop for draws below 2500
  // out of 10000.
  if (commander.draw(kCertain) < row["drop_rate"].whole())
    for (const Value& drop : row["drop_award"].items()) awards.add(drop);
  return commander.receive(awards);
}

Value buy(Game&, Commander& commander, const Value&) {
  // Counted before paying, because the price goes by the number of the purchase, this one
  // included: the first of the day costs priceOf(1).
  commander.countToday(kBought);
  commander.pay(AwardType::DIAMOND, SoulRoad::priceOf(commander.today(kBought)));
  return stateOf(commander);
}

Value attack(Game& game, Commander& commander, const Value& p) {
  const int64_t id = p["checkpoint_id"].whole();
  const Value& row = checkpointOf(id);
  // Any checkpoint up to one past the last won is open: after 9, 10 may be fought but 11 may not.
  if (!row.exists() || id > completeOf(commander) + 1) return refuseAsOutOfReach(game);
  if (attemptsLeft(commander) <= 0) return game.refuse(Refusal::kNoChallengesLeft);
  Fight fight{.left = sideOf(game, commander), .right = squadOf(game, "soul_road_monster", row)};
  if (!fight.left.isAlive()) return refuseAsUnarmed(game);
  fight.ext["bg_id"] = row["bg_icon_id"];

  // From here on the attempt is spent, even if the fight is lost.
  commander.countToday(kSpent);
  const Result result = engage(commander, fight);
  // Compared before `kComplete` is moved on; the result also picks the column from which `loot`
  // pays.
  const bool isFirst = result.isWon() && id > completeOf(commander);
  if (isFirst) commander[kComplete] = id;
  Value reply = stateOf(commander);
  reply["fight_result"] = result.record;
  if (result.isWon()) reply["award"] = loot(commander, row, isFirst ? "first_num" : "num");
  return reply;
}

// If the commander runs out of attempts during a raid, more are bought.
Value raid(Game& game, Commander& commander, const Value& p) {
  const int64_t id = p["checkpoint_id"].whole(), times = p["times"].whole(1);
  // A raid has no fight, so it takes only checkpoints already won. The lower bound matters for a
  // commander who has won none: his 0 would otherwise let id 0 pass.
  if (id < 1 || id > completeOf(commander) || times < 1 || times > kLongestRaid) return refuseAsOutOfReach(game);
  Value list = Value::list();
  for (int64_t done = 0; done < times; ++done) {
    // Buys one attempt at a time, each at its own price. With 3 attempts left and `times` 5, the
    // fourth and the fifth round each buy one.
    if (attemptsLeft(commander) <= 0) buy(game, commander, p);
    commander.countToday(kSpent);
    // Always the repeat amount, as the first victory was paid by `attack`.
    list.add(Value::record({{"award", loot(commander, checkpointOf(id), "num")}}));
  }
  Value reply = stateOf(commander);
  reply["list"] = list;
  return reply;
}

// The daily award is free. For diamonds the commander gets it twice.
Value drawAward(Game& game, Commander& commander, const Value& p) {
  // A commander who has won nothing looks up checkpoint 0; without a row there, he has nothing to
  // claim.
  const Value& row = checkpointOf(completeOf(commander));
  const int64_t times = p["times"].whole(1);
  if (!row.exists() || times < 1 || times > 2) return game.refuse(Refusal::kNothingToClaim);
  // Checked before paying, so that a second claim on the same day takes no diamonds. Single and
  // double claims share this one counter, so a single one can't be doubled later.
  if (commander.today(kDrawn)) return game.refuse(Refusal::kClaimed);
  if (times == 2) commander.pay(AwardType::DIAMOND, kDoublePrice);
  // Comes before stateOf, so that the reply already shows the award as drawn.
  commander.countToday(kDrawn);
  Value reply = stateOf(commander);
  reply["award"] = commander.receive(timesOver(row["daily_award"], times));
  return reply;
}
}  // namespace soul_road

void addSoulRoad(Game& game) {
  using namespace soul_road;
  addMode(game, ModuleType::SOUL_ROAD, {.hasScreens = false},
          {{"soulroad.get", [](Game&, Commander& commander, const Value&) { return stateOf(commander); }},
           {"soulroad.attack", attack},
           {"soulroad.raids", raid},
           {"soulroad.buy", buy},
           {"soulroad.drawAward", drawAward}});
}

}  // namespace challenge
