// The pictures that fill the whole screen before the game begins: tanks on their way to the front at dusk.
#pragma once
#include "drawing/Canvas.h"
#include "machines/Tank.h"

struct Marcher {
  TankDesign design;
  V3 at;      // metres right of the middle and away from the viewer
  float yaw;  // 270 drives straight at the viewer
};
struct Sight {
  float lens = 1.25f;    // the smaller, the more tanks fit into the picture
  float horizon = .56f;  // how far from the top, as a share of the height; much less would show the ground's near end
};
Canvas march(int w, int h, const std::vector<Marcher>& column, uint32_t seed, Sight sight = {});

// The game's name in metal letters, before a badge: a tank in a ring of track.
Canvas logo(int w, int h, const std::string& name);
