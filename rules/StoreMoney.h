// What a store sells, and for which money. VIP levels, rebates and gifts count what was paid in the same money. The
// tables name such sums in dollars.
#pragma once
#include <cmath>
#include <string_view>

enum class StoreMoney {
  Dollars,
  WholeDollars,  // the store itself turns them into the player's currency
  Yuan,
};

// The table of the store's goods, by what a client was built for.
constexpr std::string_view paymentTable(std::string_view channel, std::string_view edition, std::string_view language) {
  if (channel == "overseahuawei") return "payment_brakkahw";
  if (edition == "lumo") return "payment_lumo";
  if (edition == "develop" || edition == "local") return language == "en" ? "payment_brakka" : "payment_dev";
  return edition == "oversea" || edition == "oversea-test" ? "payment_brakka" : "payment_prod";
}

constexpr StoreMoney storeMoney(std::string_view paymentTable) {
  if (paymentTable == "payment_brakkahw") return StoreMoney::WholeDollars;
  return paymentTable == "payment_lumo" || paymentTable == "payment_dev" ? StoreMoney::Yuan : StoreMoney::Dollars;
}

// A sum that the tables name in dollars, in the store's money: $4.99 is ￥30.
inline double sumIn(StoreMoney money, double dollars) {
  if (money == StoreMoney::Dollars) return dollars;
  return std::round(dollars) * (money == StoreMoney::Yuan ? 6 : 1);
}
