/*
 * Lets members look at and fight their clan's boss, and pays them when its stay is over. Each call
 * builds a Visit anew around the clan and runs one order on it, with the computer's members as
 * rivals in the ranking. Once a day payRanks builds the same visits again and mails the prizes.
 */
#include "standin/legionmodes/Boss.h"

#include "rules/FightType.h"
#include "standin/Tables.h"
#include "standin/challenge/Boss.h"
#include "standin/chat/Chat.h"
#include "standin/mail/Mail.h"

namespace legionmodes {
using challenge::Visit, legion::Clan;

namespace {
const challenge::Boss kBoss{"clan boss", "legion_boss_monster", FightType::LEGION_BOSS, {19 * kHour}, 4 * kHour};
constexpr int64_t kBossRow = 6;         // the boss's row in the table legion_open_gongneng
constexpr int64_t kBossDestroyed = 14;  // a row of the table broadcast
constexpr int64_t kMostHurtOfRival = 600'000;

Visit visitTo(Clan& clan) {
  Ranking rivals;
  // The whim depends only on the member and the day of arrival, so each new Visit of that day
  // gives a rival the same hurt. A whim of 250 makes 600,000 * 250 / 1000 = 150,000.
  for (const int64_t kid : clan.members())
    if (legion::isComputerHeld(kid))
      rivals.push_back({kid, kMostHurtOfRival * legion::whimOf(kid, dayOf(kBoss.latestArrival())) / 1000});
  return {clan.game(), kBoss, clan, rivals};
}

void onBossMethod(Game& game, const char* name, Visit::Order order) {
  legion::onMemberMethod(game, name, [&game, order](Clan& clan, Commander& member, const Value& p) {
    const std::string level = table("legion_open_gongneng")[kBossRow]["open_level"].text();
    if (order != &Visit::show && clan.level() < Value(level).whole())  // clans below that level may only look
      return game.refuse("The boss comes at clan level " + level + ".", "军团" + level + "级开启军团BOSS。");
    Visit visit = visitTo(clan);
    // Noted before the order runs, so that only the blow that destroys the boss is announced, and
    // not later calls that find it destroyed.
    const bool wasAlive = visit.bloodLeft() > 0;
    const Value reply = (visit.*order)(member, p);
    if (wasAlive && !visit.bloodLeft()) chat::announce(game, kBossDestroyed, {clan["name"].text()});
    return reply;
  });
}

// Pays those who have attacked a clan's boss by their ranks, and once more if the boss has fallen.
void payRanks(Game& game) {
  for (Clan& clan : legion::ranking(game)) {
    // A clan whose record has another start didn't take on the latest boss and is passed over.
    if (clan[kBoss.name]["start"].whole() != kBoss.latestArrival()) continue;
    const Visit visit = visitTo(clan);
    for (int64_t rank = 0; const Standing& attacker : visit.ranking()) {
      // The rank rises before anyone is skipped, so rivals use up ranks too: a player behind two
      // of them is paid by row 3.
      const Value& row = table("legion_boss_rank_award")[++rank];
      Commander* player = game.world.find(attacker.id);
      if (!player || !row.exists()) continue;
      Value prizes = row["award"];
      if (!visit.bloodLeft())
        for (const Value& prize : row["die_award"].items()) prizes.add(prize);
      mail::send(game, *player, mail::Occasion::ClanBossRank, rank, prizes);
    }
  }
}
}  // namespace

void installBoss(Game& game) {
  onBossMethod(game, "legionboss.get", &Visit::show);
  onBossMethod(game, "legionboss.attack", &Visit::attack);
  onBossMethod(game, "legionboss.inspire", &Visit::inspire);
  onBossMethod(game, "legionboss.reset", &Visit::endCooldown);
  game.onRecord("main", [](Commander&, Value& main) { main["constant"]["legion_boss"] = kBoss.windows(); });
  // The boss comes at 19 and stays 4 hours, so payment is at 23, while latestArrival() still means
  // this visit.
  game.calendar.eachDayAt(kBoss.arrivals.front() + kBoss.stay, [&game] { payRanks(game); });
}

}  // namespace legionmodes
