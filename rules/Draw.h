// One draw of cards in the card extraction, and its price.
#pragma once
#include <cstdint>

struct Draw {
  enum Side { Left = 1, Right };    // the left one is paid in recruit orders, the right one in diamonds
  enum Type { Free, Single, Ten };  // the numbers that requests use
  static constexpr int64_t kRecruitOrder = 10, kReinforcementOrder = 3;  // ids of the items

  Side side;
  Type type;

  int cards() const { return type == Ten ? 10 : 1; }
  int64_t price() const {
    if (type == Free) return 0;
    if (side == Left) return cards();
    return type == Ten ? 2700 : 288;
  }
  const char* name() const { return side == Left ? "battlefield" : "reinforce"; }  // in requests and red dots
};
