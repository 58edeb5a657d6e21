/*
 * Sends the requests for the VIP record and its awards; both kinds of claim share draw() and
 * differ only in the method's name.
 */
#include "recharge/VipService.h"

#include "award/AwardCommand.h"
#include "core/EventUtil.h"

namespace recharge {

namespace {
// The award is credited and shown even if the reply lacks the recharge record; the dispatched
// doubt concerns only the record.
void draw(const char* method, int64_t level) {
  Http::send(method, Value::record({{"vip_level", level}}), [](const Value& reply) {
    award::AwardCommand::add(reply["award"]);
    award::AwardCommand::show(reply["award"]);
    // Only the recharge record tells which gifts the player has claimed.
    if (!reply["recharge"].exists()) EventUtil::dispatch(Http::DOUBT, int(Http::Outdated));
  });
}
}  // namespace

void VipService::get(Answer answer) { Http::ask("recharge.get", Value::record(), {}, std::move(answer)); }
void VipService::drawGiftAward(int64_t level) { draw("recharge.drawGiftAward", level); }
void VipService::drawDailyAward(int64_t level) { draw("recharge.drawDailyAward", level); }

}  // namespace recharge
