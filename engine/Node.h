// A node is a place on the stage, with children of its own. It can be moved, turned, scaled, tinted, hidden and
// touched, and its whole family with it. Everything visible derives from Node; a plain node draws nothing.
//
// A node belongs to its parent, or to the `Own` handle that created it; others keep a `Ref`.
// Its `anchor`, a fraction of its size, lies on its `position`, which counts from its parent's lower left corner. The
// anchor is the lower left corner for plain nodes, and the middle for those that show something.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Life.h"
#include "engine/Geometry.h"
#include "engine/Handle.h"
#include "engine/Touch.h"

class Motion;
class MotionHandle;
class Painter;
struct Placing;
struct RunningMotion;

// A view gives a node its behaviour: that of a screen, a panel, a cell. The node owns it.
class View {
 public:
  virtual ~View() = default;
  // Each time a node comes onto the stage, its whole family hears onEnter, then onEnterFinish, children before parents.
  virtual void onEnter() {}
  virtual void onEnterFinish() {}
  // When a node leaves the stage, its whole family hears onExitStart, then onExit. onCleanup follows only if the node
  // leaves for good.
  virtual void onExitStart() {}
  virtual void onExit() {}
  virtual void onCleanup() {}
};

class Node {
 public:
  Node();
  virtual ~Node();
  Node(const Node&) = delete;
  Node& operator=(const Node&) = delete;

  // --- Family
  // Of two children the one with the higher z stands in front. If both have the same z, it is the one that was added
  // later, even if its z has changed since. Children below z 0 stand behind their parent.
  template <class T>
  T& add(Own<T> child, int z) {
    T& it = *child;
    child->z_ = z;
    adopt(std::move(child));
    return it;
  }
  template <class T>
  T& add(Own<T> child) {
    int z = child->z_;
    return add(std::move(child), z);
  }
  void remove();                 // leaves for good; does nothing for a node without a parent
  Own<Node> take();              // leaves its parent and lives on in the returned handle
  void moveTo(Node& newParent);  // changes the parent without leaving the stage or its place on it
  void removeChildren();
  Node* parent() const { return parent_; }
  const std::vector<Own<Node>>& children() const { return children_; }  // from back to front
  int z() const { return z_; }
  void setZ(int z);
  bool isWithin(const Node& ancestor) const;  // true for the node itself, too

  std::string name;
  int tag = -1;           // a number that its layout may give it
  bool leadsOut = false;  // true for a button that closes the screen or dialog around it: Escape presses it
  // The node of that name among all descendants. Of several, one within a child goes before a child itself, and a later
  // one before an earlier one.
  Node* find(std::string_view name) const;
  Node* child(std::string_view name) const;

  // Gives the node its view, which is destroyed with the node.
  void settle(std::unique_ptr<View> view);
  View* view() const { return view_.get(); }
  // Two lifetimes for callbacks: `life` ends with the node, `visit` already when the node leaves the stage.
  Life& life() { return life_; }
  Life& visit() { return *visit_; }

  // --- Place
  Point position() const { return position_; }
  void setPosition(Point position);
  Point anchor() const { return anchor_; }
  void setAnchor(Point anchor);
  Size size() const { return size_; }
  virtual void setSize(Size size);
  float scaleX() const { return scaleX_; }
  float scaleY() const { return scaleY_; }
  void setScale(float both) { setScale(both, both); }
  void setScale(float x, float y);  // a negative scale mirrors
  float rotation() const { return rotation_; }
  void setRotation(float degrees);  // clockwise
  void setSkew(Point degrees);
  // From now on the node keeps its place when its parent's size changes; see Placing.h.
  void setPlacing(const Placing& placing);
  void placeChildren();  // puts all children again where their placings say

  Transform toParent() const;
  Transform toStage() const;
  Point toStage(Point own) const { return toStage()(own); }
  Point fromStage(Point onStage) const;
  Point convert(Point own, const Node& other) const { return other.fromStage(toStage(own)); }

