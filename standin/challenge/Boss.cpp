/*
 * Works out one boss visit from the clock and two stored records: the keeper's, with the players'
 * damage, and the commander's own, with his cooldown and encouragements. Both carry the start of
 * their visit and count as empty once a newer one has begun. The boss's blood isn't stored; it is
 * the full blood less the damage in the ranking, to which computer rivals add with time. An attack
 * fights the boss at that blood, books the damage, starts the cooldown and answers with the
 * refreshed screen.
 */
#include "standin/challenge/Boss.h"

#include <algorithm>

#include "rules/AwardType.h"
#include "standin/challenge/Mode.h"

namespace challenge {
using namespace battle;

namespace {
constexpr int64_t kRounds = 5, kCooldown = kMinute, kResetPrice = 10, kListed = 10;

struct Inspiring {
  const char* counter;
  int currency;
  int64_t price, percent, most;
};
// The client's type is the position here, counted from 1. Fully bought, they add 10 * 5 + 5 * 10 =
// 100 percent, which doubles the attack.
constexpr Inspiring kInspirings[] = {{"inspire_times1", AwardType::SILVER, 20000, 5, 10},
                                     {"inspire_times2", AwardType::DIAMOND, 20, 10, 5}};
}  // namespace

// Needs arrivals in ascending order and at least one. With arrivals at 12:00 and 19:00, it gives
// yesterday's 19:00 at 10:00 and today's 12:00 at 13:00.
int64_t Boss::latestArrival() const {
  int64_t latest = timeOn(today() - 1, arrivals.back());
  for (const int64_t arrival : arrivals)
    if (timeOn(today(), arrival) <= worldTime()) latest = timeOn(today(), arrival);
  return latest;
}

Value Boss::windows() const {
  Value list = Value::list();
  for (const int64_t day : {today(), today() + 1})
    for (const int64_t arrival : arrivals)
      list.add(Value::record({{"start", timeOn(day, arrival)}, {"end", timeOn(day, arrival) + stay - 1}}));
  return list;
}

Value Visit::partOf(const Value& holder) const {
  if (holder[boss_.name]["start"].whole() == boss_.latestArrival()) return holder[boss_.name];
  return Value::record({{"start", boss_.latestArrival()}});
}

Ranking Visit::ranking() const {
  Ranking ranking;
  const Value visit = partOf(keeper_);
  for (const auto& [kid, hurt] : visit["hurt"].fields()) ranking.push_back({Value(kid).whole(), hurt.whole()});
  // Rivals stop firing when the boss falls or leaves. A rival with 9000 for a stay of 1800 seconds
  // has done 9000 * 600 / 1800 = 3000 after 600.
  const int64_t seconds = std::min(visit["fell"].whole(worldTime()) - boss_.latestArrival(), boss_.stay);
  for (const Standing& rival : rivals_) ranking.push_back({rival.id, rival.score * seconds / boss_.stay});
  putBestFirst(ranking);
  return ranking;
}

int64_t Visit::bloodLeft() const {
  int64_t blood = bossOf(game_, table(boss_.monsters)[1]).tanks[kBossPosition - 1].blood;
  for (const Standing& attacker : ranking()) blood -= attacker.score;
  // Rivals' damage grows with the clock, so the sum can pass the full blood.
  return std::max<int64_t>(blood, 0);
}

Value Visit::standingOf(const Commander& commander) const {
  const Value own = partOf(commander);
  Value standing = Value::record({{"cd_time", own["cd_time"].whole()}});
  int64_t percent = 0;
  for (const Inspiring& kind : kInspirings) {
    standing[kind.counter] = own[kind.counter].whole();
    percent += own[kind.counter].whole() * kind.percent;
  }
  standing["attack_plus"] = percent;
  return standing;
}

Value Visit::note(Commander& commander, const char* field, int64_t value) const {
  // Storing the part first drops what is left of an older visit and sets the start, without which
  // the new value would count as stale.
  commander[boss_.name] = partOf(commander);
  commander[boss_.name][field] = value;
  return Value::record({{"user_boss", standingOf(commander)}});
}

Value Visit::show(Commander& commander, const Value&) {
  Value list = Value::list(), mine = Value::record({{"rank", 0}, {"hurt", 0}});
  for (int64_t rank = 0; const Standing& one : ranking()) {
    Value entry = Value::record({{"rank", ++rank}, {"kid", one.id}, {"hurt", one.score}});
    if (one.id == commander.id()) mine = entry;
    // The loop runs on past the tenth, for the commander's own rank may be lower.
    if (rank > kListed) continue;
    if (const auto attacker = game_.lookUp(one.id)) entry["nickname"] = attacker->nickname();
    list.add(entry);
  }
  return Value::record(
      {{"user_boss", standingOf(commander)}, {"rank_list", list}, {"my_rank", mine}, {"left_blood", bloodLeft()}});
}

Value Visit::attack(Commander& commander, const Value& p) {
  if (!canBeFought()) return refuseAsGone();
  const Value standing = standingOf(commander);
  if (standing["cd_time"].whole() > worldTime())
    return game_.refuse("Your tanks are still reloading.", "战车还在装填，请稍候。");
  Fight fight{
      .type = boss_.fightType, .left = sideOf(game_, commander), .right = bossOf(game_, table(boss_.monsters)[1])};
  if (!fight.left.isAlive()) return refuseAsUnarmed(game_);
  fight.rounds = kRounds;
  fight.right.tanks[kBossPosition - 1].blood = bloodLeft();
  for (Tank& tank : fight.left.tanks) tank.attack += tank.attack * standing["attack_plus"].whole() / 100;

  const Result result = engage(commander, fight);
  Value visit = partOf(keeper_);
  const std::string kid = std::to_string(commander.id());
  visit["hurt"][kid] = visit["hurt"][kid].whole() + result.totalHurt;
  // From here on the rivals' damage is frozen at this moment.
  if (result.isWon()) visit["fell"] = worldTime();
  keeper_[boss_.name] = visit;
  note(commander, "cd_time", worldTime() + kCooldown);

  Value reply = show(commander, p);
  reply["fight_result"] = result.record;
  // A hurt of 40000 earns 1000 + 2000 = 3000 silver; a fruitless attack still earns 1000.
  reply["award"] = commander.receive(AwardType::SILVER, 0, 1000 + result.totalHurt / 20);
  return reply;
}

Value Visit::inspire(Commander& commander, const Value& p) {
  if (!canBeFought()) return refuseAsGone();
  const int64_t type = p["type"].whole();
  if (type < 1 || type > std::ssize(kInspirings))
    return game_.refuse("There is no such encouragement.", "没有这种鼓舞。");
  const Inspiring& kind = kInspirings[type - 1];
  const int64_t times = standingOf(commander)[kind.counter].whole();
  if (times >= kind.most) return game_.refuse("Your crews can't be encouraged any further.", "鼓舞已达上限。");
  commander.pay(kind.currency, kind.price);
  return note(commander, kind.counter, times + 1);
}

Value Visit::endCooldown(Commander& commander, const Value&) {
  if (!canBeFought()) return refuseAsGone();
  if (standingOf(commander)["cd_time"].whole() <= worldTime())
    return game_.refuse("Your tanks are ready.", "战车已就绪。");
  commander.pay(AwardType::DIAMOND, kResetPrice);
  return note(commander, "cd_time", 0);
}

}  // namespace challenge
