#include "engine/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/Attempt.h"
#include "engine/Boxes.h"
#include "engine/Fading.h"
#include "engine/Painter.h"
#include "engine/Panel.h"
#include "engine/Stage.h"

namespace {
constexpr float kFriction = 2;                       // a flung view keeps exp(-kFriction) of its speed each second
constexpr float kSpring = 16;                        // the higher, the faster a view springs back from beyond its edge
constexpr float kStill = 20;                         // units a second: slower counts as rest
constexpr double kTrailTime = 0.1;                   // the last seconds of a finger's way, which tell its speed
constexpr float kNotch = 90, kNotchSeconds = 0.12f;  // how many units a notch of the wheel scrolls, and in what time
constexpr float kBarWidth = 6, kBarGap = 3;
constexpr int kBarZ = 1 << 20;  // in front of everything
constexpr Color kBarColor{0, 0, 0, 110};
constexpr float Point::*kAxes[] = {&Point::x, &Point::y};
constexpr float kFading = 26;  // units over which a row that an edge cuts off fades towards that edge
constexpr float kHair = 0.1f;  // units; a row that sticks out by less only does so by rounding

bool isBeyond(float at, float last) { return at < 0 || at > last; }

// Moves a freely scrolling view on by a moment: friction slows it down, and beyond an edge a spring draws it back.
// False once it rests.
bool drift(float& at, float& speed, float last, bool bounces, float seconds) {
  if (!isBeyond(at, last)) {
    float fade = std::exp(-kFriction * seconds);
    at += speed / kFriction * (1 - fade);
    speed *= fade;
    if (!bounces && isBeyond(at, last)) at = std::clamp(at, 0.f, last), speed = 0;
    return std::abs(speed) > kStill || isBeyond(at, last);
  }
  float edge = std::clamp(at, 0.f, last), out = at - edge;
  float pull = speed + kSpring * out, fade = std::exp(-kSpring * seconds);
  float now = (out + pull * seconds) * fade;
  speed = (speed - kSpring * pull * seconds) * fade;
  if (std::abs(speed) < kStill && std::abs(now) < 0.5f) now = speed = 0;
  if (now * out <= 0) now = 0;  // the spring brought the view back inside: from here friction slows it
  at = edge + now;
  return now != 0 || speed != 0;
}

struct Content : Node {
  Content(const ScrollView& view, bool isSideways) : view(view), isSideways(isSideways) {}

  // How far the fading reaches in from each edge. It grows with how much of a row is cut off, and how much is seen, so
  // rows come and go without a jump.
  Fading::Depths depths() const {
    Fading::Depths deepest;
    const Point corner = position();
    const auto cut = [](float& depth, float outside, float inside) {
      const float reach = std::min({kFading, outside, inside});
      if (reach > kHair) depth = std::max(depth, reach);
    };
    for (const auto& child : children()) {
      if (!child->visible()) continue;
      // A child without a size only holds other nodes. How far those reach follows from the content's size.
      const bool isPlace = child->size().width * child->size().height == 0;
      const Transform t = isPlace ? Transform{1, 0, 0, 1, 0, 0} : child->toParent();
      const Size box = isPlace ? size() : child->size();
      const float left = corner.x + t.x, right = left + t.a * box.width;
      const float foot = corner.y + t.y, top = foot + t.d * box.height;
      if (isSideways) {
        cut(deepest.left, -left, right);
        cut(deepest.right, right - view.size().width, view.size().width - left);
      } else {
        cut(deepest.foot, -foot, top);
        cut(deepest.top, top - view.size().height, view.size().height - foot);
      }
    }
    // An edge that is also the window's needs no fading: that would only look like a dark strip.
    constexpr float kNear = 6;
    const Rect place = boxOnStage(view);
    const Size window = Stage::current().size();
    if (place.x < kNear) deepest.left = 0;
    if (place.y < kNear) deepest.foot = 0;
    if (place.x + place.width > window.width - kNear) deepest.right = 0;
    if (place.y + place.height > window.height - kNear) deepest.top = 0;
    return deepest;
  }

