#include "legionwar/install.h"

#include "core/MainCommand.h"
#include "legionwar/LegionWarService.h"
#include "legionwar/Panels.h"
#include "ui/Modules.h"

namespace legionwar {

void install() {
  MainCommand::onOpen(ModuleType::LE_WAR, [](const Value&) {
    war().init();
    LegionWarService::get(true, Modules::opening(kModule, {"legion_war/res/bg.jpg"}, showMainView));
  });
}

}  // namespace legionwar
