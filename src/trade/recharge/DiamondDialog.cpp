/*
 * Offers two ways out: one button just closes the dialog, the other dismisses all dialogs before
 * opening RECHARGE.
 */
#include "recharge/DiamondDialog.h"

#include "core/MainCommand.h"
#include "rules/modules/Trade.h"

namespace recharge {

DiamondDialog::DiamondDialog() : BaseDialog("view/common/DiamondDialog") {
  OnClose("Button_1", {}, kUsualTap);
  OnClick("Button_2", [] {
    dismissAllDialogs();
    MainCommand::viewRedirectByModuleType(ModuleType::RECHARGE);
  });
}

}  // namespace recharge
