/*
 * Offers the cover pictures by name: a march of tanks in one of several scenes, a poster and the
 * logo. A scene is a function that returns the tanks with their places and directions; the tanks
 * come from three designs, which start from someTank() and overwrite what matters to their looks.
 * march() does the drawing, and the poster lays shade, words, a frame and a button over its
 * picture.
 */
#include "Family.h"
#include "drawing/Brush.h"
#include "drawing/Emblem.h"
#include "drawing/Words.h"
#include "screens/Covers.h"
#include "screens/Plates.h"

namespace {
TankDesign heavy() {
  TankDesign d = someTank(TankKind::Heavy, 4, 50);
  d.hull = HullShape::Sloped, d.gear = Gear::Overlapping, d.top = TopShape::Flared;
  d.length = 7.4f, d.width = 3.75f, d.barrel = 5.2f, d.calibre = .088f, d.brake = Brake::Baffles;
  d.paint[0] = 0x94825a, d.paint[1] = 0x616a40, d.paint[2] = 0x6e3c26, d.pattern = Pattern::Stripes;
  return d;
}
TankDesign medium() {
  TankDesign d = someTank(TankKind::Medium, 3, 25);
  d.hull = HullShape::Sloped, d.gear = Gear::Large, d.top = TopShape::Egg;
  d.barrel = 3.3f, d.calibre = .085f;
  d.paint[0] = d.paint[2] = 0x47562f, d.paint[1] = 0x6a4e32, d.pattern = Pattern::Stripes;
  return d;
}
TankDesign light() {
  TankDesign d = someTank(TankKind::Medium, 3, 41);
  d.hull = HullShape::Cast, d.gear = Gear::Bogies, d.top = TopShape::Drum;
  d.barrel = 3.6f, d.brake = Brake::Baffles;
  d.paint[0] = d.paint[2] = 0x4d5330, d.paint[1] = 0x1f2224, d.pattern = Pattern::Stripes, d.sign = TankDesign::Star;
  return d;
}

// The two tanks in front leave the middle of the picture free for the panels.
std::vector<Marcher> wedge() {
  // The two in front turn inwards from both sides and towards the viewer, who is at 270. They
  // alone stand nearer than march()'s kNear and get the full detail; the others begin at 12
  // metres.
  return {{heavy(), {-6.2f, -2, 0}, -36},  {medium(), {6.3f, -2.2f, 0}, 220}, {light(), {-9.5f, 13, 0}, -56},
          {medium(), {11.5f, 12, 0}, 232}, {light(), {3.6f, 19, 0}, 247},     {medium(), {-3.4f, 24, 0}, -72},
          {light(), {-13, 36, 0}, -66},    {medium(), {9.5f, 32, 0}, 250},    {light(), {1, 44, 0}, 262}};
}
std::vector<Marcher> file() {
  std::vector<Marcher> all;
  // The order is light, heavy, light, medium, light, medium. With steps of 6.5 metres from -4, the
  // first two fall below kNear and the third, at 9, does not.
  for (int i = 0; i < 6; ++i)
    all.push_back({i == 1 ? heavy() : i % 2 ? medium() : light(), {-5.8f + i * 5.2f, -4 + i * 6.5f, 0}, 205});
  return all;
}
std::vector<Marcher> outpost() { return {{heavy(), {2.5f, -1, 0}, 212}}; }

// A framed picture with a headline, room for a form at its lower right, and a cross to close it.
Canvas poster(const Recipe& r) {
  const float w = float(r.w), h = float(r.h);
  Canvas c = march(r.w, r.h, {{medium(), {-6.2f, 0, 0}, -40}}, r.seed());
  setColour(c, 0x101416, .35), cairo_paint(c);
  setFade(c, {w * .2f, 0}, {w * .7f, 0}, {{0, 0x14181a, 0}, {1, 0x14181a, .6}});
  cairo_paint(c);
  words(c, r.words(), w * .32f, h * .05f, w * .53f, h * .24f, Ink());
  c.paste(thinFrame(r.w, r.h, 11, r.seed()), 0, 0);
  const int cross = 64;
  // The button's middle lies 51 pixels from the right and the upper edge; the emblem sits a pixel
  // above it.
  const float x = w - 51 - cross * .5f, y = 51 - cross * .5f;
  c.paste(button(cross, cross, tone::alarm, State::Normal, Outline::Cut, r.seed()), x, y);
  c.paste(emblem(34, 34, r.text("glyph"), tone::cream), x + 15, y + 14);
  return c;
}
}  // namespace

FamilyGroup coverFamilies() {
  return {
      {"march",
       [](const Recipe& r) {
         // The choice is used as an index, so the functions must stand in the same order as the
         // names in the next line.
         static constexpr std::vector<Marcher> (*kScenes[])() = {wedge, file, outpost};
         return march(r.w, r.h, kScenes[r.choice("scene", {"wedge", "file", "outpost"})](), r.seed(),
                      {r.number("lens", Sight().lens), r.number("horizon", Sight().horizon)});
       }},
      {"poster", poster},
      {"logo", [](const Recipe& r) { return logo(r.w, r.h, r.words()); }},
  };
}
