/*
 * Ties passengers into the rest of the game through hooks: awards credit them, fights ask for
 * their bonus, a tank put in another's place takes over the crew, and a newcomer may start with
 * some. Players reach them by four methods, each of which first checks that the feature is open to
 * the commander.
 */
#include "rules/FeatureAwards.h"
#include "standin/events/Event.h"
#include "standin/garage/Lineup.h"
#include "standin/passenger/Passengers.h"
#include "standin/tank/Tanks.h"

namespace passenger {

void install(Game& game) {
  game.onGoods(AwardType::PASSENGER, {.credit = welcome});
  game.onGoods(AwardType::PASSENGER_FRAGMENT, {.credit = gatherFragments});
  tank::onFightBonus(bonusOf);
  game.onDeed(garage::kPutTank, [](Commander& commander, const Deed& deed) {
    handCrewOver(commander, deed.details["replaced"].whole(), deed.details["unique_id"].whole());
  });
  game.onNewcomer([&game](Commander& commander) {
    // The setting is read at each newcomer's arrival, not once at installation.
    if (game.newcomers.hasInvested) furnishPassengers(commander);
  });
  game.onRecord("holdings", [](Commander& commander, Value& held) { held["passengers"] = heldCrew(commander); });

  const auto whenOpen = [&game](const char* method, auto order) {
    game.onMethod(method, [&game, order](Commander& commander, const Value& p) {
      return isOpenTo(commander) ? order(game, commander, p) : events::refuseAsClosed(game, commander, "passenger");
    });
  };
  whenOpen("passenger.getpassengerlist",
           [](const Game&, Commander& commander, const Value&) { return stateOf(commander); });
  whenOpen("passenger.extract", recruit);
  whenOpen("passenger.joinformation", mount);
  whenOpen("passenger.uplevel", upgrade);
}

}  // namespace passenger
