// A checkpoint of the campaign as one sees it on the ground.
#pragma once
#include "Recipe.h"
#include "drawing/Canvas.h"

Canvas viewFromGround(const Recipe& r);

// The view for an eye that moves sideways, behind the little films of fire/ShowFamilies.cpp. Places are pixels of the
// picture.
struct MovingView {
  struct Plane {
    Canvas picture;
    float foot;  // how far down the picture the ground lies on which the plane's things stand
  };
  std::vector<Plane> planes;  // the land and the sky, and before them what stands there, from far to near
  struct Fire {
    V2 at;
    float foot, size;
  };
  std::vector<Fire> fires;  // the caller has to draw these fires: the planes don't show them
};
MovingView movingView(const Recipe& r, int planes);
DrawOptions lightOfView(const Recipe& r);  // for things that are drawn apart and put into the view
