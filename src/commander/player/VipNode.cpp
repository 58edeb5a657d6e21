/*
 * Draws the commander's VIP level as a number where the layout has its vip_icon, and redraws it on
 * entering and whenever recharge data changes.
 */
#include "player/VipNode.h"

#include "core/EventUtil.h"
#include "player/UserInfoModel.h"

namespace player {

VipNode::VipNode()
    : BaseView("view/common/VipNode"), level_(addView<Attribute>(Attribute::Params{.numType = 18, .value = 0})) {
  level_.node().setPosition(InjectView("vip_icon").position());
}

void VipNode::onEnter() {
  listen(EventUtil::USER_RECHARGE_DATA_UPDATE, [this] { refresh(); });
  refresh();
}

void VipNode::refresh() { level_.update(int64_t(commander().vipLevel)); }

}  // namespace player
