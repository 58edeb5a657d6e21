/*
 * Builds small props as solids by turning profiles, stretching outlines into prisms and joining
 * boxes, rods and lofts. buildThing looks up the model's name in a table of member functions,
 * makes a Thing, which mixes the common paints as it is constructed, and runs that one function on
 * it; what comes back is the plain Solid. The shapes share a current paint: use() chooses it, and
 * it holds for what follows until the next use(). A banquet calls buildThing again for its roast.
 */
#include "things/Things.h"

#include <map>
#include <memory>
#include <stdexcept>

#include "drawing/Emblem.h"
#include "drawing/Paints.h"

namespace {
Finish planed(V3 p, V3, float edge) {
  // The noise changes about six times faster across y and z than along x, which draws it out into
  // a grain. Planks should therefore lie lengthwise on x.
  const float grain = noise({p.x * 2.2f, p.y * 14, p.z * 14}, 4);
  return {.colour = rgb(0x8a6840) * (.62f + .5f * grain + .3f * edge), .gloss = .12f, .rough = .1f};
}

Paint enamel(Rgb colour) {  // duller and darker than its colour, or it would seem to glow
  // The grey of equal luma takes out some of the colour, and the factor .62 does the darkening.
  // Both are worked out once and captured; only the wear is computed for each point.
  return [c = mix(colour, Rgb{1, 1, 1} * luma(colour), .22f) * .62f](V3 p, V3, float edge) {
    const Rgb worn = c * (.75f + .3f * cloud(p * 5.f, 3, 2) + .35f * edge);
    return Finish{.colour = worn, .gloss = .45f, .metal = .2f, .rough = .02f};
  };
}

// A thing in the making, with the paints that it may use.
struct Thing : Solid {
  // Members are initialised in the order in which they stand, so quality, seed and glyph must stay
  // above the paints: wornSteel reads the seed, and trim looks up kQuality with the clamped
  // quality. A quality of 0 counts as 1 and one of 9 as 6.
  const int quality;
  const uint32_t seed;
  const std::string glyph;
  const int steel = addPaint(wornSteel(0x6c7072, seed)), dark = addPaint(plain(0x24272a, .45f, .5f)),
            brass = addPaint(plain(0xb98a3a, .62f, .75f, .03f)), copper = addPaint(plain(0xa8623a, .6f, .75f, .03f)),
            wood = addPaint(planed), canvas = addPaint(plain(0x8b8158, .05f, 0, .4f)),
            olive = addPaint(plain(0x565c38, .25f)), paper = addPaint(plain(0xd8caa0, .08f)),
            gold = addPaint(plain(0xe0aa3c, .75f, .85f, .02f)), silver = addPaint(plain(0xbfc4c6, .75f, .85f, .02f)),
            trim = addPaint(enamel(rgb(kQuality[quality])));

  Thing(int quality, uint32_t seed, std::string glyph = "")
      : quality(std::clamp(quality, 1, 6)), seed(seed), glyph(std::move(glyph)) {}

  // A paint that shows the thing's emblem, `size` units wide, in the plane of the pose and around its place.
  int printed(uint32_t ground, uint32_t ink, Pose pose, float size) {
    constexpr int kSize = 256;  // of the emblem's picture
    // The emblem is drawn once into a grid of alpha values, which the paint keeps alive through
    // the shared pointer that it captures by value. With an empty glyph the grid stays at 0 and
    // just the ground colour shows.
    auto mark = std::make_shared<std::vector<float>>(kSize * kSize, 0.f);
    if (!glyph.empty())
      emblemShape(kSize, glyph, 0).eachPixel([&](int x, int y, Canvas::Px& p) {
        (*mark)[size_t(y * kSize + x)] = p.a;
      });
    V3 right = pose.turn({1, 0, 0}), up = pose.turn({0, 1, 0});
    const Rgb bare = rgb(ground), full = rgb(ink);
    return addPaint([=](V3 p, V3, float edge) {
      // Projects the point onto the pose's right and up axes and scales it to pixels. A point at
      // the pose's place falls on 128, 128; with a size of .86, one that is .215 to the right
      // falls on x = .75 * 256 = 192. Rows count downwards in the picture, hence the minus for y.
      // The distance from the plane plays no part, and outside the square the ground stays bare.
      int x = int((dot(p - pose.at, right) / size + .5f) * kSize), y = int((.5f - dot(p - pose.at, up) / size) * kSize);
      float inked = x < 0 || y < 0 || x >= kSize || y >= kSize ? 0 : (*mark)[size_t(y * kSize + x)];
      const Rgb print = mix(bare, full, inked) * (.8f + .3f * cloud(p * 4.f, 5, 2) + .3f * edge);
      return Finish{.colour = print, .gloss = .35f, .rough = .03f};
    });
  }

