/*
 * Shows the mines on offer from the shared mine model and turns taps into requests to the server.
 * A cell only displays one target and reports its tap by index; the view looks that index up in
 * mines().plunderList when the tap comes. Replies lead back to refresh(), which redraws everything
 * from the model, or to showFight(), which plays the battle and then hands out the loot. The
 * callbacks capture `this`, so they are passed along with life().
 */
#include "mine/PlunderView.h"

#include "award/AwardCommand.h"
#include "base/Text.h"
#include "battle/playBattle.h"
#include "core/ColorMapUtil.h"
#include "core/MainCommand.h"
#include "core/NodeUtil.h"
#include "engine/Motion.h"
#include "engine/Stage.h"
#include "mine/MineService.h"
#include "player/EnergyNode.h"
#include "player/UserInfoModel.h"
#include "player/UserResUtil.h"
#include "rules/modules/Trade.h"
#include "ui/ViewStyle1.h"

namespace mine {
namespace {
constexpr TextId kNoOil = 21021_text, kNoRefresh = 21034_text, kPlunderRaised = 21040_text, kShare = 21063_text;
constexpr Grades kPlunder{.percents = Mine::kPlunderPercent,
                          .names = {21058_text, 21059_text, 21060_text, 21061_text, 21062_text},
                          .vipLevelFor = &VipPrivileges::plunderVipLevel,
                          .title = 21037_text,
                          .becomes = 21048_text,
                          .cancel = 21038_text,
                          .confirm = 21036_text,
                          .needsVip = 21035_text,
                          .isAtTop = 21039_text};
// In the row's own units, before its scale. The constructor reads one entry per target, so a
// larger Mine::kTargets needs more entries here: missing ones would still compile, as
// value-initialised points.
constexpr Point kPlaces[Mine::kTargets] = {{-409, 169}, {-155, 131}, {102, 175}, {366, 129}, {617, 169}};
constexpr float kWidthOfRow = 1280, kNameRoom = 180;
}  // namespace

PlunderCell::PlunderCell(std::function<void()> onTap) : BaseView("view/mine/PlunderCell") {
  OnClick("plunderBg", std::move(onTap));
}

void PlunderCell::updateCell(const PlunderTarget& target) {
  const MiningUserEntity& owner = target.owner;
  InjectView<Label>("product").setText(std::to_string(target.curProduct));
  auto& userName = InjectView<Label>("userName");
  userName.setText(owner.nickname);
  // Comes after setText, because the fit depends on the width of the new name.
  NodeUtil::shrinkToFit(userName, kNameRoom);
  InjectView<Label>("userLevel").setText(std::to_string(owner.level));
  InjectView<Sprite>("mineIcon").setPicture(player::getRoleIconByHeadType(owner.head_img));
  InjectView("revengeMark").setVisible(owner.isRevenge);
  // A legion_id of 0 counts as no legion. Without the first test, two players without one (0 == 0)
  // would be marked as members of the same legion.
  InjectView("legion_tip").setVisible(owner.legion_id != 0 && owner.legion_id == mines().legion_id);
}

PlunderView::PlunderView() : BaseView("view/mine/PlunderView") {
  addView<ViewStyle1>({.titleUrl = "Resources/common/title/plunder_title.png", .onExit = [this] { dismiss(); }});
  addViewTo<player::EnergyNode>(InjectView("right")).node().setPosition({-190, 586});
  addViewTo<OilList>(InjectView("left"), OilList::CountdownBeside).node().setPosition({10, 560});
  Node& row = InjectView("plunderList");
  // Scales the cells together with their places: on a stage 1600 wide the factor is 1.25, so the
  // last cell moves from x 617 to about 771.
  row.setScale(Stage::current().size().width / kWidthOfRow);
  // All cells are made once, and refresh() only fills, shows or hides them. `i` is captured by
  // value, so each cell keeps its own index.
  for (size_t i = 0; i < Mine::kTargets; ++i) {
    plunderViewList_.push_back(&addViewTo<PlunderCell>(row, [this, i] { plunder(i); }));
    plunderViewList_.back()->node().setPosition(kPlaces[i]);
    plunderViewList_.back()->node().name = fillIn("target%d", i + 1);
  }
  OnClick("refreshBtn", [this] { askForNewTargets(); });
  // The level is read at the tap, not here, so the offer matches upgrades made since the view was
  // built.
  OnClick("upPlunder",
          [this] { kPlunder.offerUpgrade(mines().plunderLevel, guarded(life(), [this] { upgradePlunderLevel(); })); });
}

void PlunderView::refresh() {
  const auto& targets = mines().plunderList;
  for (size_t i = 0; i < plunderViewList_.size(); ++i) {
    // With fewer targets than cells, the cells left over are hidden but keep their old contents.
    plunderViewList_[i]->node().setVisible(i < targets.size());
    if (i < targets.size()) plunderViewList_[i]->updateCell(targets[i]);
  }
  const int grade = mines().plunderLevel;
  Label& tip = InjectView<Label>("plunderTip");
  tip.setText(text(kShare, kPlunder.percent(grade)));
  tip.setColor(ColorMapUtil::qualityMapColor(grade));
  InjectView<Sprite>("plunderLevel").setPicture(fillIn("Resources/mine/plunder_level_%d.png", grade));
  refreshBtn.setPrice(mines().free_times <= 0);
  InjectView<Sprite>("refresh_txt")
      .setPicture(mines().free_times > 0 ? "Resources/common/txt/mianfeishuaxin.png"
                                         : "Resources/common/txt/tilishuaxin.png");
}

void PlunderView::askForNewTargets() {
  // Noted before the request, as free_times may be different by the time a refusal arrives.
  const bool isFree = mines().free_times > 0;
  const auto offerEnergy = [] { MainCommand::viewRedirectByModuleType(ModuleType::BUY_OR_USE); };
  if (!isFree && player::commander().energy <= 0) {
    hint(text(kNoRefresh));
    return offerEnergy();
  }
  // Only the server knows the price. If it refuses a refresh that costs something, the player has too little energy.
  const auto refused = [=](const Value& reply) {
    // A failure without an error_code is not taken for a lack of energy, and a refused free
    // refresh doesn't lead to the energy screen either.
    if (!isFree && reply["error_code"].exists()) offerEnergy();
  };
  MineService::refresh({life(), [this](const Value&) { refresh(); }, refused});
}

void PlunderView::plunder(size_t index) {
  // The list can have changed since the cell was drawn, so the index is checked again before use.
  if (index >= mines().plunderList.size()) return;
  if (mines().oil <= 0) return hint(text(kNoOil));
  MineService::plunder(mines().plunderList[index], {life(), [this](const Value& reply) { showFight(reply); }});
}

void PlunderView::showFight(const Value& reply) {
  // The loot is copied into the closure, because it is used after the fight, when `reply` may be
  // gone. After a defeat an empty Value takes the same path.
  const auto showLoot = [this, loot = MineService::isWin(reply) ? reply["award"] : Value()] {
    node().run(Sequence(Wait(kOutcomeDelay), Call([loot] { award::AwardCommand::show(loot); })));
  };
  if (battle::playBattle(reply["fight_result"], {.then = guarded(life(), showLoot)})) return;
  refresh();  // the fight can't be shown: goes on as after a fight
  showLoot();
}

void PlunderView::upgradePlunderLevel() {
  // The reply itself is not read: refresh() takes the new level from mines(), and the tip, its
  // colour and the picture follow from it.
  MineService::upgradePlunder({life(), [this](const Value&) {
                                 refresh();
                                 hint(text(kPlunderRaised));
                               }});
}

}  // namespace mine
