#include "engine/Touches.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/Attempt.h"
#include "engine/Boxes.h"

namespace {
constexpr double kSecondPress = 0.3;
constexpr float kThumb = 74;  // design units that a thumb covers

void collect(Node& node, Point at, std::vector<Node*>& found) {
  if (!node.visible() || (node.hidesOutside() && !node.contains(at))) return;
  const auto& children = node.children();
  size_t i = children.size();
  for (; i > 0 && children[i - 1]->z() >= 0; --i) collect(*children[i - 1], at, found);
  if (node.touchable() && node.contains(at)) found.push_back(&node);
  for (; i > 0; --i) collect(*children[i - 1], at, found);
}

void tell(Node& node, const Touch& touch) {
  attempt([&] { node.touched(touch); });
}

void tell(const std::vector<Ref<>>& nodes, Touch touch, Touch::Phase phase, const Node* except = nullptr) {
  touch.phase = phase;
  for (const Ref<>& node : nodes)
    if (node && node.get() != except) tell(*node, touch);
}

Point nearest(const Rect& box, Point at) {
  return {std::clamp(at.x, box.x, box.x + box.width), std::clamp(at.y, box.y, box.y + box.height)};
}

bool isWithinThumbOf(const Rect& box, Point at) {
  const float across = std::max(0.f, kThumb - box.width), up = std::max(0.f, kThumb - box.height);
  return Rect{box.x - across / 2, box.y - up / 2, box.width + across, box.height + up}.contains(at);
}

void collectBeside(Node& node, Point at, std::vector<Node*>& found) {
  if (!node.visible()) return;
  if (node.touchable() && node.swallowsTouches() && !node.wantsDrags() && isWithinThumbOf(boxOnStage(node), at))
    found.push_back(&node);
  for (const auto& child : node.children()) collectBeside(*child, at, found);
}
}  // namespace

// The point that the finger means. That is where it lies, or a small button just beside, if the finger is only on the
// ground on which that button stands.
Point Touches::aim(Node& scene, Point at) {
  const auto under = reached(scene, at);
  std::vector<Node*> beside;
  collectBeside(scene, at, beside);
  Point meant = at;
  float way = kThumb;
  for (Node* button : beside) {
    const Rect box = boxOnStage(*button);
    if (!under.empty() && (under.front() == button || !boxOnStage(*under.front()).contains(middleOf(box)))) continue;
    const Point edge = nearest(box, at), inside = edge + (middleOf(box) - edge) * 0.01f;
    const auto there = reached(scene, inside);
    const float far = std::hypot(edge.x - at.x, edge.y - at.y);
    if (far >= way || there.empty() || there.front() != button) continue;
    way = far;
    meant = inside;
  }
  return meant;
}

std::vector<Node*> Touches::reached(Node& scene, Point at) {
  std::vector<Node*> found;
  collect(scene, at, found);
  auto last = std::find_if(found.begin(), found.end(), [](Node* node) { return node->swallowsTouches(); });
  if (last != found.end()) found.erase(last + 1, found.end());
  return found;
}

bool Touches::comesTooSoon(Node& scene, Point at, float slack, double time) const {
  const Point way = at - last_.at;
  const auto found = reached(scene, at);
  if (!found.empty() && time < found.back()->restsUntil()) return true;
  if (found.empty() || std::hypot(way.x, way.y) > slack) return false;
  Node& sheet = found.back()->sheet();
  return &sheet != last_.sheet.get() && time - std::max(last_.time, sheet.seenSince().value_or(0)) < kSecondPress;
}

