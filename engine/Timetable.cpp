/*
 * Keeps the waiting calls in one list and makes those that are due. The list holds the entries,
 * while a handle only watches one, so stopping merely sets a flag and the next callDue drops the
 * entry.
 */
#include "engine/Timetable.h"

#include "engine/Attempt.h"

struct Timetable::Entry {
  Life::Watch owner;
  double interval, last;
  bool once, stopped = false;
  std::function<void(float)> function;
};

void Timetable::Handle::stop() {
  if (auto entry = entry_.lock()) entry->stopped = true;
}
bool Timetable::Handle::isRunning() const {
  auto entry = entry_.lock();
  return entry && !entry->stopped && !entry->owner.ended();
}

Timetable::Handle Timetable::every(const Life& owner, float seconds, std::function<void(float)> function) {
  auto entry = std::make_shared<Entry>(Entry{owner.watch(), seconds, now_, false, false, std::move(function)});
  entries_.push_back(entry);
  return Handle(entry);
}

Timetable::Handle Timetable::after(const Life& owner, float seconds, std::function<void()> function) {
  auto entry = std::make_shared<Entry>(
      Entry{owner.watch(), seconds, now_, true, false, [function = std::move(function)](float) { function(); }});
  entries_.push_back(entry);
  return Handle(entry);
}

void Timetable::advance(double seconds) {
  pass(seconds);
  callDue();
}

void Timetable::callDue() {
  constexpr double crumb = 1e-6;  // against rounding: sixty steps of a sixtieth must make a whole second

  auto due = entries_;  // what is added meanwhile waits for the next frame
  for (auto& entry : due) {
    // An interval of 0 gives 0 < -0.000001, which is false, so such an entry is called at each
    // callDue, even if no time has passed.
    if (entry->stopped || entry->owner.ended() || now_ - entry->last < entry->interval - crumb) continue;
    float passed = float(now_ - entry->last);
    // Counts from now, not from when the call was due: an interval of 1 that is served after 2.5
    // seconds gets one call with 2.5, and the next at 3.5.
    entry->last = now_;
    entry->stopped = entry->once;
    attempt([&] { entry->function(passed); });
  }
  std::erase_if(entries_, [](const auto& entry) { return entry->stopped || entry->owner.ended(); });
}
