/*
 * Shows the commander's data and resources and keeps them current. Both views follow one pattern:
 * onEnter subscribes to the events that announce new data and draws once, and every event leads to
 * refresh, which reads the models afresh, so no numbers are kept here. ResourceBar also colours
 * the numbers that a resource update raised or lowered, as told by the commander's risen and
 * fallen lists.
 */
#include "city/Status.h"

#include "base/Text.h"
#include "core/ColorMapUtil.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/InternationalUtil.h"
#include "core/MainCommand.h"
#include "core/NodeUtil.h"
#include "core/NumberUtil.h"
#include "player/UserInfoModel.h"
#include "rules/AwardType.h"
#include "rules/modules/Home.h"
#include "rules/modules/Trade.h"

namespace city {
using namespace player;

using MainCommand::viewRedirectByModuleType;

constexpr float kNameRoom = 205;  // width for the commander's name, up to the VIP badge

CommanderPanel::CommanderPanel() {
  OnClick("settingBtn", [] { viewRedirectByModuleType(ModuleType::SET); }, {.afterDrag = false});
  OnClick("vipBtn", [] { viewRedirectByModuleType(ModuleType::VIP); }, {.afterDrag = false});
  // During an audit vipBtn is hidden, so this button opens the recharge screen directly; otherwise
  // it leads to the VIP screen.
  OnClick("chargeBtn", [] { viewRedirectByModuleType(dru.isAudit ? ModuleType::RECHARGE : ModuleType::VIP); });
}

void CommanderPanel::onEnter() {
  listen(EventUtil::USER_BASE_INFO_DATA_UPDATE, [this] { refresh(); });
  listen(EventUtil::USER_RECHARGE_DATA_UPDATE, [this] { refresh(); });
  refresh();
}

void CommanderPanel::refresh() {
  // Read once, so that the bar and the figure beside it agree.
  const double percent = model<UserInfoModel>().getUserExpPercent();
  nameTxt.setText(commander().name());
  NodeUtil::shrinkToFit(nameTxt, kNameRoom);
  lvTxt.setText("Lv. " + std::to_string(commander().level));
  fightPower.setText(std::to_string(commander().fightPower));
  userExpBar.setPercent(float(percent));
  userExpPercent.setText(numberText(percent) + "%");
  headImg.setPicture(model<UserInfoModel>().getRoleIcon());
  vipBtn.setPicture("Resources/main_city/vip/v" + std::to_string(commander().vipLevel) + ".png");
  vipBtn.setVisible(!dru.isAudit);
}

ResourceBar::ResourceBar() {
  // The lambda below keeps its own copy, since this local is gone when the button is tapped.
  const Value energyItem = Value::record({{"type", AwardType::STORAGE}, {"num", 1}, {"id", 1}});
  OnClick("addEnergyBtn",
          [energyItem] { viewRedirectByModuleType(ModuleType::BUY_OR_USE, Value::list({energyItem})); });
  OnClick("Image_3", [] { viewRedirectByModuleType(ModuleType::RECHARGE); });
}

void ResourceBar::onEnter() {
  commander().risen.clear();  // changes from before the city opened don't flash
  commander().fallen.clear();
  listen(EventUtil::USER_RECHARGE_DATA_UPDATE, [this] { refresh(); });
  listen(EventUtil::CLIENT_ENERGY_UPDATE, [this] { refresh(); });
  // Only this event flashes. The two above redraw the texts without any colour.
  listen(EventUtil::USER_RESOURCE_DATA_UPDATE, [this] {
    flashChanges();
    refresh();
  });
  refresh();
}

void ResourceBar::onExit() {
  // A flash stopped halfway would leave its label enlarged or tinted, so scale and colour go back
  // to their defaults as well.
  for (Label* label : {&energyTxt, &silverTxt, &diamondTxt}) {  // a flash may still be running
    label->stopMotions();
    label->setScale(1);
    label->setColor({});
  }
}

void ResourceBar::refresh() {
  using InternationalUtil::getResNumString;
  // The limit depends on the VIP level, which is one reason to redraw after a recharge and not
  // just after energy changes.
  const int64_t limit = model<UserInfoModel>().getEnergyLimitByVipLevel();
  energyTxt.setText(getResNumString(commander().energy()) + "/" + std::to_string(limit));
  silverTxt.setText(getResNumString(commander().silver()));
  diamondTxt.setText(getResNumString(commander().diamond()));
}

// Silver in risen, for example, flashes silverTxt in the GAIN colour; a type in both lists would
// get both calls, LOSS last.
void ResourceBar::flashChanges() {
  for (ResourceType type : commander().risen) NumberUtil::numRefreshAnim(labelOf(type), ColorMapUtil::GAIN);
  for (ResourceType type : commander().fallen) NumberUtil::numRefreshAnim(labelOf(type), ColorMapUtil::LOSS);
}

// Any type other than silver and energy ends at the diamonds' label, so a new resource type needs
// its own case here.
Label& ResourceBar::labelOf(ResourceType type) {
  if (type == ResourceType::SILVER) return silverTxt;
  return type == ResourceType::ENERGY ? energyTxt : diamondTxt;
}

}  // namespace city
