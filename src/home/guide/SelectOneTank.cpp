/*
 * Builds a screen where the tank pops up and two nodes slide in from the sides, and lets
 * GuideManager go on when the button is tapped.
 */
#include "guide/SelectOneTank.h"

#include "core/DRUPlaySound.h"
#include "core/NodeUtil.h"
#include "engine/Motion.h"
#include "guide/GuideManager.h"

namespace guide {

namespace {
constexpr float kOutside = 300;

void stepIn(Node& side, float from) {
  const Point place = side.position();
  side.setPosition(place + Point{from, 0});
  side.run(Sequence(Wait(0.25f), MoveTo(0.2f, place)));
}
}  // namespace

SelectOneTank::SelectOneTank() : BaseView("view/guide/noviceGuide/SelectOneTank") {
  OnClick("confirmBtn", [] { model<GuideManager>().next(); });
  Node& panel = InjectView("panel");
  NodeUtil::growToCover(panel, node().size().width);  // the picture covers the whole window

  Node& tank = InjectView("tank");
  tank.setScale(0.5f);
  tank.run(
      Sequence(ScaleTo(0.2f, 1.2f), ScaleTo(0.05f, 1), Call([] { DRUPlaySound::playEffect(SoundType::GET_AWARD); })));
  stepIn(InjectView("left"), -kOutside);
  stepIn(InjectView("right"), kOutside);
}

}  // namespace guide
