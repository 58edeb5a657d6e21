/*
 * Registers the settings dialogs with MainCommand, so that other modules open them by module type
 * without including them.
 */
#include "core/MainCommand.h"
#include "rules/modules/Home.h"
#include "settings/PushListDialog.h"
#include "settings/SettingDialog.h"

namespace settings {

void install() {
  MainCommand::onOpen(ModuleType::SET, [](const Value&) { showDialog<SettingDialog>(); });
  MainCommand::onOpen(ModuleType::PUSH_SET, [](const Value&) { showDialog<PushListDialog>(); });
}

}  // namespace settings
