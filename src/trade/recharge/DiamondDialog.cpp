#include "recharge/DiamondDialog.h"

#include "core/MainCommand.h"
#include "rules/modules/Trade.h"

namespace recharge {

DiamondDialog::DiamondDialog() : BaseDialog("view/common/DiamondDialog") {
  OnClick("Button_1", [this] { dismiss(); });
  OnClick("Button_2", [] {
    dismissAllDialogs();
    MainCommand::viewRedirectByModuleType(ModuleType::RECHARGE);
  });
}

}  // namespace recharge
