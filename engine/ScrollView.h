// A window onto something larger, which a finger drags and flings about.
//
// The offset tells how far the content is scrolled from its upper left corner, to the right and down.
#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "engine/Motion.h"
#include "engine/Node.h"
#include "engine/Timetable.h"

class ScrollView : public Node {
 public:
  enum Way { Upright, Sideways, BothWays };
  explicit ScrollView(Size size = {}, Way way = Upright);

  // The node that scrolls: add children to it. It is as large as the view until it gets a size of its own; if it is
  // smaller than the view, it hangs at the top.
  Node& content() const { return content_; }
  void setContentSize(Size size);

  // Bouncing, clipping and the scroll bar are on at first.
  void setBounces(bool bounces) { bounces_ = bounces; }  // gives way beyond its edges and springs back
  void setClipping(bool clips);
  void setScrollBar(bool shown);  // seen only while the view scrolls

  Point offset() const { return offset_; }
  bool isScrolling() const { return moving_.isRunning(); }  // on its own, not under a finger
  // Scrolls to that offset, or only to the edge if that lies on the way, unless a finger stops it.
  void scrollTo(Point offset, float seconds = 0, const Ease& ease = sineOut);
  // Offsets for scrollTo: view.scrollTo(view.bottomEdge()). The other direction keeps its place.
  Point topEdge() const { return {offset_.x, 0}; }
  Point bottomEdge() const { return {offset_.x, farthest().y}; }
  Point rightEdge() const { return {farthest().x, offset_.y}; }
  Point percent(float across, float down) const;  // the offset at so many percent of the way from edge to edge

  std::function<void()> onScroll;  // called at each new offset
  // Called when the view comes to rest, also after a scrollTo() that had nowhere to go, but never before the next
  // frame.
  std::function<void()> onScrollEnd;

  void setSize(Size size) override;
  void touched(const Touch& touch) override;
  bool wantsDrags() const override { return touchable(); }
  bool takesDrag(const Touch& touch) override;
  virtual bool takesWheel(Point notches);  // false when it has nothing to scroll that way
  bool hidesOutside() const override { return clips_; }

 protected:
  Way way() const { return way_; }
  virtual void placeContent();  // after each change of offset or size
  // Called when the finger lifts after dragging the view: `way` is how far the offset has changed, `speed` how many
  // units it changes a second.
  virtual void letGo(Point way, Point speed);
  void shift(Point by);  // keeps what is seen in its place when the content before it has grown by that much
  static void stand(Node& node, Point corner);  // puts the node's lower left corner there, wherever its anchor is

 private:
  struct Glide {
    Point from, to;
    float seconds, passed = 0;
    Ease ease;
  };
  struct Trace {
    double time;
    Point at;
  };
  Point farthest() const;
  Point along(Point way) const;                // the part of `way` in which this view scrolls
  Point pulled(Point finger, Point to) const;  // how far the offset moves when a finger goes from `finger` to `to`
  void goTo(Point offset);
  void drag(Point by);
  void start();
  void stop();
  void move(float seconds);
  void tellEnd();
  void showBars();

  Way way_;
  Node& content_;
  bool follows_ = true;  // the content is as large as the view
  bool bounces_ = true, clips_ = true, hasBars_ = true;
  Ref<> bars_[2];
  Point offset_;

  Timetable::Handle moving_;
  std::optional<Glide> glide_;  // set while scrollTo() moves the view; else it moves freely
  Point speed_;

  std::optional<int> finger_;
  bool held_ = false;         // the finger moves the view, or has stopped it while it scrolled
  Point heldAt_;              // the offset when the finger came
  std::vector<Trace> trail_;  // where on the stage the finger was lately, and when
};
