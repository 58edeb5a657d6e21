// The eight battlefields, and the heath on which clans fight. The lane in which tanks drive is pale, dull and flat, so
// that they stand out whatever their paint; colour, shadow and landmarks keep to its sides.
#pragma once
#include "Recipe.h"
#include "drawing/Canvas.h"

Canvas battleground(const Recipe& r);
