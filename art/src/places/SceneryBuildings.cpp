/*
 * Builds houses, halls, ruins, huts and smaller shelters as solids, together with the paints that
 * cover them. A paint is a function from a point, its normal and an edge value to a finish, so
 * bricks, tiles and stains come from arithmetic on the position. The builders choose a paint with
 * `use` and then add boxes, prisms, tubes and lathed shapes, which wear it until the next `use`;
 * the order of these calls therefore decides how a part looks. Paints may also wrap one another,
 * as soot does with a wall and plaster with the bricks beneath it.
 */
#include "places/Scenery.h"

#include "drawing/Paints.h"

namespace scenery {
namespace {
// 0 in a joint, 1 between two joints, which lie `every` metres apart.
float joints(float at, float every, float width) { return ramp(0, width, std::fabs(std::remainder(at, every))); }

// Rain runs down walls, and splashes earth on their feet.
Rgb weathered(Rgb wall, V3 p) {
  // Height counts for much less than x and y here, which stretches the blotches into upright
  // streaks.
  const float streak = cloud({p.x * 2.2f, p.y * 2.2f, p.z * .3f}, 8, 3);
  // The streak also shifts the height up to which the foot is dark, so the splashes end in a
  // ragged line. With a streak of .5 the wall has .95 of its colour from 1.3 metres up, and .57 of
  // it at -.1 and below.
  return wall * ((.55f + .8f * streak) * mix(.6f, 1, ramp(-.1f, 1.3f, p.z + streak - .5f)));
}

Paint lamplight() {  // behind panes
  return [](V3 p, V3, float) {
    const Rgb light = mix(rgb(0xc84c10), rgb(0xf09038), noise(p * 1.7f, 3));
    return Finish{.colour = light, .gloss = 0, .glow = 1 + 1.5f * noise(p * 2.3f, 4)};
  };
}

Paint roofTiles(uint32_t colour) {
  return [c = rgb(colour)](V3 p, V3, float edge) {
    // Courses are counted by height and not along the slope, so they stay level on both sides of a
    // roof.
    const int course = int(std::floor(p.z / .11f));
    // One random tone for a whole tile. The half-tile shift per course must match the .1 in the
    // joints below: in course 1 the tone changes at x = .1, and x + .1 = .2 puts a joint at the
    // same place.
    const float tile = lattice(int(std::floor(p.x / .2f + course * .5f)), course, 0, 7);
    const float laid = joints(p.z, .11f, .05f) * (.7f + .3f * joints(p.x + course * .1f, .2f, .03f));
    // The colour fades towards its own grey, slightly warmed, so a roof of whatever colour ages in
    // the same manner.
    Rgb worn = mix(c, Rgb{luma(c), luma(c), luma(c)} * Rgb{1.1f, 1, .85f}, .25f + .5f * cloud(p * .9f, 4, 3));
    worn = mix(worn, rgb(0x505438), .6f * ramp(.52f, .76f, cloud(p * 1.3f, 9, 5)));  // moss
    return Finish{.colour = worn * ((.85f + .35f * tile * tile) * (.5f + .55f * laid) + .2f * edge), .gloss = .08f};
  };
}

// Holds its own copy of the paint below, as the reference may be gone by the time the finish is
// asked for. Only the colour darkens; gloss and the rest stay as the clean paint gave them.
Paint sooty(const Paint& clean) {
  return [clean](V3 p, V3 n, float edge) {
    Finish f = clean(p, n, edge);
    f.colour = mix(f.colour, rgb(0x28221e), .75f * ramp(.48f, .72f, cloud({p.x * .5f, p.y * .5f, p.z * .35f}, 4, 4)));
    return f;
  };
}

Paint brokenPanes() {  // some of them are
  return [](V3 p, V3, float) {
    // One value per pane of .3 by .34 metres: above .75 the pane is a dark hole, otherwise it is
    // glass whose brightness varies with the same value. The bars below use the same two measures,
    // so they fall on the borders between panes.
    const float pane = lattice(int(std::floor(p.x / .3f)), int(std::floor(p.z / .34f)), 0, 3);
    const float bars = joints(p.x, .3f, .04f) * joints(p.z, .34f, .04f);
    return Finish{.colour = mix(rgb(0x201c18), pane > .75f ? rgb(0x101214) : rgb(0x505c60) * (.6f + pane), bars),
                  .gloss = .5f * bars};
  };
}

struct House : Solid {
  House(V3 size, const Paint& walls, uint32_t roof, bool isLit) : size(size), roof(roof), isLit(isLit) {
    // The gabled outline is given as y and z and drawn out along x. It starts half a metre below
    // the ground, so a dip in the land shows no gap.
    use(walls).prism({{-y, -.5f}, {y, -.5f}, {y, eaves}, {0, ridge}, {-y, eaves}}, 'x', -x, x, .03f);
    use(stone).box({-x - .06f, -y - .06f, -.6f}, {x + .06f, y + .06f, .22f}, .03f);
    layRoof(), setWindows(), setDoor();
  }

