// The red dots of the event "torch operation": one on each of its seven days, and one on each tab of the day that is
// shown. What is left to do on a day is known by a module that is downloaded for the event. It tells this by `reckon`;
// without the module all dots stay dark.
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

  const std::vector<Day>& getTorchRedArr();   // the dots of all days, from day 1 on
  void updateTRedDotByDay(int day);           // asks `reckon` for that day's dots again
  void updateTorchRedDot(int shownDay);       // shows the dots of all days, and of the shown day's tabs
  std::optional<bool> isTorchHasDot() const;  // whether any is lit; nothing before another function here was called

 private:
  std::vector<Day> days_;
};

}  // namespace reddot
