// The calendar does the work that the server has to do at set times. Before each call from a client it catches up on
// all that has fallen due, in the order of time; during each piece of work the world's time stands at the moment when
// it was due.
//
//   game.calendar.eachDayAt(22 * kHour, [&game] { payRankRewards(game); });
//
//   game.calendar.onAppointment("service answers", [&game](const Value& details) { ... });
//   game.calendar.appoint(worldTime() + 10, "service answers", Value::record({{"kid", commander.id()}}));
#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "standin/Clock.h"
#include "standin/World.h"

class Calendar {
 public:
  using Work = std::function<void()>;
  Calendar(World& world, std::function<void(const Work& work)> perform);  // `perform` carries out what is due

  // When the server has been off, the calendar makes up for the work it missed: daily work for the first and the last
  // kMostDaysMadeUp days, other work for the last kMostMadeUp times. The first days hand out what players had earned.
  static constexpr int64_t kMostMadeUp = 31, kMostDaysMadeUp = 550;
  void eachDayAt(int64_t secondOfDay, Work work) { routines_.push_back({kDay, secondOfDay, std::move(work)}); }
  void every(int64_t seconds, Work work) { routines_.push_back({seconds, 0, std::move(work)}); }

  // An appointment is work to do once, at a given time. It is kept in the world: it survives a restart of the server,
  // and is undone if the call that made it is refused.
  using Keeper = std::function<void(const Value& details)>;
  void onAppointment(const std::string& name, Keeper keeper);
  void appoint(int64_t time, const std::string& name, const Value& details = {});

  // The world's time follows the machine's clock, but never goes back. If the clock is set back, the world goes on some
  // whole days ahead of it, until the clock has been set right or nobody has played for long.
  void followClock();
  void catchUp();

 private:
  struct Routine {
    int64_t period, offset;
    Work work;
  };
  void keepAppointmentsUntil(int64_t time);

  World& world_;
  const std::function<void(const Work& work)> perform_;
  std::vector<Routine> routines_;
  std::map<std::string, Keeper> keepers_;
};
