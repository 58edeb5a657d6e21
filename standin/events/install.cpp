// What the city offers and announces. Each event's feature adds it to the record "activity_list" while it is on, and
// tells how it stands in the record "info of NAME".
#include "standin/Game.h"

namespace events {
namespace {
constexpr int64_t kRacingTime = 7 * kDay;  // from the first day on
constexpr int64_t kBossEvery = kHour;

// "new" or "red" by the names of events; so far only levers set any.
Value statusOf(const Commander& commander) {
  const Value& dots = commander["dots"];
  return dots.exists() ? dots : Value::record();
}

// A new boss comes every hour. As long as nobody can fight, only a lever calls to it.
void addNotices(Commander& commander, Value& main) {
  const int64_t start = worldTime() / kBossEvery * kBossEvery;
  for (const char* boss : {"boss", "legion_boss"})
    main["constant"][boss] = Value::list({Value::record({{"start", start}, {"end", start + kBossEvery}})});
  for (const char* fight : {"boss", "legion_boss", "legion_fight"})
    main[fight + std::string("_is_guide")] = commander["calls"][fight].whole();
}
}  // namespace

void install(Game& game) {
  // 1: the battle room; 2: behind the events button; 3: icons of their own in the city
  game.onRecord("activity_list", [](Commander& commander, Value& lists) {
    lists = Value::record({{"1", Value::list()}, {"2", Value::list()}, {"3", Value::record()}});
    if (commander["recharge"]["amount"].number() == 0) lists["3"]["first_pay"] = Value::record();
    const int64_t end = commander["joined"].whole() + kRacingTime;
    if (worldTime() < end) lists["3"]["heroic_racing"] = Value::record({{"uptime", end}});
    for (const auto& [name, offered] : commander["offers"].fields()) lists["3"][name] = offered;  // a lever's
  });
  game.onRecord("main", [&game](Commander& commander, Value& main) {
    main["activity_list"] = game.record("activity_list", commander);
    main["activity_list_status"] = statusOf(commander);
  });
  game.onRecord("main", addNotices);
  game.onLever("offer EVENT", "from his next login on it has an icon in the city: `pay_rebate`",
               [](Commander& commander, const Game::Words& words) {
                 commander["offers"][words[0]] = Value::record();
                 return true;
               });
  game.onLever("call FIGHT", "from his next login on the city calls him to `boss`, `legion_boss` or `legion_fight`",
               [](Commander& commander, const Game::Words& words) {
                 commander["calls"][words[0]] = 1;
                 return true;
               });
  game.onMethod("Activity.getInfo", [&game](Commander& commander, const Value& p) {
    return Value::record({{"activity_info", game.record("info of " + p["activity_name"].text(), commander)}});
  });
  game.onMethod("Activity.getList", [&game](Commander& commander, const Value& p) {
    return Value::record({{"activity_list", game.record("activity_list", commander)[p["type"].text("2")]},
                          {"activity_list_status", statusOf(commander)}});
  });
}

}  // namespace events
