/*
 * Puts the city screen together from smaller views and keeps what depends on level, guide and
 * scrolling up to date. The constructor attaches the views to the nodes of the layout, then wires
 * the menus from kButtons and adds the chat strip and the banner, which need those views to be
 * there. Each entry hooks up red dots and guide targets, calls refresh() and then looks for
 * notices to show. After that, events call refresh() again, while scrolling the map calls only
 * fadeSigns(). The flag isHide_ is shared by hideAction(), which flips it, and fadeSigns(), which
 * reads it.
 */
#include "city/MainView.h"

#include <algorithm>

#include "chat/BroadcastView.h"
#include "chat/Widget.h"
#include "city/ActivitiesIcons.h"
#include "city/Attractions.h"
#include "city/CityMap.h"
#include "city/MessageButtons.h"
#include "city/Notices.h"
#include "city/Status.h"
#include "city/Strips.h"
#include "core/CityGate.h"
#include "core/DRUPlaySound.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "core/InternationalUtil.h"
#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "engine/Attempt.h"
#include "engine/Boxes.h"
#include "engine/FrameAnimation.h"
#include "engine/Label.h"
#include "engine/Motion.h"
#include "engine/ScrollView.h"
#include "engine/Stage.h"
#include "events/ActivityLists.h"
#include "functions/FunctionOpen.h"
#include "player/UserInfoModel.h"
#include "reddot/RedDot.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"
#include "rules/modules/Army.h"
#include "rules/modules/Clan.h"
#include "rules/modules/Front.h"
#include "rules/modules/Occasions.h"
#include "rules/modules/People.h"
#include "ui/Modules.h"
#include "ui/ShownNodes.h"

