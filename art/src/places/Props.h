// Things to put into landscapes, by name: "church", "bridge", "wreck". Metres, as in Scenery.h.
#pragma once
#include <optional>
#include <string>

#include "Recipe.h"
#include "drawing/Solid.h"

// An entry of a recipe's list, as in props="church 4 12 90, bomber 3 30 200 1 14": a name, a place, and perhaps a turn
// in degrees, a size and a height.
struct Placed {
  std::string name;
  V2 at;
  float yaw = 0, size = 1, lift = 0;
};
std::vector<Placed> placedIn(const Recipe& r, const std::string& list);

std::optional<Solid> prop(const std::string& name, uint32_t seed);  // nothing if no prop has this name

// How many times larger a thing must be drawn to look right beside a tank. The models are small, as maps need them.
float lifeSize(const std::string& name);

// The ground between two corners, as a net of heights. `colour` is asked for a place and the ground's normal there.
Solid ground(V2 from, V2 to, float cell, const std::function<float(V2)>& height,
             const std::function<Rgb(V3, V3)>& colour);
