// Brings each touch to the nodes that it concerns: first the one in front, then those beneath, until one swallows the
// touch. A scrolling node around them may take a drag over. The others then hear that the touch was cancelled, as does
// a node that is hidden or leaves the stage under the finger.
//
// A thumb covers more than a small button: a press just beside a button counts for it, unless the finger is on
// something else that answers.
//
// When a player presses the same place twice in a row, he means what was there at the first press. So for a moment the
// second press doesn't reach a sheet (a screen or dialog) that has appeared there since. No press at all reaches a node
// that rests, see Node::rest.
#pragma once
#include <map>
#include <vector>

#include "engine/Node.h"

class Touches {
 public:
  // `slack` is how far a finger may stray and still tap. `time` is that of the frame which the player saw when he
  // touched, by the stage's real clock; `moment` is when the finger touched, by any clock.
  void touch(Node& scene, Touch::Phase phase, Point at, int finger, float slack, double time, double moment);
  bool comesTooSoon(Node& scene, Point at, float slack, double time) const;
  bool isPressed() const { return !presses_.empty(); }
  void cancelLost();
  void cancelAll();
  // All touchable nodes under a point that a touch beginning there would reach, in that order. The last one swallows
  // it, if any does: that is what the player means, and not what lets touches through above it.
  static std::vector<Node*> reached(Node& scene, Point at);

 private:
  struct Press {
    Touch touch;
    std::vector<Ref<>> takers, scrollers;
    Ref<> dragger;  // the scrolling node that has taken the touch over
    Point aside;    // from where the finger came down to the button that it means
  };
  static Point aim(Node& scene, Point at);
  void begin(Node& scene, Press& press);
  void startUnderFinger(Node& scene, Press& press);
  void offerDrag(Press& press);
  static void give(Press& press, Ref<> scroller);

  std::map<int, Press> presses_;
  struct {
    Point at{-1000, -1000};
    Ref<> sheet;
    double time = 0;
  } last_;
};
