// Small solids for item icons, coins and props.
#pragma once
#include <string>
#include "drawing/Palette.h"
#include "drawing/Solid.h"

// Each thing stands on the ground around the origin and is about 2 units across.
// The glyph is an emblem to print on it, for those that carry one.
Solid buildThing(const std::string& name, int quality, uint32_t seed, const std::string& glyph = "");
