// The assembly call: a commander pays for a call, and it brings a random award. The table `assembly` holds the price of
// each of the day's calls.
#include "rules/AwardType.h"
#include "rules/modules/Occasions.h"
#include "standin/Tables.h"
#include "standin/games/Games.h"

namespace games {
using namespace events;

namespace {
constexpr int kCrit = 8;  // a lucky call multiplies its award by this, the most that the client shows
constexpr std::pair<const char*, int> kCallPrice[] = {
    {"silver", AwardType::SILVER}, {"diamond", AwardType::DIAMOND}, {"energy", AwardType::ENERGY}};

int64_t callsMade(const Commander& commander) { return commander.today("assembly calls"); }
const Value& nextCall(const Commander& commander) {
  return table("assembly")[std::to_string(callsMade(commander) + 1)];
}

Value callsOf(const Commander& commander, const Run& run) {
  const auto most = int64_t(table("assembly").size());
  Value calls = Value::record({{"max_times", most},
                               {"today_times", callsMade(commander)},
                               {"left_times", most - callsMade(commander)},
                               {"end_time", run.end}});
  for (const auto& [column, currency] : kCallPrice) calls[column] = nextCall(commander)[column].whole();
  return calls;
}
}  // namespace

void addAssembly(Game& game) {
  const auto call = [&game](Commander& commander, const Run& run, const Value&) {
    const Value& price = nextCall(commander);
    if (!price.exists()) return game.refuse("No calls left.", "召集次数已用完。");
    for (const auto& [column, currency] : kCallPrice) commander.pay(currency, price[column].whole());
    commander.countToday("assembly calls");
    const Value row = commander.drawRow(table("assembly_award"));
    const int64_t single = row["weight1"].whole();
    const int multiple = commander.draw(single + row["weight2"].whole()) < single ? 1 : kCrit;
    Value reply = callsOf(commander, run);
    reply["id"] = row["id"];
    reply["double"] = multiple;
    reply["award"] = commander.receive(multiplied(row["award"], multiple));
    return reply;
  };
  onEvent(game, ModuleType::ASSEMBLY, {.season = {.days = 4, .every = 14, .shift = 5}, .info = callsOf, .claim = call});
}

}  // namespace games
