// Twice a day everybody attacks one giant. When its time is up, the ranks by damage are paid by mail.
#include <algorithm>

#include "standin/battle/ComputerHeld.h"
#include "standin/challenge/Mode.h"
#include "standin/mail/Mail.h"

namespace challenge {
using namespace battle;

namespace {
// Of the world: the `start` of the latest visit that was fought, the players' `hurt` by their ids, and when it `fell`.
// Of a commander: that `start`, his `cd_time`, and how often he has inspired.
constexpr std::string_view kBoss = "world boss";
constexpr int64_t kArrivals[] = {12 * kHour, 21 * kHour}, kStay = 2 * kHour;
constexpr int64_t kRounds = 5, kCooldown = kMinute, kResetPrice = 10, kListed = 10;
constexpr int64_t kRivals = 40, kBestRivalsHurt = 4'000'000, kBestRivalsLevel = 90;

struct Inspiring {
  const char* counter;
  int currency;
  int64_t price, percent, most;
};
constexpr Inspiring kInspirings[] = {{"inspire_times1", AwardType::SILVER, 20000, 5, 10},
                                     {"inspire_times2", AwardType::DIAMOND, 20, 10, 5}};

const Value& bossRow() { return table("boss_monster")[1]; }
int64_t midnight() { return worldTime() - secondOfDay(worldTime()); }

// When the present visit began, or else the last one.
int64_t latestArrival() {
  int64_t latest = midnight() - kDay + std::ranges::max(kArrivals);
  for (const int64_t arrival : kArrivals)
    if (midnight() + arrival <= worldTime()) latest = midnight() + arrival;
  return latest;
}
bool isHere() { return worldTime() < latestArrival() + kStay; }

Value ofThisVisit(const Value& holder) {
  if (holder[kBoss]["start"].whole() == latestArrival()) return holder[kBoss];
  return Value::record({{"start", latestArrival()}});
}

struct Attacker {
  int64_t kid, hurt;
};

// The computer's commanders fire steadily for as long as the boss stays.
std::vector<Attacker> rankingOf(const Game& game) {
  std::vector<Attacker> ranking;
  const Value visit = ofThisVisit(game.world.shared);
  for (const auto& [kid, hurt] : visit["hurt"].fields()) ranking.push_back({Value(kid).whole(), hurt.whole()});
  const int64_t seconds = std::min(visit["fell"].whole(worldTime()) - latestArrival(), kStay);
  for (int64_t rival = 1; rival <= kRivals; ++rival)
    ranking.push_back({computerHeldOfLevel(kBestRivalsLevel - rival, dayOf(latestArrival())),
                       kBestRivalsHurt / rival * seconds / kStay});
  std::ranges::stable_sort(ranking, std::greater(), &Attacker::hurt);
  return ranking;
}

int64_t bloodLeft(const Game& game) {
  int64_t blood = bossRow()["blood"].whole();
  for (const Attacker& attacker : rankingOf(game)) blood -= attacker.hurt;
  return std::max<int64_t>(blood, 0);
}

Value standingOf(const Commander& commander) {
  const Value own = ofThisVisit(commander);
  Value standing = Value::record({{"cd_time", own["cd_time"].whole()}});
  int64_t percent = 0;
  for (const Inspiring& kind : kInspirings) {
    standing[kind.counter] = own[kind.counter].whole();
    percent += own[kind.counter].whole() * kind.percent;
  }
  standing["attack_plus"] = percent;
  return standing;
}

Value note(Commander& commander, const char* field, int64_t value) {
  commander[kBoss] = ofThisVisit(commander);
  commander[kBoss][field] = value;
  return Value::record({{"user_boss", standingOf(commander)}});
}

Value show(Game& game, Commander& commander, const Value&) {
  Value list = Value::list(), mine = Value::record({{"rank", 0}, {"hurt", 0}});
  for (int64_t rank = 0; const auto& [kid, hurt] : rankingOf(game)) {
    Value entry = Value::record({{"rank", ++rank}, {"kid", kid}, {"hurt", hurt}});
    if (kid == commander.id()) mine = entry;
    if (rank > kListed) continue;
    if (const auto attacker = game.lookUp(kid)) entry["nickname"] = attacker->nickname();
    list.add(entry);
  }
  return Value::record(
      {{"user_boss", standingOf(commander)}, {"rank_list", list}, {"my_rank", mine}, {"left_blood", bloodLeft(game)}});
}

bool canBeFought(const Game& game) { return isHere() && bloodLeft(game) > 0; }
Value refuseAsGone(const Game& game) { return game.refuse("The boss is not here now.", "首领当前不在战场。"); }

Value attack(Game& game, Commander& commander, const Value& p) {
  if (!canBeFought(game)) return refuseAsGone(game);
  const Value standing = standingOf(commander);
  if (standing["cd_time"].whole() > worldTime())
    return game.refuse("Your tanks are still reloading.", "战车尚在冷却中。");
  Fight fight{.type = FightType::WORLD_BOSS, .left = sideOf(game, commander), .right = bossOf(game, bossRow())};
  if (!fight.left.isAlive()) return refuseAsUnarmed(game);
  fight.rounds = kRounds;
  fight.right.tanks[kBossPosition - 1].blood = bloodLeft(game);
  for (Tank& tank : fight.left.tanks) tank.attack += tank.attack * standing["attack_plus"].whole() / 100;

  const Result result = engage(commander, fight);
  Value visit = ofThisVisit(game.world.shared);
  const std::string kid = std::to_string(commander.id());
  visit["hurt"][kid] = visit["hurt"][kid].whole() + result.totalHurt;
  if (result.isWon()) visit["fell"] = worldTime();
  game.world.shared[kBoss] = visit;
  note(commander, "cd_time", worldTime() + kCooldown);

  Value reply = show(game, commander, p);
  reply["fight_result"] = result.record;
  reply["award"] = commander.receive(AwardType::SILVER, 0, 1000 + result.totalHurt / 20);
  return reply;
}

Value inspire(Game& game, Commander& commander, const Value& p) {
  if (!canBeFought(game)) return refuseAsGone(game);
  const int64_t type = p["type"].whole();
  if (type < 1 || type > std::ssize(kInspirings))
    return game.refuse("There is no such way to inspire.", "没有这种鼓舞方式。");
  const Inspiring& kind = kInspirings[type - 1];
  const int64_t times = standingOf(commander)[kind.counter].whole();
  if (times >= kind.most) return game.refuse("Your crews can't be inspired any further.", "鼓舞已达上限。");
  commander.pay(kind.currency, kind.price);
  return note(commander, kind.counter, times + 1);
}

Value endCooldown(Game& game, Commander& commander, const Value&) {
  if (!canBeFought(game)) return refuseAsGone(game);
  if (standingOf(commander)["cd_time"].whole() <= worldTime())
    return game.refuse("Your tanks are ready.", "战车已就绪。");
  commander.pay(AwardType::DIAMOND, kResetPrice);
  return note(commander, "cd_time", 0);
}

Value prizeOf(int64_t rank) {
  Value prize;
  for (const auto& [id, band] : table("boss_award").fields())
    if (band["front_rank"].whole() <= rank) prize = band["award"];
  return prize;
}

void payRanks(Game& game) {
  for (int64_t rank = 0; const Attacker& attacker : rankingOf(game)) {
    ++rank;
    Commander* player = game.world.find(attacker.kid);
    if (!player) continue;
    mail::send(game, *player, mail::Occasion::WorldBossRank, rank, prizeOf(rank));
    player->did(kPlacedAgainstBoss, 1, Value::record({{"rank", rank}}));
  }
}

// Today's and tomorrow's, for a login may last past midnight.
Value windows() {
  Value list = Value::list();
  for (const int64_t day : {midnight(), midnight() + kDay})
    for (const int64_t arrival : kArrivals)
      list.add(Value::record({{"start", day + arrival}, {"end", day + arrival + kStay - 1}}));
  return list;
}
}  // namespace

void addWorldBoss(Game& game) {
  addMode(game, ModuleType::BOSS, {.hasScreens = false},
          {{"boss.get", show},
           {"boss.attack", attack},
           {"boss.inspire", inspire},
           {"boss.reset", endCooldown},
           {"boss.getTime", [](Game&, Commander&, const Value&) { return Value::record(); }}});
  game.onRecord("main", [](Commander&, Value& main) { main["constant"]["boss"] = windows(); });
  for (const int64_t arrival : kArrivals) game.calendar.eachDayAt(arrival + kStay, [&game] { payRanks(game); });
}

}  // namespace challenge
