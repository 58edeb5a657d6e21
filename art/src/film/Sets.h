// What is built for the opening film alone. Metres, as in places/Scenery.h.
#pragma once
#include "drawing/Solid.h"

namespace sets {
Solid bridge(int spans, float span);  // of riveted steel along x, its deck 6 metres above the water, on stone piers
Solid pole(float from, float to);     // of a barrier, red and white, along the x axis
Solid poleRest(float high);           // the fork in which an end of the pole lies
Solid sentryBox();
// What fire has left of a street's house: its front along x, its floors with open windows, soot above them.
Solid burntHouse(int windows, int floors, uint32_t colour, uint32_t seed);
float wallLeft(float x, int floors, uint32_t seed);  // how high the burnt house's front still stands at x
Solid embers(int windows, int floors);               // the fire that glows in the burnt house's rooms
constexpr float kBay = 2.4f, kFloor = 3.4f;          // from one window to the next, sideways and upwards
}  // namespace sets
