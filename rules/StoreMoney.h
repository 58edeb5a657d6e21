// Each store sells for its own money, and whatever counts what was paid does so in the same: VIP levels, rebates,
// gifts. The tables name such sums in dollars.
#pragma once
#include <cmath>
#include <string_view>

enum class StoreMoney {
  Dollars,
  WholeDollars,  // the store itself turns them into the player's currency
  Yuan,
};

// By the channel and the edition that a client was built for.
constexpr StoreMoney storeMoney(std::string_view channel, std::string_view edition) {
  if (channel == "overseahuawei") return StoreMoney::WholeDollars;
  return edition == "lumo" ? StoreMoney::Yuan : StoreMoney::Dollars;
}

// $4.99 is ￥30.
inline double sumIn(StoreMoney money, double dollars) {
  if (money == StoreMoney::Dollars) return dollars;
  return std::round(dollars) * (money == StoreMoney::Yuan ? 6 : 1);
}