  void goldStar(V3 middle, float radius, float rise, Pose pose) {
    // The star gets no pose of its own, so it is built as a separate solid, and add() puts that in
    // place.
    Solid badge(paints[gold]);
    badge.star(middle, radius, radius * .42f, rise);
    add(badge, pose);
  }

  void shell(V3 at, V3 way, float high, float half) {
    // In a profile the first number runs along the axis and the second is the radius. Case, band
    // and tip are fractions of the height, so they meet at any size: with a height of 1.75 the
    // coloured band goes from 1.05 to 1.19, where the tip begins. The case runs on to .62, inside
    // the band, to leave no gap.
    const std::vector<V2> cartridge{{0, 0},          {0, half * 1.1f},    {.05f, half * 1.1f},
                                    {.05f, half},    {high * .56f, half}, {high * .60f, half * .86f},
                                    {high * .62f, 0}};
    use(brass).lathe(at, way, cartridge, 26, .015f);
    use(trim).lathe(at, way,
                    {{high * .60f, 0}, {high * .60f, half * .85f}, {high * .68f, half * .85f}, {high * .68f, 0}}, 26,
                    .01f);
    const std::vector<V2> tip{{high * .68f, half * .84f}, {high * .78f, half * .80f}, {high * .88f, half * .6f},
                              {high * .96f, half * .3f},  {high, half * .1f},         {high, 0}};
    use(steel).lathe(at, way, tip, 26);
  }

  void bottle(int glass, V3 at) {
    // The caller passes the glass paint, so that several bottles can share one. The label is a
    // sleeve slightly wider than the glass, or the glass would hide it.
    use(glass).lathe(at, kUp, {{0, 0}, {0, .15f}, {.5f, .16f}, {.7f, .06f}, {.92f, .06f}}, 20);
    use(paper).lathe(at + V3{0, 0, .14f}, kUp, {{0, .15f}, {0, .168f}, {.28f, .172f}, {.28f, .15f}}, 20);
    use(gold).lathe(at + V3{0, 0, .84f}, kUp, {{0, .07f}, {.16f, .065f}, {.18f, 0}}, 16);
  }

  void goblet(V3 at) {
    // The last point falls from the rim at .46 back to the axis at .4, which hollows the cup.
    use(silver).lathe(at, kUp, {{0, 0}, {0, .12f}, {.04f, .03f}, {.2f, .03f}, {.28f, .11f}, {.46f, .13f}, {.4f, 0}},
                      18);
  }

  void candles(V3 at) {
    const int wax = addPaint(plain(0xf0e4c8, .2f)),
              flame = addPaint([](V3, V3, float) { return Finish{.colour = rgb(0xffc850), .gloss = 0, .glow = 1}; });
    use(gold).lathe(at, kUp, {{0, 0}, {0, .2f}, {.06f, .05f}, {.6f, .04f}}, 18);
    tube({at + V3{-.3f, 0, .62f}, at + V3{0, 0, .48f}, at + V3{.3f, 0, .62f}}, .035f, 8);
    for (float x : {-.3f, 0.f, .3f}) {
      const V3 foot = at + V3{x, 0, .6f};
      use(wax).rod(foot, foot + V3{0, 0, .3f}, .055f, 12);
      use(flame).lathe(foot + V3{0, 0, .32f}, kUp, {{0, 0}, {.05f, .05f}, {.2f, 0}}, 10);
    }
  }

