/*
 * Ties the player's record and the clock to the server's replies. Login sets the record up, later
 * replies update it, and a tick each second lets energy grow and wakes the countdowns. Level and
 * currencies are also offered as holdings.
 */
#include "player/install.h"

#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/Holdings.h"
#include "core/LoginSteps.h"
#include "core/ReplySteps.h"
#include "core/ServerClock.h"
#include "player/UserInfoModel.h"
#include "rules/Energy.h"

namespace player {

namespace {
// Once a second, after the clock has moved.
void tick() {
  auto& user = model<UserInfoModel>().userInfoEntity;
  // Without a record or a login there is neither growth nor an event.
  if (!user || !isLoggedIn()) return;
  // True when the seconds since energy_uptime are a whole multiple of the period, a difference of
  // zero included.
  if ((serverTime() - user->energy_uptime) % kEnergyPeriod == 0) user->growEnergy();
  EventUtil::dispatch(EventUtil::RACING_TIME);
  EventUtil::dispatch(EventUtil::BONUS_TIME);
}
}  // namespace

void install() {
  onReply(ReplyStep::ServerTime, [](const Value& reply, const std::string&) {
    // A reply without the time leaves the clock as it was.
    if (reply["server_time"].exists()) setServerTime(reply["server_time"].whole());
  });
  onReply(ReplyStep::PlayerRecord,
          [](const Value& reply, const std::string&) { model<UserInfoModel>().updateUserInfo(reply); });
  onLogin(LoginStep::PlayerRecord, [](const Value& reply) { model<UserInfoModel>().init(reply["main"]); });
  EventUtil::add("secondUpdate", dru.life, [](const Value&) { tick(); });
  onHoldings("level", [] { return recordOf(commander().level, commander().exp); });
  onHoldings("currencies", [] {
    // The values go in without names, so their position alone tells them apart.
    const UserInfoEntity& he = commander();
    return recordOf(he.diamond, he.silver, he.energy_server, he.expCard, he.technologyHammer, he.blueIron,
                    he.purpleIron, he.orangeIron, he.expeditionCoins, he.whisky, he.advanceMaterial, he.prestige,
                    he.soul_fragment, he.ticket, he.reputation, he.military_exploit, he.arena_coin);
  });
}

}  // namespace player
