/*
 * Registers a handler that shows ExCDKeyDialog when the CD_KEY module is opened.
 */
#include "core/MainCommand.h"
#include "exchange/ExCDKeyDialog.h"
#include "rules/modules/Trade.h"

namespace exchange {

void install() {
  MainCommand::onOpen(ModuleType::CD_KEY, [](const Value&) { showDialog<ExCDKeyDialog>(); });
}

}  // namespace exchange
