/*
 * Writes the energy as "amount/limit" on entering and again after two events: one follows the
 * takeover of a reply's resources, the other comes from the observer of the commander's energy.
 * The commander's record must exist by then.
 */
#include "player/EnergyNode.h"

#include "core/EventUtil.h"
#include "core/MainCommand.h"
#include "player/UserInfoModel.h"
#include "rules/modules/Trade.h"

namespace player {

EnergyNode::EnergyNode() : BaseView("view/common/EnergyNode") {
  OnClick("addEnergyBtn", [] { MainCommand::viewRedirectByModuleType(ModuleType::BUY_OR_USE); });
}

void EnergyNode::onEnter() {
  listen(EventUtil::USER_RESOURCE_DATA_UPDATE, [this] { refresh(); });
  listen(EventUtil::CLIENT_ENERGY_UPDATE, [this] { refresh(); });
  refresh();
}

void EnergyNode::refresh() {
  const int64_t limit = model<UserInfoModel>().getEnergyLimitByVipLevel();
  energyTxt.setText(std::to_string(commander().energy) + "/" + std::to_string(limit));
}

}  // namespace player
