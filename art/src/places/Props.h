// What stands in the campaign's landscapes, by name: "church", "bridge", "wreck". Metres, as in Scenery.h.
#pragma once
#include <optional>
#include <string>

#include "drawing/Solid.h"

std::optional<Solid> prop(const std::string& name, uint32_t seed);  // nothing if no prop has this name

// By what a thing's model must be enlarged to stand beside a tank. The models were made small, for the maps.
float lifeSize(const std::string& name);

// The ground between two corners, as a net of heights.
Solid ground(V2 from, V2 to, float cell, const std::function<float(V2)>& height,
             const std::function<Rgb(V3, V3)>& colour);
