// What happens because its time has come. The calendar is caught up before each call, so no feature asks what day it
// was the last time. Work is done in the order of its times, and while it is done the world's time stands there.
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
  Calendar(World& world, std::function<void(const Work& work)> perform);  // by which all that is due gets done

  // While the server was off, no day of some years was missed; of what comes more often only the latest occasions are
  // made up for.
  static constexpr int64_t kMostMadeUp = 31, kMostDaysMadeUp = 1100;
  void eachDayAt(int64_t secondOfDay, Work work) { routines_.push_back({kDay, secondOfDay, std::move(work)}); }
  void every(int64_t seconds, Work work) { routines_.push_back({seconds, 0, std::move(work)}); }

  // Once, at a time. Appointments are a part of the world: a refusal undoes them, and they outlast the server.
  using Keeper = std::function<void(const Value& details)>;
  void onAppointment(const std::string& name, Keeper keeper);
  void appoint(int64_t time, const std::string& name, const Value& details = {});

  // The world's time. It never goes back, so nothing lies in a future that never comes: where the machine's clock does,
  // the world goes on some whole days ahead of it, until the clock leaps forward as far.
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