  void paint(Painter& painter) override {
    if (!view.hidesOutside()) return Node::paint(painter);
    const Fading fading(painter, {0, 0, view.size().width, view.size().height}, depths());
    Node::paint(painter);
  }

  const ScrollView& view;
  const bool isSideways;
};
}  // namespace

ScrollView::ScrollView(Size size, Way way)
    : way_(way), content_(way == BothWays ? add(make<Node>()) : add(make<Content>(*this, way == Sideways))) {
  setAnchor({0.5f, 0.5f});
  setTouchable(true);
  setSize(size);
}

// --- Measures

Point ScrollView::farthest() const {
  Size whole = content_.size();
  return {std::max(0.f, whole.width - size().width), std::max(0.f, whole.height - size().height)};
}

Point ScrollView::percent(float across, float down) const {
  Point last = farthest();
  return {last.x * across / 100, last.y * down / 100};
}

Point ScrollView::along(Point way) const { return {way_ == Upright ? 0 : way.x, way_ == Sideways ? 0 : way.y}; }

void ScrollView::setContentSize(Size size) {
  Point before = farthest();
  follows_ = false;
  content_.setSize(size);
  if (!finger_ && !moving_.isRunning()) {  // else the view comes back to its edge by itself
    Point last = farthest();
    for (auto axis : kAxes)
      if (!isBeyond(offset_.*axis, before.*axis)) offset_.*axis = std::min(offset_.*axis, last.*axis);
  }
  placeContent();
}

void ScrollView::setSize(Size size) {
  if (follows_) content_.setSize(size);
  Node::setSize(size);
  placeContent();
}

void ScrollView::placeContent() {
  Point at{-offset_.x, size().height - content_.size().height + offset_.y};
  Point pixels = Stage::current().pixelsPerUnit();  // words that stand between two pixels look blurred
  content_.setPosition({std::round(at.x * pixels.x) / pixels.x, std::round(at.y * pixels.y) / pixels.y});
}

void ScrollView::stand(Node& node, Point corner) {
  node.setPosition(corner + Point{node.anchor().x * node.size().width, node.anchor().y * node.size().height});
}

// --- Look

void ScrollView::setClipping(bool clips) {
  clips_ = clips;
  changed();
}

void ScrollView::setScrollBar(bool shown) {
  hasBars_ = shown;
  for (Ref<>& bar : bars_)
    if (bar) bar->remove();
}

void ScrollView::showBars() {
  Size whole = content_.size();
  Point last = along(farthest());
  auto show = [&](Ref<>& bar, Rect area) {
    if (!bar) bar = add(make<Panel>(Size{}, kBarColor), kBarZ);
    bar->setSize({area.width, area.height});
    stand(*bar, {area.x, area.y});
    bar->stopMotions();
    bar->setOpacity(255);
    bar->run(Sequence(Wait(0.5f), FadeOut(0.3f)));
  };
  Point at{std::clamp(offset_.x, 0.f, last.x), std::clamp(offset_.y, 0.f, last.y)};
  float across = (size().width - 2 * kBarGap) / whole.width, down = (size().height - 2 * kBarGap) / whole.height;
  if (hasBars_ && last.x > 0) show(bars_[0], {kBarGap + at.x * across, kBarGap, size().width * across, kBarWidth});
  if (hasBars_ && last.y > 0) {
    show(bars_[1],
         {size().width - kBarGap - kBarWidth, kBarGap + (last.y - at.y) * down, kBarWidth, size().height * down});
  }
}

// --- Moving

void ScrollView::goTo(Point offset) {
  if (offset == offset_) return;
  offset_ = offset;
  placeContent();
  showBars();
  if (!onScroll) return;
  auto report = onScroll;
  attempt(report);
}

void ScrollView::shift(Point by) {
  offset_ += by;
  heldAt_ += by;
  if (glide_) glide_->from += by, glide_->to += by;
  placeContent();
}