  void cake(V3 at) {
    const int cream = addPaint(plain(0xf4e4d0, .3f)), berry = addPaint(plain(0xc02828, .7f));
    for (int tier = 0; tier < 3; ++tier) {
      // The tiers have radii of .46, .33 and .20 and carry 9, 7 and 5 berries. Each is .24 high,
      // the same as the step in z, so they rest on one another. Berries start .04 below the top
      // and are thus sunk into the cream.
      const float radius = .46f - .13f * tier, z = .24f * tier;
      const int berries = 9 - 2 * tier;
      use(cream).lathe(at + V3{0, 0, z}, kUp, {{0, radius}, {.2f, radius}, {.24f, radius - .03f}, {.24f, 0}}, 28);
      use(berry);
      for (int i = 0; i < berries; ++i) {
        const float turn = 2 * kPi * i / berries;
        lathe(at + around(turn, radius - .06f, z + .2f), kUp, {{0, 0}, {.04f, .06f}, {.1f, .04f}, {.12f, 0}}, 10);
      }
    }
  }

  void loaf() {
    use(wood).box({-.75f, -.5f, 0}, {.7f, .3f, .07f}, .03f);
    const std::vector<Ring> bread{{.06f, 0, .5f, .5f, .2f, 2},
                                  {.22f, 0, .6f, .6f, .27f, 2},
                                  {.4f, 0, .45f, .45f, .18f, 2},
                                  {.45f, 0, .1f, .1f, .05f, 2}};
    use(addPaint([](V3 p, V3, float) {
      // The noise is fed with x alone, so the light and dark bands run straight across the loaf.
      const Rgb crust = mix(rgb(0x9c5c24), rgb(0xe0a860), ramp(.4f, .7f, noise({p.x * 6, 0, 0}, 3)));
      return Finish{.colour = crust, .gloss = .25f, .rough = .05f};
    })).loft(bread, 24, {{-.05f, -.1f, 0}, 14});
  }

  // What stands on the table at a banquet: wine and bread, or from two courses on a roast by candlelight; with three a
  // cake, too.
  void banquet(int courses) {
    const bool isGrand = courses == 3;
    const int linen = addPaint(plain(isGrand ? 0x8c2420 : 0xece4d0, .1f));
    // The cloth starts at -.35 and is .35 high, which puts the table top at z = 0. Whatever stands
    // on it can use 0 as its ground, while the table itself reaches below.
    use(linen).lathe({0, 0, -.35f}, kUp, {{0, 1.56f}, {.3f, 1.48f}, {.35f, 1.42f}, {.35f, 0}}, 56);
    use(isGrand ? gold : trim).lathe({0, 0, -.36f}, kUp, {{0, 1.52f}, {0, 1.59f}, {.08f, 1.57f}, {.08f, 1.52f}}, 56);
    const int glass = addPaint(plain(0x1c3c20, .8f, .2f));
    bottle(glass, {-.95f, .5f, 0}), goblet({-1.05f, -.35f, 0}), goblet({.95f, -.6f, 0});
    if (courses == 1) return loaf();
    // The roast is a whole Thing of its own, shrunk to .62. Its model builds no further thing, so
    // the recursion ends there. With three courses it moves aside by .25 to make room for the
    // cake.
    add(buildThing("chicken", 1, seed), {{isGrand ? -.25f : 0, -.5f, 0}, 10, 0, 0, .62f});
    bottle(glass, {-.6f, .8f, 0}), candles({.1f, .75f, 0});
    if (isGrand) cake({.88f, .25f, 0}), bottle(glass, {-1.2f, .1f, 0});
  }
  void table1() { banquet(1); }
  void table2() { banquet(2); }
  void table3() { banquet(3); }

