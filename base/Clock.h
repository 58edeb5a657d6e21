#pragma once
#include <cstdint>

// The clocks of the machine, in seconds.
double steadyTime();  // since the program started; never jumps
double wallTime();    // since 1970; follows the machine's date

// The steady time, less the time that the program has slept because the phone slept or the system stopped it. Only the
// main thread may ask for it, and does so in each frame: two calls more than a second apart tell of a sleep.
double wakingTime();

// While a HandClock exists, all clocks stand still and move only by its steps. If there are several, only the latest
// one counts.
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
  friend double wakingTime();
  double steady_ = 0, wall_;
  HandClock* const before_;
};
