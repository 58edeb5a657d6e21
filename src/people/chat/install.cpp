/*
 * Registers how the group battles are fetched, under the module name "group_battles".
 */
#include "chat/ChatModel.h"
#include "events/Event.h"
#include "rules/modules/Occasions.h"

namespace chat {

void install() {
  events::onEvent(ModuleType::GROUP_BATTLES, {.fetch = GroupBattlesService::get, .module = "group_battles"});
}

}  // namespace chat
