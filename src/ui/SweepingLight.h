// A light that sweeps over a thing now and then, and is seen only within the thing's shape.
#pragma once
#include "engine/Stencil.h"

// `shape` is a picture with its middle at `middle`. `pause` is the seconds between two sweeps.
Own<Node> sweepingLight(std::string_view shape, Point middle, float pause);

void sweep(Node& light, Point by, float pause);  // sweeps a light that stands in a layout, again and again
