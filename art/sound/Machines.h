// The noise of vehicles, from what makes it: cylinders that fire in turn into two exhaust pipes, gears, and tracks
// whose links strike the wheels. All of these follow the same driver.
#pragma once
#include <vector>

#include "Wave.h"

// What a driver does at one moment. Between two moments everything changes evenly.
struct Moment {
  float at;     // seconds
  float turns;  // of the crankshaft in a second: 10 idles, 40 is all it can
  float load;   // 0 rolls, 1 pulls with all its strength
  float speed;  // meters a second
};
using Ride = std::vector<Moment>;

Wave engine(const Ride& ride, float size = 1);  // it has twelve cylinders; a smaller engine has shorter pipes
Wave tracks(const Ride& ride);
