// The two month cards. A bought card pays an award each day, for a number of days or, if the server says so, for life.
#pragma once
#include <array>
#include <optional>

#include "base/Value.h"
#include "core/BaseModel.h"

namespace monthcard {

struct Card {
  enum Status { NotBought = 1, Waiting, Claimed, LifetimeWaiting, LifetimeClaimed };
  int64_t status = NotBought;   // a Status, or a number that only the server knows
  std::optional<int64_t> days;  // how many days the card still pays; empty if the server names none

  bool isLifetime() const { return status == LifetimeWaiting || status == LifetimeClaimed; }
  bool isWaiting() const { return status == Waiting || status == LifetimeWaiting; }
  bool isClaimed() const { return status == Claimed || status == LifetimeClaimed; }
  void claim();
};

class MonthCards : public BaseModel {
 public:
  static constexpr int kCount = 2;

  void monthCardInit(const Value& info);
  Card& card(int number) { return cards_.at(number - 1); }
  static Value dailyAward(int number);  // what the card pays each day; the diamonds come first

 private:
  std::array<Card, kCount> cards_;
};

}  // namespace monthcard
