// The clan war: qualifiers and semi-finals of single commanders, a final of eight clans, and a shop for its tokens.
#include "core/MainCommand.h"
#include "legionwar/LegionWarService.h"
#include "legionwar/Panels.h"
#include "rules/modules/Clan.h"
#include "ui/Modules.h"

namespace legionwar {

void install() {
  MainCommand::onOpen(ModuleType::LE_WAR, [](const Value&) {
    war().init();
    LegionWarService::get(true, Modules::opening(kModule, {"legion_war/res/bg.jpg"}, showMainView));
  });
}

}  // namespace legionwar
