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

int64_t Calendar::now() {
  const Value kept = world_.shared["calendar"];
  const int64_t ahead = kept["ahead"].whole(), latest = kept["latest"].whole();
  const int64_t gap = latest - kHour - clockTime();
  const int64_t passed = clockTime() + ahead * kDay - latest;
  int64_t days = ahead;
  if (gap > ahead * kDay) days = gap / kDay + 1;
  // If the machine's clock has leapt forward by as many days as the world is ahead of it, the clock is right again. A
  // single day is no leap: it may lie between two evenings of play.
  if (ahead > 0 && passed >= std::max<int64_t>(ahead, 2) * kDay - kHour) days = 0;
  if (days != ahead) world_.shared["calendar"]["ahead"] = days;
  stayAhead(days);
  // If the machine's clock has gone back by less than an hour, the world's time stands still until the clock has caught
  // up, so that no day begins twice.
  return std::max(worldTime(), latest);
}

void Calendar::catchUp() {
  // Routines are reckoned by the clock on the wall, so that no midnight comes twice when summer time ends.
  const int64_t now = this->now(), shift = zoneShift(now), wall = now + shift;
  const Value noted = world_.shared["calendar"]["done"];
  const int64_t done = std::min(noted.whole(wall), wall);  // a lever may have turned the time back

  std::multimap<int64_t, const Work*> due;
  for (const auto& [period, offset, work] : routines_) {
    int64_t time = wall - (wall - offset) % period;
    const int64_t most = period == kDay ? kMostDaysMadeUp : kMostMadeUp;
    for (int64_t count = 0; count < most && time > done; ++count, time -= period)
      due.emplace(std::min(timeOn(time / kDay, time % kDay), now), &work);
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
