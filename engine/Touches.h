// Brings each touch to the nodes it concerns: the front-most first, then what lies beneath until one swallows it.
// A scrolling node around them may take a drag over; they then hear that their touch was cancelled, as they do when
// they leave the stage under the finger or are hidden.
//
// A thumb covers more than a small button: a press just beside a button counts for it, unless the finger is on
// something else that answers.
//
// A player who presses twice in the same place means what was there at the first press: for a moment the second one
// doesn't reach a sheet that has come up, or come to light, meanwhile. Nor does any press reach a node that rests.
#pragma once
#include <map>
#include <vector>

#include "engine/Node.h"

class Touches {
 public:
  // `slack` is how far a finger may stray and still tap, `time` the stage's, and `moment` that of the touch.
  void touch(Node& scene, Touch::Phase phase, Point at, int finger, float slack, double time, double moment);
  bool comesTooSoon(Node& scene, Point at, float slack, double time) const;
  bool isPressed() const { return !presses_.empty(); }
  void cancelLost();
  void cancelAll();
  // All touchable nodes under a point that a touch beginning there would reach, in that order.
  static std::vector<Node*> reached(Node& scene, Point at);

 private:
  struct Press {
    Touch touch;
    std::vector<Ref<>> takers, scrollers;
    Ref<> dragger;  // the scroller that took it over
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
