// Metal work: the buttons and plates, frames (Frames.cpp), cards (Cards.cpp) and ornaments (Ornaments.cpp) that screens
// are made of, lit like everything else.
#pragma once
#include <string>

#include "drawing/Canvas.h"
#include "drawing/Palette.h"

enum class State { Normal, Pressed, Disabled };  // raised, sunk below its rim, grey
enum class Outline { Cut, Round, Square };       // corners cut off, a circle, corners left on
Canvas button(int w, int h, uint32_t colour, State state, Outline outline, uint32_t seed);
Canvas tab(int w, int h, bool chosen, uint32_t seed);

// Frames that can be stretched in nine parts: all ornaments are in the corners.
Canvas dialogFrame(int w, int h, uint32_t seed);             // corners 179 wide and 70 high
Canvas thinFrame(int w, int h, float width, uint32_t seed);  // corners of 20

Canvas itemFrame(int w, int h, int quality, uint32_t seed);  // holds an item
Canvas tankCell(int w, int h, int quality, uint32_t seed);   // background of a tank's icon

// A rim that is open in the middle. With `isSquare`, plates cover its corners: then the picture under it may be square.
Canvas qualityRim(int w, int h, int quality, float width, uint32_t seed, bool isSquare);

// The two sides of a card: its embossed back, and its face, where rays in the card's colour meet behind the picture;
// `heart` is how far down they meet, as a share of the height.
Canvas cardBack(int w, int h, uint32_t colour, const std::string& glyph, uint32_t seed);
Canvas cardFace(int w, int h, uint32_t colour, float heart, uint32_t seed, bool isSquare);
Canvas cardFrame(int w, int h, uint32_t seed);  // a card's rim alone, to lie over the card's picture

// Plates that titles are put on.
Canvas titleBand(int w, int h, uint32_t seed);    // lies on the upper edge of a dialog
Canvas hangingBand(int w, int h, uint32_t seed);  // hangs from the top of the screen
Canvas sideBar(int w, int h, uint32_t seed);      // runs out to the right of a hanging band
Canvas topRail(int w, int h, uint32_t seed);  // along the screen's upper edge; hanging bands and side bars hang from it
Canvas crest(int w, int h, uint32_t colour, uint32_t rim, uint32_t seed);
Canvas plaque(int w, int h, uint32_t colour, uint32_t seed);
Canvas wings(int w, int h, const std::string& text, bool lost, uint32_t seed);  // a winged title for great moments

Canvas beam(int w, int h, uint32_t seed);  // a plain bar of steel, lying or upright
Canvas wavingFlag(int w, int h, const std::string& glyph, uint32_t colour, float time);  // time 0 to 1 is one wave

// The commander's panel in the city, a dark plate with openings for the portrait (its middle at 63,67 from the upper
// left) and for the bar of experience (233x14, its middle at 259,91).
Canvas commanderPanel(int w, int h, uint32_t seed);
Canvas door(int w, int h, bool upper, uint32_t seed);  // half of the gate that closes between scenes
Canvas trackRing(int w, int h, uint32_t seed);         // a tank's track laid in a ring, to be turned

Canvas wheel(int w, int h, bool lit, uint32_t seed);  // a toothed wheel

Canvas star(int size);
Canvas seal(int size, const std::string& glyph, uint32_t colour);  // an enamelled badge with an emblem
