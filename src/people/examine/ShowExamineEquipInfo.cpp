/*
 * Describes one piece of gear in up to three blocks: its properties, its suit and its alloys. Each
 * block has a method that fills it and returns its height, and the constructor stacks the blocks
 * by these heights. A height of 0 hides the block and lets the next one move up.
 */
#include "examine/ShowExamineEquipInfo.h"

#include <algorithm>

#include "base/Text.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "equip/Suits.h"
#include "ui/DialogStyle.h"

namespace examine {
using namespace equip;

ShowExamineEquipInfo::ShowExamineEquipInfo(const Loadout& loadout, int slot)
    : BaseView("view/examine/ShowExamineEquipInfo") {
  addView<DialogStyle5>({.size = {500, 460}}).bg.setTouchable(false);
  // The slot must hold a piece, because the pointer is followed without a test.
  const EquipEntity& gear = *loadout[slot];
  const std::pair<const char*, float> blocks[] = {
      {"Node_1", showHead(gear)}, {"Node_2", showSuit(gear, loadout)}, {"Node_3", showAlloys(gear.alloy())}};

  // The drawing `plan` fills the lower half where the gear has neither a suit nor alloys.
  InjectView("plan").setVisible(blocks[1].second + blocks[2].second == 0);
  // Blocks hang below one another, so each is placed at minus the sum of the heights above it.
  // With 190 for the head, no suit and 240 for alloys, the alloys start at -190 and the depth ends
  // at 430.
  float depth = 0;
  for (const auto& [name, height] : blocks) {
    InjectView(name).setVisible(height > 0);
    InjectView(name).setPosition({0, -depth});
    depth += height;
  }
  auto& scroll = InjectView<ScrollView>("ScrollView_2");
  // The content is at least as high as the window. As y grows upwards, setting the blocks at the
  // full height keeps a short description at the top.
  const float height = std::max(depth, scroll.size().height);
  scroll.setContentSize({scroll.size().width, height});
  InjectView("blocks").setPosition({0, height});
}

float ShowExamineEquipInfo::showHead(const EquipEntity& gear) {
  auto& name = InjectView<Label>("equipName");
  name.setText(gear.getName());
  name.setColor(gear.getTextColor());
  InjectView<Sprite>("equipBg").setPicture(gear.getIconBg());
  InjectView<Sprite>("equipIcon").setPicture(gear.getIcon());
  InjectView<Label>("part").setText(gear.getComponentName());
  InjectView<Label>("level").setText(std::to_string(gear.level()));
  InjectView<Label>("init_property").setText(gear.getInitPropertyInfo());
  InjectView<Label>("property").setText(gear.getPropertyInfo());
  return 190;
}

float ShowExamineEquipInfo::showSuit(const EquipEntity& gear, const Loadout& loadout) {
  if (!gear.isHasSuit()) return 0;
  const int64_t suitId = gear.getSuitID();
  InjectView<Sprite>("suitTitle").setPicture(gear.getSuitTitle());
  for (const EquipPtr& piece : getSuitEquipBySuitId(suitId)) {
    auto& frame = InjectView<Sprite>(fillIn("suit_bg_%d", piece->getType()));
    auto& icon = InjectView<Sprite>(fillIn("suit_%d", piece->getType()));
    frame.setPicture(gear.getIconBg());
    icon.setPicture(piece->getIcon());
    // Pieces of the suit other than the one described are grey, whether or not the commander wears
    // them.
    for (Sprite* part : {&frame, &icon}) part->setGrey(piece->equip_id() != gear.equip_id());
  }
  // The count includes the piece described and skips empty slots. It decides which rewards of the
  // suit are shown as reached.
  const int worn =
      int(std::ranges::count_if(loadout, [&](const EquipPtr& piece) { return piece && piece->getSuitID() == suitId; }));
  showSuitRewards(*this, suitId, worn);
  auto& lastLine = addViewTo<SuitCell2>(InjectView("lastLine"));
  lastLine.update(suitId, worn);
  // The height of the last line counts only for suits that hasSixProper() accepts.
  return 250 + (hasSixProper(suitId) ? lastLine.getHeight() : 0);
}

float ShowExamineEquipInfo::showAlloys(const Value& sockets) {
  int filled = 0;
  for (int socket = 1; socket <= Gear::kAlloyKinds; ++socket) {
    const Value& record = sockets[Gear::socketOf(socket)];
    InjectView(fillIn("level_bg_%d", socket)).setVisible(record["level"].exists());
    if (!record["level"].exists()) continue;
    AlloyEntity alloy;
    alloy.alloy_id = record["alloy_id"].whole();
    alloy.level = record["level"].whole();
    InjectView<Sprite>(fillIn("alloy_%d", socket)).setPicture(alloy.getIcon());
    InjectView<Label>(fillIn("level_%d", socket)).setText(std::to_string(alloy.level()));
    // Icons stay at their sockets, but the lines of text close up: with sockets 2 and 4 filled,
    // the icons are alloy_2 and alloy_4, the lines att_1 and att_2.
    InjectView<Label>(fillIn("att_%d", ++filled))
        .setText(fillIn("%s + %d", alloy.getAttributeName(), alloy.getAttribute()));
  }
  return filled ? 240 : 0;
}

}  // namespace examine
