// What a store sells, and in which currency. VIP levels, rebates and gifts go by the diamonds bought, of which every
// store sells 60 for a dollar or 10 for a yuan. The tables name their sums in dollars.
#pragma once
#include <cmath>
#include <cstdint>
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

// The diamonds that so many dollars buy. Prices lack a cent, so $4.99 buys as many as $5 would.
inline int64_t diamondsFor(double dollars) { return int64_t(std::ceil(dollars)) * 60; }

// What so many diamonds cost in the store's currency, without the missing cents.
inline double moneyFor(int64_t diamonds, StoreMoney money) {
  return money == StoreMoney::Yuan ? double(diamonds) / 10 : std::round(double(diamonds) / 0.6) / 100;
}
