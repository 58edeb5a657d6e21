// The dots of the torch operation: one on each of its seven days, and one on each tab of the day that is shown. They
// wait for the operation's module, which knows what is left to do and tells it by `reckon`.
#pragma once
#include <array>
#include <functional>
#include <optional>
#include <vector>

#include "core/BaseModel.h"

namespace reddot {

class TorchDots : public BaseModel {
 public:
  struct Day {
    bool isLit = false;
    std::array<bool, 4> tabs{};
  };
  std::function<Day(int day)> reckon = [](int) { return Day(); };

  const std::vector<Day>& getTorchRedArr();   // day 1 first; reckoned when it is first asked for
  void updateTRedDotByDay(int day);           // reckons that day's dots anew
  void updateTorchRedDot(int shownDay);       // shows the dots
  std::optional<bool> isTorchHasDot() const;  // nothing before the days are reckoned

 private:
  std::vector<Day> days_;
};

}  // namespace reddot
