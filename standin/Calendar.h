// Work that the server does at set times. Before each call the calendar catches up on all that has fallen due, so no
// feature has to ask which day it was the last time. Work is done in the order of its times, and while it is done the
// world's time stands there.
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

  // After the server was off, each missed day of the last years is made up for; of routines that come more often than
  // daily, only the latest occasions.
  static constexpr int64_t kMostMadeUp = 31, kMostDaysMadeUp = 1100;
  void eachDayAt(int64_t secondOfDay, Work work) { routines_.push_back({kDay, secondOfDay, std::move(work)}); }
  void every(int64_t seconds, Work work) { routines_.push_back({seconds, 0, std::move(work)}); }

  // Work to do once, at a given time. Appointments are a part of the world: a refusal undoes them, and they outlast the
  // server.
  using Keeper = std::function<void(const Value& details)>;
  void onAppointment(const std::string& name, Keeper keeper);
  void appoint(int64_t time, const std::string& name, const Value& details = {});

  // The world's time, which never goes back. Where the machine's clock does, the world goes on some whole days ahead of
  // it, until the clock leaps forward as far.
  int64_t now();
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