 private:
  // These three must stay declared before the measures and paints below, whose initial values read
  // them: members are set up in the order of their declaration. A size of {8, 6, 4} gives y = 3
  // and a ridge at 4 + 3 * .85 = 6.55.
  const V3 size;
  const uint32_t roof;
  const bool isLit;
  const float x = size.x / 2, y = size.y / 2, eaves = size.z, ridge = eaves + y * .85f;
  // Paints are registered once and chosen later by number. The shutters' colour hangs on one bit
  // of the roof's red, so equal roofs get equal shutters: 0x70 in the red has the bit and gives
  // the greenish boards, 0x9c lacks it and gives the bluish ones.
  const int tiles = addPaint(roofTiles(roof)), brick = addPaint(bricks(0x9c5c44)), frame = addPaint(plain(0x9c9482)),
            pane = addPaint(isLit ? lamplight() : plain(0x202a30, .6f)), wood = addPaint(boards(0x6c563c)),
            stone = addPaint(plain(0x8c8678, .04f, 0, .25f)),
            shutter = addPaint(boards(roof & 0x400000 ? 0x50604c : 0x5c6870));

  void layRoof() {  // with boards along the gables, and a chimney
    // Lays one slab on either side of the ridge. Its foot lies .42 out from the wall and .34 below
    // the eaves, which nearly continues the gable's own slope: with y = 3 the underside passes
    // .015 above the top of the wall. A lower foot would let the wall poke through.
    const auto slopes = [&](float from, float to, float lift, float thick) {
      for (float side : {-1, 1}) {
        const V2 foot{side * (y + .42f), eaves - .34f + lift};
        prism({{0, ridge + lift}, foot, foot + V2{0, thick}, {0, ridge + lift + thick}}, 'x', from, to, .02f);
      }
    };
    use(tiles), slopes(-x - .32f, x + .32f, 0, .17f);
    tube({{-x - .34f, 0, ridge + .16f}, {x + .34f, 0, ridge + .16f}}, .1f, 6);
    // The boards start .02 inside the ends of the tiles, so no slit opens between them, and their
    // top stays .03 below that of the tiles.
    use(frame), slopes(-x - .38f, -x - .3f, -.06f, .2f), slopes(x + .3f, x + .38f, -.06f, .2f);
    // The chimney begins at the eaves, inside the house, so that the slope of the roof cuts it off
    // cleanly.
    use(brick).box({x * .4f, -.6f, eaves}, {x * .4f + .5f, -.1f, ridge + .62f}, .03f);
    use(stone).box({x * .4f - .07f, -.67f, ridge + .62f}, {x * .4f + .57f, -.03f, ridge + .74f}, .02f);
  }

