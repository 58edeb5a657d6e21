#include "standin/Calendar.h"

#include <algorithm>

#include "base/Log.h"
#include "standin/Once.h"
#include "standin/Tables.h"

namespace {
constexpr int64_t kFurthest = 365 * kDay;  // that anything is planned ahead
constexpr int64_t kLastDay = 100'000;      // in the year 2243

// Moments tell themselves by their size, whatever feature keeps them under whichever name. Days don't, so the name of a
// number that is one has `day` in it.
bool isDay(std::string_view name) {
  constexpr std::string_view kOlderNames[] = {"ends", "hosted on", "dice"};
  return name.find("day") != name.npos || std::ranges::count(kOlderNames, name) > 0;
}

// Of nothing else does anybody have as much.
bool isMoney(std::string_view record, std::string_view name) {
  for (const auto& [type, currency] : table("currency").fields())
    if (currency["key"].text() == name && currency["record"].text("resource") == record) return true;
  return false;
}

// A part of the world with other times. Some records are kept by times, too.
using Change = std::function<Value(std::string_view name, const Value& kept)>;
Value changed(const Value& part, const Change& change, std::string_view name = "") {
  Value result = part.isRecord() ? Value::record() : part.isList() ? Value::list() : part;
  for (const Value& item : part.items()) result.add(item.isRecord() ? changed(item, change) : item);
  for (const auto& [key, field] : part.fields())
    result[change(name, key).text()] = isMoney(name, key) ? field
                                       : field.isNumber() ? change(key, field)
                                                          : changed(field, change, key);
  return result;
}

void changeTimes(World& world, const Change& change) {
  world.shared = changed(world.shared, change);
  for (auto& [id, commander] : world.commanders) static_cast<Value&>(commander) = changed(commander, change);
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
  riseAgain(now - latest);
  if (latest > now + kHour) returnFrom(latest);
  const Value noted = world_.shared["calendar"]["done"];
  const int64_t done = std::min(noted.whole(wall), wall);  // levers turn the time back, too

  std::multimap<int64_t, const Work*> due;
  for (const auto& [period, offset, work] : routines_) {
    int64_t time = wall - (wall - offset) % period;
    const int64_t most = period == kDay ? kMostDaysMadeUp : kMostMadeUp;
    for (int64_t count = 0; count < most && time > done; ++count, time -= period)
      due.emplace(std::min(timeOn(time / kDay, time % kDay), now), &work);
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

// The clock has gone on by so much at once. If that is as far as it had gone back, in one fall or in several, and some
// days without a game, it was behind.
void Calendar::riseAgain(int64_t away) {
  Value fall = world_.shared["calendar"]["set back"];
  std::vector<Value> madeUp;  // the latest first
  size_t undone = 0;
  for (int64_t by = 0; fall.exists() && worldTime() >= fall["at"].whole() + fall["by"].whole(); fall = fall["former"]) {
    madeUp.push_back(fall);
    by += fall["by"].whole();
    if (away >= by && away <= by + by / 4) undone = madeUp.size();
  }
  if (madeUp.empty()) return;
  for (size_t i = 0; i < undone; ++i) returnTo(madeUp[i]);
  world_.shared["calendar"]["set back"] = fall;
}

// The clock has gone back. The day that was lived there comes to its end, as any other, the present one follows upon
// it, and all that still lies ahead comes as much nearer. Nobody knows yet whether it was ahead or is behind now.
void Calendar::returnFrom(int64_t latest) {
  const int64_t now = worldTime(), day = today(), days = dayOf(latest) > day ? dayOf(latest) + 1 - day : 0;
  int64_t seconds = latest - now;
  if (days > 0) {
    const TimeStandsAt nextMidnight(midnightOf(day + days));
    seconds = worldTime() - midnightOf(day);
    catchUp();
  }
  const Value done = world_.shared["calendar"]["done"], former = world_.shared["calendar"]["set back"];
  tellSetRight(latest);
  Value moved = Value::record();  // what each moment was
  changeTimes(world_, [&](std::string_view name, const Value& kept) -> Value {
    const int64_t number = kept.whole();
    if (number > day && number < kLastDay && isDay(name)) return number - days;
    if (number <= now || number > latest + kFurthest) return kept;
    moved[std::to_string(number - seconds)] = number;
    return number - seconds;
  });
  // One that begins anew at each start of the machine goes back again and again. What counts is the first time.
  if (latest - now > kDay && (!former.exists() || std::abs(now - former["at"].whole()) > kDay))
    world_.shared["calendar"]["set back"] =
        Value::record({{"at", now}, {"by", latest - now}, {"done", done}, {"moved", moved}, {"former", former}});
}

// It was behind, and is right again. So nobody was away meanwhile: each moment is again what it was before, what has
// come since happened as much later, and no day is made up for twice.
void Calendar::returnTo(const Value& setBack) {
  const int64_t at = setBack["at"].whole(), by = setBack["by"].whole(), days = dayOf(at + by) - dayOf(at);
  const int64_t done = std::max(setBack["done"].whole(), world_.shared["calendar"]["done"].whole() + by);
  changeTimes(world_, [&](std::string_view name, const Value& kept) -> Value {
    const int64_t number = kept.whole();
    if (number >= dayOf(at) && number < kLastDay && isDay(name)) return number + days;
    if (const Value& before = setBack["moved"][kept.text()]; before.exists()) return before;
    return number >= at && number <= worldTime() + kFurthest ? number + by : kept;
  });
  world_.shared["calendar"]["done"] = done;
  tellSetRight(at + by);
}

void Calendar::tellSetRight(int64_t latest) {
  for (const SetRight& work : setRight_)
    perform_([&] {
      for (auto& [id, commander] : world_.commanders) work(commander, latest);
    });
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
