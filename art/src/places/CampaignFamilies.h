// The view of a checkpoint serves little films as their ground, too.
#pragma once
#include "Recipe.h"
#include "drawing/Canvas.h"

Canvas viewFromGround(const Recipe& r);
DrawOptions lightOfView(const Recipe& r);  // for what is drawn apart and stands in it
