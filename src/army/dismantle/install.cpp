/*
 * Makes the command for the RESOLVE module show the dismantling screen once `install` has run.
 */
#include "core/MainCommand.h"
#include "dismantle/ResolveView.h"
#include "rules/modules/Army.h"

namespace dismantle {

void install() {
  MainCommand::onOpen(ModuleType::RESOLVE, [](const Value&) { showScreen<ResolveView>(); });
}

}  // namespace dismantle
