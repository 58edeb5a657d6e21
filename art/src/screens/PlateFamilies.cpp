#include "Family.h"
#include "drawing/Brush.h"
#include "drawing/Emblem.h"
#include "drawing/Words.h"
#include "screens/Plates.h"

namespace {
struct Dress {
  bool sunk = false;   // a pressed or disabled button
  bool above = false;  // the emblem stands above the words, not left of them
  float size = .62f;   // of emblem and words, as a share of the height, unless the recipe tells it
};
// Draws what a button or plate carries: an emblem, words, or both.
Canvas dressed(Canvas c, const Recipe& r, const Dress& dress = {}) {
  const auto [sunk, above, usual] = dress;
  const std::string glyph = r.text("glyph"), text = r.words();
  const float share = r.number("size", usual), w = float(c.w()), h = float(c.h()) - (sunk ? 0 : 2);
  // Words alone get no larger than captions.
  const float high = glyph.empty() && !r.has("size") ? std::min(h * share, 32.f) : h * share;
  const uint32_t colour = r.colour("mark", sunk ? "c8bd98" : "cream");
  const Ink* ink = inkByName(r.text("ink", sunk ? "steel" : "plain"));
  if (!ink) r.fault("no ink is called " + r.text("ink"));
  if (!glyph.empty()) {
    int size = int(above ? std::min(w, h) * .62f : high);
    float x = text.empty() || above ? (w - size) / 2 : h * .22f,
          y = above ? h * .1f : (h - size) / 2 + (sunk ? 1.5f : 0) + r.number("lower");
    c.paste(emblem(size, size, glyph, colour, 1, r.number("turn")), std::round(x), std::round(y));
    if (above)
      words(c, text, h * .08f, h * .70f, w - h * .16f, h * .2f, *ink);
    else if (!text.empty())
      words(c, text, x + size + 2, (h - high) / 2, w - x - size - h * .25f, high, *ink);
  } else if (!text.empty()) {
    words(c, text, h * .2f, (h - high) / 2 + (sunk ? 1 : 0), w - h * .4f, high, *ink);
  }
  return c;
}

Canvas centred(const Recipe& r, const Canvas& square) {
  Canvas c(r.w, r.h);
  c.paste(square, float((r.w - square.w()) / 2), float((r.h - square.h()) / 2));
  return c;
}

// Buttons of one size bear the same scratches, so that pressing one doesn't move them.
uint32_t scratches(const Recipe& r) { return r.has("seed") ? r.seed() : uint32_t(r.w * 7 + r.h); }

Canvas pressable(const Recipe& r) {
  const State state = State(r.choice("state", {"normal", "pressed", "disabled"}));
  const int margin = r.whole("margin");  // how much smaller the button is than its touch area, on each side
  const Outline outline = r.whole("round") ? Outline::Round : r.whole("square") ? Outline::Square : Outline::Cut;
  const Canvas plate =
      dressed(button(r.w - 2 * margin, r.h - 2 * margin, r.colour("colour", "khaki"), state, outline, scratches(r)), r,
              {.sunk = state != State::Normal});
  Canvas c(r.w, r.h);
  c.paste(plate, float(margin), float(margin));
  if (r.has("ground")) {  // for .jpg files, whose corners can't be transparent
    cairo_set_operator(c, CAIRO_OPERATOR_DEST_OVER), setColour(c, r.colour("ground", "dark")), cairo_paint(c);
  }
  if (r.whole("stencil")) c.eachPixel([](int, int, Canvas::Px& p) { p.r = p.g = p.b = 1; });
  return c;
}

Canvas sign(const Recipe& r) {  // an enamelled badge, perhaps with its name below
  const std::string name = r.words();
  const int size = std::min(r.w, r.h) - (name.empty() ? 0 : 21);
  Canvas c(r.w, r.h);
  c.paste(seal(size, r.text("glyph"), r.colour("colour", "grey")), float((r.w - size) / 2), 0);
  if (!name.empty()) words(c, name, 0, r.h - 27.f, float(r.w), 27, *inkByName("plain"), Face::Title, .5f, 23);
  return c;
}

Canvas waving(const Recipe& r) {  // the flag waves on a badge if the recipe has a `ground`
  const float time = r.number("frame") / r.number("frames", 22);
  const uint32_t colour = r.colour("colour", "red");
  if (!r.has("ground")) return wavingFlag(r.w, r.h, r.text("glyph"), colour, time);
  Canvas c = centred(r, seal(std::min(r.w, r.h), "", r.colour("ground", "grey")));
  const int w = r.w * 5 / 8, h = r.h * 5 / 8;
  c.paste(wavingFlag(w, h, r.text("glyph"), colour, time), float((r.w - w) / 2), float((r.h - h) / 2));
  return c;
}
}  // namespace

