// Buying diamonds for money, and the VIP levels that follow from it.
#include "standin/Tables.h"
#include "standin/recharge/Ledger.h"
#include "standin/recharge/Store.h"
#include "standin/recharge/VipAwards.h"

namespace recharge {
namespace {
constexpr double kMostDollars = 1'000'000;

void addLevers(Game& game) {
  game.onLever("recharge DOLLARS", "he has bought diamonds for so many dollars, in one payment",
               [](Commander& commander, const Game::Words& words) -> Game::Pulled {
                 const double dollars = Value(words[0]).number();
                 // The range is tested first and then negated, so that NaN, for which both
                 // comparisons are false, is refused too. Zero is refused, while exactly a million
                 // passes.
                 if (!(dollars > 0 && dollars <= kMostDollars)) return {false, "that is no amount of money"};
                 credit(commander, {.diamonds = diamondsFor(dollars)});
                 return true;
               });
  game.onLever("vip LEVEL", "he has that VIP level and has paid its price, long before any event",
               [](Commander& commander, const Game::Words& words) -> Game::Pulled {
                 // The fallback -1 lies below the range, whereas 0 is a level that this lever
                 // accepts.
                 const int64_t level = Value(words[0]).whole(-1);
                 if (level < 0 || level > privileges().getMAxVipLevel()) return {false, "there is no such VIP level"};
                 // Sets the total directly instead of calling credit as the lever above does,
                 // since this price counts as paid long ago. Both the total and the level must be
                 // in place before settle looks at the commander.
                 commander["recharge"]["payment_diamond_added"] = table("vip_price")[level]["diamond"].whole();
                 setVipLevel(commander, level);
                 settle(commander);
                 return true;
               });
}
}  // namespace

void install(Game& game) {
  installStore(game);
  installVipAwards(game);
  game.onDeed(Deed::kLoggedIn, [](Commander& commander, const Deed&) { settle(commander); });
  addLevers(game);
}

}  // namespace recharge
