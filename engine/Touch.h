// One finger's touch on the stage, as nodes are told of it.
#pragma once
#include "engine/Geometry.h"

struct Touch {
  enum Phase { Began, Moved, Ended, Cancelled };

  Phase phase = Began;
  Point at;              // on the stage
  Point start;           // where it began
  bool dragged = false;  // the finger has moved farther than it may for a tap
  int finger = 0;
  double time = 0;  // in seconds; a slow frame delivers several touches, each with its own time
};
