// Reads a tank's design from its line in tanks.recipes.
#pragma once
#include "Recipe.h"
#include "machines/Tank.h"

TankDesign designOf(const Recipe& r);
