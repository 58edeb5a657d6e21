#include "app/Escape.h"

#include "engine/Boxes.h"
#include "engine/Stage.h"
#include "ui/ShownNodes.h"

namespace {
constexpr std::string_view kAround = "mask";  // the name of the area around a dialog, where a tap may close it, too

void press(Point at) {
  Stage& stage = Stage::current();
  if (!stage.takesPress(at)) return;
  stage.touch(Touch::Began, at);
  stage.touch(Touch::Ended, at);
}

// The middle of that part of the node which lies in the window.
Point middleInWindow(const Node& node) {
  return middleOf(common(boxOnStage(node), boxOnStage(*Stage::current().scene())));
}

bool isReached(const Node* button) {
  const auto reached = Touches::reached(*Stage::current().scene(), middleInWindow(*button));
  return !reached.empty() && reached.front()->isWithin(*button);
}
}  // namespace

void closeWithEscape() {
  Node& scene = *Stage::current().scene();
  for (const Node* way : shownNodes(scene, [](const Node& node) { return node.leadsOut; }))
    if (isReached(way)) return press(middleInWindow(*way));
  const Point corner{1, 1};
  const auto reached = Touches::reached(scene, corner);
  if (!reached.empty() && reached.front()->name == kAround) press(corner);
}
