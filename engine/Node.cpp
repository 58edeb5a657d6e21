/*
 * Keeps the tree of nodes: who owns whom, when a node comes and goes, where it lies, how it is
 * painted and how its motions advance. A child added to a parent on the stage goes through enter
 * and arrive; one taken out goes through startLeaving and leave. The hooks called there may change
 * the family, so their loops are built to bear it. A node whose handle is destroyed is cleaned up
 * and buried at once, but its memory waits in the graveyard until clearGraveyard, so that methods
 * still running on it can finish.
 */
#include "engine/Node.h"

#include <algorithm>
#include <cassert>
#include <cmath>
#include <numbers>

#include "engine/Attempt.h"
#include "engine/Graveyard.h"
#include "engine/MotionStep.h"
#include "engine/Painter.h"
#include "engine/Placing.h"
#include "engine/Stage.h"

Node::Node() = default;
Node::~Node() = default;

std::shared_ptr<Node*> Node::slot() {
  if (!slot_) slot_ = std::make_shared<Node*>(buried_ ? nullptr : this);
  return slot_;
}

// --- Family

void Node::adopt(Own<Node> child) {
  assert(child && !child->parent_ && !isWithin(*child));
  Node& it = *child;
  welcome(std::move(child));
  changed();
  if (!entered_) return;  // the child will enter together with this node
  it.enter();
  if (arrived_) it.arrive();
}

void Node::welcome(Own<Node> child) {
  static int64_t arrivals = 0;
  // The number is given here and not in insert, so setZ keeps it: of children with arrivals 3, 4
  // and 5, number 4 returns between the others once its z equals theirs again.
  child->arrival_ = ++arrivals;
  insert(std::move(child));
}

void Node::insert(Own<Node> child) {
  child->parent_ = this;
  auto isBehind = [](const Own<Node>& a, const Own<Node>& b) {
    return a->z_ != b->z_ ? a->z_ < b->z_ : a->arrival_ < b->arrival_;
  };
  auto place = std::upper_bound(children_.begin(), children_.end(), child, isBehind);
  children_.insert(place, std::move(child));
}

// Takes the node out of its parent's list of children, and changes nothing else.
Own<Node> Node::release() {
  auto& family = parent_->children_;
  auto place = std::find_if(family.begin(), family.end(), [this](const Own<Node>& n) { return n.get() == this; });
  Own<Node> self = std::move(*place);
  family.erase(place);
  parent_ = nullptr;
  return self;
}

void Node::remove() { take().reset(); }

// The parent is told first, as hooks may clear parent_ later. leave resets the stage flags before
// onExit, so a remove() called in onExit runs no hook twice and just releases the node; this outer
// call then returns null.
Own<Node> Node::take() {
  if (!parent_) return nullptr;
  parent_->changed();
  startLeaving();
  leave();
  return parent_ ? release() : nullptr;  // a view's onExit may have removed the node already
}

void Node::moveTo(Node& newParent) {
  assert(parent_ && !newParent.isWithin(*this));
  if (!newParent.entered_ || !entered_) {
    newParent.adopt(take());
    return;
  }
  // Both stay on the stage, so no hook is called and the visit goes on. Only the position is
  // converted: with unscaled parents, a node at 10 in a parent at 100 gets 60 in one at 50.
  Point here = parent_->toStage(position_);
  parent_->changed();
  newParent.welcome(release());
  newParent.changed();
  setPosition(newParent.fromStage(here));
}

void Node::removeChildren() {
  while (!children_.empty()) children_.back()->remove();
}

void Node::setZ(int z) {
  z_ = z;
  if (!parent_) return;
  Node& parent = *parent_;
  parent.insert(release());
  parent.changed();
}

bool Node::isWithin(const Node& ancestor) const {
  for (const Node* node = this; node; node = node->parent_)
    if (node == &ancestor) return true;
  return false;
}

Node* Node::child(std::string_view wanted) const {
  for (const auto& child : children_)
    if (child->name == wanted) return child.get();
  return nullptr;
}

