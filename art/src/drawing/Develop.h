// What a lens, a film and its development make of a picture.
#pragma once
#include "drawing/Canvas.h"

// Gives a picture contrast, warm lights, cool shades and dark corners. Pass 0 for `corners` if it is only a part of a
// picture.
void develop(Canvas& c, float corners = .35f);
void darkenCorners(Canvas& c, float amount);
void shineOver(Canvas& c, const Canvas& light, float share = 1);  // adds a picture's light
