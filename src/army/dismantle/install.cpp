#include "core/MainCommand.h"
#include "dismantle/ResolveView.h"

namespace dismantle {

void install() {
  MainCommand::onOpen(ModuleType::RESOLVE, [](const Value&) { showScreen<ResolveView>(); });
}

}  // namespace dismantle
