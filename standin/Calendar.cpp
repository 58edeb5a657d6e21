#include "standin/Calendar.h"

#include <algorithm>

#include "base/Log.h"
#include "standin/Once.h"

namespace {
constexpr int64_t kLongestWait = 3 * kDay;  // for a free draw or the like
constexpr int64_t kLongAbsence = 14 * kDay;

// Whoever sets his clock right after it was ahead plays on from the present: what has begun in that future begins now,
// and ends as much later as it would have.
void bringBack(Value& thing) {
  constexpr std::string_view kBeginnings[] = {"since",  "oil_since", "energy_uptime", "times_uptime", "start_time",
                                              "joined", "last seen", "opened",        "fell",         "send_time"};
  constexpr std::string_view kEnds[] = {"end_time", "timelimit"}, kDays[] = {"day", "last day", "hosted on"},
                             kWaits[] = {"due", "passenger_pools"};
  const auto isOneOf = [](const auto& names, std::string_view name) { return std::ranges::count(names, name) > 0; };
  const int64_t now = worldTime();
  int64_t ahead = 0;
  for (const auto& [name, field] : thing.fields())
    if (isOneOf(kBeginnings, name)) ahead = std::max(ahead, field.whole() - now);
  for (const auto& [name, field] : thing.fields()) {
    if (isOneOf(kBeginnings, name) && field.whole() > now) thing[name] = now;
    if (isOneOf(kEnds, name) && ahead) thing[name] = field.whole() - ahead;
    if (isOneOf(kDays, name) && field.whole() > today()) thing[name] = today() - 1;
    if (!field.isRecord()) continue;
    Value inner = field;
    if (isOneOf(kWaits, name)) {
      for (const auto& [what, moment] : field.fields())
        if (moment.whole() > now + kLongestWait) inner[what] = now;
    } else {
      bringBack(inner);
    }
    if (inner != field) thing[name] = inner;
  }
}

// A commander's first weeks wait while nobody plays for long. So he has them also when he began while the clock was
// wrong.
void moveFirstWeeks(World& world, int64_t by) {
  if (std::abs(by) < kLongAbsence) return;
  for (auto& [id, commander] : world.commanders)
    commander["first weeks"] = commander["first weeks"].whole(commander["joined"].whole()) + by;
}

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

void Calendar::catchUp() {
  // Routines are reckoned by the clock on the wall, so that no midnight comes twice when summer time ends.
  const int64_t now = worldTime(), shift = zoneShift(now), wall = now + shift;
  const Value kept = world_.shared["calendar"]["latest"];
  const int64_t latest = kept.whole(now);
  moveFirstWeeks(world_, now - latest);
  if (latest > now + kHour) {
    if (dayOf(latest) > today()) beginDay(world_);
    bringBack(world_.shared);
    for (auto& [id, commander] : world_.commanders) bringBack(commander);
  }
  const Value noted = world_.shared["calendar"]["done"];
  const int64_t done = std::min(noted.whole(wall), wall);  // levers turn the time back, too

  std::multimap<int64_t, const Work*> due;
  for (const auto& [period, offset, work] : routines_) {
    int64_t time = wall - (wall - offset) % period;
    const int64_t most = period == kDay ? kMostDaysMadeUp : kMostMadeUp;
    for (int64_t count = 0; count < most && time > done; ++count, time -= period)
      due.emplace(std::min(time - zoneShift(time - shift), now), &work);  // the clocks may have been changed since
  }
  world_.shared["calendar"]["done"] = due.empty() ? done : wall;  // or the file would be written every second
  if (!due.empty() || !kept.exists() || latest > now) world_.shared["calendar"]["latest"] = now;

  for (const auto& [time, work] : due) {
    keepAppointmentsUntil(time);
    const TimeStandsAt standing(time);
    perform_(*work);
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
      perform_([&] { keeper->second((*first)["details"]); });
    else
      logWarning("nobody keeps the appointment {} any more", (*first)["name"]);
  }
}
