/*
 * Sets up a tank's measures and paints, and adds small parts to the Solid it is built on.
 * mixPaints() has to run before the parts are made, since they pick paints by the numbers it
 * stores. use() sets the paint for the shapes that follow, so a part leaves its last paint in use
 * for the caller. Markings add no shape: mark() puts them in a list that the armour's paint
 * shares.
 */
#include "machines/TankParts.h"

#include "drawing/Paints.h"

// front and rear are worked out from length, so length must stay declared before them. A length of
// 6 gives 2.9 and -2.92.
TankParts::TankParts(const TankDesign& design)
    : design(design),
      rng(design.seed * 2654435761u),
      length(design.length),
      width(design.width),
      front(length * .5f - .10f),
      rear(-length * .5f + .08f) {}

void TankParts::mixPaints() {
  bool isBurnt = design.wreck;
  // zTrack is copied here, so the tracks' height must be settled first, while marks_ is shared and
  // can still be filled afterwards.
  armour = addPaint(camouflage(design, zTrack, marks_));
  steel = addPaint([isBurnt](V3 p, V3, float edge) {
    Rgb worn = mix(rgb(0x3b3833), rgb(0x6a5238), cloud(p * 6.f, 5, 3) * (isBurnt ? 1.f : .7f));
    return Finish{.colour = mix(worn, rgb(0xa09c90), edge * .55f), .gloss = .38f, .metal = .35f, .rough = .15f};
  });
  rubber = addPaint(plain(isBurnt ? 0x141210 : 0x24231f, .12f));
  dark = addPaint(plain(0x17181a, .3f, .2f));
  wood = addPaint(plain(isBurnt ? 0x1c1814 : 0x7a5a34, .15f));
  canvas = addPaint(plain(isBurnt ? 0x1f1b16 : 0x7d7350, .05f, 0, .5f));
  lamp = addPaint([](V3, V3 n, float) {
    return Finish{.colour = rgb(0xd8d2b8), .gloss = .9f, .metal = .3f, .glow = .1f + .2f * n.z};
  });
  Rgb colour = rgb(kTrim[design.quality]);
  float metal = design.quality == 5 ? .55f : .1f;
  trim = addPaint([=](V3 p, V3, float edge) {
    const Rgb tone = (isBurnt ? colour * .15f : colour) * (.75f + .4f * cloud(p * 4.f, 8, 3) + .3f * edge);
    return Finish{
        .colour = tone, .gloss = .45f, .metal = isBurnt ? 0 : metal, .glow = isBurnt ? 0 : .25f, .rough = .04f};
  });
}

void TankParts::bolt(V3 at, V3 dir, float size) {
  // Takes the paint in use. Each pair is a distance along dir and a radius, and six sides make a
  // hexagonal head.
  if (design.fine) lathe(at, dir, {{0, size}, {size * .6f, size}, {size, size * .55f}, {size, 0}}, 6);
}

void TankParts::boltRing(V3 middle, V3 axis, float radius, int count, float size) {
  use(steel);
  for (int i = 0; i < count; ++i) {
    const float turn = 2 * kPi * i / count;
    // The ring lies in the x-z plane whatever the axis; axis only points the bolts.
    bolt(middle + V3{std::cos(turn), 0, std::sin(turn)} * radius, axis, size);
  }
}

void TankParts::mark(V3 at, float size, float room) {
  if (design.sign <= 0) return;
  // Three numerals in a room of 1 get at most 1 / (.52 * 3) = .64. Signs from Star on ignore the
  // room.
  if (design.sign < TankDesign::Star) size = std::min(size, room / (kNumeralStep * std::to_string(design.sign).size()));
  Rgb c = design.quality >= 5 ? mix(rgb(0xe4dcc4), rgb(kTrim[design.quality]), .3f) : rgb(0xd8d4c4);
  for (float side : kSides) marks_->push_back({{at.x, side, at.z}, size, design.sign, c});
}

void TankParts::star(V3 at, V3 out, float radius) {
  // out must have length 1 and must not point straight up or down, or nothing is left of kUp to
  // give a direction.
  V3 up = unit(kUp - out * out.z), across = cross(up, out), top = at + out * (radius * .22f);
  auto tip = [&](int i) {
    float a = kPi * i / 5, r = i % 2 ? radius * .42f : radius;
    return at + up * (r * std::cos(a)) + across * (r * std::sin(a));
  };
  use(trim);
  // Tips and notches alternate, and tip(10) falls on tip(0) to close the star. This order of
  // corners turns the faces towards out.
  for (int i = 0; i < 10; ++i) tri(top, tip(i + 1), tip(i));
}

