// Pictures of flat things: panels behind texts, bars, lights, rules, stamps and ribbons.
#pragma once
#include <optional>
#include <string>

#include "drawing/Canvas.h"
#include "drawing/Palette.h"
#include "drawing/Words.h"

// A panel that can be stretched in nine parts: its edge is 12 wide, its middle plain. Dark colours look sunk.
Canvas panel(int w, int h, uint32_t colour, std::optional<uint32_t> edge, double alpha);
Canvas cushion(int w, int h, uint32_t colour, double alpha);  // a soft dark patch beneath what lies on a picture
Canvas counter(int w, int h);                  // behind a number; a picture of what is counted covers its left end
Canvas ground(int w, int h, uint32_t colour);  // a dialog's background; shade lies 50 deep on its top, 90 on each side
// A strip that fades at both ends; with `align` 0 only at the right one, with 1 only at the left one.
Canvas strip(int w, int h, uint32_t colour, double alpha, float align);
Canvas cloth(int w, int h, uint32_t colour, uint32_t seed);                // painted canvas behind lists
Canvas felt(int w, int h, uint32_t colour, uint32_t edge, uint32_t seed);  // a gaming table under a lamp
Canvas paper(int w, int h, uint32_t seed);
Canvas shade(int w, int h, uint32_t colour, double alpha, float from);  // dark at one side: 0 left, .25 top, .5 right

Canvas rays(int w, int h, uint32_t colour);  // behind awards
Canvas glow(int w, int h, uint32_t colour);  // soft light over something
Canvas halo(int w, int h, uint32_t colour);  // light around a chosen cell, clear inside
Canvas sweep(int w, int h);                  // a slanting light that runs over a button
Canvas speck(int w, int h);                  // a soft point of light for particles

Canvas rule(int w, int h, uint32_t colour);  // a line that fades at its ends; from a height of 12 on it has a lozenge
Canvas underline(int w, int h, uint32_t colour);  // stretched under a word
Canvas chevron(int w, int h, uint32_t colour);    // a tall arrow head that points left
Canvas route(int w, int h, uint32_t colour);      // an arrow of dashes for maps, down to the right
Canvas place(int w, int h, bool open);  // a tank's place on the map table, seen at a slant; locked unless `open`
Canvas pencil(int w, int h, uint32_t colour, uint32_t seed);  // a ring drawn by hand
// Draws the ring of `pencil` up to a share of its line. Returns where the pencil stands.
V2 pencilLine(cairo_t* c, int w, int h, uint32_t colour, uint32_t seed, float drawn = 1);
Canvas pointer(int w, int h, uint32_t colour);  // an arrow that points down
// A ring of light, broken into arcs. Two arcs leave room for a line of words between them; rings of more arcs are made
// to turn.
Canvas hoop(int w, int h, uint32_t colour, int arcs);
Canvas bubble(int w, int h, bool isOnRight);  // a speech bubble; its tail hangs at the lower right or left
Canvas redDot(int w, int h);
Canvas barFill(int w, int h, uint32_t colour);
Canvas trough(int w, int h);  // what a bar fills

Canvas stamp(int w, int h, const std::string& text, uint32_t colour, float turn);  // a rubber stamp's print
Canvas ribbon(int w, int h, const std::string& text, uint32_t colour);             // a pennant with a word
Canvas bang(int w, int h, const std::string& text, uint32_t colour);               // a jagged flash with a word
Canvas corner(int w, int h, const std::string& text, uint32_t colour);  // a band across the upper left corner
