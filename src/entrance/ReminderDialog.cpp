/*
 * Asks before a visitor login: confirming sends it, and its answer closes the dialog and enters
 * the game, while returning just closes the dialog.
 */
#include "entrance/ReminderDialog.h"

#include "core/MainCommand.h"
#include "entrance/DRUSDK.h"

namespace entrance {

ReminderDialog::ReminderDialog() : BaseDialog("view/login/ReminderDialog") {
  setBGOpacity(0);
  const auto enter = [this](const Value&) {
    dismiss();
    MainCommand::viewRedirectByModuleType(ModuleType::ENTER_GAME);
  };
  OnClick("returnBtn", [this] { dismiss(); }, {.isScale = false});
  // `enter` is copied, as the constructor's local is gone by the click.
  OnClick("confirmBtn", [this, enter] { DRUSDK::visitorLogin({life(), enter}); }, {.isScale = false});
}

}  // namespace entrance
