/*
 * Pays the two awards of a VIP level and remembers both claims in commander["recharge"]. A request
 * is checked against vipLevel, then marked, then paid from the table vip_award. Gifts are marked
 * by level, the daily award by a single flag, which the calendar clears once a day for all
 * commanders. The red dot reads the same flag, so it tells of the daily award and not of gifts
 * still to be taken.
 */
#include "standin/recharge/VipAwards.h"

#include "rules/modules/Trade.h"
#include "standin/Tables.h"
#include "standin/events/Event.h"
#include "standin/recharge/Ledger.h"

namespace recharge {
namespace {
bool hasDrawnToday(const Commander& commander) { return commander["recharge"]["is_draw_daily"].flag(); }

Value pay(Commander& commander, int64_t level, const char* column) {
  return Value::record({{"award", commander.receive(table("vip_award")[level][column])}});
}
}  // namespace

void installVipAwards(Game& game) {
  game.onMethod("recharge.get", [](Commander& commander, const Value&) {
    return Value::record({{"recharge", commander["recharge"]}});
  });
  game.onMethod("recharge.drawGiftAward", [&game](Commander& commander, const Value& p) {
    const int64_t level = p["vip_level"].whole();
    // Gifts are open for each level up to his own: at VIP 3 he can take those of 1, 2 and 3, each
    // once.
    if (level < 1 || level > vipLevel(commander)) return game.refuse(Refusal::kVipTooLow);
    const std::string key = std::to_string(level);
    if (commander["recharge"]["gift"][key].exists()) return game.refuse(Refusal::kClaimed);
    commander["recharge"]["gift"][key] = 1;
    return pay(commander, level, "gift_award");
  });
  game.onMethod("recharge.drawDailyAward", [&game](Commander& commander, const Value& p) {
    const int64_t level = p["vip_level"].whole();
    // Only the present level counts here. As one flag serves all levels, rising from 3 to 4 after
    // a claim opens no second award that day.
    if (level < 1 || level != vipLevel(commander)) return game.refuse(Refusal::kVipTooLow);
    if (hasDrawnToday(commander)) return game.refuse(Refusal::kClaimed);
    commander["recharge"]["is_draw_daily"] = 1;
    return pay(commander, level, "daily_award");
  });
  game.calendar.eachDayAt(0, [&game] {
    for (auto& [id, commander] : game.world.commanders) commander["recharge"]["is_draw_daily"] = 0;
  });
  game.onRecord("holdings", [](Commander& commander, Value& held) {
    for (const char* field : {"is_draw_daily", "gift"}) held["VIP awards"][field] = commander["recharge"][field];
  });
  events::onEvent(game, ModuleType::VIP_AWARD, {.mark = [](Commander& commander, const events::Run&) {
                    return events::redIf(vipLevel(commander) > 0 && !hasDrawnToday(commander));
                  }});
}

}  // namespace recharge
