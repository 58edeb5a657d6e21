// Things to put into landscapes, by name: "church", "bridge", "wreck". Metres, as in Scenery.h.
#pragma once
#include <optional>
#include <string>

#include "drawing/Solid.h"

std::optional<Solid> prop(const std::string& name, uint32_t seed);  // nothing if no prop has this name

// How many times larger a thing must be drawn to look right beside a tank. The models are small, as maps need them.
float lifeSize(const std::string& name);

// The ground between two corners, as a net of heights. `colour` is asked for a place and the ground's normal there.
Solid ground(V2 from, V2 to, float cell, const std::function<float(V2)>& height,
             const std::function<Rgb(V3, V3)>& colour);