  void pot(bool isClosed) {
    // The profile climbs the outside, turns over the lip and comes down inside to .7, so the pot
    // is hollow. Lifted by .12, its rim lies at z = 1.2; the lid starts at 1.18 and so overlaps it
    // a little.
    const std::vector<V2> bowl{{0, 0},         {0, .7f},       {.25f, .98f}, {.8f, 1.02f}, {.98f, .95f},
                               {1.02f, 1.03f}, {1.08f, 1.03f}, {1.08f, .9f}, {.7f, .86f},  {.7f, 0}};
    use(dark).lathe({0, 0, .12f}, kUp, bowl, 48, .02f);
    for (float x : {-1.f, 1.f})
      use(brass).tube({{x, -.2f, .85f}, {x * 1.22f, -.2f, .92f}, {x * 1.22f, .2f, .92f}, {x, .2f, .85f}}, .06f, 10);
    if (isClosed) {
      use(steel).lathe({0, 0, 1.18f}, kUp, {{0, 1.06f}, {.06f, 1.04f}, {.2f, .7f}, {.28f, .2f}, {.28f, 0}}, 48);
      use(brass).lathe({0, 0, 1.42f}, kUp, {{0, .08f}, {.08f, .08f}, {.1f, .17f}, {.2f, .17f}, {.24f, 0}}, 20, .02f);
      return;
    }
    use(addPaint(plain(0xa8642c, .5f, 0, .2f))).lathe({0, 0, 1.02f}, kUp, {{0, .9f}, {.02f, 0}}, 40);
    for (int i = 0; i < 11; ++i) {
      use(addPaint(plain(i % 3 == 0 ? 0xd8702c : i % 3 == 1 ? 0x6a8a34 : 0xe0c890, .3f)));
      // 2.4 radians is close to the golden angle, which keeps the pieces from lining up in spokes.
      // The farthest, i = 10, lies .75 out and is .15 in radius, so it just fits the stew's radius
      // of .9.
      float turn = i * 2.4f, far = .2f + .055f * i;
      lathe(around(turn, far, .98f), {.1f * (i % 5 - 2), .2f, 1}, {{0, .15f}, {.08f, .13f}, {.13f, 0}}, 12);
    }
  }
  void closedPot() { pot(true); }
  void openPot() { pot(false); }

  void sealedLetter() {
    Pose tilt{{0, 0, .85f}, -8, -5, 66};
    use(paper).prism({{-1.05f, -.7f}, {1.05f, -.7f}, {1.05f, .7f}, {-1.05f, .7f}}, 'z', 0, .08f, .02f, 0, tilt);
    use(addPaint(plain(0xc4b486, .08f)))
        .prism({{-1.04f, .69f}, {1.04f, .69f}, {0, -.12f}}, 'z', .05f, .12f, .02f, 0, tilt);
    // lathe() gets no pose here, so the seal's place goes through the whole tilt, but its axis
    // through turn(), which rotates without shifting.
    use(trim).lathe(tilt(V3{0, -.06f, .1f}), tilt.turn(kUp),
                    {{0, .26f}, {.05f, .25f}, {.07f, .18f}, {.05f, .15f}, {.05f, 0}}, 22, .02f);
  }

  void openLetter() {
    Pose tilt{{0, 0, .7f}, -8, -5, 66};
    int fold = addPaint(plain(0xc4b486, .08f)), ink = addPaint(plain(0x5a4a34, .05f));
    // The parts are layered along the tilted z: the open flap from 0 to .03, the sheet from .04,
    // the ink on its face at .07, the pocket from .08. A part that is moved behind its neighbour
    // would be covered.
    use(fold).prism({{-1.04f, .5f}, {1.04f, .5f}, {0, 1.2f}}, 'z', 0, .03f, 0, 0, tilt);
    use(paper).prism({{-.82f, -.3f}, {.82f, -.3f}, {.82f, 1.15f}, {-.82f, 1.15f}}, 'z', .04f, .07f, 0, 0, tilt);
    use(ink);
    for (int i = 0; i < 4; ++i)
      box({-.6f, .98f - i * .2f, .07f}, {i == 3 ? .1f : .6f, 1.04f - i * .2f, .075f}, 0, tilt);
    // Two mirrored pieces form the front of the pocket. Their upper edges fall from .5 at the
    // sides to -.05 in the middle, and through this notch the sheet can be seen.
    use(paper).prism({{-1.05f, -.7f}, {1.05f, -.7f}, {1.05f, .5f}, {0, -.05f}}, 'z', .08f, .13f, .01f, 0, tilt);
    prism({{-1.05f, -.7f}, {1.05f, -.7f}, {0, -.05f}, {-1.05f, .5f}}, 'z', .08f, .13f, .01f, 0, tilt);
    use(fold).prism({{-1.05f, -.7f}, {1.05f, -.7f}, {0, .06f}}, 'z', .10f, .15f, .01f, 0, tilt);
  }

