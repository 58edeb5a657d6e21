/*
 * Opens the rebate event by itself when it is due, on offer and no guide is running. After a short
 * delay the event's data is requested, and the reply both records the visit and opens the event.
 */
#include "city/RebateOffer.h"

#include "core/ActivitiesCommand.h"
#include "core/Dru.h"
#include "core/Http.h"
#include "core/NumberUtil.h"
#include "core/ServerClock.h"
#include "engine/Stage.h"
#include "engine/net/Storage.h"
#include "events/ActivityLists.h"

namespace city {
namespace {
constexpr char kTime[] = "pay_rebate_time", kStatus[] = "pay_rebate_status";
constexpr float kAfter = 1;

// Due if no visit is recorded, or if the recorded one was on another day.
bool isDue() { return dru.storage->read(kStatus).whole() != 1 || NumberUtil::isOtherDay(dru.storage->read(kTime)); }

void offer() {
  const auto open = [](const Value& reply) {
    // Written when the reply comes, not when the request is sent: a request without a reply leaves
    // the offer due.
    dru.storage->write(kTime, serverTime());
    dru.storage->write(kStatus, 1);
    ActivitiesCommand::showActivity(ModuleType::PAY_REBATE, reply);
  };
  Http::send("Activity.getInfo", Value::record({{"activity_name", ModuleType::PAY_REBATE}}), {}, {login().life, open});
}
}  // namespace

void offerRebate() {
  if (dru.isNoviceGuide || dru.isTriggerGuide || !isDue()) return;
  if (model<ActivityLists>().offers(ModuleType::PAY_REBATE))
    Stage::current().realClock.after(login().life, kAfter, offer);
}

}  // namespace city
