/*
 * Turns a name into a solid model of a sight, such as a cathedral, a wrecked ship or a strongroom.
 * The function at the end either calls a builder with arguments that suit the name or finds one
 * without arguments in a table. Builders put together boxes, tubes, prisms and turned shapes,
 * choosing a paint before the shapes that wear it. They share no changing state, so each call
 * makes a new model. Most fronts face negative y, and details are set slightly forward that way to
 * show.
 */
#include "places/Landmarks.h"

#include <map>

#include "drawing/Paints.h"
#include "machines/Aircraft.h"
#include "machines/Tank.h"
#include "places/Scenery.h"
#include "things/Treasures.h"

namespace {
Paint dull(uint32_t colour) { return plain(colour, .06f); }

void columns(Solid& s, int count, float apart, float y, float from, float to, float radius) {
  for (int i = 0; i < count; ++i)
    s.lathe({apart * fromMiddle(i, count), y, from}, kUp,
            {{0, radius * 1.3f},
             {.3f, radius * 1.3f},
             {.4f, radius},
             {to - from - .4f, radius * .86f},
             {to - from - .2f, radius * 1.3f},
             {to - from, radius * 1.3f}},
            14);
}

Solid dome() {  // a cathedral with gilded domes
  Solid s;
  s.use(dull(0xb8a890)).box({-8, -5, 0}, {8, 5, 6.5f}, .1f);
  s.use(dull(0xd8ccb4)).box({-8.4f, -5.4f, 6.5f}, {8.4f, 5.4f, 7.1f}, .1f);
  columns(s, 8, 1.7f, -5.9f, 0, 6.5f, .45f);
  s.prism({{-7, 7}, {7, 7}, {0, 9.4f}}, 'y', -6.3f, -4.6f, .05f);
  // The drum starts at 7, sunk .1 into the slab below, so no gap can show.
  s.lathe({0, 0, 7}, kUp, {{0, 3.9f}, {.5f, 3.9f}, {.6f, 3.3f}, {4.4f, 3.3f}, {4.5f, 3.8f}, {5, 3.8f}}, 28);
  // Fourteen slim columns stand around the drum, at 3.6 from its axis where its wall is at 3.3.
  for (int i = 0; i < 14; ++i) s.lathe(around(i * 2 * kPi / 14, 3.6f, 7.5f), kUp, {{0, .26f}, {4, .22f}}, 8);
  const auto cap = [&](V3 at, float r) {
    std::vector<V2> profile;
    // A quarter of a circle in ten steps, stretched upwards by .15: it starts at the full radius
    // and closes on the axis at a height of 1.15 r.
    for (int i = 0; i <= 10; ++i) profile.push_back({r * 1.15f * std::sin(i * kPi / 20), r * std::cos(i * kPi / 20)});
    s.lathe(at, kUp, profile, 28);
    // The spire starts at 1.1 r, a little below the top of the cap, so that it grows out of the
    // gold. With r = 3.6 the cap ends at 4.14 and the spire starts at 3.96.
    s.lathe(at + V3{0, 0, r * 1.1f}, kUp, {{0, r * .2f}, {r * .5f, r * .2f}, {r * .8f, .04f}, {r * 1.5f, .02f}}, 12);
  };
  s.use(plain(0xffc848, .5f, .35f)), cap({0, 0, 12}, 3.6f);
  for (float x : {-6.4f, 6.4f}) {
    s.use(dull(0xd8ccb4)).lathe({x, -3, 7}, kUp, {{0, 1.2f}, {2, 1.2f}}, 14);
    s.use(plain(0xffc848, .5f, .35f)), cap({x, -3, 9}, 1.3f);
  }
  return s;
}

Solid gate() {  // of six columns, with a chariot on top
  Solid s(dull(0xc8b48c));
  for (float x : {-9.5f, 9.5f}) {
    s.box({x - 2, -2.4f, 0}, {x + 2, 2.4f, 6}, .1f);
    s.prism({{x - 2.3f, 6}, {x + 2.3f, 6}, {x, 7.3f}}, 'y', -2.7f, 2.7f, .05f);
  }
  // These walls stand at x = -6.5 to 6.5 in steps of 2.6, in line with the two rows of columns
  // below. Change the spacing in both places.
  for (int i = 0; i < 6; ++i) s.box({-6.5f + 2.6f * i - .25f, -1, 0}, {-6.5f + 2.6f * i + .25f, 2, 8}, 0);
  for (float y : {-1.9f, 1.9f}) columns(s, 6, 2.6f, y, 0, 8, .62f);
  s.box({-7.6f, -2.7f, 8}, {7.6f, 2.7f, 9.4f}, .08f), s.box({-8, -3, 9.4f}, {8, 3, 9.8f}, .08f);
  s.box({-5.6f, -2.2f, 9.8f}, {5.6f, 2.2f, 11.2f}, .1f);
  s.use(plain(0x5c9080, .2f, .2f));
  for (float x : {-1.5f, -.5f, .5f, 1.5f}) {  // horses
    s.box({x - .22f, -1.9f, 12}, {x + .22f, -.2f, 12.7f}, .15f),
        s.box({x - .14f, -2.3f, 12.5f}, {x + .14f, -1.8f, 13.6f}, .1f);
    // Legs start at 11.2, the top of the block beneath, and end .1 inside the body.
    for (float y : {-1.7f, -.4f}) s.tube({{x, y, 11.2f}, {x, y, 12.1f}}, .1f);
  }
  s.box({-.8f, .2f, 11.5f}, {.8f, 1.2f, 12.5f}, .1f),
      s.lathe({0, .7f, 12.2f}, kUp, {{0, .4f}, {1.2f, .25f}, {1.5f, .22f}, {1.9f, 0}}, 10);
  s.tube({{.4f, .5f, 12.4f}, {.4f, .5f, 15.4f}}, .07f), s.box({-.1f, .45f, 14.9f}, {.9f, .55f, 15.2f}, 0);
  return s;
}

Solid mill() {
  Solid s;
  // Eight sides only, so the tower is plainly an octagon and not round.
  s.use(scenery::boards(0x94744c)).lathe({}, kUp, {{0, 2.6f}, {7, 1.7f}}, 8);
  s.use(dull(0x5c4838)).lathe({0, 0, 7}, kUp, {{0, 2.1f}, {1.9f, .05f}}, 8);
  s.use(dull(0x3c3028)), s.tube({{0, -2.4f, 7}, {0, 0, 7.2f}}, .2f);
  for (int i = 0; i < 4; ++i) {
    const float a = radians(28 + 90 * i);
    // The sails turn in the upright plane y = -2.4, in front of the tower. `side` is `way` turned
    // by a quarter within that plane: the first sail, at 28 degrees, has way (.88, 0, .47) and
    // side (-.47, 0, .88).
    const V3 hub{0, -2.4f, 7}, way{std::cos(a), 0, std::sin(a)}, side{-way.z, 0, way.x};
    s.use(dull(0x3c3028)), s.tube({hub, hub + way * 5.4f}, .09f);
    for (float at = 1.2f; at < 5.4f; at += .6f) s.tube({hub + way * at, hub + way * at + side * 1.1f}, .045f, 4);
    s.use(dull(0xe0d4b4))
        .quad(hub + way * 1.2f, hub + way * 5.3f, hub + way * 5.3f + side * 1.1f, hub + way * 1.2f + side * 1.1f);
  }
  return s;
}

Solid ship() {  // a freighter that goes down at its moorings
  Solid s;
  s.use(plain(0x50585c, .2f)).prism({{-13, 0}, {12, 0}, {15, 3.6f}, {-14, 3.6f}}, 'y', -2.2f, 2.2f, .25f);
  // Reaches 2.24 to each side where the hull has 2.2, so the red strip covers the hull's paint
  // instead of sinking into it.
  s.use(dull(0x8c3428)).box({-13, -2.24f, -.2f}, {12, 2.24f, .6f}, 0);
  s.use(dull(0xe4dcc8)), s.box({-3, -1.9f, 3.6f}, {4, 1.9f, 5.6f}, .1f),
      s.box({1, -1.7f, 5.6f}, {3.6f, 1.7f, 7.2f}, .1f);
  s.use(dull(0x28303c));
  for (float x = -2.4f; x < 3.6f; x += 1) s.box({x, -1.95f, 4.4f}, {x + .5f, -1.8f, 4.9f}, 0);
  s.box({1.3f, -1.75f, 6.2f}, {3.7f, 1, 6.8f}, 0);
  s.use(dull(0xc05028)).lathe({-1, 0, 5.4f}, {-.12f, 0, 1}, {{0, .95f}, {3.2f, .9f}, {3.2f, 0}}, 16);
  // Three steps along the funnel's leaning axis from its foot: -1 - 3 * .12 = -1.36 and 5.4 + 3 =
  // 8.4. The band is slightly wider than the funnel, so it wraps around it. Move both together.
  s.use(dull(0x2c2824)).lathe({-1.36f, 0, 8.4f}, {-.12f, 0, 1}, {{0, .96f}, {.7f, .94f}, {.7f, 0}}, 16);
  s.use(dull(0x847048));
  for (float x : {-9.f, 8.5f}) {
    s.tube({{x, 0, 3.4f}, {x, 0, 11.5f}}, .16f);
    for (float side : {-1, 1})
      s.tube({{x, 0, 4.6f}, {x + side * 3.4f, -.6f, 9.6f}}, .1f),
          s.tube({{x, 0, 11.4f}, {x + side * 3.4f, -.6f, 9.6f}}, .03f);
  }
  Solid sinking;
  // Everything above is measured on an even keel. Only here is the whole ship lowered by 1.2 and
  // tilted two ways.
  sinking.add(s, {{0, 0, -1.2f}, 0, 8, -9});
  return sinking;
}

Solid crane() {  // on a quay
  Solid s(plain(0x7c8478, .2f));
  for (float x : {-1.6f, 1.6f})
    for (float y : {-1.2f, 1.2f}) s.tube({{x, y, 0}, {x * .6f, y * .6f, 5}}, .17f);
  s.box({-1.7f, -1.4f, 5}, {1.7f, 1.4f, 7.4f}, .1f);
  const V3 root{1.2f, 0, 6.6f}, tip{8.5f, 0, 13.5f};
  // Two lower beams and two upper ones, which start further back and 2.6 higher, all meet at the
  // tip.
  for (float side : {-.5f, .5f})
    s.tube({root + V3{0, side, 0}, tip}, .1f), s.tube({root + V3{-1.4f, side, 2.6f}, tip}, .07f);
  // Struts zigzag from the lower beams to a point .06 further along the upper ones. The last
  // starts at t = .94 and so ends at 1, right at the tip; a higher limit would carry struts beyond
  // it.
  for (float t = .1f; t < .95f; t += .12f)
    s.tube({mix(root, tip, t), mix(root + V3{-1.4f, 0, 2.6f}, tip, t + .06f)}, .06f);
  // The load hangs on a cable 6 long, and its top is where the cable ends. The second corner
  // subtracts negative numbers, so it is the larger one in x and y.
  s.tube({tip, tip - V3{0, 0, 6}}, .04f), s.box(tip - V3{.6f, .6f, 7}, tip - V3{-.6f, -.6f, 6}, .05f);
  return s;
}

Solid minefield() {  // its fence, with signs
  Solid s;
  for (int i = -3; i <= 3; ++i) {
    s.use(dull(0x4c4034)), s.tube({{i * 2.2f, 0, -.2f}, {i * 2.2f + .08f, 0, 1.3f}}, .05f);
    // Seven posts have six spans between them, so the last post starts no wire. Each wire sags by
    // .13 halfway.
    if (i < 3)
      for (float z : {.5f, 1.05f})
        s.tube({{i * 2.2f, 0, z}, {i * 2.2f + 1.1f, 0, z - .13f}, {i * 2.2f + 2.2f, 0, z}}, .018f, 4);
    // Signs hang on the even posts, -2, 0 and 2. For odd negative numbers the remainder is -1,
    // which also counts as true and skips them.
    if (i % 2) continue;
    const V3 at{i * 2.2f + .1f, -.07f, 1.25f};
    s.use(dull(0xf0e8d4)).box(at - V3{.5f, .03f, .36f}, at + V3{.5f, .03f, .36f}, .02f);
    s.use(dull(0x1c1814));  // a skull over crossed bones
    s.lathe(at + V3{0, -.03f, .06f}, {0, -1, 0}, {{0, .17f}, {.02f, .17f}, {.02f, 0}}, 14);
    for (float side : {-1, 1}) s.tube({at + V3{-.3f * side, -.05f, -.28f}, at + V3{.3f * side, -.05f, -.08f}}, .03f);
    // The eyes are small discs in the sign's own colour, set in front of the skull so that they
    // look like holes.
    s.use(dull(0xf0e8d4));
    for (float side : {-1, 1})
      s.lathe(at + V3{side * .07f, -.05f, .07f}, {0, -1, 0}, {{0, .045f}, {.01f, .045f}, {.01f, 0}}, 8);
  }
  return s;
}

Solid signpost() {
  Solid s;
  s.use(dull(0x5c4430)).tube({{0, 0, 0}, {0, 0, 3.2f}}, .09f);
  s.use(dull(0xe8dcb8));
  int i = 0;
  for (float yaw : {-14, 24, 188}) {
    // Each board hangs .5 below the one before: 2.9, 2.4, then 1.9. The shape is pushed in front
    // of the post and then turned about it by its yaw.
    const float z = 2.9f - .5f * i++;
    s.prism({{0, z - .19f}, {1.5f, z - .19f}, {1.85f, z}, {1.5f, z + .19f}, {0, z + .19f}}, 'y', -.14f, -.08f, .02f, 0,
            {{}, yaw});
  }
  return s;
}

Paint glossy(uint32_t colour, float metal = 0, float glow = 0) {  // the more of it is metal
  return [=](V3, V3, float) {
    return Finish{.colour = rgb(colour), .gloss = .25f + .4f * metal, .metal = metal, .glow = glow};
  };
}

Solid parachute() {
  Solid s;
  s.use(glossy(0xe4dcc4, 0, .35f))
      .lathe({0, 0, 3.6f}, kUp, {{0, 2}, {.6f, 1.85f}, {1.15f, 1.4f}, {1.5f, .75f}, {1.6f, 0}}, 24);
  s.use(glossy(0x3c4228));
  // The cords end at radius 2 and height 3.6, which is the rim of the canopy. They have to change
  // with its first profile point.
  for (int cord = 0; cord < 8; ++cord) s.tube({{0, 0, 1.1f}, around(cord * kPi / 4, 2, 3.6f)}, .015f);
  s.lathe({0, 0, .45f}, kUp, {{0, .15f}, {.45f, .2f}, {.55f, .07f}, {.65f, .12f}, {.8f, .04f}}, 8);
  for (float side : {-1, 1}) s.tube({{.08f * side, 0, .5f}, {.16f * side, 0, -.2f}}, .075f);
  return s;
}

Solid target() {
  Solid s;
  for (int ring = 0; ring < 5; ++ring) {
    // Radii shrink from 1.6 to .32 while each disc stands .01 further forward, so a smaller one is
    // not buried in the larger. Even rings are red, which makes both the rim and the middle red.
    const float radius = 1.6f - .32f * ring;
    s.use(glossy(ring % 2 ? 0xf4ecd8 : 0xc02818, 0, .15f))
        .lathe({0, -.1f - .01f * ring, 2.6f}, {0, 1, 0}, {{0, 0}, {0, radius}, {.15f, radius}, {.15f, 0}}, 40);
  }
  s.use(glossy(0x6c4c2c));
  for (float side : {-1, 1}) s.tube({{1.1f * side, .2f, 0}, {.5f * side, .2f, 2.6f}}, .09f);
  return s;
}

Solid gold() {
  Solid s(glossy(0xffb428, .9f, .12f));
  for (int layer = 0; layer < 5; ++layer)
    for (int bar = layer; bar < 5; ++bar)
      for (int row = 0; row < 2; ++row)
        s.prism({{-.2f, -.44f}, {.2f, -.44f}, {.2f, .44f}, {-.2f, .44f}}, 'z', 0, .2f, .02f, .3f,
                {{.43f * (bar - layer * .5f - 2), .92f * row, .2f * layer}});
  return s;
}

// A strongroom: a wall that fills the picture, with a round opening, and its door.
constexpr float kVault = 3.1f, kVaultMiddle = 3.2f;  // the opening's radius and its middle's height

// Turns a rectangle about the y axis at the height of the vault's middle. `from` is the end nearer
// the viewer and must be less than `to`. An inner radius of 0 gives a full disc instead of a ring.
void vaultRing(Solid& s, uint32_t colour, float metal, float from, float to, float inner, float outer) {
  s.use(glossy(colour, metal))
      .lathe({0, from, kVaultMiddle}, {0, 1, 0},
             {{0, inner}, {0, outer}, {to - from, outer}, {to - from, inner}, {0, inner}}, 56);
}

Solid vault() {
  Solid s([](V3 p, V3, float edge) {  // concrete cast between boards
    // Boards are 1.1 high, and a dark seam runs .03 to either side of each joint. The wall goes
    // down to 3.2 - 26 = -22.8, so adding 40 keeps fmod's argument positive.
    const float board = std::fabs(std::fmod(p.z + 40, 1.1f) - .55f), stain = cloud({p.x * .5f, 0, p.z * .12f}, 4, 4);
    const Rgb worn = rgb(0x5c5850) * ((board > .52f ? .6f : 1) * (.45f + .9f * stain) + .4f * edge);
    return Finish{.colour = worn, .gloss = .12f, .rough = .05f};
  });
  const auto corner = [](int degrees, float radius) { return V2{0, kVaultMiddle} + towards(float(degrees), radius); };
  // A box could not have a round hole, so the wall is 36 wedges of 10 degrees, from the opening's
  // radius out to 26.
  for (int a = 0; a < 360; a += 10)
    s.prism({corner(a, kVault), corner(a, 26), corner(a + 10, 26), corner(a + 10, kVault)}, 'y', 0, 2, 0);
  // A glowing sheet far behind the opening, which makes the room look full of golden light.
  s.use(glossy(0xffa830, 0, .8f)).box({-6, 9, -1}, {6, 9.5f, 8}, 0);
  vaultRing(s, 0x3c4246, .7f, -.5f, 0, kVault, 4.1f), vaultRing(s, 0x98a0a4, .8f, -.7f, -.1f, kVault, 3.5f);
  return s;
}

Solid vaultDoor() {  // the z axis is its hinge
  Solid s;
  // The door takes its radius and height from the same constants as the opening, so the two fit
  // whatever their values.
  vaultRing(s, 0x98a0a4, .8f, 0, .9f, 0, kVault), vaultRing(s, 0x3c4246, .7f, -.16f, .1f, 2.1f, 2.7f);
  vaultRing(s, 0xd8a040, .85f, -.22f, .1f, 1.9f, 2.1f), vaultRing(s, 0x3c4246, .7f, -.7f, -.5f, .85f, 1.05f);
  vaultRing(s, 0xd8a040, .85f, -.8f, .1f, 0, .3f);
  const int steel = s.addPaint(glossy(0x98a0a4, .8f)), brass = s.addPaint(glossy(0xd8a040, .85f));
  for (int i = 0; i < 12; ++i) {  // bolts, rivets and the spokes of its wheel
    const V2 way = towards(30.f * i, 1);
    const V3 out{way.x, 0, way.y}, middle{0, 0, kVaultMiddle};
    // Bolts lie at y = .45, the middle of the door's thickness, and reach a radius of 3.5, so they
    // stick out .4 beyond its rim at 3.1.
    s.use(steel), s.tube({middle + out * 2.4f + V3{0, .45f, 0}, middle + out * 3.5f + V3{0, .45f, 0}}, .2f, 10);
    // Every other turn adds a spoke, six in all. They lie at y = -.6 and end at .95, in the middle
    // of the wheel's ring both ways.
    if (i % 2) s.tube({middle + V3{0, -.6f, 0}, middle + out * .95f + V3{0, -.6f, 0}}, .07f, 8);
    s.use(brass).lathe(middle + out * 2.4f + V3{0, -.3f, 0}, {0, 1, 0}, {{0, 0}, {0, .12f}, {.2f, .14f}}, 10);
  }
  // Built around x = 0 like the opening, then moved, so that a turn about the z axis swings the
  // door. To close it, its pose must put the hinge at x = 3.5 of the vault.
  return s.posed({{-3.5f, 0, 0}});
}

Solid banner(uint32_t colour) {
  Solid s;
  s.use(glossy(0xd8aa50, .6f)).tube({{0, 0, 0}, {0, 0, 7.2f}}, .06f);
  s.use([c = rgb(colour)](V3, V3 n, float) {  // the sun shines through the cloth, brighter in some folds
    return Finish{.colour = c * .3f, .gloss = 0, .glow = 1.4f + 4 * n.x};
  });
  // Folds grow with the distance from the pole: at x = 0 the cloth does not move and stays fixed
  // to it, further out it waves more and hangs lower, by .09 for each metre.
  const auto cloth = [](float x, float z) { return V3{x, .1f * x * std::sin(2.9f * x), z - .09f * x}; };
  for (float x = 0; x < 2.4f; x += .1f) s.quad(cloth(x, 5.5f), cloth(x + .1f, 5.5f), cloth(x + .1f, 7), cloth(x, 7));
  return s;
}

Solid lorry() {
  // The tank builder also makes lorries: the hull and the top chosen here are what set this one
  // apart from a tank.
  constexpr TankDesign kLorry{.quality = 2,
                              .hull = HullShape::Truck,
                              .top = TopShape::Canopy,
                              .length = 6.6f,
                              .width = 2.3f,
                              .paint = {0x5c6838, 0x5c6838, 0x4c5430},
                              .sign = TankDesign::Star};
  return buildTank(kLorry).solid;
}
}  // namespace

// Names must match exactly, and an unknown one gives an empty result, which the caller has to
// check for. The solid is built anew at each call, so a caller that needs it often should keep it.
std::optional<Solid> landmark(const std::string& name) {
  if (name == "red" || name == "blue") return banner(name == "red" ? 0xc02818 : 0x2860b8);
  if (name == "chest") return buildTreasure({"chest", 4, 0x8c4010});
  if (name == "airdrop") return buildTreasure({"parachute", 1, 0xb04020});
  if (name == "flier") return bomber(true);
  // The table holds functions, not solids, so nothing is built until it is asked for. It is made
  // once, at the first call that gets this far. A new builder without arguments needs only an
  // entry here.
  static const std::map<std::string, Solid (*)()> all = {
      {"dome", dome},     {"gate", gate},           {"mill", mill},         {"ship", ship},
      {"crane", crane},   {"minefield", minefield}, {"signpost", signpost}, {"parachute", parachute},
      {"target", target}, {"gold", gold},           {"vault", vault},       {"vaultdoor", vaultDoor},
      {"lorry", lorry}};
  const auto found = all.find(name);
  return found == all.end() ? std::nullopt : std::optional(found->second());
}
