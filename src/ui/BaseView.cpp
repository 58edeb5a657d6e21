#include "ui/BaseView.h"

#include <cassert>

#include "base/Text.h"
#include "core/DRUPlaySound.h"
#include "core/EventUtil.h"
#include "engine/Layout.h"
#include "engine/Motion.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "ui/ViewStack.h"

namespace {
constexpr float kPressed = 0.95f;

// Layouts that ship with the client lie under csd/. The path of a downloaded module's layout begins with the module's
// own folder and has "/ui/" in it.
std::string fileOf(std::string_view layout) {
  std::string path = replaceAll(layout, ".", "/");
  return path.find("/ui/") != std::string::npos ? path : "csd/" + path;
}

// Shows the button that stands in for a missing close button, in the window's upper right corner wherever its view
// lies.
void showWayOut(Node& button) {
  Node& face = button.add(make<Sprite>("Resources/common/button/guanbi.png"));
  button.setSize(face.size());
  button.setVisible(true);
  face.setPosition({face.size().width / 2, face.size().height / 2});
  button.setAnchor({1, 1});
  button.setZ(100);
  button.run(Call([&button] {
    const Size window = Stage::current().size();
    button.setPosition(button.parent()->fromStage({window.width, window.height}));
  }));
}
}  // namespace

Node* BaseView::adopted_ = nullptr;

BaseView::BaseView(std::string_view layout) : node_(std::exchange(adopted_, nullptr)), isGuest_(node_) {
  if (isGuest_) return;
  born_ = layout.empty() ? make<Node>() : buildLayout(fileOf(layout));
  node_ = born_.get();
  // The last part of the layout's path, such as "GarageView". Test drives find the view by this name.
  node_->name = layout.substr(layout.find_last_of("./") + 1);
}

Node* BaseView::find(const Node& family, std::string_view name) {
  if (Node* child = family.child(name)) return child;
  for (const auto& child : family.children()) {
    auto* view = dynamic_cast<BaseView*>(child->view());
    if (view && !view->isGuest_) continue;
    if (Node* deeper = find(*child, name)) return deeper;
  }
  return nullptr;
}

Node& BaseView::standIn(std::string_view name, Own<Node> node) {
  reportFault(fillIn("%s lacks the node %s, or it is of another kind", node_->name, name));
  node->name = name;
  Node& added = node_->add(std::move(node));
  added.setVisible(false);
  return added;
}

void BaseView::OnClick(std::string_view name, std::function<void()> endedFunc, const TapOptions& options) {
  OnClick(InjectView(name), std::move(endedFunc), options);
}

void BaseView::OnClick(Node& target, std::function<void()> endedFunc, const TapOptions& options) {
  assert(endedFunc);
  target.setSwallowsTouches(true);
  Point scale{target.scaleX(), target.scaleY()};
  target.setTouchHandler(guarded(life(), [&target, scale, endedFunc, options](const Touch& touch) {
    auto show = [&](float pressed) {
      if (options.isScale) target.setScale(scale.x * pressed, scale.y * pressed);
    };
    // A finger that has stayed where it came down means the target, even if the target has moved away or shrunk.
    const bool isMeant = !touch.dragged || (options.afterDrag && target.contains(touch.at));
    if (options.eventFunc) options.eventFunc(touch);
    if (touch.phase == Touch::Began) {
      show(kPressed);
      if (options.beganFunc) options.beganFunc();
    } else if (touch.phase == Touch::Ended && isMeant) {
      show(1);
      if (options.hasAudio) DRUPlaySound::playEffect(options.audioType);
      endedFunc();
    } else if (touch.phase != Touch::Moved) {
      show(1);
      if (options.canceledFunc) options.canceledFunc();
    }
  }));
}

void BaseView::OnClose(std::string_view name, std::function<void()> leave, const TapOptions& options) {
  OnClose(InjectView(name), std::move(leave), options);
}

void BaseView::OnClose(Node& target, std::function<void()> leave, const TapOptions& options) {
  if (!leave) leave = [this] { dismiss(); };
  if (target.size() == Size{}) showWayOut(target);  // the layout lacks the button
  target.leadsOut = true;
  OnClick(target, std::move(leave), options);
}

void BaseView::OnClickForBuilding(std::string_view name, std::function<void()> endedFunc, const TapOptions& options) {
  OnClickForBuilding(InjectView(name), std::move(endedFunc), options);
}

void BaseView::OnClickForBuilding(Node& target, std::function<void()> endedFunc, const TapOptions& options) {
  TapOptions still = options;
  still.isScale = false;
  OnClick(target, std::move(endedFunc), still);
  target.setSwallowsTouches(false);
}

void BaseView::listen(std::string_view event, std::function<void()> callback) {
  listen(event, [callback = std::move(callback)](const Value&) { callback(); });
}

void BaseView::listen(std::string_view event, std::function<void(const Value&)> callback) {
  assert(node_->isOnStage());  // otherwise the view would hear nothing any more after it was covered once
  EventUtil::add(event, node_->visit(), std::move(callback));
}

void BaseView::dismiss() { stack_ ? stack_->remove(*node_) : node_->remove(); }
