/*
 * Shows the award for the commander's own level above a table of what each level gives daily. The
 * table reads the records of VipModel directly and is set up once, in the constructor. What
 * depends on the commander is drawn by refresh(), on entering and after each change of the
 * recharge data. Claiming goes through VipService and changes nothing here directly: the button
 * gives way to the icon when refresh() finds the award drawn.
 */
#include "recharge/VipAwardDialog.h"

#include <algorithm>

#include "base/Text.h"
#include "core/EventUtil.h"
#include "engine/Button.h"
#include "engine/TableView.h"
#include "player/UserInfoModel.h"
#include "recharge/VipService.h"
#include "ui/Attribute.h"
#include "vip/VipModel.h"

namespace recharge {

namespace {
constexpr int kAwardsInRow = 4;

const std::vector<vip::VipLevelRecord>& levels() { return model<vip::VipModel>().list; }

struct VipAwardCell : BaseView {
  // The level's number is drawn by an Attribute, which takes its place from the layout's vip_icon.
  VipAwardCell() : BaseView("view/vip/VipAwardCell") { level.node().setPosition(InjectView("vip_icon").position()); }

  void render(const vip::VipLevelRecord& record) {
    level.update(record.level);
    // The layout numbers its icons from 1, while the awards count from 0: icon1 and num1 show
    // daily_award[0].
    for (int place = 1; place <= kAwardsInRow; ++place) {
      const Value& gain = record.daily_award[place - 1];
      auto& icon = InjectView<Sprite>(fillIn("icon%d", place));
      // A level may give fewer than four things. The spare icons must be hidden explicitly, since
      // the cell may have shown another level before.
      icon.setVisible(gain.exists());
      if (gain.exists()) icon.setPicture(award::getAwardIconByType(int(gain["type"].whole()), gain["id"]));
      InjectView<Label>(fillIn("num%d", place)).setText(gain["num"].text());
    }
  }

  Attribute& level = addView<Attribute>({.numType = 18, .value = 0});
};
}  // namespace

VipAwardDialog::VipAwardDialog()
    : BaseDialog("view/vip/VipAwardDialog"),
      today_(addViewTo<award::AwardList>(InjectView("today"), {.hasName = false,
                                                               .len = kAwardsInRow,
                                                               .type = award::AwardList::Left,
                                                               .cellSize = {86, 100},
                                                               .itemScale = 0.68f})) {
  OnClose("closeBtn", {}, {.audioType = SoundType::BTN_CLOSE});
  // The level is read at the tap, so a level gained while the dialog is open counts at once.
  OnClick("getAwardBtn", [] { VipService::drawDailyAward(player::commander().vipLevel); });
  InjectView<TableView>("levels").show(
      {.count = [] { return int(levels().size()); },
       .size = {560, 100},
       .make = [] { return create<VipAwardCell>(); },
       .fill = [](Node& row, int index) { viewOf<VipAwardCell>(row).render(levels()[index]); }});
}

void VipAwardDialog::onEnter() {
  listen(EventUtil::USER_RECHARGE_DATA_UPDATE, [this] { refresh(); });
  refresh();
}

void VipAwardDialog::refresh() {
  // The clamp keeps the index below within the list: a commander of level 12 with 10 records sees
  // the award of level 10.
  const int64_t level = std::clamp<int64_t>(player::commander().vipLevel, 0, levels().size());
  const bool isVip = level > 0, isDrawn = isVip && player::commander().isDrawDaily().flag();
  // Level 1 is the record at index 0. Level 0 has no record, so an empty award clears the row.
  today_.update(isVip ? levels()[level - 1].daily_award : Value());
  InjectView<Label>("vipLevel").setText(fillIn("VIP%d", level));
  InjectView("vipTip").setVisible(!isVip);
  InjectView("getAwardIcon").setVisible(isDrawn);
  auto& claim = InjectView<Button>("getAwardBtn");
  // There are three states: without a VIP level the button shows but is dim and dead, with an
  // award to claim it is bright, and after the claim the icon takes its place.
  claim.setVisible(!isDrawn);
  claim.setBright(isVip);
  claim.setTouchable(isVip);
}

}  // namespace recharge