  // Only the front at -y and the gable at -x get windows; the other two walls stay blank.
  void setWindows() {
    constexpr float kStorey = 2.2f;
    // A storey counts if its floor lies more than 1.6 below the eaves. Eaves of 3 give one row,
    // eaves of 4 give two, with floors at 0 and 2.2.
    for (float floor = 0; floor + 2 < eaves + .4f; floor += kStorey) {
      const float end = floor > 0 ? x - .6f : x - 2.1f;  // the door needs room on the ground floor
      // With x = 5 the ground floor has windows at -4.05, -2.3, -.55 and 1.2, since 2.95 is past
      // the end at 2.9. The next storey has that fifth one, too.
      for (float at = -x + .95f; at < end; at += 1.75f) setWindow({{at, -y, floor}}, true);
      for (float at = -y + 1.1f; at < y - .6f; at += 1.9f) setWindow({{-x, at, floor}, -90}, false);
    }
    setWindow({{-x, 0, eaves - .55f}, -90, 0, 0, .8f}, false);  // under the ridge
  }
  // A window is modelled at the origin, looking towards -y, and the pose carries it to its wall; a
  // yaw of -90 turns it towards -x. Nothing is cut out of the wall: the panes stand .02 in front
  // of the frame, which shows around and between them. Shutters reach .77 to either side, so
  // windows nearer than 1.54 would collide.
  void setWindow(Pose at, bool hasShutters) {
    use(frame).box({-.42f, -.07f, .85f}, {.42f, 0, 1.8f}, 0, at);
    box({-.5f, -.14f, .77f}, {.5f, 0, .86f}, 0, at);
    use(pane).box({-.33f, -.09f, .94f}, {-.03f, 0, 1.72f}, 0, at);
    box({.03f, -.09f, .94f}, {.33f, 0, 1.72f}, 0, at);
    if (!hasShutters) return;
    use(shutter);
    for (float side : {-1, 1}) box({side * .6f - .17f, -.08f, .84f}, {side * .6f + .17f, 0, 1.8f}, 0, at);
  }