Node* Node::find(std::string_view wanted) const {
  Node* found = nullptr;
  for (const auto& child : children_)
    if (child->name == wanted) found = child.get();
  for (const auto& child : children_)
    if (Node* deeper = child->find(wanted)) found = deeper;
  return found;
}

void Node::settle(std::unique_ptr<View> view) {
  assert(!view_);
  view_ = std::move(view);
}

// --- Coming and going. The functions called here may do anything, even add or remove nodes of this family; each node
// is still told of each step exactly once.

void Node::enter() {
  if (entered_) return;
  // While the children enter, entered_ is still false: a child added by a hook is only inserted,
  // and the loop below enters it. leave clears entering_, which tells the loop that this node was
  // taken away.
  entering_ = true;
  for (size_t i = 0; i < children_.size(); ++i) {
    if (children_[i]->entered_) continue;
    children_[i]->enter();
    if (!entering_) return;  // a child's hook took this node away
    i = size_t(-1);          // the hooks may have changed the family: look through it again
  }
  entering_ = false;
  entered_ = wasShown_ = true;
  seenSince_.reset();
  if (!motions_.empty()) Stage::current().keepMoving(*this);
  // entered() may destroy the node, which empties self, or only take it off the stage, which
  // clears entered_; onEnter is due in neither case.
  Ref<> self = *this;
  entered();
  if (view_ && self && entered_) attempt([&] { view_->onEnter(); });
}

void Node::arrive() {
  if (!entered_ || arrived_) return;
  for (size_t i = 0; i < children_.size(); ++i) {
    if (children_[i]->arrived_ || !children_[i]->entered_) continue;
    children_[i]->arrive();
    i = size_t(-1);
  }
  if (!entered_ || arrived_) return;
  arrived_ = true;
  if (view_) attempt([&] { view_->onEnterFinish(); });
}

void Node::startLeaving() {
  if (!(entering_ || entered_) || leaving_) return;
  leaving_ = true;
  // The loop uses references to a copy of the list, since hooks may change children_. A child
  // destroyed meanwhile is null here, and one moved elsewhere fails the test of parent_.
  std::vector<Ref<>> family(children_.begin(), children_.end());
  for (const Ref<>& child : family)
    if (child && child->parent_ == this) child->startLeaving();
  if (view_ && entered_) attempt([&] { view_->onExitStart(); });
}

void Node::leave() {
  if (!(entering_ || entered_)) return;
  std::vector<Ref<>> family(children_.begin(), children_.end());
  for (const Ref<>& child : family)
    if (child && child->parent_ == this) child->leave();
  entering_ = leaving_ = false;
  if (!entered_) return;
  entered_ = arrived_ = false;
  left();
  if (view_) attempt([&] { view_->onExit(); });
  // Replacing the lifetime ends the callbacks of this visit, after onExit has run, and has a fresh
  // one ready for the next.
  visit_.emplace();
}

void Node::cleanUp() {
  // wasShown_ stays true while a taken node is off the stage, so onCleanup still comes if the node
  // is destroyed later. A node that was never shown doesn't hear it.
  if (wasShown_ && view_) attempt([&] { view_->onCleanup(); });
  wasShown_ = false;
  std::vector<Ref<>> family(children_.begin(), children_.end());
  for (const Ref<>& child : family)
    if (child && child->parent_ == this) child->cleanUp();
}

// Empties every `Ref` to the node and its family and ends their callbacks. Their memory isn't freed yet.
void Node::bury() {
  buried_ = true;
  life_.end();
  if (slot_) *slot_ = nullptr;
  for (auto& child : children_) child->bury();
}

void Farewell::operator()(Node* node) const {
  if (node->buried_) {
    delete node;  // the node was buried with its parent, which is being deleted now
    return;
  }
  // cleanUp must come first: it reaches the children through references, which bury empties. When
  // the node is deleted later, its children's handles lead here again and take the short way
  // above.
  node->cleanUp();
  node->bury();
  graveyard().push_back(std::unique_ptr<Node>(node));
}

