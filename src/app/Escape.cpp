#include "app/Escape.h"

#include <algorithm>
#include <string>
#include <vector>

#include "engine/Stage.h"

namespace {
// As layouts call them. One whose name doesn't say it stands with the layout that it leads out of.
constexpr std::string_view kWaysOut[] = {
    "closeBtn",         "close_btn", "close_button",   "Btn_close",         "Close",
    "exitBtn",          "returnBtn", "backBtn",        "cancelBtn",         "cancel_btn",
    "Btn_cancel",       "Button_no", "MainView/close", "MainView/Button_5", "DiamondDialog/Button_1",
    "ShareView/Panel_1"};
constexpr std::string_view kAround = "mask";  // of a dialog, which may close it, too

bool leadsOut(const Node& node) {
  return std::ranges::any_of(kWaysOut, [&node](std::string_view way) {
    const size_t slash = way.find('/');
    if (slash == way.npos) return node.name == way;
    const Node* view = &node;
    while (view && view->name != way.substr(0, slash)) view = view->parent();
    return view && node.name == way.substr(slash + 1);
  });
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
