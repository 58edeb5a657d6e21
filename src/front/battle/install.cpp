/*
 * Sets how the battle controller is created, and hands the reply of each fight step to
 * `BattleModel` for its gains.
 */
#include "battle/BattleController.h"
#include "battle/BattleModel.h"
#include "core/ReplySteps.h"
#include "ui/ScenesManager.h"

namespace battle {

void install() {
  ScenesManager::roots().battleController = [] { return create<BattleController>(); };
  onReply(ReplyStep::Fight, [](const Value& reply, const std::string&) { model<BattleModel>().takeGains(reply); });
}

}  // namespace battle