std::vector<std::unique_ptr<Node>>& graveyard() {
  static std::vector<std::unique_ptr<Node>> nodes;
  return nodes;
}

void clearGraveyard() {
  while (!graveyard().empty()) {  // deleting a view may remove further nodes
    // The nodes are moved out and die at the end of this round, so whatever is buried meanwhile
    // lands in the emptied list and gets a further round.
    auto nodes = std::move(graveyard());
    graveyard().clear();
  }
}

// --- Place

void Node::setPosition(Point position) {
  if (position == position_) return;
  position_ = position;
  changed();
}
void Node::setAnchor(Point anchor) {
  anchor_ = anchor;
  changed();
}
void Node::setSize(Size size) {
  if (size == size_) return;
  size_ = size;
  placeChildren();
  changed();
}
void Node::setScale(float x, float y) {
  if (x == scaleX_ && y == scaleY_) return;
  scaleX_ = x, scaleY_ = y;
  changed();
}
void Node::setRotation(float degrees) {
  if (degrees == rotation_) return;
  rotation_ = degrees;
  changed();
}
void Node::setSkew(Point degrees) {
  skew_ = degrees;
  changed();
}

void Node::setPlacing(const Placing& placing) { placing_ = std::make_unique<Placing>(placing); }

void Node::placeChildren() {
  for (auto& child : children_) {
    if (!child->placing_) continue;
    const Placing& p = *child->placing_;
    Point position = child->position_;
    Size size = child->size_;
    // Works out one axis from the values stored in the placing, so repeated resizing doesn't add
    // up. Take a parent designed 400 wide, now 500, and a child at 200, 300 wide, with anchor 0.5:
    // Far puts it at 300, Middle at 250, and Both makes it 400 wide at 250, which keeps 50 free on
    // either side. Broad moves the child's middle by half the growth, whatever its anchor.
    auto place = [](Placing::Rule rule, float fraction, float designed, float now, float at, float length, float anchor,
                    float& position, float& size) {
      float grown = now - designed;
      if (rule == Placing::Far) position = at + grown;
      if (rule == Placing::Middle) position = at + grown / 2;
      if (rule == Placing::Fraction) position = now * fraction;
      if (rule == Placing::Both) size = length + grown, position = at + grown * anchor;
      if (rule == Placing::Broad) {
        const float more = std::max(0.f, now - Placing::kUsualWidth);
        size = length + more, position = at + grown / 2 + more * (anchor - 0.5f);
      }
    };
    place(p.across, p.fraction.x, p.designedIn.width, size_.width, p.position.x, p.size.width, child->anchor_.x,
          position.x, size.width);
    place(p.up, p.fraction.y, p.designedIn.height, size_.height, p.position.y, p.size.height, child->anchor_.y,
          position.y, size.height);
    // Replaces the size found above by the stored one, enlarged evenly until it fills the parent:
    // 400 by 300 in a parent of 600 by 300 becomes 600 by 450. The factor is at least 1.
    if (p.covers) size = p.size * std::max({1.f, size_.width / p.size.width, size_.height / p.size.height});
    child->setPosition(position);
    // setSize only if the size differs: after it, a node no longer follows the size of its picture or words.
    if (size != child->size_) child->setSize(size);
  }
}

// A point is scaled first, then skewed, turned and shifted to position_. At the end the origin
// moves from the anchor to the lower left corner: a node of 100 by 40 with anchor 0.5, 0.5, scale
// 2 and position 200, 100 has that corner at 100, 60.
Transform Node::toParent() const {
  Transform t{1, 0, 0, 1, position_.x, position_.y};
  if (rotation_ || skew_ != Point{}) {
    constexpr float radian = std::numbers::pi_v<float> / 180;
    float turn = -rotation_ * radian;
    t = t * Transform{std::cos(turn), std::sin(turn), -std::sin(turn), std::cos(turn)};
    t = t * Transform{1, std::tan(skew_.y * radian), std::tan(skew_.x * radian), 1};
  }
  t.a *= scaleX_, t.b *= scaleX_, t.c *= scaleY_, t.d *= scaleY_;
  Point foot = {-anchor_.x * size_.width, -anchor_.y * size_.height};
  Point origin = t(foot);
  t.x = origin.x, t.y = origin.y;
  return t;
}