  void die() {                           // it shows its quality in pips
    Pose tilt{{0, 0, 1.1f}, 18, 0, 46};  // leans back, so that its upper face is seen
    use(addPaint(plain(0xece2c8, .4f))).box({-.8f, -.8f, -.8f}, {.8f, .8f, .8f}, .16f, tilt);
    auto pips = [&](int count, Pose face) {
      use(addPaint(plain(count == 1 || count == 4 ? 0xa02418 : 0x1c1c1c, .4f)));
      for (V2 at : std::vector<V2>{{0, 0}, {-1, 1}, {1, -1}, {1, 1}, {-1, -1}, {-1, 0}, {1, 0}}) {
        // The product sorts the pips: negative is the diagonal that a 2 already has, positive the
        // one that joins at 4, and zero the middle of the sides, which appears at 6. The centre,
        // where x is 0, shows for odd counts. A 5 thus gets the centre and both diagonals.
        const float slope = at.x * at.y;
        const int from = slope < 0 ? 2 : slope > 0 ? 4 : 6;  // the lowest number that shows this pip
        if (at.x == 0 ? count % 2 == 0 : count < from) continue;
        lathe(face(V3{at.x * .42f, at.y * .42f, 0}), face.turn(kUp), {{0, count == 1 ? .24f : .17f}, {.012f, 0}}, 18);
      }
    };
    pips(quality, {tilt({0, 0, .8f}), 18, 0, 46});
    // The front face leans 90 degrees more than the top. Opposite faces of a die add up to 7, so a
    // 5 can't stand beside a 2 or another 5, and a 3 is shown there; beside 1, 3, 4 and 6 the 5 is
    // possible.
    pips(quality == 2 || quality == 5 ? 3 : 5, {tilt({0, -.8f, 0}), 18, 0, 136});
  }

  void camp() {  // a tent behind sandbags, under its flag
    use(canvas).prism({{-.62f, 0}, {.62f, 0}, {.62f, .22f}, {0, 1.05f}, {-.62f, .22f}}, 'y', -.5f, .7f, .03f, 0,
                      {{-.15f, .1f, 0}, 16});
    // The doorway is a dark wedge that stands .02 out of the tent's front. It repeats the tent's
    // pose, so the two must be moved together.
    use(dark).prism({{-.2f, 0}, {.2f, 0}, {0, .72f}}, 'y', -.52f, -.4f, 0, 0, {{-.15f, .1f, 0}, 16});
    use(steel).rod({.78f, .3f, 0}, {.78f, .3f, 2.1f}, .035f, 10);
    use(trim).prism({{.8f, 1.45f}, {1.5f, 1.5f}, {1.35f, 1.76f}, {1.5f, 2.02f}, {.8f, 2.06f}}, 'y', .28f, .32f, .01f);
    use(addPaint(plain(0xa8966a, .04f, 0, .3f)));
    for (int row = 0; row < 2; ++row)
      for (int i = 0; i < 9 - row; ++i) {
        // The lower row has nine bags from 200 to 340 degrees, an arc round the front. The upper
        // has eight, shifted by half a step so that they lie over the joints. The 90 degrees added
        // to the pose lay each bag along the arc instead of across it.
        float turn = radians(200 + (i + row * .5f) * 17.5f);
        loft({{-.09f, 0, .12f, .12f, .07f, 3}, {0, 0, .21f, .21f, .12f, 3}, {.09f, 0, .14f, .14f, .08f, 3}}, 14,
             {{1.12f * std::cos(turn), .2f + .95f * std::sin(turn), .1f + row * .17f}, turn * 180 / kPi + 90});
      }
  }

