/*
 * Connects mobilizations with the game: the client's methods, the counting of deeds, the hourly
 * step of the computer's members, the settlement when someone leaves his clan, and two levers for
 * tests. A client's call first has to pass the check of the clan's level, then `awaken` fills a
 * clan that has no mobilizations record yet, and only then does the order run.
 */
#include "standin/Tables.h"
#include "standin/mobilize/Member.h"
#include "standin/mobilize/Mobilizations.h"

namespace mobilize {

using namespace legion;

namespace {
void installMethods(Game& game) {
  constexpr int kOpeningRow = 7;
  const std::pair<const char*, MemberOrder> methods[] = {{"LegionSport.sport_list", list},
                                                         {"LegionSport.sport_create", create},
                                                         {"LegionSport.sport_refresh", refresh},
                                                         {"LegionSport.sport_join", join},
                                                         {"LegionSport.sport_award", collect}};
  for (const auto& [name, order] : methods)
    onMemberMethod(game, name, [&game, order = order](Clan& clan, Commander& member, const Value& p) {
      if (clan.level() < table("legion_open_gongneng")[kOpeningRow]["open_level"].whole())
        return game.refuse("Your clan's level is too low to mobilize.", "军团等级不足，无法动员。");
      awaken(clan);
      return order(clan, member, p);
    });
}
}  // namespace

void install(Game& game) {
  installMethods(game);
  installCounting(game);
  game.calendar.every(kHour, [&game] {
    // Clans that no player has looked at yet are left out; `awaken` makes up their last hours when
    // one does.
    for (Clan& clan : ranking(game))
      if (clan[kAll].exists()) spendHour(clan, worldTime() / kHour), clan.save();
  });

  game.onRecord("leaving clan", leave);
  game.onLever("mobilization ROW [COUNT]",
               "the leader of his clan has founded that row of legion_sport, counted so far",
               [&game](Commander& commander, const Game::Words& words) {
                 Clan clan = clanOf(game, commander);
                 const Value& row = table("legion_sport")[words[0]];
                 if (!clan.exists() || !row.exists()) return false;
                 found(clan, clan.holderOf(Legion::kCommander), row);
                 // `found` has just written the new id there.
                 advance(clan, clan["last mobilization"].text(), Value(words[1]).whole());
                 clan.save();
                 return true;
               });
  game.onLever("mobilizable ROW ROW ROW ROW", "these rows of legion_sport are on offer to him", offer);
}

}  // namespace mobilize
