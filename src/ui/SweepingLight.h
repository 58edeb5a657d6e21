// A light that sweeps over a thing now and then, and is seen only within the thing's shape.
#pragma once
#include "engine/Stencil.h"

// `shape` is the thing's picture, and `middle` its middle on the node to which the light is added. `pause` is the
// seconds between two sweeps.
Own<Node> sweepingLight(std::string_view shape, Point middle, float pause);

// Sweeps a light that stands in a layout, again and again. `by` is how far each sweep moves it.
void sweep(Node& light, Point by, float pause);
