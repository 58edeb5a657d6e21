/*
 * Counts the ticks of a repeating entry in the given clock and tells the callback how many are
 * left.
 */
#include "modules/Timer.h"

Timer::Timer(Timetable& clock, float delay, int repeatCount, std::function<void(int)> callback)
    : clock_(clock), delay_(delay), repeatCount_(repeatCount), callback_(std::move(callback)) {}

void Timer::start() {
  if (!running_.isRunning()) running_ = clock_.every(life_, delay_, [this](float) { tick(); });
}

void Timer::stop() { running_.stop(); }

void Timer::reset() {
  stop();
  currentCount_ = 0;
}

void Timer::tick() {
  // With a count of 3 the calls tell 2, 1 and 0, and the fourth tick only stops the clock's entry.
  if (repeatCount_ > 0 && currentCount_ == repeatCount_) return stop();
  ++currentCount_;
  const auto callback = callback_;  // a copy, as the callback may destroy this timer
  // Must stay the last step, since `this` may be gone afterwards.
  callback(repeatCount_ - currentCount_);
}
