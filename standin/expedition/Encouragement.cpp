// Encouragement strengthens a commander's tanks until his run of the expedition ends. Each further one of a kind costs
// more whisky.
#include <algorithm>

#include "rules/AwardType.h"
#include "rules/FeatureAwards.h"
#include "standin/expedition/March.h"
#include "standin/expedition/Run.h"

namespace expedition {
using namespace Expedition;

namespace {
// A counter of the day, kept apart from the run, so a restart doesn't bring the price of whisky
// down again.
constexpr char kWhiskyPurchases[] = "whisky purchases";

// Price of the next encouragement. With three of a 50-whisky kind given, it is 50 * 4 = 200. Once
// all ten are given, the cap keeps showing 500, the price of the tenth.
int64_t costOf(const Commander& commander, int64_t kind) {
  const Terms terms = termsOf(kind);
  return terms.cost * std::min(encouragements(commander, kind) + 1, terms.most);
}
}  // namespace

Value getEncourage(const Game&, Commander& commander, const Value&) {
  Value reply = Value::record({{"whisky_buy_times", commander.today(kWhiskyPurchases)}});
  for (int kind = 1; kind <= kEncouragements; ++kind) {
    // `val` is the bonus so far, `consume` the price of the next step.
    reply["encourageInfo"][std::to_string(kind)]["val"] = bonusOf(commander, kind);
    reply["config"][std::to_string(kind)]["consume"] = costOf(commander, kind);
  }
  return reply;
}

Value encourage(const Game& game, Commander& commander, const Value& p) {
  const int64_t kind = p["type"].whole(), given = encouragements(commander, kind);
  if (kind < 1 || kind > kEncouragements) return game.refuse("There is no such encouragement.", "没有这种鼓舞。");
  if (given >= termsOf(kind).most) return game.refuse("This bonus is already at its highest.", "该鼓舞效果已达上限。");
  // Pay before the count goes up: costOf reads that count and would otherwise charge for the step
  // after this one.
  commander.pay(AwardType::WHISKY, costOf(commander, kind));
  commander[kRun]["encouraged"][std::to_string(kind)] = given + 1;
  return getEncourage(game, commander, p);
}

Value buyWhisky(const Game&, Commander& commander, const Value&) {
  // The price depends on the purchases already made today, so this one is counted only after it is
  // paid.
  commander.pay(AwardType::DIAMOND, whiskyPrice(commander.today(kWhiskyPurchases)));
  commander.receive(AwardType::WHISKY, 0, kWhiskyOfAPurchase);
  commander.countToday(kWhiskyPurchases);
  return Value::record({{"whisky_buy_times", commander.today(kWhiskyPurchases)}});
}

}  // namespace expedition