namespace city {
using namespace player;
using namespace reddot;

namespace {
constexpr TextId kNoEvents = 20001_text;
constexpr InternationalUtil::Words kLevel{"Lv. %d", "%d级"};
constexpr int kPictureBook = 19;
constexpr float kHideTime = 0.3f;
constexpr Point kBottomAway{0, -120}, kRightAway{360, 0};

// A null redDot means that onEnter() adds no signal to the button. The name must exist in the
// layout, since the constructor and onEnter() both look the node up by it.
struct Button {
  const char *name, *moduleType, *redDot;
  TapOptions options = {};
  Value extendData = {};
};
const TapOptions kUnlessDragged{.afterDrag = false};
const TapOptions kToBattle{.audioType = SoundType::CLICK_BATTLE, .afterDrag = false};
const Button kButtons[] = {
    {"storageBtn", ModuleType::STORAGE, RedDotType::M_STOR},
    {"embattleBtn", ModuleType::EMBATTLE, RedDotType::M_EMBAT},
    {"garageBtn", ModuleType::GARAGE, RedDotType::M_GARAGE, kUnlessDragged},
    {"campaignBtn", ModuleType::CHAPTER, RedDotType::M_CAMPA, kToBattle},
    {"equipBtn", ModuleType::EQUIP, RedDotType::M_EQUIP, kUnlessDragged},
    {"alloyBtn", ModuleType::ALLOY, nullptr, kUnlessDragged},
    {"soulBtn", ModuleType::SOUL, nullptr},
    {"legionBtn", ModuleType::LEGION, RedDotType::M_LEGION, kUnlessDragged},
    {"passengerBtn", ModuleType::PASSENGER, nullptr, {}, Value::record({{"idx1", 1}, {"idx2", 1}})},
    {"mailBtn", ModuleType::MAIL, RedDotType::M_MAIL, kUnlessDragged},
    {"Btn_Achievement", ModuleType::ACHIEVEMENT, nullptr},
    {"Btn_Resolve", ModuleType::RESOLVE, nullptr},
    {"Btn_LegionWar", ModuleType::LE_WAR, nullptr},
};

// Features that aren't open yet show the level at which they open: on the button's upper rim, or beneath the building's
// sign.
struct Lock {
  const char *node, *moduleType;
  bool isSign = false;
};
constexpr Lock kLocks[] = {{"passengerBtn", ModuleType::PASSENGER},
                           {"legionBtn", ModuleType::LEGION},
                           {"soulBtn", ModuleType::SOUL},
                           {"alloyBtn", ModuleType::ALLOY},
                           {"Btn_Resolve", ModuleType::RESOLVE},
                           {"technologySign", ModuleType::TECHNOLOGY, true},
                           {"mineSign", ModuleType::MINE_MAIN_VIEW, true}};
constexpr char kLockName[] = "opensAt";
constexpr Color kLockColor{255, 150, 120};
}  // namespace

MainView::MainView() : BaseView("view/main/MainView") {
  InjectCustomView<CityMap>("cityScrollView");
  InjectCustomView<CommanderPanel>("userMesg");
  InjectCustomView<ResourceBar>("res");
  InjectCustomView<Strips>("leftModules");
  InjectCustomView<ActivitiesIcons>("TopBg");
  InjectCustomView<MessageButtons>("Messages");
  // The scroll view belongs to CityMap, but the signs must fade in relation to the menus, which
  // this view owns, so the handler is set here.
  InjectView<ScrollView>("cityScrollView").onScroll = [this] { fadeSigns(); };
  addMenus();
  addWidgets();
}

void MainView::addMenus() {
  for (const Button& button : kButtons) {
    // The handler keeps a reference to its row. That works because kButtons lives as long as the
    // program; rows from a local table would be gone by the time of the tap.
    const auto open = [&button] { MainCommand::viewRedirectByModuleType(button.moduleType, button.extendData); };
    OnClick(button.name, open, button.options);
  }
  OnClick("activityBtn1", [this] { openBattleRoom(); }, {.isScale = false, .afterDrag = false});
  OnClick("activityBtn2", [this] { openEvents(); }, {.isScale = false, .afterDrag = false});
  OnClick("helpBtn", [] { Modules::start("help"); });
  OnClick("HidePic", [this] { hideAction(); });
  // This is decided once, when the view is built; refresh() doesn't look at these buttons'
  // visibility again.
  for (const char* name : {"activityBtn2", "helpBtn", "task", "legionBtn", "mailBtn"})
    InjectView(name).setVisible(!dru.isAudit);
}

// Must run after the constructor has attached MessageButtons and ActivitiesIcons, because viewOf
// fetches those views from their nodes. Both keep hold of what they are given here and go on
// adjusting it.
void MainView::addWidgets() {
  auto& strip = addView<chat::Widget>();
  chatWidget_ = strip.node();
  viewOf<MessageButtons>(InjectView("Messages")).giveRoomTo(strip);
  Node& banner = addView<chat::BroadcastView>().node();
  banner.setVisible(false);
  viewOf<ActivitiesIcons>(InjectView("TopBg")).keepBelow(banner);
}

void MainView::onEnter() {
  DRUPlaySound::playMusic(SoundType::M_W_BG_MS);
  for (const Button& button : kButtons)
    if (button.redDot) RedDotCommand::addSignal(button.redDot, InjectView(button.name));
  RedDotCommand::addSignal(RedDotType::M_BATTLE_R, InjectView("activityBtn1"));
  RedDotCommand::addSignal(RedDotType::M_OP_ACTIVI, InjectView("huodong_img"));

  // CityMap::onEnter() writes its buildings to the same table, so a name used here must not be
  // used there.
  auto& targets = guideGate().targets;
  targets["campaign"] = InjectView("campaignBtn");
  targets["garage"] = InjectView("garageBtn");
  targets["battle room"] = InjectView("activityBtn1");
  targets["supplies"] = InjectView("supplyBtn");
  targets["mail"] = InjectView("mailBtn");

  for (const char* event : {LEVEL_CHANGED, GuideGate::CHANGED}) listen(event, [this] { refresh(); });
  // This only ever hides the button. A player who joins a clan during the visit doesn't get it
  // back here, as showLegionSign() runs only on entry.
  listen(EventUtil::USER_BASE_INFO_DATA_UPDATE, [this] {
    if (!commander().legionId) Btn_LegionWar.setVisible(false);
  });
  refresh();
  showLegionSign();
  checkBossNotices();
  offerRebate(node().visit());
  for (const auto& [order, look] : cityGate().visits) attempt(look);
}

// Runs on entry and again whenever the level or the guide changes, so each step has to bear
// repetition without piling up nodes.
void MainView::refresh() {
  InjectView("HideBg").setVisible(!dru.isNoviceGuide);  // this button lies where the guide points at the campaign
  // Unlike the features in kLocks, this button is hidden until its level is reached instead of
  // showing that level.
  InjectView("Btn_Achievement").setVisible(commander().level >= functions::openLevelOfRow(kPictureBook));
  showAttractions(*this);
  showLocks();
  fadeSigns();
}

void MainView::showLocks() {
  for (const Lock& lock : kLocks) {
    Node& place = InjectView(lock.node);
    // The old label goes before anything is decided, so a feature that has just opened loses it
    // and a repeated call doesn't stack a second one.
    if (Node* shown = place.child(kLockName)) shown->remove();
    const Value& function = functions::functionNamed(lock.moduleType);
    const int64_t level = function["open_level"].whole(1);
    // With an open level of 20, a commander of level 12 sees "Lv. 20" and one of level 20 sees
    // nothing. Features without screens get no label either, whatever the level.
    if (commander().level >= level || !functions::hasScreens(function)) continue;
    Label& opensAt =
        place.add(make<Label>(fillIn(kLevel(), level), TextStyle{.size = 18, .color = kLockColor, .outline = 2}), 2);
    opensAt.name = kLockName;
    opensAt.setPosition({place.size().width / 2, lock.isSign ? -12 : place.size().height - 2});
  }
}

// The names and dots of buildings fade where the map is scrolled beneath the menus at the left and the top, because
// these are transparent. While the menus are put away, all of them show.
void MainView::fadeSigns() {
  constexpr float kLeft = 300, kTop = 190, kFades = 40;
  const auto isSign = [](const Node& node) {
    return node.name.ends_with("Sign") || dynamic_cast<const reddot::RedDot*>(&node);
  };
  for (Node* sign : shownNodes(InjectView("mainBg_2"), isSign)) {
    const Point at = middleOf(*sign);
    // The nearer of the two menu edges decides; a negative value means that the sign lies beneath
    // a menu. At x = 280, well below the top edge, free is -20 and the opacity 1 - 20/40, or 127
    // of 255. From x = 300 on the sign is fully visible, at 260 and less it is gone. With the
    // menus put away, 0 stands for full opacity.
    const float free = isHide_ ? 0 : std::min(at.x - kLeft, Stage::current().size().height - kTop - at.y);
    sign->setOpacity(int(255 * std::clamp(1 + free / kFades, 0.f, 1.f)));
  }
}

void MainView::openBattleRoom() {
  events::ActivityLists::fetch(
      events::ActivityLists::BattleRoom,
      {life(), [](const Value&) { MainCommand::viewRedirectByModuleType(ModuleType::BATTLE_ROOM); }});
}

void MainView::openEvents() {
  using events::ActivityLists;
  // The list is read inside the callback, not at the tap, so that the check for an empty list sees
  // what the fetch has brought. An empty list gives a hint instead of an empty screen.
  const auto open = [](const Value&) {
    if (model<ActivityLists>().names(ActivityLists::Events).empty()) return hint(text(kNoEvents));
    MainCommand::viewRedirectByModuleType(ModuleType::ACTIVITY_LIST);
  };
  ActivityLists::fetch(ActivityLists::Events, {life(), open});
}

void MainView::hideAction() {
  isHide_ = !isHide_;
  DRUPlaySound::playEffect(SoundType::OPEN_MENU);
  HidePic.setPicture(isHide_ ? "Resources/main_city/zhankai.png" : "Resources/main_city/shouna.png");
  // The moves are relative, so showing has to undo hiding exactly: the bottom menu goes by -120
  // and later by +120 in y, the right one by 360 and later by -360 in x.
  const float way = isHide_ ? 1 : -1;
  bottomModules.run(MoveBy(kHideTime, kBottomAway * way));
  Right.run(MoveBy(kHideTime, kRightAway * way));
  for (Node* part : {&bottomModules, &Right}) part->run(isHide_ ? FadeOut(kHideTime) : FadeIn(kHideTime));
  // These parts stay where they are and vanish at once. When they return, they are first made
  // fully transparent, so that the fade starts from nothing instead of flashing up.
  for (Node* part : {&leftModules, &topModules, chatWidget_.get()}) {
    if (!part) continue;
    part->setVisible(!isHide_);
    if (!isHide_) part->setOpacity(0), part->run(FadeIn(kHideTime));
  }
  // Has to follow the flip of isHide_, which decides whether the signs beneath the menus show.
  fadeSigns();
}

// Call this once per entry and not from refresh(): callsToLegionWar() notes the day when it
// answers true, so a second call on that day answers false and would hide the button again.
void MainView::showLegionSign() {
  const bool isCalled = callsToLegionWar();
  Btn_LegionWar.setVisible(isCalled);
  Node& sign = InjectView("legion_sign_action");
  // The animation stays on its node between visits, so it is added only while the node is empty.
  if (!isCalled || !sign.children().empty()) return;
  sign.add(make<FrameAnimation>("Resources/main_city/legion_sign/legion_{}.png", 22, 0.1f)).start();
}

}  // namespace city