Transform Node::toStage() const { return parent_ ? parent_->toStage() * toParent() : toParent(); }

Point Node::fromStage(Point onStage) const {
  Transform t = toStage();
  return t.canInvert() ? t.inverse()(onStage) : Point{};
}

// --- Look

void Node::setVisible(bool visible) {
  if (visible == visible_) return;
  visible_ = true;
  changed();  // while it is still visible, or the frame without it wouldn't be drawn
  visible_ = visible;
}
void Node::setOpacity(int opacity) {
  opacity = std::clamp(opacity, 0, 255);
  if (opacity == opacity_) return;
  opacity_ = opacity;
  changed();
}
void Node::setTint(Color tint) {
  if (tint == tint_) return;
  tint_ = tint;
  changed();
}

bool Node::isSeen() const {
  if (!entered_) return false;
  for (const Node* node = this; node; node = node->parent_)
    if (!node->visible_) return false;
  return true;
}

void Node::changed() {
  if (isSeen()) Stage::current().drawAgain();
}

// Transform, tint and opacity are combined with the brush that the parent left, so they reach the
// whole family; the brush is put back at the end for the next sibling. The clip must start after
// the transform is set, because startClip uses it. Children are sorted by z, so those below 0 come
// first.
void Node::paint(Painter& painter) {
  if (!visible_ || !opacity_) return;
  if (isSheet_ && !seenSince_) seenSince_ = Stage::current().realClock.now();
  Painter::Brush before = painter.brush;
  painter.brush.transform = before.transform * toParent();
  painter.brush.dye(tint_, opacity_);
  bool clips = hidesOutside();
  if (clips) painter.startClip({0, 0, size_.width, size_.height});
  size_t i = 0;
  for (; i < children_.size() && children_[i]->z_ < 0; ++i) children_[i]->paint(painter);
  draw(painter);
  for (; i < children_.size(); ++i) children_[i]->paint(painter);
  if (clips) painter.endClip();
  painter.brush = before;
}

// --- Touch

void Node::setTouchHandler(std::function<void(const Touch&)> handler) {
  touchHandler_ = std::move(handler);
  touchable_ = true;
}

void Node::rest(double seconds) { restsUntil_ = Stage::current().realClock.now() + seconds; }

Node& Node::sheet() { return isSheet_ || !parent_ ? *this : parent_->sheet(); }

bool Node::contains(Point onStage) const {
  Transform t = toStage();
  return t.canInvert() && Rect{0, 0, size_.width, size_.height}.contains(t.inverse()(onStage));
}

void Node::touched(const Touch& touch) {
  if (!touchHandler_) return;
  auto handler = touchHandler_;  // a copy, as the handler may replace itself while it runs
  handler(touch);
}

// --- Motion

MotionHandle Node::run(Motion motion) {
  auto running = std::make_shared<RunningMotion>();
  running->node = this;
  // A copy, as a step belongs to one run while the same Motion may be run again. Off the stage the
  // motion is only kept, until enter hands the node to the stage.
  running->step = motion.step().copy();
  motions_.push_back(running);
  if (entered_) Stage::current().keepMoving(*this);
  running->step->start(*running);
  return MotionHandle(running);
}

void Node::stopMotions() {
  // stepMotions may be walking over its own copy of the list; the mark makes it pass over these.
  for (auto& motion : motions_) motion->stopped = true;
  motions_.clear();
}

void Node::stepMotions(float seconds) {
  if (motionsHeld_) return;
  auto running = motions_;  // a copy: motions started meanwhile begin with the next frame
  for (auto& motion : running) {
    if (!entered_) return;
    if (!motion->stopped && motion->step->advance(*motion, seconds) >= 0) motion->stopped = true;
  }
  std::erase_if(motions_, [](const auto& motion) { return motion->stopped; });
}
