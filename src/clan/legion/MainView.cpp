// The clan's base: a map with eight buildings. A plane or a cloud always crosses the sky above it.
#include "core/ActivitiesCommand.h"
#include "core/Chance.h"
#include "core/MainCommand.h"
#include "core/NodeUtil.h"
#include "engine/ScrollView.h"
#include "engine/Stage.h"
#include "legion/LegionService.h"
#include "legion/Pieces.h"
#include "legion/Screens.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"
#include "rules/modules/Clan.h"
#include "ui/BaseScene.h"
#include "ui/Modules.h"

namespace legion {

namespace {
class MainView : public Screen {
 public:
  MainView() : Screen("MainView", kClanTitle, false) {
    fillWidth();
    using MainCommand::viewRedirectByModuleType;
    // Opens the hall only from the answer, when the member list is in the model.
    bind("hall", [this] { LegionService::getMemberList({life(), [](const Value&) { showHall(); }}); });
    bind("club", [] { viewRedirectByModuleType(ModuleType::LE_CLUB); });
    bind("mobilize", [] { viewRedirectByModuleType(ModuleType::LE_MOB); });
    bind("war", [] { viewRedirectByModuleType(ModuleType::LE_WAR); });
    bind("boss", [] { ActivitiesCommand::showActivity(ModuleType::LEGION_BOSS); });
    bind("escort", [] { ActivitiesCommand::showActivity(ModuleType::CARRAY); });
    bind("force", Modules::sayMissing);
    bind("siege", Modules::sayMissing);
    crossSky();
  }

  void onEnter() override { reddot::RedDotCommand::addSignal(reddot::RedDotType::LE_HALL, InjectView("hall_btn")); }

 private:
  // Enlarges the base in windows that are wider than its picture.
  void fillWidth() {
    // A wide window first gets a view as large as the whole picture, which is then scaled up to
    // the window's width.
    auto& base = InjectView<ScrollView>("scrollView");
    const Size window = Stage::current().size(), ground = base.content().size();
    if (ground.width >= window.width) return;
    base.setSize(ground);
    NodeUtil::growToCover(base, window.width);
    // Must follow the scaling, whose result it reads. With a window height of 640 and a scale of
    // 1.25 the base moves to y = -80, which splits the extra height evenly between top and bottom.
    base.setPosition({0, window.height * (1 - base.scaleX()) / 2});
  }

  // Relies on the layout's names: "hall" needs a sprite `b_hall`, a button `hall_btn` and a
  // picture `b_hall.png`.
  void bind(const std::string& building, std::function<void()> open) {
    auto& light = InjectView<Sprite>("b_" + building);
    const auto shine = [&light, building] {  // the picture is large and so loaded only when it is needed
      light.setPicture("legion/res/map/b_" + building + ".png");
      light.setVisible(true);
    };
    const auto dim = [&light] { light.setVisible(false); };
    // The light goes out before the next screen opens, and also when the touch is canceled;
    // otherwise the building would still be lit when the player looks at the map again.
    OnClickForBuilding(building + "_btn", [dim, open] { dim(), open(); },
                       {.afterDrag = false, .beganFunc = shine, .canceledFunc = dim});
  }

  // Picks one of the three at random and starts over when it has passed, so just one is under way
  // at a time.
  void crossSky() {
    const auto [width, height] = Stage::current().size();
    const struct {
      const char* name;
      Point from, by;
      float seconds;
    } moves[] = {{"plane_sp", {0, 0}, {width + 300, height + 300}, 2.f + chance() % 8},
                 {"cloud_1", {0, height}, {900, 380}, 7},
                 {"cloud_2", {width, 0}, {700, 500}, 7}};
    const auto& move = moves[chance() % std::size(moves)];
    // `MoveBy` is relative and the nodes are used again, so each flight must first be put back at
    // its start.
    InjectView(move.name).run(Sequence(Place(move.from), Together(FadeIn(.4f), MoveBy(move.seconds, move.by)),
                                       FadeOut(0), Call([this] { crossSky(); })));
  }
};
}  // namespace

void showMap() { showScreen<MainView>(); }
void replaceByMap() { replaceScreen<MainView>(); }

}  // namespace legion
