// Colours and fades to draw with, and the small shapes that many pictures share.
#pragma once
#include <initializer_list>

#include "drawing/Canvas.h"
#include "drawing/Palette.h"

uint32_t blend(uint32_t a, uint32_t b, float t);  // from a to b
void setColour(cairo_t* c, uint32_t hex, double alpha = 1);
struct Stop {
  double at;
  uint32_t colour;
  double alpha = 1;
};
void setFade(cairo_t* c, V2 from, V2 to, std::initializer_list<Stop> stops);            // along a line
void setGlow(cairo_t* c, V2 middle, double radius, std::initializer_list<Stop> stops);  // from the middle outwards

// What has been traced is filled with a colour, or gets a line of it.
void fill(cairo_t* c, uint32_t hex, double alpha = 1);
void stroke(cairo_t* c, double width, uint32_t hex, double alpha = 1);

void trace(cairo_t* c, const std::vector<V2>& corners);  // a closed shape
void roundBox(cairo_t* c, double x, double y, double w, double h, double r);
void cutBox(cairo_t* c, double x, double y, double w, double h, double cut);  // with its corners cut off

// A flat shape raised like stamped metal: lit, edged and with a shadow. The shape is drawn in white, at twice the size
// of the result.
struct Relief {
  uint32_t top, bottom, edge = 0x0c0a06;
  int soft = 3;      // how far the slopes reach, in pixels of the shape
  float rim = 1.2f;  // width of the edge, in pixels of the result
};
Canvas raised(const Canvas& shape, const Relief& r);