  void roast() {
    const int roast = addPaint([](V3 p, V3 n, float) {  // darkest where the heat came from, with herbs on it
      // n.z is near 1 where the skin faces upwards, so the top is roasted darkest. The herbs fade
      // out by the same value and leave the underside bare.
      const float done = clamp01(.35f * n.z + .9f * cloud(p * 2.6f, 4, 4)), herb = ramp(.74f, .8f, noise(p * 17, 9));
      const Rgb skin = mix(rgb(0xc87a2c), rgb(0x6c280c), done);
      return Finish{.colour = mix(skin, rgb(0x3c4818), herb * ramp(0, .5f, n.z)), .gloss = .34f, .rough = .3f};
    }),
              bone = addPaint(plain(0xeadfc4, .3f)), potato = addPaint(plain(0xd8a848, .2f, 0, .3f)),
              leaf = addPaint(plain(0x56782c, .2f, 0, .4f));
    const auto lump = [&](int paint, V3 at, V3 way, float half, float thick) {  // thicker at its end
      std::vector<V2> side;
      for (int i = 0; i <= 18; ++i) {
        // Samples half a turn, so the radius is 0 at both ends and the lump closes on its axis.
        // Halfway to the front end the factor is 1.08, halfway to the back .92.
        const float turn = kPi * i / 18, along = -std::cos(turn);
        side.push_back({along * half, thick * (1 + .16f * along) * std::sin(turn)});
      }
      use(paint).lathe(at, way, side, 30);
    };
    use(silver).lathe({0, 0, 0}, kUp, {{0, 0}, {0, 1.0f}, {.1f, 1.35f}, {.14f, 1.35f}, {.06f, .95f}, {.06f, 0}}, 50,
                      .01f);
    lump(roast, {-.08f, 0, .54f}, {-1, 0, .12f}, .84f, .56f);
    for (float side : {-1.f, 1.f}) {
      lump(roast, {-.3f, side * .5f, .5f}, unit(V3{.8f, side * .25f, -.35f}), .3f, .14f);  // a wing
      const V3 leg = unit(V3{.85f, side * .2f, .3f}), hip{.3f, side * .42f, .5f};
      // The axis is reversed so that the thick end lies towards the body. The meat reaches .44
      // along the leg and the bone starts at .38, inside it.
      lump(roast, hip, leg * -1, .44f, .25f);
      use(bone).rod(hip + leg * .38f, hip + leg * .66f, .055f, 12);
      lathe(hip + leg * .64f, leg, {{0, 0}, {.03f, .1f}, {.09f, .09f}, {.12f, 0}}, 12);
    }
    for (int i = 0; i < 9; ++i) {
      const float turn = 2 * kPi * (i + .3f) / 9;
      // The direction is the tangent of the dish, so the pieces lie along its rim; i = 0, 3 and 6
      // are leaves.
      lump(i % 3 ? potato : leaf, around(turn, .98f, .2f), {-std::sin(turn), std::cos(turn), .2f}, i % 3 ? .17f : .2f,
           i % 3 ? .13f : .09f);
    }
  }

  void shells() {
    const int count = quality > 1 ? 2 : 1;
    for (int i = 0; i < count; ++i)
      shell({fromMiddle(i, count) * .66f, i == 1 ? -.16f : .1f, 0}, {i * .02f - .03f, 0, 1}, i == 1 ? 1.95f : 1.75f,
            .27f);
  }

  void engine() {
    use(dark).box({-.85f, -.38f, .12f}, {.85f, .38f, .72f}, .07f);
    use(steel);
    box({-.95f, -.3f, .02f}, {.95f, .3f, .18f}, .04f);
    for (int i = 0; i < 4; ++i)
      for (float side : {-1.f, 1.f}) {
        // The two banks form a V: .62 sideways to 1 upwards is about 32 degrees from upright. The
        // feet start at z = .62, inside the casing, which reaches .72.
        V3 out = unit(V3{0, side * .62f, 1}), foot{-.62f + i * .41f, side * .2f, .62f};
        // The radius jumps between .17 and .14 to make the cooling fins. The cap is set on at .4,
        // where this profile ends.
        const std::vector<V2> cylinder{{0, 0},       {0, .17f},    {.08f, .17f}, {.08f, .14f}, {.14f, .14f},
                                       {.14f, .17f}, {.2f, .17f},  {.2f, .14f},  {.26f, .14f}, {.26f, .17f},
                                       {.34f, .17f}, {.34f, .14f}, {.4f, .14f},  {.4f, 0}};
        use(steel).lathe(foot, out, cylinder, 18, .008f);
        use(trim).lathe(foot + out * .4f, out, {{0, 0}, {0, .18f}, {.12f, .16f}, {.12f, 0}}, 18, .02f);
      }
    use(copper);
    for (float side : {-1.f, 1.f}) rod({-.8f, side * .62f, .55f}, {.85f, side * .62f, .5f}, .075f);
    use(brass).lathe({.85f, 0, .46f}, {1, 0, 0}, {{0, 0}, {0, .33f}, {.12f, .33f}, {.12f, .2f}, {.2f, .1f}, {.2f, 0}},
                     26, .02f);
  }

