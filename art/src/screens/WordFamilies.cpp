#include <algorithm>

#include "Family.h"
#include "drawing/Words.h"

namespace {
const Ink& inkOf(const Recipe& r, const char* usual) {
  const Ink* ink = inkByName(r.text("ink", usual));
  if (!ink) r.fault("no ink is called " + r.text("ink"));
  return *ink;
}

// Words in the recipe's size and ink, or else in those that are usual for their kind.
Canvas written(const Recipe& r, int w, int h, const char* ink) {
  if (r.w) w = r.w, h = r.h;
  Canvas c(w, h);
  words(c, r.words(), 0, 0, float(w), float(h), inkOf(r, ink), Face::Title, r.number("align", .5f),
        r.number("size", 999));
  return c;
}

// Cuts the picture off behind its last letter, for other pictures follow it in the same line.
Canvas tight(Canvas c) {
  int end = 1;
  c.eachPixel([&](int x, int, Canvas::Px& p) {
    if (p.a > 0) end = std::max(end, x + 1);
  });
  Canvas cut(end, c.h());
  cut.paste(c, 0, 0);
  return cut;
}
}  // namespace

FamilyGroup wordFamilies() {
  return {
      {"caption", [](const Recipe& r) { return written(r, 132, 28, "plain"); }},  // of a button
      {"title", [](const Recipe& r) { return written(r, 240, 42, "brass"); }},    // on a title band
      {"words",
       [](const Recipe& r) {
         Canvas c = written(r, 0, 0, "brass");
         return r.whole("tight") ? tight(std::move(c)) : std::move(c);
       }},
      {"upright", [](const Recipe& r) { return upright(r.w, r.h, r.words(), inkOf(r, "plain")); }},
      {"headline",
       [](const Recipe& r) {
         return headline(r.w, r.h, r.words(), inkOf(r, "brass"), r.number("align", .5f), r.number("size", 999));
       }},
      {"digits",
       [](const Recipe& r) {
         const std::string glyphs = "-+0123456789%";
         return digits(r.w / int(glyphs.size()), r.h, glyphs, inkOf(r, "brass"));
       }},
  };
}
