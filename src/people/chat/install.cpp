#include "chat/BroadcastView.h"
#include "chat/ChatModel.h"
#include "chat/Widget.h"
#include "core/CityGate.h"
#include "events/Event.h"
#include "rules/modules/Occasions.h"

namespace chat {

void install() {
  cityGate().chatStrip = [] { return create<Widget>(); };
  cityGate().broadcastBanner = [] { return create<BroadcastView>(); };
  events::onEvent(ModuleType::GROUP_BATTLES, {.fetch = GroupBattlesService::get, .module = "group_battles"});
}

}  // namespace chat
