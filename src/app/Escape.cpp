#include "app/Escape.h"

#include <vector>

#include "engine/Stage.h"
#include "ui/WaysOut.h"

namespace {
constexpr std::string_view kAround = "mask";  // of a dialog, which may close it, too

bool leadsOut(const Node& node) {
  for (const Node* view = &node; view; view = view->parent())
    if (isWayOut(view->name, node.name)) return true;
  return false;
}

void collect(Node& node, std::vector<Node*>& ways) {
  if (!node.visible()) return;
  for (auto child = node.children().rbegin(); child != node.children().rend(); ++child) collect(**child, ways);
  if (leadsOut(node)) ways.push_back(&node);
}

bool press(Point at) {
  Stage& stage = Stage::current();
  if (!stage.takesPress(at)) return true;
  stage.touch(Touch::Began, at);
  stage.touch(Touch::Ended, at);
  return true;
}

bool closeFrontmost() {
  Node& scene = *Stage::current().scene();
  std::vector<Node*> ways;
  collect(scene, ways);
  for (Node* way : ways) {
    const Point middle = way->toStage({way->size().width / 2, way->size().height / 2});
    const auto reached = Touches::reached(scene, middle);
    if (!reached.empty() && reached.front()->isWithin(*way)) return press(middle);
  }
  const Point corner{1, 1};
  const auto reached = Touches::reached(scene, corner);
  return !reached.empty() && reached.front()->name == kAround && press(corner);
}
}  // namespace

void closeWithEscape() {
  if (!closeFrontmost()) Stage::current().press(Key::Back);
}
