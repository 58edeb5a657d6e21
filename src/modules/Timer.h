// A countdown: calls back every `delay` seconds, `repeatCount` times, and tells how many calls are left. With a count
// of 0 it goes on for ever, and `left` is -1, -2 and so on. It ends with the object that holds it:
//
//   std::optional<Timer> countdown;
//   countdown.emplace(Stage::current().realClock, 1, seconds, [this](int left) { showTime(left); }).start();
//
// What counts down to a time of the server follows the real clock. What belongs to a battle or an animation follows the
// stage clock, which a battle may hurry. For a single delay ask either clock itself: `clock.after(life(), 0.5f, ...)`.
#pragma once
#include <functional>

#include "engine/Timetable.h"

class Timer {
 public:
  Timer(Timetable& clock, float delay, int repeatCount, std::function<void(int left)> callback);
  Timer(const Timer&) = delete;
  Timer& operator=(const Timer&) = delete;

  void start();  // does nothing while it runs; after stop() it goes on from where it was
  void stop();
  void reset();                                       // stops, and begins anew with the next start()
  int currentCount() const { return currentCount_; }  // how many calls there have been, with the present one

 private:
  void tick();

  Timetable& clock_;
  const float delay_;
  const int repeatCount_;
  const std::function<void(int)> callback_;
  int currentCount_ = 0;
  Timetable::Handle running_;
  Life life_;
};