FamilyGroup plateFamilies() {
  return {
      {"button", pressable},
      // A button with its emblem above its name.
      {"tile",
       [](auto& r) {
         return dressed(button(r.w, r.h, r.colour("colour", "khaki"), State::Normal, Outline::Cut, r.seed()), r,
                        {.above = true});
       }},
      {"marked", [](auto& r) { return dressed(Canvas(r.w, r.h), r, {.size = 1}); }},     // words after an emblem
      {"named", [](auto& r) { return dressed(Canvas(r.w, r.h), r, {.above = true}); }},  // an emblem above its name
      {"tab", [](auto& r) { return tab(r.w, r.h, r.whole("chosen"), r.seed()); }},
      {"dialog", [](auto& r) { return dialogFrame(r.w, r.h, r.seed()); }},
      {"frame", [](auto& r) { return thinFrame(r.w, r.h, r.number("width", 9), r.seed()); }},
      {"slot", [](auto& r) { return itemFrame(r.w, r.h, r.whole("quality"), r.seed()); }},
      {"cell", [](auto& r) { return tankCell(r.w, r.h, r.whole("quality"), r.seed()); }},
      {"rim",
       [](auto& r) {
         return qualityRim(r.w, r.h, r.whole("quality"), r.number("width", 10), r.seed(), r.whole("square") > 0);
       }},
      {"cardback", [](auto& r) { return cardBack(r.w, r.h, r.colour("colour", "red"), r.text("glyph"), r.seed()); }},
      {"cardface",
       [](auto& r) {
         return cardFace(r.w, r.h, r.colour("colour", "9ca09a"), r.number("heart", .5f), r.seed(),
                         r.whole("square") > 0);
       }},
      {"cardframe", [](auto& r) { return cardFrame(r.w, r.h, r.seed()); }},
      {"band", [](auto& r) { return titleBand(r.w, r.h, r.seed()); }},
      {"hanging", [](auto& r) { return hangingBand(r.w, r.h, r.seed()); }},
      {"rail", [](auto& r) { return topRail(r.w, r.h, r.seed()); }},
      {"sidebar", [](auto& r) { return sideBar(r.w, r.h, r.seed()); }},
      {"crest",
       [](auto& r) {
         return dressed(crest(r.w, r.h, r.colour("colour", "red"), r.colour("rim", "a88444"), r.seed()), r);
       }},
      {"plaque", [](auto& r) { return dressed(plaque(r.w, r.h, r.colour("colour", "3a4438"), r.seed()), r); }},
      {"wings", [](auto& r) { return wings(r.w, r.h, r.words(), r.whole("lost"), r.seed()); }},
      {"wheel", [](auto& r) { return wheel(r.w, r.h, r.whole("lit"), r.seed()); }},
      {"commander", [](auto& r) { return commanderPanel(r.w, r.h, r.seed()); }},
      {"sign", sign},
      {"beam", [](auto& r) { return beam(r.w, r.h, r.seed()); }},
      {"waving", waving},
      {"door",
       [](auto& r) {
         return door(r.w, r.h, r.choice("half", {"lower", "upper"}), r.seed());
       }},
      {"trackring", [](auto& r) { return trackRing(r.w, r.h, r.seed()); }},
      {"star", [](auto& r) { return centred(r, star(std::min(r.w, r.h))); }},
      {"seal",
       [](auto& r) { return centred(r, seal(std::min(r.w, r.h), r.text("glyph"), r.colour("colour", "grey"))); }},
  };
}
