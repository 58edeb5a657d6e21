// The visits to the generals. A visit costs diamonds and brings an award; each further one to the same general on one
// day costs more.
#include <algorithm>

#include "rules/AwardType.h"
#include "rules/modules/Occasions.h"
#include "standin/Tables.h"
#include "standin/gifts/Gifts.h"

namespace gifts {
using namespace events;
using namespace ModuleType;

namespace {
constexpr int64_t kDearestVisit = 10;  // costs so many times as much as the day's first visit

std::string visitsTo(const std::string& id) { return "visits to general " + id; }

Value visitCosts(const Commander& commander) {
  Value costs = Value::record();
  for (const auto& [id, row] : table(VISIT_GENERAL).fields())
    costs[id] = row["diamond"].whole() * std::min(commander.today(visitsTo(id)) + 1, kDearestVisit);
  return costs;
}
}  // namespace

void addGenerals(Game& game) {
  const auto info = [](Commander& commander, const Run& run) {
    return Value::record(
        {{"extends_data", visitCosts(commander)}, {"showlist", table(VISIT_GENERAL)}, {"uptime", run.end}});
  };
  const auto visit = [&game](Commander& commander, const Run&, const Value& p) {
    const std::string id = p["id"].text();
    const Value& row = table(VISIT_GENERAL)[id];
    if (!row.exists()) return game.refuse("There is no such general.", "没有这位将军。");
    commander.pay(AwardType::DIAMOND, visitCosts(commander)[id].whole());
    commander.countToday(visitsTo(id));
    return Value::record({{"award", commander.receive(row["award"])},
                          {"activity_info", Value::record({{"extends_data", visitCosts(commander)}})}});
  };
  onEvent(game, VISIT_GENERAL, {.season = {.days = 4, .every = 14, .shift = 5}, .info = info, .claim = visit});
}

}  // namespace gifts
