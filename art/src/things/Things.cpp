#include "things/Things.h"

#include <map>
#include <memory>
#include <stdexcept>

#include "drawing/Emblem.h"
#include "drawing/Paints.h"

namespace {
struct Kit {
  Solid s;
  int q;
  uint32_t seed;
  std::string glyph;
  int steel, dark, brass, wood, canvas, trim, olive, copper, paper, gold, silver;
  Kit(int quality, uint32_t sd, std::string glyphs = "")
      : q(std::clamp(quality, 1, 6)), seed(sd), glyph(std::move(glyphs)) {
    steel = s.addPaint(wornSteel(0x6c7072, seed));
    dark = s.addPaint(plain(0x24272a, .45f, .5f));
    brass = s.addPaint(plain(0xb98a3a, .62f, .75f, .03f));
    copper = s.addPaint(plain(0xa8623a, .6f, .75f, .03f));
    wood = s.addPaint([](V3 p, V3, float e) {
      float g = noise({p.x * 2.2f, p.y * 14, p.z * 14}, 4);
      return Finish{rgb(0x8a6840) * (.62f + .5f * g + .3f * e), .12f, 0, 0, .1f};
    });
    canvas = s.addPaint(plain(0x8b8158, .05f, 0, .4f));
    olive = s.addPaint(plain(0x565c38, .25f));
    paper = s.addPaint(plain(0xd8caa0, .08f));
    gold = s.addPaint(plain(0xe0aa3c, .75f, .85f, .02f));
    silver = s.addPaint(plain(0xbfc4c6, .75f, .85f, .02f));
    Rgb c = rgb(kQuality[q]);
    c = mix(c, Rgb{1, 1, 1} * luma(c), .22f) * .62f;  // duller and darker, or the enamel would seem to glow
    trim = s.addPaint([c](V3 p, V3, float e) {
      return Finish{c * (.75f + .3f * cloud(p * 5.f, 3, 2) + .35f * e), .45f, .2f, 0, .02f};
    });
  }
  // A paint that shows the thing's emblem, `size` units wide, in the plane of the pose and around its place.
  int printed(uint32_t ground, uint32_t ink, Pose pose, float size, float gloss = .3f, float metal = 0) {
    const int n = 256;
    auto mark = std::make_shared<std::vector<float>>(n * n, 0.f);
    if (!glyph.empty())
      emblemShape(n, glyph, 0).eachPixel([&](int x, int y, Canvas::Px& p) { (*mark)[size_t(y * n + x)] = p.a; });
    V3 right = pose.turn({1, 0, 0}), up = pose.turn({0, 1, 0});
    Rgb a = rgb(ground), b = rgb(ink);
    return s.addPaint([=](V3 p, V3, float e) {
      int x = int((dot(p - pose.at, right) / size + .5f) * n), y = int((.5f - dot(p - pose.at, up) / size) * n);
      float m = x < 0 || y < 0 || x >= n || y >= n ? 0 : (*mark)[size_t(y * n + x)];
      return Finish{mix(a, b, m) * (.8f + .3f * cloud(p * 4.f, 5, 2) + .3f * e), gloss, metal, 0, .03f};
    });
  }
  void rod(V3 from, V3 to, float r, int sides = 20) {
    s.lathe(from, to - from, {{0, 0}, {0, r}, {length(to - from), r}, {length(to - from), 0}}, sides, r * .12f);
  }
  void star(V3 at, float r, float h, int points = 5) {  // lies flat, raised to a point
    for (int i = 0; i < points * 2; ++i) {
      auto rim = [&](int k) {
        float a = kPi * k / points + kPi / 2, q2 = k % 2 ? r * .42f : r;
        return at + V3{std::cos(a) * q2, std::sin(a) * q2, 0};
      };
      s.tri(at + V3{0, 0, h}, rim(i), rim(i + 1));
    }
  }
};
using Maker = void (*)(Kit&);

void shellAt(Kit& k, V3 at, V3 dir, float len, float r) {
  k.s.use(k.brass);
  k.s.lathe(
      at, dir,
      {{0, 0}, {0, r * 1.1f}, {.05f, r * 1.1f}, {.05f, r}, {len * .56f, r}, {len * .60f, r * .86f}, {len * .62f, 0}},
      26, .015f);
  k.s.use(k.trim);
  k.s.lathe(at, dir, {{len * .60f, 0}, {len * .60f, r * .85f}, {len * .68f, r * .85f}, {len * .68f, 0}}, 26, .01f);
  k.s.use(k.steel);
  k.s.lathe(at, dir,
            {{len * .68f, r * .84f},
             {len * .78f, r * .80f},
             {len * .88f, r * .6f},
             {len * .96f, r * .3f},
             {len, r * .1f},
             {len, 0}},
            26);
}

void bottle(Kit& k, int glass, V3 at) {
  k.s.use(glass), k.s.lathe(at, {0, 0, 1}, {{0, 0}, {0, .15f}, {.5f, .16f}, {.7f, .06f}, {.92f, .06f}}, 20);
  k.s.use(k.paper), k.s.lathe(at + V3{0, 0, .14f}, {0, 0, 1}, {{0, .15f}, {0, .168f}, {.28f, .172f}, {.28f, .15f}}, 20);
  k.s.use(k.gold), k.s.lathe(at + V3{0, 0, .84f}, {0, 0, 1}, {{0, .07f}, {.16f, .065f}, {.18f, 0}}, 16);
}

void goblet(Kit& k, V3 at) {
  k.s.use(k.silver);
  k.s.lathe(at, {0, 0, 1}, {{0, 0}, {0, .12f}, {.04f, .03f}, {.2f, .03f}, {.28f, .11f}, {.46f, .13f}, {.4f, 0}}, 18);
}

void candles(Kit& k, V3 at) {
  const int wax = k.s.addPaint(plain(0xf0e4c8, .2f)), flame = k.s.addPaint([](V3, V3, float) {
    return Finish{rgb(0xffc850), 0, 0, 1};
  });
  k.s.use(k.gold), k.s.lathe(at, {0, 0, 1}, {{0, 0}, {0, .2f}, {.06f, .05f}, {.6f, .04f}}, 18);
  k.s.tube({at + V3{-.3f, 0, .62f}, at + V3{0, 0, .48f}, at + V3{.3f, 0, .62f}}, .035f, 8);
  for (float x : {-.3f, 0.f, .3f}) {
    const V3 foot = at + V3{x, 0, .6f};
    k.s.use(wax), k.rod(foot, foot + V3{0, 0, .3f}, .055f, 12);
    k.s.use(flame), k.s.lathe(foot + V3{0, 0, .32f}, {0, 0, 1}, {{0, 0}, {.05f, .05f}, {.2f, 0}}, 10);
  }
}

void cake(Kit& k, V3 at) {
  const int cream = k.s.addPaint(plain(0xf4e4d0, .3f)), berry = k.s.addPaint(plain(0xc02828, .7f));
  for (int tier = 0; tier < 3; ++tier) {
    const float r = .46f - .13f * tier, z = .24f * tier;
    const int berries = 9 - 2 * tier;
    k.s.use(cream);
    k.s.lathe(at + V3{0, 0, z}, {0, 0, 1}, {{0, r}, {.2f, r}, {.24f, r - .03f}, {.24f, 0}}, 28);
    k.s.use(berry);
    for (int i = 0; i < berries; ++i) {
      const float a = 2 * kPi * i / berries;
      k.s.lathe(at + V3{(r - .06f) * std::cos(a), (r - .06f) * std::sin(a), z + .2f}, {0, 0, 1},
                {{0, 0}, {.04f, .06f}, {.1f, .04f}, {.12f, 0}}, 10);
    }
  }
}

void loaf(Kit& k) {
  k.s.use(k.wood), k.s.box({-.75f, -.5f, 0}, {.7f, .3f, .07f}, .03f);
  k.s.use(k.s.addPaint([](V3 p, V3, float) {
    return Finish{mix(rgb(0x9c5c24), rgb(0xe0a860), ramp(.4f, .7f, noise({p.x * 6, 0, 0}, 3))), .25f, 0, 0, .05f};
  }));
  k.s.loft({{.06f, 0, .5f, .5f, .2f, 2},
            {.22f, 0, .6f, .6f, .27f, 2},
            {.4f, 0, .45f, .45f, .18f, 2},
            {.45f, 0, .1f, .1f, .05f, 2}},
           24, {{-.05f, -.1f, 0}, 14});
}

// What stands on the table at a banquet: wine and bread, or from two courses on a roast by candlelight; with three a
// cake, too.
void banquet(Kit& k, int courses) {
  const bool isGrand = courses == 3;
  const int linen = k.s.addPaint(plain(isGrand ? 0x8c2420 : 0xece4d0, .1f));
  k.s.use(linen), k.s.lathe({0, 0, -.35f}, {0, 0, 1}, {{0, 1.56f}, {.3f, 1.48f}, {.35f, 1.42f}, {.35f, 0}}, 56);
  k.s.use(isGrand ? k.gold : k.trim);
  k.s.lathe({0, 0, -.36f}, {0, 0, 1}, {{0, 1.52f}, {0, 1.59f}, {.08f, 1.57f}, {.08f, 1.52f}}, 56);
  const int glass = k.s.addPaint(plain(0x1c3c20, .8f, .2f));
  bottle(k, glass, {-.95f, .5f, 0}), goblet(k, {-1.05f, -.35f, 0}), goblet(k, {.95f, -.6f, 0});
  if (courses == 1) return loaf(k);
  k.s.add(buildThing("chicken", 1, k.seed), {{isGrand ? -.25f : 0, -.5f, 0}, 10, 0, 0, .62f});
  bottle(k, glass, {-.6f, .8f, 0}), candles(k, {.1f, .75f, 0});
  if (isGrand) cake(k, {.88f, .25f, 0}), bottle(k, glass, {-1.2f, .1f, 0});
}

void pot(Kit& k, bool closed) {
  k.s.use(k.dark), k.s.lathe({0, 0, .12f}, {0, 0, 1},
                             {{0, 0},
                              {0, .7f},
                              {.25f, .98f},
                              {.8f, 1.02f},
                              {.98f, .95f},
                              {1.02f, 1.03f},
                              {1.08f, 1.03f},
                              {1.08f, .9f},
                              {.7f, .86f},
                              {.7f, 0}},
                             48, .02f);
  for (float x : {-1.f, 1.f})
    k.s.use(k.brass),
        k.s.tube({{x, -.2f, .85f}, {x * 1.22f, -.2f, .92f}, {x * 1.22f, .2f, .92f}, {x, .2f, .85f}}, .06f, 10);
  if (closed) {
    k.s.use(k.steel),
        k.s.lathe({0, 0, 1.18f}, {0, 0, 1}, {{0, 1.06f}, {.06f, 1.04f}, {.2f, .7f}, {.28f, .2f}, {.28f, 0}}, 48);
    k.s.use(k.brass),
        k.s.lathe({0, 0, 1.42f}, {0, 0, 1}, {{0, .08f}, {.08f, .08f}, {.1f, .17f}, {.2f, .17f}, {.24f, 0}}, 20, .02f);
    return;
  }
  k.s.use(k.s.addPaint(plain(0xa8642c, .5f, 0, .2f))), k.s.lathe({0, 0, 1.02f}, {0, 0, 1}, {{0, .9f}, {.02f, 0}}, 40);
  for (int i = 0; i < 11; ++i) {
    k.s.use(k.s.addPaint(plain(i % 3 == 0 ? 0xd8702c : i % 3 == 1 ? 0x6a8a34 : 0xe0c890, .3f)));
    float a = i * 2.4f, r = .2f + .055f * i;
    k.s.lathe({std::cos(a) * r, std::sin(a) * r, .98f}, {.1f * (i % 5 - 2), .2f, 1},
              {{0, .15f}, {.08f, .13f}, {.13f, 0}}, 12);
  }
}

const std::map<std::string, Maker>& makers() {
  static const std::map<std::string, Maker> all = {
      {"bottle",
       [](Kit& k) {  // whisky
         k.s.use(k.s.addPaint([](V3 p, V3, float) {
           return Finish{mix(rgb(0x7a3a0c), rgb(0xd08424), ramp(.2f, 1.4f, p.z)) * .9f, .8f, .1f, .08f, 0};
         }));
         k.s.lathe(
             {0, 0, 0}, {0, 0, 1},
             {{0, 0}, {0, .48f}, {.05f, .52f}, {1.05f, .52f}, {1.25f, .42f}, {1.42f, .2f}, {1.85f, .17f}, {1.85f, 0}},
             40, .04f);
         k.s.use(k.dark), k.s.lathe({0, 0, 1.8f}, {0, 0, 1}, {{0, .2f}, {.2f, .2f}, {.24f, 0}}, 24, .03f);
         k.s.use(k.paper), k.s.lathe({0, 0, .3f}, {0, 0, 1}, {{0, .525f}, {.58f, .525f}}, 40);
         k.s.use(k.trim), k.s.lathe({0, 0, .42f}, {0, 0, 1}, {{0, .53f}, {.1f, .53f}}, 40),
             k.s.lathe({0, 0, .66f}, {0, 0, 1}, {{0, .53f}, {.1f, .53f}}, 40);
       }},
      {"letter",
       [](Kit& k) {  // sealed
         Pose p{{0, 0, .85f}, -8, -5, 66};
         k.s.use(k.paper),
             k.s.prism({{-1.05f, -.7f}, {1.05f, -.7f}, {1.05f, .7f}, {-1.05f, .7f}}, 'z', 0, .08f, .02f, 0, p);
         k.s.use(k.s.addPaint(plain(0xc4b486, .08f))),
             k.s.prism({{-1.04f, .69f}, {1.04f, .69f}, {0, -.12f}}, 'z', .05f, .12f, .02f, 0, p);
         k.s.use(k.trim), k.s.lathe(p(V3{0, -.06f, .1f}), p.turn({0, 0, 1}),
                                    {{0, .26f}, {.05f, .25f}, {.07f, .18f}, {.05f, .15f}, {.05f, 0}}, 22, .02f);
       }},
      {"openletter",
       [](Kit& k) {
         Pose p{{0, 0, .7f}, -8, -5, 66};
         int fold = k.s.addPaint(plain(0xc4b486, .08f)), ink = k.s.addPaint(plain(0x5a4a34, .05f));
         k.s.use(fold), k.s.prism({{-1.04f, .5f}, {1.04f, .5f}, {0, 1.2f}}, 'z', 0, .03f, 0, 0, p);
         k.s.use(k.paper),
             k.s.prism({{-.82f, -.3f}, {.82f, -.3f}, {.82f, 1.15f}, {-.82f, 1.15f}}, 'z', .04f, .07f, 0, 0, p);
         k.s.use(ink);
         for (int i = 0; i < 4; ++i)
           k.s.box({-.6f, .98f - i * .2f, .07f}, {i == 3 ? .1f : .6f, 1.04f - i * .2f, .075f}, 0, p);
         k.s.use(k.paper),
             k.s.prism({{-1.05f, -.7f}, {1.05f, -.7f}, {1.05f, .5f}, {0, -.05f}}, 'z', .08f, .13f, .01f, 0, p),
             k.s.prism({{-1.05f, -.7f}, {1.05f, -.7f}, {0, -.05f}, {-1.05f, .5f}}, 'z', .08f, .13f, .01f, 0, p);
         k.s.use(fold), k.s.prism({{-1.05f, -.7f}, {1.05f, -.7f}, {0, .06f}}, 'z', .10f, .15f, .01f, 0, p);
       }},
      {"die",
       [](Kit& k) {                        // it shows its quality in pips
         Pose p{{0, 0, 1.1f}, 18, 0, 46};  // leans back, so that its upper face is seen
         k.s.use(k.s.addPaint(plain(0xece2c8, .4f))), k.s.box({-.8f, -.8f, -.8f}, {.8f, .8f, .8f}, .16f, p);
         auto pips = [&](int n, Pose face) {
           k.s.use(k.s.addPaint(plain(n == 1 || n == 4 ? 0xa02418 : 0x1c1c1c, .4f)));
           for (V2 at : std::vector<V2>{{0, 0}, {-1, 1}, {1, -1}, {1, 1}, {-1, -1}, {-1, 0}, {1, 0}}) {
             bool mid = at.x == 0, slope = at.x * at.y<0, rise = at.x * at.y> 0;
             if (mid ? n % 2 == 0 : slope ? n < 2 : rise ? n < 4 : n < 6) continue;
             k.s.lathe(face(V3{at.x * .42f, at.y * .42f, 0}), face.turn({0, 0, 1}),
                       {{0, n == 1 ? .24f : .17f}, {.012f, 0}}, 18);
           }
         };
         pips(k.q, {p({0, 0, .8f}), 18, 0, 46});
         pips(k.q == 2 || k.q == 5 ? 3 : 5, {p({0, -.8f, 0}), 18, 0, 136});
       }},
      {"pot", [](Kit& k) { pot(k, true); }},
      {"openpot", [](Kit& k) { pot(k, false); }},
      {"camp",
       [](Kit& k) {  // a tent behind sandbags, under its flag
         k.s.use(k.canvas), k.s.prism({{-.62f, 0}, {.62f, 0}, {.62f, .22f}, {0, 1.05f}, {-.62f, .22f}}, 'y', -.5f, .7f,
                                      .03f, 0, {{-.15f, .1f, 0}, 16});
         k.s.use(k.dark), k.s.prism({{-.2f, 0}, {.2f, 0}, {0, .72f}}, 'y', -.52f, -.4f, 0, 0, {{-.15f, .1f, 0}, 16});
         k.s.use(k.steel), k.rod({.78f, .3f, 0}, {.78f, .3f, 2.1f}, .035f, 10);
         k.s.use(k.trim), k.s.prism({{.8f, 1.45f}, {1.5f, 1.5f}, {1.35f, 1.76f}, {1.5f, 2.02f}, {.8f, 2.06f}}, 'y',
                                    .28f, .32f, .01f);
         k.s.use(k.s.addPaint(plain(0xa8966a, .04f, 0, .3f)));
         for (int row = 0; row < 2; ++row)
           for (int i = 0; i < 9 - row; ++i) {
             float a = (200 + (i + row * .5f) * 17.5f) * kPi / 180;
             k.s.loft({{-.09f, 0, .12f, .12f, .07f, 3}, {0, 0, .21f, .21f, .12f, 3}, {.09f, 0, .14f, .14f, .08f, 3}},
                      14, {{1.12f * std::cos(a), .2f + .95f * std::sin(a), .1f + row * .17f}, a * 180 / kPi + 90});
           }
       }},
      {"chicken",
       [](Kit& k) {
         const int roast = k.s.addPaint([](V3 p, V3 n, float) {  // darkest where the heat came from, with herbs on it
           const float done = clamp01(.35f * n.z + .9f * cloud(p * 2.6f, 4, 4)),
                       herb = ramp(.74f, .8f, noise(p * 17, 9));
           const Rgb skin = mix(rgb(0xc87a2c), rgb(0x6c280c), done);
           return Finish{mix(skin, rgb(0x3c4818), herb * ramp(0, .5f, n.z)), .34f, 0, 0, .3f};
         }),
                   bone = k.s.addPaint(plain(0xeadfc4, .3f)), potato = k.s.addPaint(plain(0xd8a848, .2f, 0, .3f)),
                   leaf = k.s.addPaint(plain(0x56782c, .2f, 0, .4f));
         const auto lump = [&](int paint, V3 at, V3 way, float half, float thick) {  // thicker at its end
           std::vector<V2> side;
           for (int i = 0; i <= 18; ++i) {
             const float turn = kPi * i / 18, along = -std::cos(turn);
             side.push_back({along * half, thick * (1 + .16f * along) * std::sin(turn)});
           }
           k.s.use(paint), k.s.lathe(at, way, side, 30);
         };
         k.s.use(k.silver),
             k.s.lathe({0, 0, 0}, {0, 0, 1}, {{0, 0}, {0, 1.0f}, {.1f, 1.35f}, {.14f, 1.35f}, {.06f, .95f}, {.06f, 0}},
                       50, .01f);
         lump(roast, {-.08f, 0, .54f}, {-1, 0, .12f}, .84f, .56f);
         for (float side : {-1.f, 1.f}) {
           lump(roast, {-.3f, side * .5f, .5f}, unit(V3{.8f, side * .25f, -.35f}), .3f, .14f);  // a wing
           const V3 leg = unit(V3{.85f, side * .2f, .3f}), hip{.3f, side * .42f, .5f};
           lump(roast, hip, leg * -1, .44f, .25f);
           k.s.use(bone), k.rod(hip + leg * .38f, hip + leg * .66f, .055f, 12),
               k.s.lathe(hip + leg * .64f, leg, {{0, 0}, {.03f, .1f}, {.09f, .09f}, {.12f, 0}}, 12);
         }
         for (int i = 0; i < 9; ++i) {
           const float around = 2 * kPi * (i + .3f) / 9;
           const V3 at{std::cos(around) * .98f, std::sin(around) * .98f, .2f};
           lump(i % 3 ? potato : leaf, at, {-std::sin(around), std::cos(around), .2f}, i % 3 ? .17f : .2f,
                i % 3 ? .13f : .09f);
         }
       }},
      {"shell",
       [](Kit& k) {
         int n = 1 + (k.q >= 2) + (k.q >= 4);
         for (int i = 0; i < n; ++i)
           shellAt(k, {(i - (n - 1) * .5f) * .66f, i == 1 ? -.16f : .1f, 0}, {i * .02f - .03f, 0, 1},
                   i == 1 ? 1.95f : 1.75f, .27f);
       }},
      {"engine",
       [](Kit& k) {
         k.s.use(k.dark);
         k.s.box({-.85f, -.38f, .12f}, {.85f, .38f, .72f}, .07f);
         k.s.use(k.steel);
         k.s.box({-.95f, -.3f, .02f}, {.95f, .3f, .18f}, .04f);
         for (int i = 0; i < 4; ++i)
           for (float side : {-1.f, 1.f}) {
             V3 d = unit(V3{0, side * .62f, 1}), o{-.62f + i * .41f, side * .2f, .62f};
             k.s.use(k.steel);
             k.s.lathe(o, d,
                       {{0, 0},
                        {0, .17f},
                        {.08f, .17f},
                        {.08f, .14f},
                        {.14f, .14f},
                        {.14f, .17f},
                        {.2f, .17f},
                        {.2f, .14f},
                        {.26f, .14f},
                        {.26f, .17f},
                        {.34f, .17f},
                        {.34f, .14f},
                        {.4f, .14f},
                        {.4f, 0}},
                       18, .008f);
             k.s.use(k.trim);
             k.s.lathe(o + d * .4f, d, {{0, 0}, {0, .18f}, {.12f, .16f}, {.12f, 0}}, 18, .02f);
           }
         k.s.use(k.copper);
         for (float side : {-1.f, 1.f}) k.rod({-.8f, side * .62f, .55f}, {.85f, side * .62f, .5f}, .075f);
         k.s.use(k.brass);
         k.s.lathe({.85f, 0, .46f}, {1, 0, 0}, {{0, 0}, {0, .33f}, {.12f, .33f}, {.12f, .2f}, {.2f, .1f}, {.2f, 0}}, 26,
                   .02f);
       }},
      {"table1", [](Kit& k) { banquet(k, 1); }},
      {"table2", [](Kit& k) { banquet(k, 2); }},
      {"table3", [](Kit& k) { banquet(k, 3); }},
      {"crate",
       [](Kit& k) {
         k.s.use(k.wood);
         for (int i = 0; i < 4; ++i) {
           k.s.box({-.85f, -.6f, .02f + i * .27f}, {.85f, .6f, .27f + i * .27f}, .025f);
         }
         k.s.box({-.9f, -.66f, 1.10f}, {.9f, .66f, 1.2f}, .03f);
         k.s.use(k.q >= 2 ? k.trim : k.dark);
         for (float x : {-.62f, .62f}) k.s.box({x - .09f, -.69f, 0}, {x + .09f, .69f, 1.225f}, .02f);
         k.s.use(k.brass);
         k.s.box({-.14f, -.74f, .78f}, {.14f, -.64f, 1.12f}, .03f);
         k.s.use(k.dark);
         k.s.lathe({0, -.74f, .93f}, {0, -1, 0}, {{0, .045f}, {.01f, .04f}, {.01f, 0}}, 10);
       }},
      {"drum",
       [](Kit& k) {
         k.s.use(k.q >= 2 ? k.trim : k.olive);
         k.s.lathe({0, 0, 0}, {0, 0, 1},
                   {{0, 0},
                    {0, .62f},
                    {.06f, .64f},
                    {.1f, .60f},
                    {.55f, .60f},
                    {.6f, .64f},
                    {.66f, .60f},
                    {1.1f, .60f},
                    {1.16f, .64f},
                    {1.22f, .60f},
                    {1.62f, .60f},
                    {1.66f, .64f},
                    {1.72f, .62f},
                    {1.72f, .56f},
                    {1.66f, .54f},
                    {1.66f, 0}},
                   40);
         k.s.use(k.steel);
         k.s.lathe({.28f, -.1f, 1.66f}, {0, 0, 1}, {{0, .11f}, {.08f, .1f}, {.08f, 0}}, 12, .02f);
         k.s.use(k.paper);
         k.s.box({-.3f, -.62f, .72f}, {.3f, -.595f, 1.04f}, 0);
       }},
      {"medal",
       [](Kit& k) {
         k.s.use(k.trim);
         Pose up{{0, 0, 0}, 0, 0, 76};
         for (float x : {-1.f, 1.f})
           k.s.prism({{x * .06f, .98f}, {x * .52f, 1.9f}, {x * .1f, 1.9f}, {x * -.08f, 1.1f}}, 'z', -.02f, .05f, .01f,
                     0, up);
         k.s.use(k.q >= 3 ? k.gold : k.silver);
         V3 c = up({0, .62f, 0}), n = up.turn({0, 0, 1});
         k.s.lathe(c, n, {{0, 0}, {0, .6f}, {.1f, .6f}, {.1f, .5f}, {.07f, .48f}, {.07f, 0}}, 40, .02f);
         Kit t(k.q, 1);
         t.s.use(t.q >= 3 ? t.gold : t.silver);
         t.star({0, 0, .07f}, .44f, .12f);
         k.s.add(t.s, {c, 0, 0, 76});
       }},
      {"plans",
       [](Kit& k) {  // rolled drawings
         int blue = k.s.addPaint([](V3 p, V3, float) {
           float l = std::min(std::fabs(std::fmod(p.x + 20, .2f) - .1f), std::fabs(std::fmod(p.y + 20, .2f) - .1f));
           return Finish{mix(rgb(0x9fc0d8), rgb(0x2f5f8c), ramp(.004f, .014f, l)), .1f};
         });
         k.s.use(blue);
         k.s.box({-.95f, -.62f, .0f}, {.95f, .62f, .04f}, 0, {{0, 0, 0}, 14});
         k.s.use(k.paper);
         k.s.lathe({-.95f, .30f, .20f}, unit(V3{1, -.16f, .02f}), {{0, .05f}, {0, .17f}, {1.9f, .17f}, {1.9f, .05f}},
                   24, .01f);
         k.s.lathe({-.8f, .02f, .42f}, unit(V3{1, .08f, .02f}), {{0, .05f}, {0, .15f}, {1.7f, .15f}, {1.7f, .05f}}, 24,
                   .01f);
         k.s.use(k.trim);
         k.s.lathe({-.02f, .05f, .435f}, unit(V3{1, .08f, .02f}), {{0, .1f}, {0, .165f}, {.22f, .165f}, {.22f, .1f}},
                   24, .01f);
       }},
      {"book",
       [](Kit& k) {
         k.s.use(k.paper);
         k.s.box({-.62f, -.82f, .05f}, {.6f, .82f, .36f}, .01f, {{0, 0, 0}, 24});
         k.s.use(k.trim);
         k.s.box({-.68f, -.88f, .36f}, {.66f, .88f, .42f}, .02f, {{0, 0, 0}, 24});
         k.s.box({-.68f, -.88f, 0}, {.66f, .88f, .06f}, .02f, {{0, 0, 0}, 24});
         k.s.box({-.72f, -.88f, 0}, {-.60f, .88f, .42f}, .05f, {{0, 0, 0}, 24});
         Kit t(k.q, 1);
         t.s.use(t.gold);
         t.star({.02f, 0, .42f}, .4f, .08f);
         k.s.add(t.s, {{0, 0, 0}, 24});
       }},
      {"can",
       [](Kit& k) {  // of meat, with a ring on its lid
         k.s.use(k.silver);
         k.s.lathe({0, 0, 0}, {0, 0, 1},
                   {{0, 0},
                    {0, .78f},
                    {.06f, .82f},
                    {.12f, .76f},
                    {1.12f, .76f},
                    {1.18f, .82f},
                    {1.24f, .78f},
                    {1.2f, .72f},
                    {1.2f, 0}},
                   48, .015f);
         k.s.use(k.printed(0x9a3324, 0xf4e2b4, {{0, -.78f, .62f}, 0, 0, 90}, .86f, .35f));
         k.s.lathe({0, 0, .17f}, {0, 0, 1}, {{0, .76f}, {0, .775f}, {.9f, .775f}, {.9f, .76f}}, 48);
         k.s.use(k.trim);
         for (float z : {.17f, .99f})
           k.s.lathe({0, 0, z}, {0, 0, 1}, {{0, .76f}, {0, .785f}, {.08f, .785f}, {.08f, .76f}}, 48);
         k.s.use(k.steel);
         std::vector<V3> ring;
         for (int i = 0; i <= 16; ++i) {
           const float a = 2 * kPi * i / 16;
           ring.push_back({.16f * std::cos(a), -.3f + .2f * std::sin(a), 1.25f});
         }
         k.s.tube(ring, .035f);
         k.s.box({-.06f, -.12f, 1.2f}, {.06f, .12f, 1.26f}, .02f);
       }},
      {"bullion",
       [](Kit& k) {  // bars of copper, silver or gold; the best are a pile of bricks
         k.s.use(k.q <= 2 ? k.copper : k.q == 3 ? k.silver : k.gold);
         const float half = k.q >= 5 ? .62f : .95f;
         const auto bar = [&](V3 at, float yaw) {
           k.s.prism({{-half, -.3f}, {half, -.3f}, {half, .3f}, {-half, .3f}}, 'z', 0, .34f, .03f, .3f, {at, yaw});
         };
         if (k.q <= 2) return bar({0, 0, 0}, 12);
         if (k.q == 3) return bar({0, .3f, 0}, 0), bar({.1f, -.38f, 0}, 14);
         const int rows = k.q >= 5 ? 3 : 2;
         for (int row = 0; row < rows; ++row)
           for (int i = 0; i < rows - row; ++i) {
             const float y = (i - (rows - row - 1) / 2.f) * .66f;
             if (k.q < 5)
               bar({0, y, row * .35f}, 0);
             else
               for (float x : {-.65f, .65f}) bar({x, y, row * .35f}, 0);
           }
       }},
  };
  return all;
}
}  // namespace

Solid buildThing(const std::string& name, int quality, uint32_t seed, const std::string& glyph) {
  auto it = makers().find(name);
  if (it == makers().end()) throw std::runtime_error("unknown thing " + name);
  Kit k(quality, seed, glyph);
  it->second(k);
  return std::move(k.s);
}
