/*
 * Ties the commander's record to the rest of the client. The login state and later replies fill
 * it, a timer makes its energy grow, and the holdings are read from it on demand.
 */
#include <utility>

#include "core/Config.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/Holdings.h"
#include "core/LoginSteps.h"
#include "core/ReplySteps.h"
#include "core/Runtime.h"
#include "core/ServerClock.h"
#include "player/UserInfoModel.h"
#include "rules/Energy.h"

namespace player {

namespace {
// Called each second with the server's former and present time. After a slow frame more than a second lies between
// them.
void tick(int64_t before, int64_t now) {
  auto& user = model<UserInfoModel>().userInfoEntity;
  if (!user || !isLoggedIn()) return;
  // Counts the whole periods since energy_uptime. Energy grows when this count differs between the
  // two times, so a tick that skips the exact second of the boundary still notices it.
  const auto periodOf = [&](int64_t time) { return (time - user->energy_uptime) / kEnergyPeriod; };
  if (periodOf(now) != periodOf(before)) user->growEnergy();
  EventUtil::dispatch(EventUtil::RACING_TIME);
  EventUtil::dispatch(EventUtil::BONUS_TIME);
}
}  // namespace

void install() {
  onReply(ReplyStep::ServerTime, [](const Value& reply, const std::string&) {
    if (reply["server_time"].exists()) setServerTime(reply["server_time"].whole());
  });
  onReply(ReplyStep::PlayerRecord,
          [](const Value& reply, const std::string&) { model<UserInfoModel>().updateUserInfo(reply); });
  onState(LoginStep::PlayerRecord, [](const Value& reply) { model<UserInfoModel>().init(reply["main"]); });
  // `last` lives on in the lambda between calls: the exchange hands its old value to tick() and
  // stores the present time. The very first call therefore passes 0 as the former time.
  EventUtil::add(Runtime::TIMER_UPDATE, dru.life,
                 [last = int64_t(0)](const Value&) mutable { tick(std::exchange(last, serverTime()), serverTime()); });
  onHoldings("level", [] { return recordOf(commander().level, commander().exp); });
  // One entry for each row of the currency table, under the row's key; the last pair of brackets
  // reads the property's present value.
  onHoldings("currencies", [] {
    Value held = Value::record();
    for (const auto& [type, currency] : config("currency").fields())
      held[currency["key"].text()] = commander().held(currency["key"].text())();
    return held;
  });
}

}  // namespace player
