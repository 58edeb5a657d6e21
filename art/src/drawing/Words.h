// Words and numbers on pictures.
#pragma once
#include <string>

#include "drawing/Canvas.h"
#include "drawing/Palette.h"

enum class Face { Title, Label };  // titles are condensed capitals, labels are plain and bold

struct Ink {
  uint32_t top = 0xfff3cf, bottom = 0xd9aa55;  // fill from top to bottom
  uint32_t edge = 0x17130c;
  float shadow = .6f;
};
const Ink* inkByName(const std::string& name);  // as recipes call them; null if there is none

void needFonts();  // throws when a font is missing, since another would be drawn silently

// Writes a text as large as fits the box, at most `maxSize`. Align 0 left, .5 centred, 1 right; `|` begins a new line.
void words(cairo_t* c, const std::string& text, float x, float y, float w, float h, const Ink& ink,
           Face face = Face::Title, float align = .5f, float maxSize = 999);
// Words that run down the picture: Chinese signs one below the other, other words turned.
Canvas upright(int w, int h, const std::string& text, const Ink& ink);
// Large words as raised metal, for the headlines of great moments.
Canvas headline(int w, int h, const std::string& text, const Ink& ink, float align = .5f, float maxSize = 999);
// Writes one line at a fixed size, as the client itself writes its labels; returns the width.
float label(cairo_t* c, const std::string& text, float x, float baseline, float size, uint32_t colour, float align = 0,
            bool outline = true);
// Draws each glyph in a cell of its own, all side by side: the client puts numbers together from them.
Canvas digits(int cellWidth, int h, const std::string& glyphs, const Ink& ink);
