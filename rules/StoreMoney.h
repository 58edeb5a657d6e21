// What a store sells, and in which currency. VIP levels, rebates and gifts count payments in that currency, too, but
// the tables name their sums in dollars.
#pragma once
#include <cmath>
#include <string_view>

enum class StoreMoney {
  Dollars,
  WholeDollars,  // the store itself turns them into the player's currency
  Yuan,
};

// The table with the store's goods, for a client built for this channel, edition and language.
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

// Converts a sum from the tables, in dollars, to the store's currency: $4.99 is ￥30.
inline double sumIn(StoreMoney money, double dollars) {
  if (money == StoreMoney::Dollars) return dollars;
  return std::round(dollars) * (money == StoreMoney::Yuan ? 6 : 1);
}
