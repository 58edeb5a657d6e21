// The gear of tanks. It comes in sets of four pieces; each set has a livery and shapes of its own.
#pragma once
#include "drawing/Solid.h"

enum class Slot { Gun, Shell, Armor, Engine };
constexpr int kGearSets = 13;  // counted from 1, from the plainest to the richest

Solid buildGear(Slot slot, int set);
