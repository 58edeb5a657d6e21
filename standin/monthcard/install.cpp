/*
 * Makes the month cards an event of the game and ties them to recharging: a recharge that names a
 * card extends it by the days it tells. What wasn't claimed goes to `takeUnclaimed`, and a lever
 * sets up cards for tests.
 */
#include "rules/modules/Occasions.h"
#include "standin/Tables.h"
#include "standin/monthcard/MonthCards.h"
#include "standin/recharge/Ledger.h"

namespace monthcard {

void install(Game& game) {
  events::onEvent(
      game, ModuleType::MONTH_CARD,
      {.mark = markOf,
       .info = infoOf,
       .claim = [&game](Commander& commander, auto&, const Value& p) { return claim(game, commander, p["id"].text()); },
       .taken = claimedToday});
  game.onRecord("unclaimed", takeUnclaimed);
  game.onDeed(recharge::kRecharged, [](Commander& commander, const Deed& deed) {
    // Recharges that aren't for a month card name none and are passed over.
    if (const std::string card = deed.details["card"].text(); !card.empty())
      extend(commander, card, deed.details["cardDays"].whole());
  });
  game.onLever("monthcard CARD [DAYS]", "month card 1 or 2 runs so many days longer; without them, for life",
               [](Commander& commander, const Game::Words& words) {
                 // Sets the flag that `statusOf` puts before the days.
                 if (words[1].empty())
                   commander["month_cards"][words[0]]["lifetime"] = true;
                 else
                   extend(commander, words[0], Value(words[1]).whole());
                 return table("month_card")[words[0]].exists();
               });
}

}  // namespace monthcard