void TankParts::cupola(V3 at, float radius) {
  use(armour).lathe(at, kUp, {{0, radius}, {.20f, radius * .94f}, {.24f, radius * .8f}, {.24f, 0}}, 20, .02f);
  use(dark);
  for (int i = 0; i < 7; ++i)
    box({radius * .9f, -.075f, .08f}, {radius * 1.02f, .075f, .14f}, .01f, {at, 360.f * i / 7 + 12});
  use(armour).lathe(at + V3{0, 0, .24f}, kUp,
                    {{0, radius * .68f}, {.04f, radius * .66f}, {.06f, radius * .5f}, {.06f, 0}}, 18, .01f);
  use(steel).box({-.09f, -.015f, .06f}, {.09f, .015f, .09f}, .01f, {at + V3{0, 0, .24f}, 20});
}

void TankParts::hatch(V3 at, float radius) {
  use(armour).lathe(at, kUp, {{0, radius}, {.035f, radius}, {.05f, radius * .8f}, {.05f, 0}}, 18, .012f);
  use(steel).box({-radius * .3f, -.015f, .05f}, {radius * .3f, .015f, .075f}, .01f, {at, 50});
}

void TankParts::machineGun(V3 at) {
  use(dark);
  lathe(at + V3{.1f, 0, .30f}, {1, 0, .06f},
        {{0, .03f}, {.12f, .05f}, {.42f, .05f}, {.42f, .025f}, {1.05f, .022f}, {1.05f, 0}}, 8);
  box({at.x - .16f, at.y - .06f, at.z + .24f}, {at.x + .16f, at.y + .06f, at.z + .38f}, .01f);
  box({at.x - .02f, at.y - .02f, at.z}, {at.x + .02f, at.y + .02f, at.z + .26f}, 0);
  use(armour).box({at.x - .1f, at.y + .07f, at.z + .2f}, {at.x + .1f, at.y + .2f, at.z + .36f}, .01f);
}

// The pennant flies in the quality's colour, so that a tank's worth shows from afar.
void TankParts::aerial(V3 at, float height) {
  height *= design.aerials;
  V3 top = at + V3{-height * .09f, 0, height};
  use(dark);
  tube({at, mix(at, top, .5f) + V3{.02f, 0, 0}, top}, .014f, 5);
  if (design.wreck || design.quality < 3) return;
  use(trim);
  // Quality 3 flies .92 by .29, quality 6 flies 1.34 by .38.
  float reach = .5f + .14f * design.quality, deep = .20f + .03f * design.quality;
  V3 last[2] = {top, top - V3{0, 0, deep}};
  const int folds = 6;
  for (int i = 1; i <= folds; ++i) {  // it waves, and ends in a point
    float u = float(i) / folds;
    V3 mid = top + V3{-reach * u, .09f * std::sin(u * 6.5f), -deep * .5f - .05f * u};
    V3 half{0, 0, deep * .5f * (1 - u)};
    quad(last[0], last[1], mid - half, mid + half);
    last[0] = mid + half, last[1] = mid - half;
  }
}

void TankParts::roll(V3 from, float wide, float radius, float end) {
  use(canvas).lathe(from, kLeft, {{0, 0}, {0, radius}, {wide, end}, {wide, 0}}, 12, .03f);
}

void TankParts::boxes(V3 corner, V3 opposite, float bevel, Pose pose) {
  // Only y is mirrored: 1 to 1.4 becomes -1 to -1.4. Both sides get the same pose, so a turn in it
  // is not mirrored.
  for (float side : kSides)
    box({corner.x, side * corner.y, corner.z}, {opposite.x, side * opposite.y, opposite.z}, bevel, pose);
}

void TankParts::trimFlanks(V3 corner, V3 opposite) {
  // Below quality 5 even the paint in use stays as it was.
  if (design.quality >= 5) use(trim), boxes(corner, opposite, .01f);
}

void TankParts::grille(float x0, float x1, float y0, float y1, float z) {
  use(dark).box({x0, y0, z}, {x1, y1, z + .02f}, 0);
  use(armour);
  // Rounded down, so slats stand at least .085 apart: a length of 1 gets 11 of them, .091 apart,
  // and one shorter than .085 gets none.
  int n = int((x1 - x0) / .085f);
  for (int i = 0; i < n; ++i) {
    float x = mix(x0, x1, (i + .5f) / n);
    box({x - .018f, y0, z}, {x + .018f, y1, z + .055f}, .006f);
  }
  box({x0 - .03f, y0 - .03f, z}, {x1 + .03f, y0, z + .065f}, .01f);
  box({x0 - .03f, y1, z}, {x1 + .03f, y1 + .03f, z + .065f}, .01f);
}
