/*
 * Builds the film's own solids out of boxes, beams, prisms and tubes, with paints that work out
 * their colour from the point they are asked about. The bridge grows span by span, each setting
 * `start` before its trusses are placed. A burnt house is raised from narrow upright pieces, and
 * its paint finds the windows again by the same kBay, kFloor, kHalf, kSill and kHead as the
 * geometry, so these must change together. wallLeft ties the broken front to the windows that are
 * still hung in it.
 */
#include "film/Sets.h"

#include "drawing/Paints.h"
#include "places/Scenery.h"

namespace sets {
namespace {
// Courses are .7 high and blocks 1.3 long, and each course is shifted by half a block: z 1 falls
// in course 1, which begins half a block aside. Adding x and y lets one formula serve faces along
// either axis. The stone is wholly wet below about .5 and dry above 1.3, with noise to break the
// line.
Finish wetStone(V3 p, V3, float edge) {  // blocks, with weeds where the water reaches
  const int course = int(std::floor(p.z / .7f));
  const float block = lattice(int(std::floor((p.x + p.y) / 1.3f + course * .5f)), course, 0, 3);
  const float joint = ramp(0, .07f, std::fabs(std::remainder(p.z, .7f)));
  const float wet = ramp(1.3f, .5f, p.z + .5f * cloud(p * .9f, 4, 3)), stain = cloud({p.x, p.y, p.z * .25f}, 6, 4);
  const Rgb dry = rgb(0x9c9282) * ((.4f + .6f * block) * (.45f + .55f * joint) * (.6f + .8f * stain) + .3f * edge);
  return {.colour = mix(dry, rgb(0x2c3424), .75f * wet), .gloss = .03f + .3f * wet};
}

class Bridge : public Solid {
 public:
  // A pier goes under the start of each span: four spans of 26 metres have theirs at 0, 26, 52 and
  // 78.
  Bridge(int spans, float span) : panel(span / kPanels) {
    for (int i = 0; i < spans; ++i) addSpan(i * span, span);
  }

 private:
  static constexpr float kDeck = 6, kHigh = 7.5f, kWide = 3.2f;
  static constexpr int kPanels = 6;
  const int steel = addPaint(plain(0x6c7c84, .3f, .2f)), stone = addPaint(wetStone);
  const float panel;  // the length of each
  float start = 0;    // of the span that is being built

  V3 foot(int i, float y) const { return {start + i * panel, y, kDeck}; }
  // The upper edge is an arch, highest at the middle: with i = 3 `aside` is 0 and the height 13.5,
  // with i = 1 it is -2/3 and the height about 12.1.
  V3 top(int i, float y) const {
    const float aside = 2.f * i / kPanels - 1;
    return {start + i * panel, y, kDeck + kHigh * (1 - .42f * aside * aside)};
  }

  void addSpan(float from, float span) {
    // foot and top measure from `start`, so it comes first; the steel is chosen anew because the
    // last span's pier left stone in use.
    start = from;
    use(steel);
    for (float y : {-kWide, kWide}) addTruss(y, span);
    for (int i = 1; i < kPanels; ++i) {  // beams across the bridge
      beam(top(i, -kWide), top(i, kWide), .36f);
      if (i < kPanels - 1) beam(top(i, -kWide), top(i + 1, kWide), .2f), beam(top(i, kWide), top(i + 1, -kWide), .2f);
    }
    box({from, -kWide, kDeck - .5f}, {from + span, kWide, kDeck}, 0);
    for (float x = from; x < from + span; x += 1.5f)
      box({x, -kWide - .5f, kDeck - .9f}, {x + .25f, kWide + .5f, kDeck - .5f}, 0);
    addPier(from);
  }
  void addPier(float x) {
    const std::vector<V2> outline{{x - 1.3f, -4.6f}, {x + 1.3f, -4.6f}, {x + 2, -3.4f}, {x + 2, 3.4f},
                                  {x + 1.3f, 4.6f},  {x - 1.3f, 4.6f},  {x - 2, 3.4f},  {x - 2, -3.4f}};
    // The stone ends at 4.8, inside the cap that runs from 4.7 to 5.2, and the cap reaches into
    // the cross-beams that begin at 5.1, so no gap shows.
    use(stone).prism(outline, 'z', -1, kDeck - 1.2f, .1f, .06f);
    box({x - 2, -4.4f, kDeck - 1.3f}, {x + 2, 4.4f, kDeck - .8f}, .08f);
  }

