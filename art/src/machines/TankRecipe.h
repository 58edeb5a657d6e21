// A tank's design as its line in tanks.recipes tells it.
#pragma once
#include "Recipe.h"
#include "machines/Tank.h"

TankDesign designOf(const Recipe& r);
