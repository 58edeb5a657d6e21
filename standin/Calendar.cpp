#include "standin/Calendar.h"

#include <algorithm>

#include "base/Log.h"
#include "standin/Once.h"

Calendar::Calendar(World& world) : world_(world) {
  eachDayAt(0, [&world] {
    world.shared.remove("today");
    for (auto& [id, commander] : world.commanders) commander.remove("today");
  });
}

void Calendar::onAppointment(const std::string& name, Keeper keeper) {
  registerOnce(keepers_, name, std::move(keeper), "the appointment " + name);
}

void Calendar::appoint(int64_t time, const std::string& name, const Value& details) {
  if (!keepers_.contains(name)) throw std::logic_error("nobody keeps the appointment " + name);
  world_.shared["calendar"]["appointments"].add(Value::record({{"time", time}, {"name", name}, {"details", details}}));
}

void Calendar::catchUp() {
  // Routines are reckoned by the clock on the wall, so that no midnight comes twice when summer time ends.
  const int64_t now = worldTime(), shift = zoneShift(now), wall = now + shift;
  const Value noted = world_.shared["calendar"]["done"];
  const int64_t done = std::min(noted.whole(wall), wall);  // levers turn the time back, too

  std::multimap<int64_t, const Work*> due;
  for (const auto& [period, offset, work] : routines_) {
    int64_t time = wall - (wall - offset) % period;
    for (int64_t count = 0; count < kMostMadeUp && time > done; ++count, time -= period)
      due.emplace(std::min(time - zoneShift(time - shift), now), &work);  // the clocks may have been changed since
  }
  world_.shared["calendar"]["done"] = due.empty() ? done : wall;  // or the file would be written every second

  for (const auto& [time, work] : due) {
    keepAppointmentsUntil(time);
    const TimeStandsAt standing(time);
    (*work)();
  }
  keepAppointmentsUntil(now);
}

void Calendar::keepAppointmentsUntil(int64_t time) {
  const auto timeOf = [](const Value& appointment) { return appointment["time"].whole(); };
  while (true) {  // one may lead to the next
    const Value::Items all = world_.shared["calendar"]["appointments"].items();
    const Value* first = std::ranges::min_element(all, {}, timeOf);
    if (first == all.end() || timeOf(*first) > time) return;
    Value others = Value::list();
    for (const Value& appointment : all)
      if (&appointment != first) others.add(appointment);
    world_.shared["calendar"]["appointments"] = others;

    const TimeStandsAt standing(timeOf(*first));
    if (const auto keeper = keepers_.find((*first)["name"].text()); keeper != keepers_.end())
      keeper->second((*first)["details"]);
    else
      logWarning("nobody keeps the appointment {} any more", (*first)["name"]);
  }
}
