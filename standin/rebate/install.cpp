/*
 * Registers the rebate events and, after each recharge, mails what events::earnedLate finds for
 * the time of its order, not of its crediting.
 */
#include "standin/mail/Mail.h"
#include "standin/rebate/Rebates.h"
#include "standin/recharge/Ledger.h"

namespace rebate {

void install(Game& game) {
  addGifts(game);
  addRebates(game);
  addFund(game);
  addMilitarySupply(game);
  game.onDeed(recharge::kRecharged, [&game](Commander& commander, const Deed& deed) {
    mail::sendUnclaimed(game, commander, events::earnedLate(game, commander, deed.details["time"].whole()));
  });
}

}  // namespace rebate
