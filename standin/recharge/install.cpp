// Buying diamonds for money, and the VIP levels that follow from it.
#include <cmath>

#include "standin/Tables.h"
#include "standin/recharge/Ledger.h"
#include "standin/recharge/Store.h"
#include "standin/recharge/VipAwards.h"

namespace recharge {
namespace {
constexpr double kMostMoney = 1'000'000;
constexpr int64_t kDiamondsPerDollar = 60;

void addLevers(Game& game) {
  game.onLever("recharge AMOUNT [DIAMONDS]", "he has paid so much money, for 60 diamonds a dollar if not told",
               [&game](Commander& commander, const Game::Words& words) -> Game::Pulled {
                 const double money = Value(words[0]).number();
                 if (!(money > 0 && money <= kMostMoney)) return {false, "that is no amount of money"};
                 const int64_t usual = int64_t(std::ceil(money)) * kDiamondsPerDollar;
                 credit(game, commander, {money, Value(words[1]).whole(usual)});
                 return true;
               });
  game.onLever("vip LEVEL", "he has that VIP level and has paid its price, long before any event",
               [](Commander& commander, const Game::Words& words) -> Game::Pulled {
                 const int64_t level = Value(words[0]).whole(-1);
                 if (level < 0 || level > privileges().getMAxVipLevel()) return {false, "there is no such VIP level"};
                 setVipLevel(commander, level);
                 const double price = table("vip_price")[level]["amount"].number();
                 commander["recharge"]["amount"] = sumIn(moneyOf(commander), price);
                 commander["recharge"]["payment_diamond_added"] = table("vip_price")[level]["diamond"].whole();
                 return true;
               });
}
}  // namespace

void install(Game& game) {
  installStore(game);
  installVipAwards(game);
  addLevers(game);
}

}  // namespace recharge
