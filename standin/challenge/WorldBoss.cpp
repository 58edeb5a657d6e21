// The world boss. Twice a day everybody attacks one giant. When its time is up, prizes go out by mail, by the rank in
// damage.
#include "rules/Ranks.h"
#include "rules/modules/Front.h"
#include "standin/battle/ComputerHeld.h"
#include "standin/challenge/Boss.h"
#include "standin/challenge/Mode.h"
#include "standin/mail/Mail.h"

namespace challenge {

namespace {
// The boss arrives at 12:00 and 21:00 and stays two hours, so prizes go out at 14:00 and 23:00.
const Boss kBoss{"world boss", "boss_monster", FightType::WORLD_BOSS, {12 * kHour, 21 * kHour}, 2 * kHour};
constexpr int64_t kRivals = 40, kBestRivalsHurt = 4'000'000, kBestRivalsLevel = 90;

// Built afresh for each request; what must last lies in the world's shared record. The 40 rivals
// fall off by rank: the first has level 89 and 4,000,000 damage, the fortieth level 50 and
// 100,000. They depend on the latest arrival, not on the moment of the request.
Visit visit(Game& game) {
  Ranking rivals;
  for (int64_t rival = 1; rival <= kRivals; ++rival)
    rivals.push_back(
        {battle::computerHeldOfLevel(kBestRivalsLevel - rival, dayOf(kBoss.latestArrival())), kBestRivalsHurt / rival});
  return {game, kBoss, game.world.shared, rivals};
}

// Turns a member function of Visit into a plain function, which is what Method::order holds.
template <Visit::Order order>
Value answer(Game& game, Commander& commander, const Value& p) {
  return (visit(game).*order)(commander, p);
}

void payRanks(Game& game) {
  // The computer's rivals take up ranks too, so the rank is counted before they are skipped: a
  // player behind three of them is fourth.
  for (int64_t rank = 0; const Standing& attacker : visit(game).ranking()) {
    ++rank;
    Commander* player = game.world.find(attacker.id);
    if (!player) continue;
    mail::send(game, *player, mail::Occasion::WorldBossRank, rank, rowOfRank(table("boss_award"), rank)["award"]);
    player->did(kPlacedAgainstBoss, 1, Value::record({{"rank", rank}}));
  }
}
}  // namespace

void addWorldBoss(Game& game) {
  addMode(game, ModuleType::BOSS, {.hasScreens = false},
          {{"boss.get", answer<&Visit::show>},
           {"boss.attack", answer<&Visit::attack>},
           {"boss.inspire", answer<&Visit::inspire>},
           {"boss.reset", answer<&Visit::endCooldown>},
           {"boss.getTime", [](Game&, Commander&, const Value&) { return Value::record(); }}});
  game.onRecord("main", [](Commander&, Value& main) { main["constant"]["boss"] = kBoss.windows(); });
  for (const int64_t arrival : kBoss.arrivals)
    game.calendar.eachDayAt(arrival + kBoss.stay, [&game] { payRanks(game); });
}

}  // namespace challenge
