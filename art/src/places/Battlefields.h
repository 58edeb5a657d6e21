// The eight battlefields, and the heath on which clans fight. In the lane all is pale, dull and flat, so that tanks of
// any paint stand out; colour, shadow and landmarks keep to its sides.
#pragma once
#include "Recipe.h"
#include "drawing/Canvas.h"

Canvas battleground(const Recipe& r);
