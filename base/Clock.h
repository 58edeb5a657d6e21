#pragma once
#include <cstdint>

// The two clocks of the machine, in seconds.
double steadyTime();  // since the program started; never jumps
double wallTime();    // since 1970; follows the machine's date

// While one exists, both clocks stand still and move only by its steps. Of several, the latest moves them.
class HandClock {
 public:
  static constexpr int64_t kBeginning = 1'700'000'000;

  explicit HandClock(double wallTime = kBeginning);
  ~HandClock();
  HandClock(const HandClock&) = delete;
  HandClock& operator=(const HandClock&) = delete;

  void step(double seconds);

 private:
  friend double steadyTime();
  friend double wallTime();
  double steady_ = 0, wall_;
  HandClock* const before_;
};
