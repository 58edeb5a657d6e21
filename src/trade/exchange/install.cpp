#include "core/MainCommand.h"
#include "exchange/ExCDKeyDialog.h"

namespace exchange {

void install() {
  MainCommand::onOpen(ModuleType::CD_KEY, [](const Value&) { showDialog<ExCDKeyDialog>(); });
}

}  // namespace exchange
