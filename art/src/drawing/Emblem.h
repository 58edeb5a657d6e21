// Emblems: the small pictograms on buttons, seals, slots and menus. Their shapes stand in
// recipes/emblems.txt, whose head explains the language.
#pragma once
#include <string>
#include "drawing/Canvas.h"

void readEmblems(const std::string& file);  // throws at a line that makes no sense

Canvas emblemShape(int size, const std::string& name, uint32_t colour);  // flat, in one colour
Canvas emblem(int w, int h, const std::string& name, uint32_t colour, float depth = 1,
              float turn = 0);  // raised like stamped metal
