/*
 * Lets the battle model take the gains out of a server reply at its Fight step.
 */
#include "battle/install.h"

#include "battle/BattleModel.h"
#include "core/ReplySteps.h"

namespace battle {

void install() {
  onReply(ReplyStep::Fight, [](const Value& reply, const std::string&) { model<BattleModel>().takeGains(reply); });
}

}  // namespace battle
