#include "app/Escape.h"

#include <algorithm>

#include "engine/Boxes.h"
#include "engine/Stage.h"
#include "ui/BattleScene.h"
#include "ui/ShownNodes.h"

namespace {
constexpr std::string_view kAround = "mask";  // the name of the area around a dialog, where a tap may close it, too

bool press(Point at) {
  Stage& stage = Stage::current();
  if (!stage.takesPress(at)) return true;
  stage.touch(Touch::Began, at);
  stage.touch(Touch::Ended, at);
  return true;
}

// The middle of that part of the node which lies in the window.
Point middleInWindow(const Node& node) {
  return middleOf(common(boxOnStage(node), boxOnStage(*Stage::current().scene())));
}

bool isReached(const Node* button) {
  const auto reached = Touches::reached(*Stage::current().scene(), middleInWindow(*button));
  return !reached.empty() && reached.front()->isWithin(*button);
}

bool closeFrontmost() {
  Node& scene = *Stage::current().scene();
  for (const Node* way : shownNodes(scene, [](const Node& node) { return node.leadsOut; }))
    if (isReached(way)) return press(middleInWindow(*way));
  const Point corner{1, 1};
  const auto reached = Touches::reached(scene, corner);
  return !reached.empty() && reached.front()->name == kAround && press(corner);
}

// Whether the player only watches: a fight, or a screen that loads, where a tap reaches neither a screen nor the guide.
bool isWatching() {
  BaseScene& scene = runningScene();
  if (dynamic_cast<BattleScene*>(&scene)) return true;
  const auto isOpen = [](Node& layer) {
    return std::ranges::any_of(shownNodes(layer, [](const Node& node) { return node.touchable(); }), isReached);
  };
  return !isOpen(scene.controllerStack) && !isOpen(scene.guide);
}
}  // namespace

void closeWithEscape() {
  // For this many seconds after it has closed something, the escape key can't leave the game: whoever presses it
  // quickly only wants everything closed.
  constexpr double kHurried = 1;
  static double closedAt = -kHurried;
  const double now = Stage::current().realClock.now();
  if (closeFrontmost())
    closedAt = now;
  else if (now >= closedAt + kHurried && !isWatching())
    Stage::current().press(Key::Back);
}
