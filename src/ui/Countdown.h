// The time that is left until a moment of the server's clock, told once a second. As it reads that clock each time, it
// is still right after the phone has slept. The countdown ends with the object that holds it:
//
//   Countdown timeLeft{InjectView<Label>("time"), NumberUtil::DaysClock};
//   timeLeft.runUntil(info["end_time"].whole(), [this] { refresh(); });
#pragma once
#include <functional>

#include "core/NumberUtil.h"
#include "engine/Timetable.h"

class Countdown {
 public:
  explicit Countdown(std::function<void(int64_t secondsLeft)> show) : show_(std::move(show)) {}
  Countdown(Label& label, NumberUtil::TimeForm form);
  Countdown(const Countdown&) = delete;

  // Counts down to `moment` from now on, whatever it counted down to before. `reached` is called once, when no time is
  // left. For a moment that has already passed, 0 is shown and `reached` isn't called.
  void runUntil(int64_t moment, std::function<void()> reached = {});
  void stop() { running_.stop(); }

 private:
  const std::function<void(int64_t)> show_;
  Timetable::Handle running_;
  Life life_;
};
