/*
 * Logs the player in as a visitor once he confirms, and then opens ENTER_GAME; the return button
 * just closes the dialog.
 */
#include "entrance/ReminderDialog.h"

#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "engine/Label.h"
#include "entrance/DRUSDK.h"
#include "rules/modules/Home.h"

namespace entrance {

namespace {
constexpr TextId kVisitorReturns = 113010_text;
}

ReminderDialog::ReminderDialog() : BaseDialog("view/login/ReminderDialog") {
  setBGOpacity(0);
  // Without an earlier visitor the label keeps the text of the view.
  if (model<account::LoginModel>().hasVisitor()) InjectView<Label>("tips").setText(text(kVisitorReturns));
  const auto enter = [this](const Value&) {
    dismiss();
    // Uses nothing of this dialog, so it may follow dismiss().
    MainCommand::viewRedirectByModuleType(ModuleType::ENTER_GAME);
  };
  OnClose("returnBtn", {}, {.isScale = false});
  OnClick("confirmBtn", [this, enter] { DRUSDK::visitorLogin({life(), enter}); }, {.isScale = false});
}

}  // namespace entrance