  void crate() {
    use(wood);
    // Boards are .25 high at a step of .27, which leaves grooves of .02. The fourth ends at 1.08,
    // just under the lid.
    for (int i = 0; i < 4; ++i) box({-.85f, -.6f, .02f + i * .27f}, {.85f, .6f, .27f + i * .27f}, .025f);
    box({-.9f, -.66f, 1.10f}, {.9f, .66f, 1.2f}, .03f);
    use(quality >= 2 ? trim : dark);
    // The straps reach a little beyond the lid at the front, the back and the top, or they would
    // vanish in it.
    for (float x : {-.62f, .62f}) box({x - .09f, -.69f, 0}, {x + .09f, .69f, 1.225f}, .02f);
    use(brass).box({-.14f, -.74f, .78f}, {.14f, -.64f, 1.12f}, .03f);
    use(dark).lathe({0, -.74f, .93f}, {0, -1, 0}, {{0, .045f}, {.01f, .04f}, {.01f, 0}}, 10);
  }

  void drum() {
    // The radius of .64 makes the ribs. The top lies at 1.66, below the rim at 1.72, and the cap
    // stands on that sunken height.
    const std::vector<V2> barrel{{0, 0},        {0, .62f},     {.06f, .64f},  {.1f, .60f},
                                 {.55f, .60f},  {.6f, .64f},   {.66f, .60f},  {1.1f, .60f},
                                 {1.16f, .64f}, {1.22f, .60f}, {1.62f, .60f}, {1.66f, .64f},
                                 {1.72f, .62f}, {1.72f, .56f}, {1.66f, .54f}, {1.66f, 0}};
    use(quality >= 2 ? trim : olive).lathe({0, 0, 0}, kUp, barrel, 40);
    use(steel).lathe({.28f, -.1f, 1.66f}, kUp, {{0, .11f}, {.08f, .1f}, {.08f, 0}}, 12, .02f);
    use(paper).box({-.3f, -.62f, .72f}, {.3f, -.595f, 1.04f}, 0);
  }

  void medal() {
    use(trim);
    Pose up{{0, 0, 0}, 0, 0, 76};
    for (float x : {-1.f, 1.f})
      prism({{x * .06f, .98f}, {x * .52f, 1.9f}, {x * .1f, 1.9f}, {x * -.08f, 1.1f}}, 'z', -.02f, .05f, .01f, 0, up);
    use(gold);
    // The disc is placed by hand through the pose, while the star below gets a pose with the same
    // 76 degrees. If one angle changes, so must the other. The star's .07 is the height of the
    // sunken face.
    V3 middle = up({0, .62f, 0}), out = up.turn(kUp);
    lathe(middle, out, {{0, 0}, {0, .6f}, {.1f, .6f}, {.1f, .5f}, {.07f, .48f}, {.07f, 0}}, 40, .02f);
    goldStar({0, 0, .07f}, .44f, .12f, {middle, 0, 0, 76});
  }

  void drawings() {
    int blue = addPaint([](V3 p, V3, float) {
      // The distance to the nearest line of a grid with a step of .2. fmod keeps the sign of its
      // first operand, so 20 is added to stay above zero on the negative side. At x = .1 the
      // distance is 0 and the pale line shows; x = 0 gives .1, far beyond .014, so it is blue
      // unless y meets a line.
      float line = std::min(std::fabs(std::fmod(p.x + 20, .2f) - .1f), std::fabs(std::fmod(p.y + 20, .2f) - .1f));
      return Finish{.colour = mix(rgb(0x9fc0d8), rgb(0x2f5f8c), ramp(.004f, .014f, line)), .gloss = .1f};
    });
    use(blue).box({-.95f, -.62f, .0f}, {.95f, .62f, .04f}, 0, {{0, 0, 0}, 14});
    use(paper);
    // The profiles begin and end at a radius of .05 rather than 0, so the rolls stay open as
    // tubes.
    lathe({-.95f, .30f, .20f}, unit(V3{1, -.16f, .02f}), {{0, .05f}, {0, .17f}, {1.9f, .17f}, {1.9f, .05f}}, 24, .01f);
    lathe({-.8f, .02f, .42f}, unit(V3{1, .08f, .02f}), {{0, .05f}, {0, .15f}, {1.7f, .15f}, {1.7f, .05f}}, 24, .01f);
    use(trim).lathe({-.02f, .05f, .435f}, unit(V3{1, .08f, .02f}), {{0, .1f}, {0, .165f}, {.22f, .165f}, {.22f, .1f}},
                    24, .01f);
  }