void Touches::touch(Node& scene, Touch::Phase phase, Point at, int finger, float slack, double time, double moment) {
  if (phase == Touch::Began) {
    if (comesTooSoon(scene, at, slack, time)) return;
    if (auto lost = presses_.find(finger); lost != presses_.end())  // its last touch never ended
      this->touch(scene, Touch::Cancelled, lost->second.touch.at, finger, slack, time, moment);
    const Point meant = aim(scene, at);
    presses_[finger] = {.touch = {phase, meant, meant, false, finger}, .aside = meant - at};
  }
  auto found = presses_.find(finger);
  if (found == presses_.end()) return;
  Press& press = found->second;
  press.touch.phase = phase;
  press.touch.at = at + press.aside;
  press.touch.time = moment;
  Point way = press.touch.at - press.touch.start;
  if (std::hypot(way.x, way.y) > slack) {
    if (press.aside != Point{} && !press.takers.empty()) startUnderFinger(scene, press);
    press.touch.dragged = true;
  }

  if (phase == Touch::Began) {
    const auto found = reached(scene, press.touch.at);
    last_ = {at, found.empty() ? scene : found.back()->sheet(), time};
    return begin(scene, press);
  }
  last_.time = time;
  if (phase == Touch::Moved && press.touch.dragged && !press.dragger) offerDrag(press);

  Press now = press;  // a copy, as the handlers called below may change `presses_`
  if (phase == Touch::Ended || phase == Touch::Cancelled) presses_.erase(finger);
  if (phase == Touch::Ended && !now.takers.empty()) {
    // Only one finger can tap at a time: once this one has acted, what others rest on may lie behind a spinner or a
    // dialog. So their touches are cancelled; their drags go on.
    std::vector<std::pair<std::vector<Ref<>>, Touch>> resting;
    for (auto& [other, held] : presses_)
      if (!held.touch.dragged) resting.emplace_back(std::exchange(held.takers, {}), held.touch);
    for (const auto& [takers, touch] : resting) tell(takers, touch, Touch::Cancelled);
  }
  if (now.dragger) {
    tell(*now.dragger, now.touch);
  } else {
    tell(now.takers, now.touch, phase);
    tell(now.scrollers, now.touch, phase);
  }
}

// A touch that was taken for a small button beside the finger has become a drag. Only a tap can mean that button, so
// the touch begins again right under the finger.
void Touches::startUnderFinger(Node& scene, Press& press) {
  const Touch touch = press.touch;
  const Point aside = std::exchange(press.aside, {});
  tell(std::exchange(press.takers, {}), touch, Touch::Cancelled);
  tell(std::exchange(press.scrollers, {}), touch, Touch::Cancelled);
  press.touch = {Touch::Began, touch.start - aside, touch.start - aside, false, touch.finger, touch.time};
  begin(scene, press);
  press.touch.phase = touch.phase;
  press.touch.at = touch.at - aside;
}

void Touches::begin(Node& scene, Press& press) {
  Touch touch = press.touch;
  std::vector<Node*> found;
  collect(scene, touch.at, found);
  std::vector<Ref<>> nodes(found.begin(), found.end());
  for (const Ref<>& node : nodes) {
    if (!node || !node->isOnStage()) continue;
    for (Node* around = node.get(); around; around = around->parent()) {
      if (!around->wantsDrags() || std::count(press.scrollers.begin(), press.scrollers.end(), Ref<>(around))) continue;
      press.scrollers.push_back(around);
      tell(*around, touch);
      if (around->takesDrag(touch)) return give(press, around);
    }
    if (!node->wantsDrags()) {
      press.takers.push_back(node);
      tell(*node, touch);
    }
    if (!node || node->swallowsTouches()) break;  // asked after the call, as the node may decide it there
  }
}

// Gives a drag to the innermost node that scrolls in its direction. If none does, the innermost scrolling node gets it,
// for a drag is no tap either way.
void Touches::offerDrag(Press& press) {
  auto& scrollers = press.scrollers;
  std::erase_if(scrollers, [](const Ref<>& scroller) { return !scroller; });
  if (scrollers.empty()) return;
  auto willing = std::find_if(scrollers.begin(), scrollers.end(),
                              [&](const Ref<>& scroller) { return scroller->takesDrag(press.touch); });
  give(press, willing == scrollers.end() ? scrollers.front() : *willing);
}

void Touches::give(Press& press, Ref<> scroller) {
  Press now = press;
  press.dragger = scroller;
  // If the scrolling node is removed before the finger lifts, no other node hears the rest of the touch.
  press.takers.clear();
  press.scrollers = {scroller};
  tell(now.takers, now.touch, Touch::Cancelled);
  tell(now.scrollers, now.touch, Touch::Cancelled, scroller.get());
}

void Touches::cancelAll() {
  for (const auto& [finger, press] : std::exchange(presses_, {})) {
    if (press.dragger) tell({press.dragger}, press.touch, Touch::Cancelled);
    if (press.dragger) continue;
    tell(press.takers, press.touch, Touch::Cancelled);
    tell(press.scrollers, press.touch, Touch::Cancelled);
  }
}

void Touches::cancelLost() {
  for (auto& [finger, press] : presses_) {
    for (auto* nodes : {&press.takers, &press.scrollers}) {
      std::vector<Ref<>> lost;
      std::erase_if(*nodes, [&](const Ref<>& node) {
        if (node && !node->isSeen()) lost.push_back(node);
        return !node || !node->isSeen();
      });
      tell(lost, press.touch, Touch::Cancelled);
    }
    if (press.dragger && !press.dragger->isSeen()) press.dragger = nullptr;
  }
}
