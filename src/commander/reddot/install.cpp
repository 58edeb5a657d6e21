#include <algorithm>

#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/LoginSteps.h"
#include "core/Runtime.h"
#include "core/ServerClock.h"
#include "player/UserInfoModel.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotModel.h"
#include "reddot/RedDotType.h"
#include "ui/Renewal.h"

namespace reddot {

namespace {
constexpr int64_t kPollEvery = 60;  // seconds of the server's clock

// Adds the rules that need only the server's record. All others are added by the features that know more.
void addRules() {
  using namespace RedDotType;
  using RedDotCommand::onRule;
  onRule(M_MAIL, [] { return isLit("mail") || isLit("gmmail") ? Mark::New : Mark::None; });
  onRule(M_TAB, [] { return isLit("mail") ? Mark::New : Mark::None; });
  onRule(M_TAB_4, [] { return isLit("gmmail") ? Mark::New : Mark::None; });
  onRule(M_EX_CARD, [] {
    const auto& record = model<RedDotModel>();
    return mark(record.count("battlefield") > 0 || record.count("reinforce") > 0);
  });
  for (const char* key : {M_LEGION, LE_HALL, LE_T_APPLY})
    onRule(key, [] { return mark(model<RedDotModel>().count("legion") != 0); });
}

// Asks for the server's record of red dots every minute until the session is over.
void startPolling() {
  EventUtil::add(Runtime::TIMER_UPDATE, login().life, [last = serverTime()](const Value&) mutable {
    last = std::min(last, serverTime());  // if the server's clock has gone back, the minute begins anew
    if (serverTime() - last <= kPollEvery) return;
    last = serverTime();
    RedDotService::get();
  });
}
}  // namespace

void install() {
  addRules();
  onState(LoginStep::RedDots, [](const Value& reply) {
    // Some servers tell the record beside the state, so a renewal brings none. Then the last one stands.
    for (const Value& record : {reply["main"]["red_point"], reply["red_point"]})
      if (record.exists()) return model<RedDotModel>().init(record);
  });
  onLogin(LoginStep::RedDotPoll, [](const Value&) { startPolling(); });
  for (const char* event : {player::LEVEL_CHANGED, Renewal::DONE})
    EventUtil::add(event, dru.life, [](const Value&) { RedDotCommand::emitAll(); });
}

}  // namespace reddot