void ScrollView::scrollTo(Point offset, float seconds, const Ease& ease) {
  stop();
  const Point last = farthest();
  offset = {std::clamp(offset.x, 0.f, last.x), std::clamp(offset.y, 0.f, last.y)};
  if (seconds > 0) {
    glide_ = Glide{offset_, offset, seconds, 0, ease};
    start();
  } else {
    goTo(offset);
    Stage::current().realClock.after(life(), 0, [this] { tellEnd(); });
  }
}

void ScrollView::start() {
  moving_ = Stage::current().realClock.every(life(), 0, [this](float seconds) { move(seconds); });
}

void ScrollView::stop() {
  moving_.stop();
  glide_.reset();
  speed_ = {};
}

void ScrollView::move(float seconds) {
  if (!isOnStage()) return;
  Point next = offset_, last = farthest();
  bool moves = false;
  if (glide_) {
    glide_->passed += seconds;
    moves = glide_->passed < glide_->seconds;
    next = moves ? glide_->from + (glide_->to - glide_->from) * glide_->ease(glide_->passed / glide_->seconds)
                 : glide_->to;
  } else {
    for (auto axis : kAxes) moves |= drift(next.*axis, speed_.*axis, last.*axis, bounces_, seconds);
  }
  if (!moves) stop();
  goTo(next);
  if (!moves && !isScrolling()) tellEnd();  // an onScroll handler may have started another scroll
}

void ScrollView::tellEnd() {
  if (!onScrollEnd) return;
  auto report = onScrollEnd;
  report();
}

// --- The wheel

bool ScrollView::takesWheel(Point notches) {
  const Point last = along(farthest());
  if (last.y == 0 && notches.x == 0) notches = {notches.y, 0};  // most mice have only the one wheel
  if (finger_ || (notches.x * last.x == 0 && notches.y * last.y == 0)) return false;
  Point to = glide_ ? glide_->to : offset_;
  for (auto axis : kAxes)
    if (last.*axis > 0) to.*axis = std::clamp(to.*axis + notches.*axis * kNotch, 0.f, last.*axis);
  scrollTo(to, kNotchSeconds);
  return true;
}

// --- The finger

bool ScrollView::takesDrag(const Touch& touch) {
  if (finger_ != touch.finger) return false;
  if (!touch.dragged) return held_;  // a touch that stops the scrolling is no tap on a row
  Point way = touch.at - touch.start;
  return way_ == BothWays || (std::abs(way.x) > std::abs(way.y)) == (way_ == Sideways);
}

void ScrollView::touched(const Touch& touch) {
  Node::touched(touch);
  if (touch.phase == Touch::Began) {
    if (finger_ && finger_ != touch.finger) return;  // one finger moves it, others don't disturb
    finger_ = touch.finger;
    held_ = moving_.isRunning();
    heldAt_ = offset_;
    stop();
    trail_ = {{touch.time, touch.at}};
    return;
  }
  if (finger_ != touch.finger) return;

  if (touch.phase != Touch::Cancelled && (held_ || touch.dragged)) {
    held_ = true;
    drag(pulled(trail_.back().at, touch.at));
  }
  trail_.push_back({touch.time, touch.at});
  if (touch.phase == Touch::Moved) return;

  finger_.reset();
  if (!held_) return;
  std::erase_if(trail_, [&](const Trace& trace) { return trace.time < touch.time - kTrailTime; });
  float seconds = float(touch.time - trail_[0].time);
  bool flung = touch.phase == Touch::Ended && seconds > 0;
  letGo(offset_ - heldAt_, flung ? pulled(trail_[0].at, touch.at) * (1 / seconds) : Point{});
}

Point ScrollView::pulled(Point finger, Point to) const {
  Point from = fromStage(finger), there = fromStage(to);
  return along({from.x - there.x, there.y - from.y});
}

void ScrollView::drag(Point by) {
  stop();
  Point next = offset_, last = farthest();
  for (auto axis : kAxes) {
    float& at = next.*axis;
    at += isBeyond(at, last.*axis) ? by.*axis / 2 : by.*axis;
    if (!bounces_) at = std::clamp(at, 0.f, last.*axis);
  }
  goTo(next);
}

void ScrollView::letGo(Point, Point speed) {
  speed_ = speed;
  start();
}