  // --- Look
  bool visible() const { return visible_; }
  void setVisible(bool visible);
  int opacity() const { return opacity_; }
  void setOpacity(int opacity);  // 0 to 255
  void setTint(Color tint);

  // --- Stage
  bool isOnStage() const { return entered_; }
  bool isSeen() const;  // on the stage, and neither it nor anything around it is hidden

  // --- Touch
  // A touchable node takes the touches that begin in its box, also when it is fully transparent. If it swallows them,
  // nothing beneath hears of them.
  bool touchable() const { return touchable_; }
  void setTouchable(bool touchable) { touchable_ = touchable; }
  bool swallowsTouches() const { return swallows_; }
  void setSwallowsTouches(bool swallows) { swallows_ = swallows; }
  // Makes the node touchable. The handler replaces an earlier one.
  void setTouchHandler(std::function<void(const Touch&)> handler);
  bool contains(Point onStage) const;  // is that point in its box?
  // Ignores presses on this node for so long: what a press does has just changed, and the player must see that first.
  void rest(double seconds = 0.8);
  double restsUntil() const { return restsUntil_; }
  // Makes this node a sheet, which covers what was there before, as a screen or a dialog does. Presses that come too
  // early for a new sheet are ignored, see Touches.h.
  void makeSheet() { isSheet_ = true; }
  Node& sheet();                                                  // the innermost sheet on which this node lies
  std::optional<double> seenSince() const { return seenSince_; }  // when a sheet was first drawn, by `realClock`

  // --- Motion
  MotionHandle run(Motion motion);
  void stopMotions();
  void holdMotions(bool isHeld) { motionsHeld_ = isHeld; }  // held motions wait, and go on from there when released
  bool isMoving() const { return !motions_.empty(); }

  // --- For kinds of nodes
  virtual void draw(Painter&) {}
  virtual void paint(Painter& painter);  // draws the node with its whole family
  virtual void touched(const Touch& touch);
  // A scrolling node `wantsDrags`: it can take a drag over from the button on which the finger came down. It is asked
  // `takesDrag` as a touch begins, since that may stop a running scroll, and again when the touch becomes a drag.
  virtual bool wantsDrags() const { return false; }
  virtual bool takesDrag(const Touch&) { return false; }
  virtual bool hidesOutside() const { return false; }  // what lies outside its box is neither seen nor touched
  // The words that the node shows. Drives, the files that play the game (docs/playing.md), find nodes by them.
  virtual std::string words() const { return {}; }

  std::shared_ptr<Node*> slot();  // for `Ref`: holds this node, and null once it is removed

 protected:
  virtual void entered() {}  // for subclasses; the node's view is called right after
  virtual void left() {}
  void changed();  // to be called when the node looks different, so that the next frame is drawn

 private:
  friend struct Farewell;
  friend class Stage;
  friend class Motions;

  void adopt(Own<Node> child);
  Own<Node> release();
  void enter();
  void arrive();
  void startLeaving();
  void leave();
  void cleanUp();
  void bury();
  void welcome(Own<Node> child);
  void insert(Own<Node> child);
  void stepMotions(float seconds);

  Node* parent_ = nullptr;
  std::vector<Own<Node>> children_;
  std::unique_ptr<View> view_;
  std::unique_ptr<Placing> placing_;
  std::vector<std::shared_ptr<RunningMotion>> motions_;
  std::function<void(const Touch&)> touchHandler_;
  std::shared_ptr<Node*> slot_;
  Life life_;
  std::optional<Life> visit_{std::in_place};

  Point position_, anchor_, skew_;
  Size size_;
  float scaleX_ = 1, scaleY_ = 1, rotation_ = 0;
  int z_ = 0;
  std::optional<double> seenSince_;
  double restsUntil_ = 0;
  int64_t arrival_ = 0;  // the later its parent got it, the higher
  int opacity_ = 255;
  Color tint_;
  bool visible_ = true, touchable_ = false, swallows_ = true, isSheet_ = false;
  bool entering_ = false, entered_ = false, arrived_ = false, leaving_ = false, wasShown_ = false, buried_ = false;
  bool motionsHeld_ = false;
};
