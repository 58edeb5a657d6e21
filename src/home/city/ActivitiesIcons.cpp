#include "city/ActivitiesIcons.h"

#include <algorithm>
#include <vector>

#include "city/CityMap.h"
#include "core/ActivitiesCommand.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "core/NumberUtil.h"
#include "core/SDK.h"
#include "core/ServerClock.h"
#include "engine/Motion.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "events/ActivityLists.h"
#include "gifts/GiftsModel.h"
#include "player/UserInfoModel.h"
#include "reddot/RedDotCommand.h"
#include "rules/modules/Occasions.h"

namespace city {
using namespace player;
using namespace reddot;

namespace {
constexpr int kLeastPerRow = 5;
constexpr Size kCell{105, 100};
// Additional height of the row with the icon of the heroic race, which shows its remaining time below.
constexpr float kCountdown = 26;
constexpr Point kFirst{kCell.width / 2, 50};
constexpr float kHeight = 100, kMargin = 12, kScale = 0.85f, kLeastScale = 0.65f;
// The banner on which broadcasts cross the city. The reach is half the banner's width.
constexpr float kBannerHeight = 40, kBannerReach = 300;
// Places for the banner, between the signs of the buildings.
constexpr struct {
  float usual, lowest;  // distances from the top: where the banner stands, and how far the icons may push it down
} kBannerPlaces[] = {{200, 206}, {355, 373}};
constexpr float kCommandCentre = 535, kBattleRoom = 190;  // the buildings' widths, at the left and the right

void quieten(Node& icon) {
  icon.stopMotions();
  icon.setRotation(0);
  icon.setScale(1);
}
}  // namespace

ActivitiesIcons::ActivitiesIcons() {
  OnClick("fanBtn", [] { SDK::openURL(dru.FAN_PAGE); });
}

void ActivitiesIcons::onEnter() {
  listen(EventUtil::ACTIVITY_REFRESH, [this] { refresh(); });
  listen(GuideGate::CHANGED, [this] { refresh(); });
  listen(LEVEL_CHANGED, [this] { refresh(); });
  listen(EventUtil::RACING_TIME, [this] { showRacingTime(); });
  icons.removeChildren();
  refresh();
}

// Icons that are still listed keep their nodes, so that a finger that rests on one isn't lost.
void ActivitiesIcons::refresh() {
  const auto names = model<events::ActivityLists>().names(events::ActivityLists::Icons);
  std::vector<Ref<>> gone;
  for (const auto& icon : icons.children())
    if (!std::ranges::count(names, icon->name)) gone.emplace_back(*icon);
  for (const Ref<>& icon : gone) icon->remove();
  const bool isGuided = dru.isNoviceGuide || dru.isTriggerGuide;  // the icons cover buildings that a guide points at
  node().setVisible(!names.empty() && !isGuided && !dru.isAudit);

  // The bar keeps between the command centre and the battle room, and its icons shrink before a further row covers the
  // city. Rows stand so close together that three of them still leave the sign of the card extraction free. The last
  // cell is for the fan page's button.
  const float right = Stage::current().size().width - kBattleRoom, room = right - kCommandCentre;
  const int cells = int(names.size()) + 1, perRow = std::max(kLeastPerRow, int(room / (kCell.width * kLeastScale)));
  const auto racing = std::ranges::find(names, ModuleType::HEROIC_RACING);
  const int racingRow = racing == names.end() ? cells : int(racing - names.begin()) / perRow;
  const auto placeOf = [&](int cell) {
    const int row = cell / perRow;
    return kFirst + Point{cell % perRow * kCell.width, -row * kCell.height - (row > racingRow ? kCountdown : 0)};
  };
  for (int i = 0; i < int(names.size()); ++i) {
    Node* icon = icons.child(names[i]);
    (icon ? *icon : addIcon(names[i])).setPosition(placeOf(i));
  }
  // This button stands a little lower, so that its name is on one line with the icons' names.
  fanBtn.setPosition(placeOf(cells - 1) - Point{0, 4});
  showRacingTime();
  remindOfFirstPay();

  const float width = std::min(cells, perRow) * kCell.width, scale = std::min(kScale, room / width);
  lastRow_ = placeOf(cells - 1).y;
  foot_ = lastRow_ - kHeight / 2 - (racingRow == (cells - 1) / perRow ? kCountdown : 0);
  if (cells > perRow) addGround(width);
  node().setSize({width, kHeight});
  node().setScale(scale);
  node().setPosition({node().parent()->fromStage({right - width * scale, 0}).x, node().position().y});
  placeBanner();
}

// With more than one row the icons lie over buildings; this ground keeps their names readable.
void ActivitiesIcons::addGround(float width) {
  Sprite& ground = icons.add(make<Sprite>("Resources/main_city/icons_ground.png"), -1);
  ground.name = "iconsGround";
  ground.setSize({width + kMargin, kFirst.y - lastRow_ + kHeight + kMargin});
  ground.setPosition({width / 2, (kFirst.y + lastRow_) / 2});
}

void ActivitiesIcons::keepBelow(Node& banner) {
  banner_ = banner;
  placeBanner();
}

void ActivitiesIcons::placeBanner() {
  if (!banner_) return;
  const Size stage = Stage::current().size();
  const Point corner = node().toStage({0, foot_});
  const bool isBeside = corner.x >= stage.width / 2 + kBannerReach;
  const float free = isBeside ? 0 : stage.height - corner.y + kBannerHeight / 2;
  const auto* place =
      std::ranges::find_if(kBannerPlaces, [free](const auto& it) { return CityMap::fromTop(it.lowest) >= free; });
  const float top = place != std::end(kBannerPlaces) ? std::max(free, CityMap::fromTop(place->usual)) : free;
  banner_->setPosition({stage.width / 2, stage.height - top});
}

Node& ActivitiesIcons::addIcon(const std::string& name) {
  Sprite& icon = icons.add(make<Sprite>("Resources/operatingActivities/icon/" + name + ".png"));
  icon.name = name;
  OnClick(icon, [&icon] {
    quieten(icon);
    ActivitiesCommand::showActivity(icon.name);
  });
  RedDotCommand::addSignal(name, icon);
  if (name == ModuleType::HEROIC_RACING) {
    Sprite& ground = icon.add(make<Sprite>("Resources/main_city/countdown.png"));
    ground.name = "countdown";
    ground.setPosition({icon.size().width / 2, -15});
    racingTime_ = ground.add(make<Label>("", TextStyle{.size = 22, .color = {255, 0, 0}}));
    racingTime_->setPosition({ground.size().width / 2, ground.size().height / 2});
  }
  return icon;
}

// Lets the icon of the first recharge's gift wobble at the levels where a recharge helps most. A tap ends that until
// the icons are refreshed.
void ActivitiesIcons::remindOfFirstPay() {
  Node* icon = icons.child(ModuleType::FIRST_PAY);
  if (!icon) return;
  quieten(*icon);
  const int64_t level = commander().level;
  if (level != 5 && level != 9 && level != 12) return;
  std::vector<Motion> wobble{ScaleTo(0.1f, 1.1f)};
  for (float degrees : {-8, 8, -8, 8, -8, 8}) wobble.push_back(TurnTo(0.1f, degrees));
  for (const Motion& calm : {TurnTo(0.05f, 0), ScaleTo(0.1f, 1), Wait(4)}) wobble.push_back(calm);
  icon->run(Forever(InTurn(wobble)));
}

void ActivitiesIcons::showRacingTime() {
  if (!racingTime_) return;
  const int64_t end = model<gifts::RacingModel>().endTime();
  racingTime_->parent()->setVisible(secondsUntil(end) > 0);
  racingTime_->setText(NumberUtil::secondsToTimeStr(secondsUntil(end), NumberUtil::ShortDaysClock));
}

}  // namespace city