  void book() {
    // Pages, covers, spine and star each repeat the turn of 24 degrees; change it in all of them
    // or the book falls apart.
    use(paper).box({-.62f, -.82f, .05f}, {.6f, .82f, .36f}, .01f, {{0, 0, 0}, 24});
    use(trim);
    box({-.68f, -.88f, .36f}, {.66f, .88f, .42f}, .02f, {{0, 0, 0}, 24});
    box({-.68f, -.88f, 0}, {.66f, .88f, .06f}, .02f, {{0, 0, 0}, 24});
    box({-.72f, -.88f, 0}, {-.60f, .88f, .42f}, .05f, {{0, 0, 0}, 24});
    goldStar({.02f, 0, .42f}, .4f, .08f, {{}, 24});
  }

  void can() {  // of meat, with a ring on its lid
    const std::vector<V2> tin{{0, 0},        {0, .78f},     {.06f, .82f}, {.12f, .76f}, {1.12f, .76f},
                              {1.18f, .82f}, {1.24f, .78f}, {1.2f, .72f}, {1.2f, 0}};
    use(silver).lathe({0, 0, 0}, kUp, tin, 48, .015f);
    // The print stands upright at the front, and its centre of .62 is the middle of the sleeve,
    // which spans .17 to 1.07. The sleeve's radius of .775 lies over the tin's .76 and under the
    // .785 of the coloured bands.
    use(printed(0x9a3324, 0xf4e2b4, {{0, -.78f, .62f}, 0, 0, 90}, .86f))
        .lathe({0, 0, .17f}, kUp, {{0, .76f}, {0, .775f}, {.9f, .775f}, {.9f, .76f}}, 48);
    use(trim);
    for (float z : {.17f, .99f}) lathe({0, 0, z}, kUp, {{0, .76f}, {0, .785f}, {.08f, .785f}, {.08f, .76f}}, 48);
    use(steel);
    std::vector<V3> ring;
    // Runs to 16 inclusive, so that the last point meets the first and the ring closes.
    for (int i = 0; i <= 16; ++i) {
      const float turn = 2 * kPi * i / 16;
      ring.push_back({.16f * std::cos(turn), -.3f + .2f * std::sin(turn), 1.25f});
    }
    tube(ring, .035f);
    box({-.06f, -.12f, 1.2f}, {.06f, .12f, 1.26f}, .02f);
  }

  void bullion() {
    // Two bars lie side by side with .06 between them; the third starts at .35, just over their
    // height of .34, and rests on both.
    for (V3 at : {V3{0, -.33f, 0}, {0, .33f, 0}, {0, 0, .35f}})
      use(gold).prism({{-.95f, -.3f}, {.95f, -.3f}, {.95f, .3f}, {-.95f, .3f}}, 'z', 0, .34f, .03f, .3f, {at});
  }
};
}  // namespace

Solid buildThing(const std::string& name, int quality, uint32_t seed, const std::string& glyph) {
  // Filled on the first call and shared afterwards. A new model needs its method and an entry
  // here. The name is looked up before a Thing is made, and an unknown one throws.
  static const std::map<std::string, void (Thing::*)()> known = {{"letter", &Thing::sealedLetter},
                                                                 {"openletter", &Thing::openLetter},
                                                                 {"die", &Thing::die},
                                                                 {"pot", &Thing::closedPot},
                                                                 {"openpot", &Thing::openPot},
                                                                 {"camp", &Thing::camp},
                                                                 {"chicken", &Thing::roast},
                                                                 {"shell", &Thing::shells},
                                                                 {"engine", &Thing::engine},
                                                                 {"table1", &Thing::table1},
                                                                 {"table2", &Thing::table2},
                                                                 {"table3", &Thing::table3},
                                                                 {"crate", &Thing::crate},
                                                                 {"drum", &Thing::drum},
                                                                 {"medal", &Thing::medal},
                                                                 {"plans", &Thing::drawings},
                                                                 {"book", &Thing::book},
                                                                 {"can", &Thing::can},
                                                                 {"bullion", &Thing::bullion}};
  const auto build = known.find(name);
  if (build == known.end()) throw std::runtime_error("unknown thing " + name);
  Thing thing(quality, seed, glyph);
  (thing.*build->second)();
  // Just the Solid part is returned, and the Thing itself ends here. A paint must therefore hold
  // copies of what it needs and never capture `this` or a reference to a member.
  return thing;
}
