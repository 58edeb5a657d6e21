// A light that runs over a thing now and then, and is seen only within its shape.
#pragma once
#include "engine/Stencil.h"

// The shape is a picture around `middle`. `pause` is the seconds from one run to the next.
Own<Node> sweepingLight(std::string_view shape, Point middle, float pause);

void sweep(Node& light, Point by, float pause);  // moves a light that a layout holds
