#include "base/Clock.h"

#include <cassert>
#include <chrono>

namespace {
struct Times {
  double steady, wall;
};
bool byHand = false;
Times hand;

const auto start = std::chrono::steady_clock::now();

template <class Duration>
double seconds(Duration duration) {
  return std::chrono::duration<double>(duration).count();
}
}  // namespace

double steadyTime() { return byHand ? hand.steady : seconds(std::chrono::steady_clock::now() - start); }
double wallTime() { return byHand ? hand.wall : seconds(std::chrono::system_clock::now().time_since_epoch()); }

HandClock::HandClock(double wallTime) {
  assert(!byHand && "one hand moves the clocks");
  hand = {0, wallTime};
  byHand = true;
}

HandClock::~HandClock() { byHand = false; }

void HandClock::step(double seconds) {
  hand.steady += seconds;
  hand.wall += seconds;
}
