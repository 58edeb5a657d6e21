/*
 * Connects gear to the game: what awards of gear, fragments and alloys give, the bonus of tanks,
 * the clients' methods, the exchange of tanks in the formation, and the gear that newcomers start
 * with.
 */
#include "rules/AwardType.h"
#include "rules/FeatureAwards.h"
#include "standin/equip/Armoury.h"
#include "standin/garage/Lineup.h"
#include "standin/tank/Tanks.h"

namespace equip {
namespace {
void installArmoury(Game& game) {
  constexpr int64_t most = 2000;
  // Shared by the two lambdas below, so that a count set by the lever reaches commanders who join
  // later. At 0 they get no stock.
  const auto stock = std::make_shared<int64_t>(0);
  game.onNewcomer([stock](Commander& commander) {
    if (*stock) stockArmoury(commander, *stock);
  });
  game.onLever("armoury COUNT", "newcomers have so many free pieces of gear, most of a suit, alloys and fragments",
               [stock](const Game::Words& words) {
                 // The fallback -1 fails the range check, so a word without a number is refused
                 // instead of counting as 0, which is valid and ends the stocking.
                 const int64_t count = Value(words[0]).whole(-1);
                 if (count < 0 || count > most) return false;
                 return *stock = count, true;
               });
}
}  // namespace

void install(Game& game) {
  game.onGoods(AwardType::EQUIP, pieceGoods("equip", newGear));
  game.onGoods(AwardType::EQUIP_FRAGMENT, fragmentGoods());
  for (int kind = 1; kind <= Gear::kAlloyKinds; ++kind)
    game.onGoods(AwardType::ALLOY_1 + kind - 1, pieceGoods("alloy", std::bind_front(newAlloy, kind)));
  tank::onBonus(bonusInFormation);

  game.onMethod("equip.equipment", load);
  game.onMethod("equip.unload", unload);
  game.onMethod("equip.strengthen", strengthen);
  game.onDeed(garage::kPutTank, handGearOver);

  game.onNewcomer(furnishGear);
  installArmoury(game);
  game.onRecord("main", tellMain);
  game.onRecord("holdings", tellHoldings);
}

}  // namespace equip
