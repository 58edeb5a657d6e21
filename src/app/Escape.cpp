#include "app/Escape.h"

#include <algorithm>
#include <string>
#include <vector>

#include "engine/Stage.h"

namespace {
// As layouts call them.
constexpr std::string_view kWaysOut[] = {"closeBtn",  "close_btn", "close_button", "Btn_close", "exitBtn",
                                         "returnBtn", "cancelBtn", "cancel_btn",   "backBtn"};
constexpr std::string_view kAround = "mask";  // of a dialog, which may close it, too

void collect(Node& node, std::vector<Node*>& ways) {
  if (!node.visible()) return;
  for (auto child = node.children().rbegin(); child != node.children().rend(); ++child) collect(**child, ways);
  if (std::ranges::count(kWaysOut, node.name)) ways.push_back(&node);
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
