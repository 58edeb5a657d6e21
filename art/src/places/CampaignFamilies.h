// The view of a checkpoint serves little films as their ground, too.
#pragma once
#include "Recipe.h"
#include "drawing/Canvas.h"

Canvas viewFromGround(const Recipe& r);

// It once more, for an eye that moves sideways. Places are pixels of the picture.
struct MovingView {
  struct Plane {
    Canvas picture;
    float foot;  // how far down the land lies on which it stands
  };
  std::vector<Plane> planes;  // the land and the sky, and before them what stands there, from far to near
  struct Fire {
    V2 at;
    float foot, size;
  };
  std::vector<Fire> fires;  // none burns yet
};
MovingView movingView(const Recipe& r, int planes);
DrawOptions lightOfView(const Recipe& r);  // for what is drawn apart and stands in it
