// How a node keeps its place when its parent's size changes: pinned to edges, to the middle, or to a fraction of the
// parent; or it covers the parent, as a backdrop does. Layouts give nodes their placings; code seldom needs to.
#pragma once
#include "engine/Geometry.h"

struct Placing {
  static constexpr float kUsualWidth = 1280;  // the stage's on a 16:9 screen; many phones have more
  enum Rule {
    Free,      // stays where it was put
    Far,       // keeps its distance to the right or upper edge
    Middle,    // keeps its distance to the middle
    Both,      // keeps its distance to both edges: grows with the parent
    Broad,     // stays in the middle, and grows by what the parent has beyond kUsualWidth
    Fraction,  // stands at a fraction of the parent's width or height
  };
  Rule across = Free, up = Free;
  Point fraction;       // for the rule Fraction
  Size designedIn;      // the parent's size for which position and size were given
  Point position;       // as designed
  Size size;            // as designed
  bool covers = false;  // grows in its own shape until nothing of the parent is bare, whatever the rules say
};