  void setDoor() {  // with a step, and a little roof on two posts
    // The door's middle keeps 1.1 from the corner, and setWindows leaves out the last 2.1 on this
    // floor. Moving one calls for moving the other.
    const float door = x - 1.1f;
    use(frame).box({door - .55f, -y - .05f, 0}, {door + .55f, -y, 1.95f}, 0);
    use(wood).box({door - .44f, -y - .08f, .1f}, {door + .44f, -y, 1.85f}, .02f);
    use(stone).box({door - .7f, -y - .8f, -.3f}, {door + .7f, -y, .12f}, .03f);
    use(wood);
    for (float side : {-1, 1})
      tube({{door + side * .62f, -y - .72f, 0}, {door + side * .62f, -y - .72f, 1.85f}}, .05f, 5);
    use(tiles).prism({{-y, 2.25f}, {-y - .95f, 1.82f}, {-y - .95f, 1.92f}, {-y, 2.38f}}, 'x', door - .85f, door + .85f,
                     .01f);
  }
};
}  // namespace

// The sum of x and y runs along a wall in either direction, as the other coordinate is constant
// there, so one formula serves both. Each course is shifted by half a brick.
Paint bricks(uint32_t colour) {
  return [c = mix(rgb(colour), rgb(0x6c5c50), .35f)](V3 p, V3, float) {
    const int course = int(std::floor(p.z / .11f));
    const float tone = lattice(int(std::floor((p.x + p.y) / .3f + course * .5f)), course, 0, 1);
    return Finish{.colour = weathered(c, p) * (.86f + .28f * tone) * (.75f + .25f * joints(p.z, .11f, .03f)),
                  .gloss = .04f};
  };
}

Paint plaster(uint32_t colour) {
  // Where the noise passes .64 the plaster is gone and the bricks answer instead. Just before
  // that, from .6 on, it darkens by up to 40 percent, which gives the hole a rim.
  return [c = mix(rgb(colour), rgb(0x989080), .3f), under = bricks(0x9c5c44)](V3 p, V3 n, float edge) {
    const float fallen = cloud(p * .8f, 5, 4);
    if (fallen > .64f) return under(p, n, edge);
    return Finish{.colour = weathered(c, p) * (1 - .4f * ramp(.6f, .64f, fallen)), .gloss = .04f};
  };
}

Paint boards(uint32_t colour) {
  return [c = rgb(colour)](V3 p, V3, float edge) {
    // Rounding the height down gives each board its own slice of the noise, so the grain breaks
    // off at the joints. Both have to use the same .22.
    const float grain = noise({p.x * .6f, p.y * .6f, std::floor(p.z / .22f) * 3}, 4);
    const Rgb worn = weathered(c, p) * (.7f + .6f * grain + .3f * edge) * (.45f + .55f * joints(p.z, .22f, .05f));
    return Finish{.colour = worn, .gloss = .06f};
  };
}

// Only the Solid part of the House is returned. Its measures and paint numbers serve the building
// alone and are dropped here.
Solid house(V3 size, const Paint& walls, uint32_t roof, bool isLit) { return House(size, walls, roof, isLit); }

Solid rubble(float radius, uint32_t colour, uint32_t seed) {
  Solid s;
  Rng rng(seed);
  const int paints[] = {s.addPaint(plain(colour, .03f)), s.addPaint(plain(0x9a9082, .03f)),
                        s.addPaint(plain(0x6c5a4c, .03f))};
  // The number grows with the area: a radius of 2 gives 144 stones, and one below 1/6 gives none.
  for (int i = 0; i < int(radius * radius * 36); ++i) {
    // An even spread of distances crowds the stones towards the middle, where they are also larger
    // and lie higher, up to .3 of the radius.
    const float out = rng(), angle = rng(0, 2 * kPi), size = rng(.08f, .27f) * (1.2f - .6f * out);
    const V3 at{std::cos(angle) * out * radius, std::sin(angle) * out * radius, radius * .3f * ramp(.8f, 0, out)};
    s.use(paints[rng.pick(3)])
        .box(V3{1, .6f, .5f} * -size, V3{1, .6f, .5f} * size, 0, {at, rng(0, 180), rng(-30, 30), rng(-30, 30)});
  }
  return s;
}

Solid hall(V3 size, const Paint& walls, uint32_t roof) {
  const float x = size.x / 2, y = size.y / 2, eaves = size.z, ridge = eaves + y * .6f;
  // Bays are about 2.8 long: a hall of 14 gets 5. The length must be at least 1.4, as `along`
  // divides by this number.
  const int windows = int(x / 1.4f + .5f);
  const auto along = [=](float window) { return x * (2 * window / windows - 1); };
  Solid s(walls);
  s.prism({{-y, -.5f}, {y, -.5f}, {y, eaves}, {0, ridge}, {-y, eaves}}, 'x', -x, x, .03f);
  for (int i = 0; i <= windows; ++i) s.box({along(i) - .2f, -y - .16f, -.4f}, {along(i) + .2f, -y, eaves}, .02f);

  s.use([c = rgb(roof)](V3 p, V3, float) {
    const Rgb sheet = mix(c, rgb(0x70482c), ramp(.5f, .7f, cloud({p.x * .8f, p.y * .3f, 0}, 3, 4)));
    return Finish{.colour = sheet * (.65f + .35f * joints(p.x, .35f, .1f)), .gloss = .2f};
  });
  for (float side : {-1, 1}) {
    const V2 foot{side * (y + .4f), eaves - .2f};
    s.prism({{0, ridge + .02f}, foot, foot + V2{0, .14f}, {0, ridge + .16f}}, 'x', -x - .3f, x + .3f, .02f);
  }
  // A raised box along the ridge, still in the paint of the roof, because `use` hasn't been called
  // again.
  s.box({-x * .6f, -.5f, ridge - .3f}, {x * .6f, .5f, ridge + .6f}, .05f);

  s.use(brokenPanes());
  for (int i = 0; i < windows; ++i) s.box({along(i + .2f), -y - .04f, 1}, {along(i + .8f), -y, eaves - .7f}, 0);
  // Each box runs through the whole hall and sticks out at both ends, so it makes two windows.
  for (float at : {-y * .5f, y * .5f}) s.box({-x - .04f, at - .6f, 1}, {x + .04f, at + .6f, eaves - .7f}, 0);
  return s;
}

Solid ruin(V3 size, const Paint& walls, uint32_t seed) {
  constexpr float kPiece = .24f, kStorey = 2.3f, kThick = .24f;
  const float x = size.x / 2, y = size.y / 2;
  Rng rng(seed);
  Solid s(sooty(walls));
  // The height depends on the place alone, so two walls that meet in a corner are broken off at
  // about the same level.
  const auto kept = [&](V3 p) {  // how high a wall was left
    return size.z * (.12f + .88f * ramp(.25f, .66f, noise(p * .32f, seed))) + 1.3f * (noise(p * 1.4f, seed + 1) - .5f);
  };
  // A wall stands in narrow pieces, with gaps for the windows.
  const auto wall = [&](Pose from, float length) {
    // Pieces are laid until the length is covered, so the last may stick out: 10 metres take 42
    // pieces, or 10.08.
    for (int i = 0; i * kPiece < length; ++i) {
      const float high = kept(from({i * kPiece, 0, 0})) + rng(-.12f, .12f);
      const auto piece = [&](float low, float top) {
        if (top > low) s.box({i * kPiece, -kThick, low}, {(i + 1) * kPiece, kThick, top}, 0, from);
      };
      float low = -.4f;
      // Four pieces of every nine leave window gaps, 1.3 high. With high = 4 they stand from -.4
      // to .8 and from 2.1 to 3.1; then low is 4.4, above the top, and the last call adds nothing.
      for (float sill = .8f; i % 9 >= 5 && sill < high; sill += kStorey) piece(low, sill), low = sill + 1.3f;
      piece(low, high);
    }
  };
  wall({{-x, -y, 0}}, size.x), wall({{-x, y, 0}}, size.x);
  wall({{-x, -y, 0}, 90}, size.y), wall({{x, -y, 0}, 90}, size.y);
  // A floor remains only where the wall behind it still rises above it, so no slab hangs in the
  // air.
  for (float z = kStorey; z < size.z; z += kStorey)  // what is left of the floors along one wall
    for (float at = -x; at < x; at += kPiece)
      if (const V3 foot{at, y, 0}; kept(foot) > z)
        s.box({at, y - size.y * ramp(.3f, .8f, noise({at * .7f, z, 0}, seed)) - rng(0, .3f), z - .22f},
              {at + kPiece, y, z}, 0);
  s.use(plain(0x30261e, .05f));
  for (int i = 0; i < 7; ++i) s.tube({{rng(-x, x), y, size.z * rng(.2f, .6f)}, {rng(-x, x), rng(-y, 0), .3f}}, .08f, 4);
  for (V3 at : {V3{-x * .6f, -y, 0}, V3{x * .5f, -y * .8f, 0}, V3{x, 0, 0}, V3{rng(-x, x), -y, 0}})
    s.add(rubble(y * rng(.5f, .9f), 0x84705c, rng.next()), {at});
  return s;
}

Solid hut(float length) {
  Solid s([](V3 p, V3, float) {
    const Rgb sheet = mix(rgb(0x707a68), rgb(0x84583a), ramp(.55f, .75f, cloud({p.x * 1.5f, p.y * .4f, p.z * .4f}, 3)));
    return Finish{.colour = sheet * (.6f + .4f * joints(p.x, .3f, .12f)), .gloss = .25f};
  });
  // The profile gives the way along the axis and then the radius. The axis lies at ground level,
  // so half of the barrel is below it and 2.3 metres stand above.
  s.lathe({-length / 2, 0, 0}, {1, 0, 0}, {{0, 2.1f}, {0, 2.3f}, {length, 2.3f}, {length, 0}}, 28);
  s.use(boards(0xa09470)).lathe({-length / 2 + .1f, 0, 0}, {1, 0, 0}, {{0, 0}, {0, 2.2f}}, 28);
  s.use(plain(0x24282a));
  // The door goes from 0 to 1.7, and the windows beside it from .8 to 1.38.
  for (auto [y, low] : {V2{0, 0}, V2{-1.2f, .8f}, V2{1.2f, .8f}})
    s.box({-length / 2, y - .35f, low}, {-length / 2 + .2f, y + .35f, 1.7f - low * .4f}, 0);
  s.tube({{1, -.6f, 2}, {1, -.6f, 3}}, .09f);
  return s;
}

Solid tent(uint32_t colour) {
  Solid s([c = rgb(colour)](V3 p, V3, float edge) {
    return Finish{
        .colour = c * (.7f + .3f * joints(p.x, .9f, .08f)) * (.75f + .5f * noise({p.x * 3, p.y, p.z}, 2) + .3f * edge),
        .gloss = .03f};
  });
  s.prism({{-1.4f, -.3f}, {1.4f, -.3f}, {1.3f, .7f}, {0, 1.9f}, {-1.3f, .7f}}, 'x', -1.8f, 1.8f, .05f);
  s.use(plain(0x282218, 0));
  // The dark entrance stands .03 in front of the tent's end, or the cloth would hide it.
  s.prism({{-.5f, 0}, {.5f, 0}, {0, 1.5f}}, 'x', -1.83f, -1.7f, 0);
  for (float x : {-1.7f, 0.f, 1.7f}) s.tube({{x, -1.3f, .7f}, {x, -2.1f, 0}}, .02f, 4);
  return s;
}

Solid bunker() {
  Solid s(plain(0x98948a, .05f, 0, .15f));
  // Eight sides make an octagon. The body ends at .8 and the roof begins at 1.2; the slit between
  // them is backed by the dark, narrower drum added below, and four blocks bridge it.
  s.lathe({}, kUp, {{-.6f, 2.3f}, {.8f, 2}, {.8f, 0}}, 8, .06f);
  s.lathe({}, kUp, {{1.2f, 0}, {1.2f, 2.1f}, {1.6f, 2.1f}, {1.9f, 1.5f}, {1.95f, 0}}, 8, .06f);
  for (int i = 0; i < 4; ++i) s.box({1.4f, -.45f, .7f}, {1.9f, .45f, 1.3f}, .03f, {{}, 90.f * i});
  s.use(plain(0x141412));
  s.lathe({}, kUp, {{.8f, 1.6f}, {1.2f, 1.6f}}, 8);
  // The barrel leaves by a corner direction, halfway between two of the blocks.
  s.tube({kUp, {-2, -2, 1.05f}}, .06f);
  return s;
}

Solid waterTower() {
  Solid s;
  // Each part starts at the height and radius where the one below ends, 3.2 and then 4.7, so
  // changing one means moving those above.
  s.use(bricks(0xa06448)).lathe({}, kUp, {{-.3f, 1.2f}, {2.8f, 1}, {3.2f, 1.5f}}, 16);
  s.use(boards(0x7c6a50)).lathe({}, kUp, {{3.2f, 1.5f}, {4.7f, 1.5f}}, 16);
  s.use(wornSteel(0x687068, 2));
  s.lathe({}, kUp, {{4.7f, 1.7f}, {5.5f, 0}}, 16);
  s.tube({{0, 0, 3.3f}, {0, -2.6f, 3.3f}, {0, -2.8f, 2.7f}}, .11f);
  return s;
}

Solid sandbags() {
  Solid s([](V3 p, V3, float) {
    return Finish{.colour = weathered(rgb(0xa8986c), p * 1.5f), .gloss = .03f, .rough = .3f};
  });
  for (int row = 0; row < 3; ++row)
    for (int i = 0; i < 8 - row; ++i) {
      // Bags lie on an arc of radius 1.8, about .68 apart and up to .72 wide, so neighbours press
      // together. Each row is shifted by half a bag and has one fewer; a step of .22 for bags .25
      // high lets them sink into the row below.
      const float angle = (i + row * .5f - 3.5f) * .38f;
      s.loft({{0, 0, .26f, .26f, .13f, 2.5f},
              {.05f, 0, .33f, .33f, .2f, 2.7f},
              {.12f, 0, .36f, .36f, .23f, 2.8f},
              {.19f, 0, .33f, .33f, .2f, 2.7f},
              {.25f, 0, .22f, .22f, .1f, 2.3f}},
             20, {{1.8f * std::sin(angle), 1.2f - 1.8f * std::cos(angle), row * .22f}, angle * 180 / kPi});
    }
  return s;
}
}  // namespace scenery
