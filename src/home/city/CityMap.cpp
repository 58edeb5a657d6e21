#include "city/CityMap.h"

#include "core/Dru.h"
#include "core/GuideGate.h"
#include "core/MainCommand.h"
#include "core/Spinner.h"
#include "engine/Effect.h"
#include "engine/FrameAnimation.h"
#include "engine/Stage.h"
#include "player/UserInfoModel.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"
#include "rules/modules/Army.h"
#include "rules/modules/Front.h"
#include "rules/modules/Trade.h"
#include "ui/Rest.h"

namespace city {
using namespace player;
using namespace reddot;

struct CityMap::Building {
  const char *button, *light;
  const char* mask;  // a picture that covers the building until it is pressed, if it has one
  std::string_view moduleType;
  const char* redDot;
};

const CityMap::Building CityMap::kBuildings[] = {
    {"commandCenterBtn", "commandLight", nullptr, ModuleType::SUPPLY, RedDotType::M_SUPPLY},
    {"trainingBtn", "trainLight", "trainMask", ModuleType::TRAINING, RedDotType::M_TRAIN},
    {"extractionCardBtn", "extractionCardLight", nullptr, ModuleType::EXTRACTION_CARD, RedDotType::M_EX_CARD},
    {"technologyBtn", "techLight", nullptr, ModuleType::TECHNOLOGY, RedDotType::M_TECH},
    {"tankFactoryBtn", "factoryLight", "tankFactoryMask", ModuleType::SHOP, RedDotType::M_TANK_FAC},
    {"mineBtn", "mineLight", nullptr, ModuleType::MINE_MAIN_VIEW, RedDotType::M_MINE},
};

namespace {
constexpr char kLife[] = "fx/ui/mainCity/life";
constexpr Size kGround{1400, 900};
// A distance from the map's top. Very wide screens enlarge the map, and what lies at this height then stays in place:
// so the mines stay below the events' icons and the factory above the menu.
constexpr float kMiddle = 362;
constexpr float kSpinnerFirst = 0.1f;
// The effect kLife, which animates the city, moves only eight times a second, because each change draws the whole
// stage. The flames on a button (Attractions.cpp) change at the same moments, so both share one drawing.
constexpr float kMoment = 0.125f;
constexpr int kMoments = 720;  // after so many steps the effect kLife begins anew

// How much the map is enlarged: only on screens that are wider than its picture.
float growth() { return std::max(1.f, Stage::current().size().width / kGround.width); }

Point opening() { return {0, (growth() - 1) * kMiddle}; }

// The technology screen takes a moment to build. A spinner shows at once that the tap has counted.
void openTechnology() {
  const auto open = [spinner = std::make_shared<Spinner>()]() mutable {
    spinner.reset();
    MainCommand::viewRedirectByModuleType(ModuleType::TECHNOLOGY);
  };
  Stage::current().realClock.after(login().life, kSpinnerFirst, open);
}
}  // namespace

float CityMap::fromTop(float usual) { return kMiddle + (usual - kMiddle) * growth(); }

CityMap::CityMap() {
  view_.setSize(Stage::current().size());
  InjectView("mainBg_2").setScale(growth());
  view_.setContentSize(kGround * growth());
  view_.scrollTo(opening());
  for (const Building& building : kBuildings) add(building);
  enliven();
}

void CityMap::enliven() {
  auto& man = InjectView("animationContainer").add(make<FrameAnimation>("fx/ui/mainCity/man/man{}.png", 40, 0.2f));
  man.setPosition({-58, 40});
  man.start();
  restBeneathDialogs(man);

  Effect::load(kLife, node().life(), [this] {  // in the background, or reading it would hold up the city
    auto& life = InjectView("maskList").add(make<Effect>(kLife));
    life.setPosition(Point{kGround.width / 2, kGround.height / 2} - InjectView("maskList").position());
    life.play();
    life.run(Forever(Follow(kMoments * kMoment, [&life, shown = -1](float progress) mutable {
      const int moment = int(progress * kMoments + 0.01f) % kMoments;
      if (moment != shown) life.showMoment(kMoment * float(moment));
      shown = moment;
    })));
    restBeneathDialogs(life);
  });
}

void CityMap::add(const Building& building) {
  const auto press = [this, &building] {
    if (pressed_) return;
    pressed_ = &building;
    showPressed(building, true);
  };
  const auto release = [this, &building] {
    if (pressed_ != &building) return false;
    pressed_ = nullptr;
    showPressed(building, false);
    return true;
  };
  const auto open = [release, &building] {
    if (!release()) return;
    if (building.moduleType == ModuleType::TECHNOLOGY) return openTechnology();
    MainCommand::viewRedirectByModuleType(building.moduleType);
  };
  showPressed(building, false);
  OnClickForBuilding(building.button, open, {.afterDrag = false, .beganFunc = press, .canceledFunc = release});
}

void CityMap::showPressed(const Building& building, bool isPressed) {
  InjectView(building.light).setVisible(isPressed);
  if (building.mask) InjectView(building.mask).setVisible(!isPressed);
}

void CityMap::onEnter() {
  for (const Building& building : kBuildings) RedDotCommand::addSignal(building.redDot, InjectView(building.button));
  listen(GuideGate::CHANGED, [this] { followGuide(); });
  followGuide();

  auto& targets = guideGate().targets;
  targets["training grounds"] = InjectView("trainingSpot");
  targets["card draw"] = InjectView("extractionCardSpot");
  targets["laboratory"] = InjectView("technologySpot");
  targets["mine"] = InjectView("mineSpot");
}

void CityMap::followGuide() {
  const std::string goal = dru.isTriggerGuide ? guideGate().getTriggerGuideIcon() : "";
  const bool toRight = dru.isNoviceGuide || goal == ModuleType::MINE_MAIN_VIEW, toLeft = goal == ModuleType::TECHNOLOGY;
  if (toRight) view_.scrollTo(view_.rightEdge());
  if (toLeft) view_.scrollTo({0, view_.rightEdge().y});
  if (std::exchange(isLed_, toRight || toLeft) && !isLed_) view_.scrollTo(opening());
  view_.setTouchable(!dru.isNoviceGuide && !dru.isTriggerGuide);
}

}  // namespace city
