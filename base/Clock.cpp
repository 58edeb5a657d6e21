/*
 * Answers each clock question from the latest living HandClock, or from the machine when there is
 * none; the living ones form a chain through before_.
 */
#include "base/Clock.h"

#include <cassert>
#include <chrono>
#include <utility>

namespace {
constexpr double kLongestFrame = 1;  // seconds; if more have passed since the last frame, the program has slept

HandClock* hand = nullptr;

const auto start = std::chrono::steady_clock::now();

template <class Duration>
double seconds(Duration duration) {
  return std::chrono::duration<double>(duration).count();
}
}  // namespace

double steadyTime() { return hand ? hand->steady_ : seconds(std::chrono::steady_clock::now() - start); }
double wallTime() { return hand ? hand->wall_ : seconds(std::chrono::system_clock::now().time_since_epoch()); }

double wakingTime() {
  static double last = 0, slept = 0;
  if (hand) return hand->steady_;
  // A gap longer than kLongestFrame goes into slept, so the result stands still across it: with
  // calls at 10 and 70 seconds, slept grows from 0 to 60 and both give 10.
  const double now = steadyTime(), passed = now - std::exchange(last, now);
  if (passed > kLongestFrame) slept += passed;
  return now - slept;
}

HandClock::HandClock(double wallTime) : wall_(wallTime), before_(std::exchange(hand, this)) {}

HandClock::~HandClock() {
  assert(hand == this && "the latest one ends first");
  hand = before_;
}

void HandClock::step(double seconds) {
  steady_ += seconds;
  wall_ += seconds;
}
