#include "standin/Calendar.h"

#include <algorithm>

#include "base/Log.h"
#include "standin/Once.h"
#include "standin/Tables.h"

namespace {
void beginDay(World& world) {
  world.shared.remove("today");
  for (auto& [id, commander] : world.commanders) commander.remove("today");
}
}  // namespace

Calendar::Calendar(World& world, std::function<void(const Work& work)> perform)
    : world_(world), perform_(std::move(perform)) {
  eachDayAt(0, [&world] { beginDay(world); });
}

void Calendar::onAppointment(const std::string& name, Keeper keeper) {
  registerOnce(keepers_, name, std::move(keeper), "the appointment " + name);
}

void Calendar::appoint(int64_t time, const std::string& name, const Value& details) {
  if (!keepers_.contains(name)) throw std::logic_error("nobody keeps the appointment " + name);
  world_.shared["calendar"]["appointments"].add(Value::record({{"time", time}, {"name", name}, {"details", details}}));
}

void Calendar::followClock() {
  const Value kept = world_.shared["calendar"];
  const int64_t latest = kept["latest"].whole();
  // The fewest days ahead of the clock with which the world's time doesn't go back. If the clock has gone back by less
  // than an hour, that is none: the world's time stands still until the clock has caught up.
  const int64_t needed = std::max<int64_t>(latest + kDay - kHour - clockTime(), 0) / kDay;
  // Each day since anybody last played makes `needed` a day less. The world stays as far ahead all the same, or whoever
  // plays each evening would have the same day again and again. If less than half is needed, the clock has been set
  // right, or nobody has played for long.
  int64_t ahead = kept["ahead"].whole();
  if (needed > ahead || 2 * needed < ahead) world_.shared["calendar"]["ahead"] = ahead = needed;
  stayAhead(ahead, latest);
}

void Calendar::catchUp() {
  followClock();
  // Routines are reckoned by the clock on the wall, so that no midnight comes twice when summer time ends.
  const int64_t now = worldTime(), wall = now + zoneShift(now);
  const Value noted = world_.shared["calendar"]["done"];
  const int64_t done = std::min(noted.whole(wall), wall);  // summer time may have ended since

  std::multimap<int64_t, const Work*> due;
  for (const auto& [period, offset, work] : routines_) {
    const int64_t latest = wall - (wall - offset) % period;
    const int64_t missed = std::max<int64_t>(latest - done + period - 1, 0) / period;
    const auto makeUp = [&](int64_t ago, int64_t end) {
      for (; ago < end; ++ago) {
        const int64_t time = latest - ago * period;
        due.emplace(std::min(timeOn(time / kDay, time % kDay), now), &work);
      }
    };
    const int64_t most = period == kDay ? kMostDaysMadeUp : kMostMadeUp;
    makeUp(0, std::min(most, missed));
    if (period == kDay) makeUp(std::max(most, missed - most), missed);
  }
  // While nothing is due, `done` stays as it is, or the world's file would be written each second.
  world_.shared["calendar"]["done"] = due.empty() ? done : wall;
  if (!due.empty() || !noted.exists()) world_.shared["calendar"]["latest"] = now;

  for (const auto& [time, work] : due) {
    keepAppointmentsUntil(time);
    const TimeStandsAt standing(time);
    perform_(*work);
  }
  keepAppointmentsUntil(now);
}

void Calendar::keepAppointmentsUntil(int64_t time) {
  const auto timeOf = [](const Value& appointment) { return appointment["time"].whole(); };
  while (true) {  // keeping one appointment may make another that is due
    const Value::Items all = world_.shared["calendar"]["appointments"].items();
    const Value* first = std::ranges::min_element(all, {}, timeOf);
    if (first == all.end() || timeOf(*first) > time) return;
    Value others = Value::list();
    for (const Value& appointment : all)
      if (&appointment != first) others.add(appointment);
    world_.shared["calendar"]["appointments"] = others;

    const TimeStandsAt standing(timeOf(*first));
    if (const auto keeper = keepers_.find((*first)["name"].text()); keeper != keepers_.end())
      perform_([&] { keeper->second((*first)["details"]); });
    else
      logWarning("nobody keeps the appointment {} any more", (*first)["name"]);
  }
}
