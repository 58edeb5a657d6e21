// Which events the city offers. Each feature adds its own to the record "activity_list", when they are on.
#include "standin/Clock.h"
#include "standin/Game.h"

namespace {
constexpr int64_t kRacingTime = 7 * 24 * 3600;  // from the first day on

// "new" or "red" by the names of events; so far only levers set any.
Value statusOf(const Commander& commander) {
  const Value& dots = commander["dots"];
  return dots.exists() ? dots : Value::record();
}
}  // namespace

void installActivities(Game& game) {
  // 1: the battle room; 2: behind the events button; 3: icons of their own in the city
  game.onRecord("activity_list", [](Commander& commander, Value& lists) {
    lists = Value::record({{"1", Value::list()}, {"2", Value::list()}, {"3", Value::record()}});
    if (commander["recharge"]["amount"].number() == 0) lists["3"]["first_pay"] = Value::record();
    const int64_t end = commander["joined"].whole() + kRacingTime;
    if (worldTime() < end) lists["3"]["heroic_racing"] = Value::record({{"uptime", end}});
  });
  game.onRecord("main", [&game](Commander& commander, Value& main) {
    main["activity_list"] = game.record("activity_list", commander);
    main["activity_list_status"] = statusOf(commander);
  });
  game.onMethod("Activity.getList", [&game](Commander& commander, const Value& p) {
    return Value::record({{"activity_list", game.record("activity_list", commander)[p["type"].text("2")]},
                          {"activity_list_status", statusOf(commander)}});
  });
}