  void addTruss(float y, float span) {
    beam(foot(0, y), foot(kPanels, y), .8f);
    // copysign moves the rivets away from the bridge's middle, to the outer face of the .8 thick
    // beam; .33 up or down puts them on its flanges, which span .28 to .4.
    for (float x = start + .3f; x < start + span; x += .6f)
      for (float z : {-.33f, .33f}) rivet({x, y + std::copysign(.4f, y), kDeck + z}, y);
    for (int i = 1; i < kPanels; ++i) {
      beam(foot(i, y), top(i, y), .42f);
      if (i < kPanels - 1) beam(top(i, y), top(i + 1, y), .66f);
      // The slanting beams mirror each other and fall towards the middle: top 1 to foot 2 and top
      // 5 to foot 4, then tops 2 and 4 both to foot 3.
      if (i < kPanels / 2)
        beam(top(i, y), foot(i + 1, y), .36f), beam(top(kPanels - i, y), foot(kPanels - i - 1, y), .36f);
      gusset(top(i, y), .75f), gusset(foot(i, y), .7f);
    }
    beam(foot(0, y), top(1, y), .66f), beam(top(kPanels - 1, y), foot(kPanels, y), .66f);
  }

  void beam(V3 from, V3 to, float thick) {  // its section is an H
    const V3 way = to - from;
    // The first heading turns the beam over the ground, the second tilts it by its rise, so the
    // boxes can be built simply along x from 0 to the beam's length.
    const Pose along{from, heading(way), heading(V2{std::hypot(way.x, way.y), way.z})};
    const float half = thick / 2, reach = length(way);
    box({0, -half, half * .7f}, {reach, half, half}, 0, along);
    box({0, -half, -half}, {reach, half, -half * .7f}, 0, along);
    box({0, -half * .35f, -half}, {reach, half * .35f, half}, 0, along);
  }
  void rivet(V3 at, float side) { lathe(at, {0, side, 0}, {{0, .1f}, {.07f, .08f}, {.1f, 0}}, 6); }
  void gusset(V3 at, float size) {  // the plate that joins beams
    const float side = at.y < 0 ? -1 : 1;
    box(at - V3{size, .48f, size * .8f}, at + V3{size, .48f, size * .8f}, .04f);
    // Five columns by three rows: i % 5 - 2 runs from -2 to 2 and i / 5 - 1 from -1 to 1.
    for (int i = 0; i < 15; ++i) rivet(at + V3{size * .42f * (i % 5 - 2), side * .48f, size * .6f * (i / 5 - 1)}, side);
  }
};

constexpr float kHalf = .6f, kSill = 1, kHead = 2.7f;  // half a window's width; where it begins and ends on its floor
constexpr float kDeep = .15f, kPiece = .3f;  // half a wall's thickness, and the width of the pieces that it is built of

// Plaster with soot above the windows, which glow from within. On the sides, where another house stood, are torn
// wallpaper of its rooms and marks of its floors.
Paint burntWalls(uint32_t colour, uint32_t seed) {
  // Captures by value, as the paint is called after this function has returned.
  return [=, wall = scenery::plaster(colour), brick = scenery::bricks(0x8c5444)](V3 p, V3 n, float edge) {
    // Makes the place relative to its window: x is 0 at the window's middle, z is 0 at its floor.
    // A point at x 3.9, z 4.4 becomes .3 and 1, on the sill of the second window, one floor up.
    // The five added floors keep fmod from going negative a little below the ground.
    const V2 inBay{std::remainder(p.x - kBay / 2, kBay), std::fmod(p.z + 5 * kFloor, kFloor)};
    const float smoke = cloud({p.x * 1.3f, p.z * .4f, 0}, seed, 3);
    // Height over the nearest window head beneath: 3 gives .3, while 1 is still below this floor's
    // head and counts 1.7 from the one under it.
    const float above = inBay.y > kHead ? inBay.y - kHead : inBay.y + kFloor - kHead;
    const float soot = ramp(2.6f, .3f, above + 2.2f * inBay.x * inBay.x + 1.5f * (smoke - .5f)) * (.7f + .6f * smoke);
    // Both parts are nought inside the opening, so `apart` is the distance to its edge from
    // outside.
    const V2 off{std::max(0.f, std::fabs(inBay.x) - kHalf), std::max({0.f, kSill - inBay.y, inBay.y - kHead})};
    const float apart = std::hypot(off.x, off.y);
    // A window's own walls are lit by the fire within.
    if (std::fabs(n.y) < .5f && apart < .02f && p.y < 2 * kDeep + .01f) {
      const float lit = ramp(0, 2 * kDeep, p.y) * (.5f + .7f * noise({p.x, p.z * 1.2f, 0}, seed + 4));
      return Finish{.colour = mix(rgb(0x38241c), rgb(0xff7420), clamp01(lit)), .gloss = .03f, .glow = 1.6f * lit * lit};
    }
    Finish f = wall(p, n, edge);
    if (std::fabs(n.x) > .7f) {
      const int storey = int(std::floor(p.z / kFloor)), room = int(std::floor(p.y / 3.3f));
      const float tone = lattice(storey, room, 0, seed), up = p.z - storey * kFloor;
      // Brick is laid first and the wallpaper covers it where the noise is below .54, which leaves
      // ragged holes.
      f = brick(p, n, edge);
      if (cloud(p * .8f, seed + 7, 4) < .54f)
        f.colour = mix(rgb(0xb08c64), rgb(0x7c8c80), tone) *
                   (.78f + .14f * ramp(-.3f, .3f, std::sin(p.y * 26)) + .25f * smoke);
      f.colour = f.colour * (ramp(.1f, .3f, up) * ramp(0, .12f, std::fabs(std::remainder(p.y, 3.3f))) * .75f + .25f);
    }
    const float hot = .5f * std::exp(-26 * apart);
    f.colour = f.colour * (.6f + .8f * cloud(p * 4, seed + 6, 3));
    // Soot goes on before the glow, or it would blacken the hot rim too. The rim is thin: `hot` is
    // .5 at the edge and about .04 a tenth of a metre away.
    f.colour = mix(f.colour * (1 - .86f * clamp01(soot)), rgb(0xff7020), .5f * hot), f.glow = 1.3f * hot;
    return f;
  };
}

// A window's frame of stone, and what is left of its sashes.
void burntWindow(Solid& house, V3 foot, int stone, int charred, Rng& rng) {
  // `lo` and `hi` are x and height on the front; `out` counts towards the street and `in` into the
  // wall. A negative `out` sets a bar back: -.2 and .27 keep the sashes within the wall's depth of
  // .3.
  const auto bar = [&](V2 lo, V2 hi, float out, float in) {
    house.box(foot + V3{lo.x, -out, lo.y}, foot + V3{hi.x, in, hi.y}, .02f);
  };
  house.use(stone);
  for (float side : {-1, 1}) {
    const float x = side * (kHalf + .09f);
    bar({x - .1f, kSill}, {x + .1f, kHead}, .07f, .02f);
  }
  bar({-kHalf - .26f, kSill - .16f}, {kHalf + .26f, kSill}, .16f, .02f);
  bar({-kHalf - .2f, kHead}, {kHalf + .2f, kHead + .2f}, .1f, .02f);
  house.use(charred);
  if (rng.chance(.75f)) bar({-.04f, rng.chance(.4f) ? 1.7f : kSill}, {.04f, kHead}, -.2f, .27f);
  if (rng.chance(.7f))
    bar({rng.chance(.3f) ? -.04f : -kHalf, 2.05f}, {rng.chance(.3f) ? .04f : kHalf, 2.12f}, -.2f, .27f);
}

// The front stands in upright pieces, each of a height of its own.
void raiseBurntFront(Solid& s, float wide, int floors, uint32_t seed, Rng& rng) {
  for (int i = 0; i * kPiece < wide; ++i) {
    // Tests the piece's middle. In the first bay the pieces at .6, .9, 1.2 and 1.5 pass, exactly
    // the opening from .6 to 1.8, so kPiece has to divide that width evenly.
    const float x = i * kPiece, inBay = std::fabs(std::remainder(x + kPiece / 2 - kBay / 2, kBay));
    const float top = wallLeft(x, floors, seed) + rng(-.2f, .2f);
    const auto piece = [&](float from, float to) {
      if (from < std::min(to, top)) s.box({x, 0, from}, {x + kPiece, kDeep * 2, std::min(to, top)}, 0);
    };
    float from = 0;
    // In a window's column each turn builds up to the sill and goes on from the head: with two
    // floors 0 to 1, 2.7 to 4.4, and last 6.1 to 7.6, all cut off at `top`. Elsewhere the loop
    // doesn't run and one piece goes all the way up.
    for (int floor = 0; floor < floors && inBay < kHalf; ++floor)
      piece(from, floor * kFloor + kSill), from = floor * kFloor + kHead;
    piece(from, floors * kFloor + .8f);
    for (int floor = 1; floor <= floors; ++floor)  // mouldings
      if (floor * kFloor + .2f < top) s.box({x, -.18f, floor * kFloor}, {x + kPiece, 0, floor * kFloor + .22f}, 0);
  }
}
}  // namespace

Solid bridge(int spans, float span) { return Bridge(spans, span); }

Solid pole(float from, float to) {
  Solid s([](V3 p, V3, float) {
    return Finish{.colour = rgb(std::fmod(p.x + 40, 1.6f) < .8f ? 0xc83428 : 0xf0ece0) * (.7f + .5f * noise(p * 3, 2)),
                  .gloss = .1f};
  });
  s.tube({{from, 0, 0}, {to, 0, 0}}, .085f, 10);
  return s;
}

Solid poleRest(float high) {
  Solid s(plain(0x54483c, .05f));
  s.box({-.1f, -.1f, 0}, {.1f, .1f, high - .1f}, .02f);
  // The prongs leave a gap of .2 for a pole .17 thick, and the band under them ends at high - .09,
  // so a pole whose axis is at `high` just clears it.
  for (float side : {-1, 1})
    s.box({-.07f, side * .15f - .05f, high - .2f}, {.07f, side * .15f + .05f, high + .2f}, .02f);
  s.box({-.09f, -.2f, high - .22f}, {.09f, .2f, high - .09f}, .02f);
  return s;
}

// Between half and the whole of the full height, so 5.5 to 11 for three floors. It depends on its
// arguments alone, so that every caller finds the same broken edge.
float wallLeft(float x, int floors, uint32_t seed) {
  return (floors * kFloor + .8f) * (.5f + .5f * ramp(.3f, .6f, noise({x * .42f, 1, 0}, seed)));
}

Solid burntHouse(int windows, int floors, uint32_t colour, uint32_t seed) {
  const float wide = windows * kBay, high = floors * kFloor + .8f;
  Rng rng(seed);
  Solid s(burntWalls(colour, seed));
  raiseBurntFront(s, wide, floors, seed, rng);
  for (float x : {0.f, wide - kPiece})  // the side walls
    for (int i = 1; i < 22; ++i) {
      const float top = high * (.35f + .6f * noise({i * .25f, x, 0}, seed + 1)) + rng(-.2f, .2f);
      s.box({x, i * kPiece, 0}, {x + kPiece, (i + 1) * kPiece, top}, 0);
    }
  const int stone = s.addPaint([](V3 p, V3, float edge) {
    return Finish{.colour = rgb(0x9c8c7c) * (.45f + .6f * cloud(p * 2.5f, 8, 3) + .3f * edge), .gloss = .05f};
  });
  const int charred = s.addPaint(plain(0x1c1410, .05f));
  for (int bay = 0; bay < windows; ++bay)
    for (int floor = 0; floor < floors; ++floor) {
      const V3 foot{(bay + .5f) * kBay, 0, floor * kFloor};
      // Looks a metre to either side of the window's middle, and asks for .3 above the head
      // because the front's pieces may end up to .2 lower than wallLeft says.
      const float wall = std::min(wallLeft(foot.x - 1, floors, seed), wallLeft(foot.x + 1, floors, seed));
      if (wall > foot.z + kHead + .3f) burntWindow(s, foot, stone, charred, rng);
    }
  s.use(charred);
  for (int i = 0; i < windows * floors / 2; ++i) {  // joists
    const V3 at{rng(0, wide), .4f, kFloor * (1 + rng.pick(floors))};
    s.tube({at, at + V3{rng(-1.5f, 1.5f), 3, rng(-3, .3f)}}, .12f, 4);
  }
  return s;
}

Solid embers(int windows, int floors) {
  Solid s([](V3 p, V3, float) {
    const float up = std::fmod(p.z + 5 * kFloor, kFloor) / kFloor, lick = cloud({p.x * .9f, p.z * .5f, 0}, 5, 4);
    const float heat = clamp01(1.25f - 1.1f * up + 1.6f * (lick - .5f));
    const Rgb fire = mix(rgb(0x200804), mix(rgb(0xd04010), rgb(0xffb040), heat * heat), heat);
    return Finish{.colour = fire, .gloss = 0, .glow = 5 * heat};
  });
  // A thin sheet behind the front, as wide as a house of as many windows and half as high as its
  // floors.
  s.box({0, 2.4f, 0}, {windows * kBay, 2.5f, floors * kFloor / 2}, 0);
  return s;
}

Solid sentryBox() {
  Solid s([](V3 p, V3, float) {
    return Finish{.colour = rgb(std::fmod(p.z + std::fabs(p.x) + 40, .9f) < .45f ? 0xa83028 : 0xe4dccc) *
                            (.6f + .5f * cloud(p, 3)),
                  .gloss = .05f};
  });
  s.box({-.6f, -.5f, 0}, {.6f, .5f, 2.2f}, .03f);
  // Stands .04 out from the front, so that the dark doorway isn't buried in the striped box.
  s.use(plain(0x141414, .02f)).box({-.38f, -.54f, 0}, {.38f, 0, 1.9f}, 0);
  s.use(plain(0x4c4440, .05f)).prism({{-.85f, 2.2f}, {.85f, 2.2f}, {0, 2.9f}}, 'y', -.75f, .75f, .03f);
  return s;
}
}  // namespace sets
