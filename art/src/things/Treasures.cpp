#include "things/Treasures.h"

#include <map>
#include <stdexcept>

#include "drawing/Studio.h"
#include "drawing/Workbench.h"
#include "things/Gear.h"

namespace {
constexpr uint32_t kDiamond = 0x58c0ff, kCrimson = 0xb01c18, kAlloys[] = {0xff3828, 0x3890ff, 0x40d848};

struct Shop : Workbench, Treasure {
  explicit Shop(const Treasure& t) : Treasure(t) {}
  const int paint = enamel(colour), precious = grade == 1 ? copper : grade == 2 ? silver : gold;
  Rng rng{7};
};

Pose front(V3 at) { return {at, 0, 0, 90}; }  // for ornaments on the front of a box

// ---------------------------------------------------------------- money

void coin(Shop& s, int metal, Pose pose) {
  s.at(pose, [&] {
    s.lathe(metal, {}, kUp, {{-.1f, 0}, {-.1f, .94f}, {0, 1}, {.1f, .96f}, {.1f, .8f}, {.03f, .76f}, {.03f, 0}}, 22);
    s.star(metal, {0, 0, .035f}, .66f);
  });
}

void stack(Shop& s, int metal, V3 foot, int coins, float radius) {
  for (int i = 0; i < coins; ++i)
    coin(s, metal, {foot + V3{s.rng(-.08f, .08f), s.rng(-.08f, .08f), .12f + .25f * i} * radius, 0, 0, 0, radius});
}

void heap(Shop& s, int metal, V3 middle, V2 half, int coins) {
  for (int i = 0; i < coins; ++i) {
    const float out = std::sqrt((i + .5f) / coins);
    const V3 p = onCircle(i * 137.5f, out);
    coin(s, metal,
         {middle + V3{p.x * half.x, p.y * half.y, .36f * (1 - out * out)}, s.rng(-40, 40), s.rng(-20, 20),
          s.rng(10, 55), .22f});
  }
}

void coins(Shop& s) {
  stack(s, s.silver, {-.45f, .45f, 0}, 8, .56f), stack(s, s.silver, {-.62f, -.4f, 0}, 3, .5f);
  s.at(facing({.35f, -.6f, .7f}, -8, -10), [&] { s.medallion(s.silver, s.silver, "star", {}, .76f); });
}

void bar(Shop& s, int metal, Pose pose) {
  s.at(pose, [&] {
    s.slab(metal, {{-.85f, -.38f}, {.85f, -.38f}, {.85f, .38f}, {-.85f, .38f}}, 0, .4f, .26f);
    s.star(metal, {0, 0, .4f}, .22f);
    for (float x : {-.5f, .5f}) s.rod(metal, {x, -.17f, .39f}, {x, .17f, .39f}, .035f);
  });
}

void bars(Shop& s, int rows) {  // a pyramid
  const int metal = s.metal(s.colour);
  s.at({{}, -42}, [&] {
    for (int row = 0; row < rows; ++row)
      for (int i = 0; i < rows - row; ++i) bar(s, metal, {{0, (i - (rows - row - 1) * .5f) * .8f, row * .41f}});
  });
}

void bullion(Shop& s) {
  if (s.grade > 1) return bars(s, s.grade);
  const int metal = s.metal(s.colour);
  bar(s, metal, {{0, .3f, 0}, 30}), bar(s, metal, {{0, 0, .5f}, -46, -14});
}

void girders(Shop& s) {  // a strapped bundle
  const int metal = s.metal(s.colour), rows = s.grade > 1 ? s.grade : 1;
  s.at({{}, -48}, [&] {
    for (int row = 0; row < rows; ++row)
      for (int i = 0, n = std::max(2, rows) - row; i < n; ++i)
        s.at({{0, (i - (n - 1) * .5f) * .68f, row * .62f}}, [&] {
          for (float z : {0.f, .48f}) s.box(metal, {-1, -.3f, z}, {1, .3f, z + .13f});
          s.box(metal, {-1, -.07f, .1f}, {1, .07f, .5f}, .01f);
          for (float x : {-.6f, .35f}) s.box(s.steel, {x, -.33f, -.01f}, {x + .16f, .33f, .63f});
        });
  });
}

void sack(Shop& s, int cloth, const std::string& emblem) {  // open at the height of 1.5
  s.skin(cloth, 48, 24, [](float u, float v) {
    const float belly = .42f + .5f * std::sin(std::pow(std::min(1.f, v / .78f), .7f) * kPi),
                collar = ramp(.76f, 1.1f, v) * .36f;
    return onCircle(u * 360, belly + collar + .055f * v * v * std::sin(u * kPi * 18) + .02f * std::sin(u * kPi * 10),
                    v * 1.55f);
  });
  s.hoop(s.brass, kUp * 1.2f, kUp, .46f, .065f);
  s.at({{.14f, -.93f, .56f}, 9, 0, 80}, [&] { s.medallion(s.silver, s.paint, emblem, {}, .34f); });
}

void moneybag(Shop& s) {
  if (s.grade > 2)
    s.at({{-.8f, .6f, .25f}, 0, 10, 0, .9f}, [&] {
      sack(s, s.leather, ""), heap(s, s.silver, kUp * 1.48f, {.42f, .4f}, 12);
    });
  sack(s, s.grade == 1 ? s.cloth(0xb89c68) : s.cloth(s.colour), "star");
  heap(s, s.silver, kUp * 1.48f, {.42f, .4f}, 14);
  if (s.grade > 1)
    stack(s, s.silver, {.95f, -.55f, 0}, 3 + s.grade * 2, .32f), stack(s, s.silver, {.6f, -1.05f, 0}, 3, .32f);
  if (s.grade > 2)
    stack(s, s.silver, {-.9f, -.7f, 0}, 6, .32f), coin(s, s.silver, facing({-.5f, -1.2f, .3f}, 0, 0, .34f));
}

// ---------------------------------------------------------------- jewels

void diamonds(Shop& s) {  // one, a few or a heap, by grade
  const int stone = s.jewel(kDiamond);
  const auto lay = [&](V3 at, float size, float lean) {
    s.at({at, 0, lean, -6}, [&] { s.brilliant(stone, {}, size); });
  };
  lay(kUp, 1, s.grade > 1 ? 0 : -8);
  if (s.grade > 1) lay({-1.05f, -.6f, .45f}, .58f, 24), lay({1.05f, -.5f, .45f}, .62f, -24);
  if (s.grade > 2)
    for (int i = 0; i < 6; ++i) lay({(i - 2.5f) * .72f, i % 5 ? -1.3f : .2f, i % 5 ? .1f : .7f}, .48f, s.rng(-30, 30));
}

void crystals(Shop& s, int stone, V3 foot, float size) {
  for (V3 c : {V3{0, 1.6f, .33f}, {34, 1.1f, .25f}, {-36, 1.2f, .26f}, {-72, .7f, .18f}})  // lean, height, radius
    s.at({foot, 12, c.x, c.x * c.x / 200, size}, [&] {
      s.solid.use(stone), s.solid.prism(polygon(6, c.z), 'z', 0, c.y * .72f, .02f);
      s.solid.prism(polygon(6, c.z), 'z', c.y * .7f, c.y * 1.2f, .02f, c.z * 3 / c.y);
    });
}

void alloy(Shop& s) {  // by grade: a raw stone, a cut one, one that is set in gold
  const int stone = s.jewel(s.colour);
  if (s.grade == 1) return crystals(s, stone, {}, 1), s.slab(s.iron, polygon(7, .62f), -.15f, .2f);
  s.at(facing(kUp), [&] {
    const int sides = s.grade == 2 ? 6 : 8;
    if (s.grade > 2) s.star(s.gold, {0, 0, -.3f}, 1.42f, 8, .68f);
    s.slab(s.precious, polygon(sides, 1.06f, 180.f / sides), -.2f, 0), s.brilliant(stone, {0, 0, .03f}, .78f, sides);
    for (int i = 0; i < sides; ++i) s.ball(s.precious, onCircle((i + .5f) * 360 / sides, .87f, .04f), .1f);
  });
}

void casket(Shop& s) {  // for alloys; by grade a tin, a case or a shrine, with one to three stones
  const int band = (s.grade - 1) / 3, stones = (s.grade - 1) % 3 + 1,
            rim = band == 0   ? s.steel
                  : band == 1 ? s.silver
                              : s.gold;
  const std::vector<V2> plan =
      band == 0 ? polygon(4, 1.2f, 45) : polygon(band == 1 ? 6 : 8, 1.05f, band == 1 ? 0 : 22.5f);
  s.at({{}, band ? 9.f : -8.f}, [&] {
    s.slab(rim, scaled(plan, 1.08f), 0, .14f), s.slab(s.paint, scaled(plan, .96f), .1f, .6f, 0);
    s.slab(rim, plan, .56f, .7f, 0), s.slab(s.black, scaled(plan, .86f), .6f, .71f, 0);
    for (V2 p : plan) {
      s.rod(rim, {p.x * .95f, p.y * .95f, .1f}, {p.x * .95f, p.y * .95f, .6f}, .07f);
      if (band) s.ball(rim, {p.x, p.y, band == 2 ? .74f : 0}, .12f);
    }
    s.at({{0, 1.1f, 1.2f}, 0, 0, 74, .9f}, [&] {
      if (band == 2) s.star(rim, {0, 0, -.3f}, 1.35f, 12, .7f);
      s.slab(rim, scaled(plan, .92f), -.1f, 0), s.slab(s.cloth(s.colour), scaled(plan, .76f), 0, .03f);
    });
  });
  for (int i = 0; i < stones; ++i) {
    const float place = i - (stones - 1) * .5f, size = .86f - .13f * stones;
    const int stone = s.jewel(kAlloys[i]);
    if (band == 0)
      crystals(s, stone, {place * .6f, -.2f, .65f}, size * 1.45f);
    else
      s.at(facing({place * size * 1.5f, -.35f + (place == 0) * .2f, place == 0 ? 1.35f : 1.1f}),
           [&] { s.brilliant(stone, {}, size, band * 2 + 4); });
  }
}

// ---------------------------------------------------------------- honours

void token(Shop& s) {
  s.at(facing(kUp, 0, 14), [&] { s.medallion(s.precious, s.paint, s.glyph, {}, 1); });
}

void order(Shop& s) {  // a star that is worn on the breast
  s.at(facing(kUp), [&] {
    s.star(s.precious, {0, 0, -.3f}, 1.2f, 3 + s.grade * 2 + s.grade / 3 * 3, .52f + .06f * s.grade);
    if (s.grade > 2) s.laurel(s.gold, {0, 0, -.05f}, .74f);
    s.medallion(s.precious, s.paint, s.glyph, {}, .6f);
  });
}

void medal(Shop& s) {
  s.at(facing(kUp, -8), [&] {
    s.slab(s.cloth(s.colour), {{0, .4f}, {.58f, .85f}, {.5f, 1.45f}, {-.5f, 1.45f}, {-.58f, .85f}}, -.1f, -.04f, 0);
    for (float x : {-.26f, .14f}) s.box(s.ivory, {x, .62f, -.05f}, {x + .12f, 1.44f, -.03f}, 0);
    s.rod(s.precious, {-.58f, 1.45f, 0}, {.58f, 1.45f, 0}, .08f), s.hoop(s.precious, {0, .55f, 0}, kUp, .12f, .04f);
    if (s.grade > 2) s.star(s.gold, {0, -.2f, -.12f}, .98f, 8, .6f);
    s.medallion(s.precious, s.grade > 2 ? s.paint : s.iron, "star", {0, -.2f, 0}, s.grade > 2 ? .56f : .7f);
  });
}

void tag(Shop& s, bool broken) {  // a soul, or a fragment if `broken`; its emblem tells what it strengthens
  const int rim = s.grade < 3 ? s.steel : s.grade == 3 ? s.silver : s.gold;
  const int face = s.solid.addPaint([c = rgb(s.colour)](V3 p, V3, float) {  // dark, for the emblem to shine on
    return Finish{.colour = c * ((.12f + .12f * p.z) * (1 - luma(c))), .gloss = 0};
  });
  std::vector<V2> plate{{.72f, .62f}, {.4f, .95f}, {-.4f, .95f}, {-.72f, .62f}};
  if (broken)
    plate.insert(plate.end(), {{-.72f, -.2f}, {.1f, -.7f}, {.72f, .05f}});
  else
    plate.insert(plate.end(), {{-.72f, -.62f}, {-.4f, -.95f}, {.4f, -.95f}, {.72f, -.62f}});
  s.at(facing(kUp, s.grade > 3 ? 0 : -12), [&] {
    for (int i = 0; i < 13; ++i) s.ball(rim, V3{0, 1.08f, .05f} + onCircle(i * 27.7f, .24f), .06f);
    if (s.grade == 3) s.laurel(rim, {0, 0, -.1f}, .86f);
    if (s.grade > 3) s.wings(rim, {0, .1f, -.2f}, .4f, s.grade * .3f - .35f);
    if (s.grade > 4) s.laurel(rim, {0, -.15f, -.1f}, .86f);
    s.slab(rim, plate, 0, .12f), s.slab(face, scaled(plate, s.grade > 1 ? .8f : .88f), .1f, .14f);
    s.relief(s.metal(s.grade > 3 ? 0xfff0c0 : 0xffffff), s.glyph, {0, broken ? .2f : 0, .14f}, broken ? .8f : 1.05f);
  });
}
void dogtag(Shop& s) { tag(s, false); }
void brokenTag(Shop& s) { tag(s, true); }

void cards(Shop& s) {  // a hand of as many cards as the grade says
  for (int i = 0; i < s.grade; ++i)
    s.at(facing({0, 0, 0}), [&] {
      s.at({{0, 0, i * .07f}, ((s.grade - 1) * .5f - i) * (20.f - s.grade) - 4}, [&] {
        s.box(s.grade == 3 ? s.silver : s.gold, {-.66f, -.1f, 0}, {.66f, 1.8f, .05f}, .02f);
        s.box(s.paint, {-.56f, 0, .03f}, {.56f, 1.7f, .06f}, 0);
        if (i + 1 < s.grade) return;
        s.relief(s.silver, "tank", {0, .62f, .06f}, 1), s.relief(s.gold, "chevrons", {0, 1.34f, .06f}, .54f);
      });
    });
}

void tickets(Shop& s) {
  for (int i = 0; i < 2; ++i)
    s.at(facing(kUp), [&] {
      s.at({{0, -.25f * i, .12f * i}, 34.f - 20 * i}, [&] {
        const std::vector<V2> cut{{-1.1f, -.42f}, {-.94f, -.6f}, {.94f, -.6f}, {1.1f, -.42f},
                                  {1.1f, .42f},   {.94f, .6f},   {-.94f, .6f}, {-1.1f, .42f}};
        s.slab(s.gold, cut, 0, .06f), s.slab(s.paint, scaled(cut, .9f), .03f, .075f);
        s.relief(s.silver, s.glyph, {.22f, 0, .075f}, .95f),
            s.at({{-.73f, 0, .07f}}, [&] { s.slab(s.gold, polygon(6, .18f), 0, .05f); });
        for (int hole = -2; hole <= 2; ++hole) s.ball(s.gold, {-.46f, hole * .2f, .07f}, .04f);
      });
    });
}

void manual(Shop& s) {
  s.at(facing(kUp, 6, 24), [&] {
    s.box(s.cloth(0xf0e4c0), {-.7f, -.9f, -.36f}, {.68f, .9f, 0});
    for (float z : {-.42f, 0.f}) s.box(s.paint, {-.76f, -.98f, z}, {.76f, .98f, z + .07f});
    s.rod(s.leather, {-.72f, -.98f, -.17f}, {-.72f, .98f, -.17f}, .27f);
    for (float y : {-1.f, 1.f}) s.slab(s.gold, {{.78f, y}, {.36f, y}, {.78f, y * .58f}}, 0, .1f);
    s.box(s.gold, {.58f, -.12f, -.42f}, {.8f, .12f, .1f}), s.medallion(s.gold, s.black, s.glyph, {.04f, 0, .1f}, .5f);
  });
}

void torch(Shop& s) {
  s.at(facing({0, .4f, .9f}), [&] { s.laurel(s.gold, {}, .85f); });
  s.lathe(s.gold, {}, kUp,
          {{-.3f, 0}, {-.2f, .12f}, {-.1f, .08f}, {.7f, .17f}, {.8f, .36f}, {1.05f, .46f}, {1.05f, 0}});
  s.lathe(s.leather, {}, kUp, {{.05f, .13f}, {.55f, .18f}});
  for (V3 f : {V3{0, 1.15f, .4f}, {-.2f, .8f, .24f}, {.22f, .7f, .22f}, {0, .62f, .26f}}) {  // place, height, radius
    const bool core = f.y < .65f;
    s.skin(s.light(core       ? 0xffd850
                   : f.x == 0 ? 0xe85410
                              : 0xf08018),
           14, 16, [=](float u, float v) {
             return V3{f.x + .14f * v * std::sin(v * 7 + f.x * 9), core ? -.25f : 0, 1} +
                    onCircle(u * 360, f.z * (1 - v) * (.7f + 1.1f * std::sin(v * kPi)), v * f.y);
           });
  }
}

// ---------------------------------------------------------------- chests and packs

void box(Shop& s, bool open) {
  const int bands = s.grade == 1 ? s.steel : s.precious, body = s.grade == 1 ? s.wood : s.paint;
  const auto arch = [&](int material, float from, float to, float grow) {  // its hinge is the x axis
    std::vector<V2> outline;
    for (int i = 0; i <= 10; ++i)
      outline.push_back({-.62f - std::cos(i * kPi / 10) * (.62f + grow), std::sin(i * kPi / 10) * (.55f + grow)});
    s.solid.use(material).prism(outline, 'x', from, to, .025f);
  };
  s.at({{}, -12}, [&] {
    s.box(body, {-.95f, -.62f, .04f}, {.95f, .62f, .8f});
    for (float z : {0.f, .7f}) s.box(bands, {-1, -.67f, z}, {1, .67f, z + .13f});
    s.at({{0, .62f, .84f}, 0, 0, open ? -70.f : 0}, [&] {
      arch(body, -.95f, .95f, 0);
      for (float x : {-.88f, .88f}) arch(bands, x - .11f, x + .11f, .05f);
      if (s.grade > 1)
        for (float x : {-.36f, .36f}) arch(bands, x - .06f, x + .06f, .04f);
    });
    for (float x : {-.88f, .88f}) {
      s.box(bands, {x - .11f, -.68f, 0}, {x + .11f, .68f, .8f});
      for (float z : {.24f, .56f}) s.ball(bands, {x, -.68f, z}, .06f);
      if (s.grade > 1) s.ball(bands, {x, -.58f, -.04f}, .16f), s.ball(bands, {x, .58f, -.04f}, .16f);
    }
    s.at(front({0, -.73f, open ? .48f : .7f}), [&] {
      if (s.grade > 2) s.wings(bands, {}, .15f, .66f);
      s.medallion(bands, s.paint, s.grade > 1 ? "" : "star", {0, 0, .06f}, .3f);
      if (s.grade > 1) s.brilliant(s.jewel(s.grade > 2 ? kAlloys[0] : kDiamond), {0, 0, .15f}, .22f);
    });
    if (!open) return;
    if (s.glyph != "gem")
      return s.box(s.gold, {-.9f, -.56f, .8f}, {.9f, .56f, .86f}), heap(s, s.gold, kUp * .92f, {.8f, .46f}, 34);
    const int stone = s.jewel(kDiamond);
    for (int i = 0; i < 14; ++i) {
      const float out = std::sqrt(i / 14.f);
      const V3 p = onCircle(i * 137.5f, out);
      s.at({{p.x * .78f, p.y * .45f, 1.45f - .5f * out}, 0, s.rng(-30, 30), 15}, [&] { s.brilliant(stone, {}, .32f); });
    }
  });
}
void chest(Shop& s) { box(s, false); }
void openChest(Shop& s) { box(s, true); }

void gift(Shop& s) {
  s.at({{}, -26}, [&] {
    s.box(s.paint, {-.75f, -.75f, 0}, {.75f, .75f, 1}), s.box(s.paint, {-.83f, -.83f, .95f}, {.83f, .83f, 1.22f});
    s.box(s.gold, {-.16f, -.85f, 0}, {.16f, .85f, 1.24f}), s.box(s.gold, {-.85f, -.16f, 0}, {.85f, .16f, 1.24f});
    s.at(front({0, -.88f, .55f}), [&] { s.star(s.gold, {}, .5f); });
  });
  for (float lean : {22.f, 68.f, 112.f, 158.f})
    s.at({kUp * 1.26f, 9, lean}, [&] {
      s.skin(s.gold, 20, 2, [](float u, float v) {
        return V3{.75f * std::sin(u * kPi), (v - .5f) * .4f, .2f * std::sin(u * 2 * kPi) * std::sin(u * kPi) * 1.3f};
      });
    });
}

void crate(Shop& s, float high, const std::string& emblem) {  // open, 1.8 wide
  for (float z = 0; z < high - .1f; z += .3f) s.box(s.wood, {-.9f, -.55f, z}, {.9f, .55f, z + .28f});
  s.box(s.black, {-.8f, -.46f, 0}, {.8f, .46f, high - .01f}, 0);
  for (float x : {-.84f, .84f})
    for (float y : {-.5f, .5f}) s.box(s.steel, {x - .1f, y - .09f, 0}, {x + .1f, y + .09f, high});
  if (!emblem.empty())
    s.at(front({0, -.6f, high / 2}), [&] { s.medallion(s.silver, s.paint, emblem, {}, high * .45f); });
}

void bottle(Shop& s, Pose pose) {
  s.at(pose, [&] {
    s.skin(s.metal(0xe08420), 24, 30,
           [](float u, float v) { return onCircle(u * 360, mix(.5f, .16f, ramp(.52f, .78f, v)), v * 1.9f); });
    s.rod(s.gold, kUp * 1.72f, kUp * 2.02f, .19f), s.rod(s.black, kUp * .2f, kUp * .92f, .51f);
    for (float z : {.2f, .92f}) s.hoop(s.gold, kUp * z, kUp, .5f, .03f);
    s.at({{.08f, -.52f, .56f}, 9, 0, 90}, [&] { s.star(s.gold, {}, .3f); });
  });
}

void whisky(Shop& s) {
  if (s.grade == 1) return bottle(s, {{}, 0, -16});
  s.at({{}, -10}, [&] {
    crate(s, .6f, "");
    for (int i = -1; i <= 1; ++i) bottle(s, {{i * .55f, -.1f, .42f}, 0, i * -7.f, 0, i ? .6f : .68f});
  });
}

void cogs(Shop& s) {
  if (s.grade > 1) s.at({{}, -10}, [&] { crate(s, .6f, ""); });
  s.at(facing(kUp, 0, 10), [&] {
    s.cog(s.steel, {-.3f, .2f, -.1f}, .76f, 10), s.cog(s.gold, {.55f, -.15f, .15f}, .52f, 8);
  });
}

void outfit(Shop& s) {  // the gear of one set; the grade tells which
  s.solid.add(buildGear(Slot::Armor, s.grade), {{-.42f, .1f, .65f}, 0, 10, 0, .68f});
  s.solid.add(buildGear(Slot::Gun, s.grade), {{.3f, -.05f, .55f}, 0, 18, 0, .68f});
  s.at({{}, -10}, [&] { crate(s, .6f, ""); });
  s.solid.add(buildGear(Slot::Shell, s.grade), {{.5f, -.85f, 0}, 0, 0, 0, .45f});
}

void backpack(Shop& s) {
  const int canvas = s.cloth(0x9a8a50), flap = s.cloth(0x6a6c38);
  s.at({{}, -12}, [&] {
    s.box(canvas, {-.72f, -.4f, 0}, {.72f, .4f, 1.4f}, .24f),
        s.box(flap, {-.76f, -.48f, .75f}, {.76f, .42f, 1.46f}, .18f);
    s.rod(s.cloth(s.colour), {-.95f, 0, 1.68f}, {.95f, 0, 1.68f}, .28f);
    for (float x : {-1.f, 1.f}) {
      s.box(flap, {x * .82f - .18f, -.3f, .1f}, {x * .82f + .18f, .3f, .75f}, .12f);
      s.box(s.leather, {x * .46f - .07f, -.51f, .15f}, {x * .46f + .07f, 0, 1.4f});
      s.hoop(s.leather, {x * .46f, 0, 1.68f}, {1, 0, 0}, .27f, .06f),
          s.hoop(s.gold, {x * .46f, -.53f, .6f}, {0, 1, 0}, .1f, .04f);
    }
    s.at(front({0, -.54f, .95f}), [&] { s.medallion(s.gold, s.paint, "compass", {}, .34f); });
  });
}

// ---------------------------------------------------------------- supplies

void jerrycan(Shop& s, Pose pose) {
  s.at(pose, [&] {
    s.solid.use(s.paint),
        s.solid.prism({{-.66f, 0}, {.66f, 0}, {.66f, 1.3f}, {.36f, 1.6f}, {-.66f, 1.6f}}, 'y', -.28f, .28f, .1f);
    for (float lean : {-1.f, 1.f}) s.rod(s.paint, {lean * .48f, -.26f, .2f}, {lean * -.48f, -.26f, 1.25f}, .06f);
    s.pipe(s.steel, {-.52f, 0, 1.55f}, {-.25f, 0, 2.15f}, {.15f, 0, 1.55f}, .07f);
    s.rod(s.brass, {.42f, 0, 1.4f}, {.66f, 0, 1.7f}, .17f);
    s.at(front({0, -.33f, .72f}), [&] {
      s.relief(s.light(0xe8b020), "bolt", {}, 1.05f), s.rod(s.black, {0, 0, -.05f}, {}, .46f);
    });
  });
}

void fuel(Shop& s) {  // as many cans as the grade says
  for (int i = s.grade - 1; i >= 0; --i)
    jerrycan(s, {{i == 1 ? -.75f : i * .4f, i ? .6f : 0, i ? .12f : 0}, i == 1 ? 20.f : -14.f});
}

void drum(Shop& s) {
  s.rod(s.paint, {}, kUp * 1.7f, .64f), s.rod(s.ivory, kUp * .58f, kUp * 1.12f, .645f);
  for (float z : {.03f, .56f, 1.14f, 1.7f}) s.hoop(s.steel, kUp * z, kUp, .64f, .045f);
  s.rod(s.brass, {.25f, -.15f, 1.7f}, {.25f, -.15f, 1.8f}, .13f);
  s.at({{.1f, -.7f, .86f}, 9, 0, 90}, [&] { s.medallion(s.gold, s.black, "flame", {}, .36f); });
}

void grain(Shop& s) {
  sack(s, s.cloth(0xd0b884), "wheat");
  const int straw = s.enamel(0xf0bc48);
  s.ball(straw, kUp * 1.2f, .48f);
  for (int ear = -2; ear <= 2; ++ear)
    s.at({kUp * 1.2f, 9, ear * 21.f}, [&] {
      s.rod(straw, {}, kUp * 1.25f, .025f);
      for (int i = 0; i < 9; ++i) s.ball(straw, {i % 2 ? .06f : -.06f, 0, .62f + i * .07f}, .085f - i * .003f);
    });
}

void medkit(Shop& s) {
  s.at({{}, -14}, [&] {
    s.box(s.ivory, {-.95f, -.35f, 0}, {.95f, .35f, 1.35f}, .14f),
        s.box(s.steel, {-.97f, -.06f, -.02f}, {.97f, .06f, 1.37f}, .1f);
    s.pipe(s.leather, {-.42f, 0, 1.3f}, {0, 0, 2.1f}, {.42f, 0, 1.3f}, .08f);
    s.box(s.paint, {-.46f, -.4f, .52f}, {.46f, 0, .84f}), s.box(s.paint, {-.16f, -.401f, .22f}, {.16f, 0, 1.14f});
    for (float x : {-.68f, .68f}) s.box(s.brass, {x - .09f, -.38f, 1.05f}, {x + .09f, .1f, 1.39f});
  });
}

void ammunition(Shop& s) {  // a belt hangs out of its box
  s.at({{}, -14}, [&] {
    s.box(s.olive, {-.9f, -.4f, 0}, {.9f, .4f, .9f}, .06f), s.box(s.steel, {-.94f, -.44f, .8f}, {.94f, .44f, .92f});
    s.at(front({-.3f, -.41f, .42f}), [&] { s.star(s.gold, {}, .34f); });
    for (int i = 0; i < 8; ++i)
      s.at(i < 5 ? Pose{{-.68f + i * .31f, 0, .7f + .12f * std::sin(i * .8f)}}
                 : Pose{{.2f, -.6f, (7 - i) * .3f + .1f}, 0, -82},
           [&] {
             s.lathe(s.gold, {}, kUp, {{0, 0}, {0, .14f}, {.62f, .14f}, {.72f, .1f}}, 14);
             s.lathe(s.copper, {}, kUp, {{.72f, .1f}, {.9f, .08f}, {1.08f, 0}}, 14),
                 s.rod(s.black, kUp * .3f, kUp * .42f, .155f);
           });
  });
}

void parachute(Shop& s) {
  const int silk[] = {s.cloth(0xf4ecd8), s.cloth(s.colour)};
  s.at({{}, 0, -10}, [&] {
    for (int gore = 0; gore < 12; ++gore) {
      s.skin(silk[gore % 2], 4, 10, [=](float u, float v) {
        const float puff = std::sin(u * kPi), rise = v * kPi / 2;
        return onCircle((gore + u) * 30, (1.15f + .07f * puff) * std::cos(rise),
                        1.75f + .8f * std::sin(rise) + .1f * puff * (1 - v));
      });
      if (gore % 2) s.rod(silk[0], onCircle(gore * 30.f, 1.14f, 1.75f), kUp * .5f, .014f);
    }
    s.at({{}, -16, 0, 0, .55f}, [&] { crate(s, .9f, "star"), s.box(s.wood, {-.92f, -.58f, .88f}, {.92f, .58f, 1}); });
  });
}

void stores(Shop& s) {  // what a convoy has unloaded
  s.at({{-1.25f, .5f, 0}}, [&] { drum(s); });
  s.at({{.35f, .4f, 0}, -12}, [&] { crate(s, 1.2f, "star"), heap(s, s.silver, kUp * 1.22f, {.7f, .38f}, 26); });
  s.at({{1.35f, -.6f, 0}, 0, 0, 0, .62f}, [&] { ammunition(s); });
  s.at({{-.75f, -.7f, 0}, 0, 0, 0, .6f}, [&] { medkit(s); });
  stack(s, s.silver, {.25f, -.9f, 0}, 4, .24f);
}

// ---------------------------------------------------------------- the order shown when the player gains a level

void promotion(Shop& s) {
  s.at(facing(kUp), [&] {
    const int silk = s.enamel(kCrimson);
    for (float side : {-1.f, 1.f}) {
      s.at({{side * .25f, -.6f, -.7f}, side * 20}, [&] {
        for (float half : {-1.f, 1.f}) {
          s.slab(silk, {{0, 0}, {half * .3f, 0}, {half * .3f, -1.45f}, {0, -1.2f}}, 0, .04f, 0);
          s.rod(s.gold, {half * .3f, 0, .04f}, {half * .3f, -1.45f, .04f}, .03f);
          s.rod(s.gold, {0, -1.2f, .04f}, {half * .3f, -1.45f, .04f}, .03f);
        }
      });
    }
    s.star(s.silver, {0, 0, -.62f}, 1.62f, 24, .78f);
    s.wings(s.gold, {0, .45f, -.28f}, .72f, 1.5f, 8);
    s.rod(s.black, {0, 0, -.2f}, {0, 0, -.05f}, 1.2f), s.hoop(s.gold, {0, 0, -.05f}, kUp, 1.2f, .04f);
    s.laurel(s.gold, {0, 0, .04f}, 1.04f, 10);
    s.rod(s.solid.addPaint([](V3 p, V3, float) {  // enamel over engraved rays
      const V3 d = p - kUp;
      const float ray = .9f + .1f * std::sin(std::atan2(d.z, d.x) * 36);
      return Finish{.colour = mix(rgb(0xb82018), rgb(0x400608), ramp(0, 1, length(d))) * ray * .55f, .gloss = 0};
    }),
          {}, {0, 0, .08f}, .84f);
    s.hoop(s.gold, {0, 0, .1f}, kUp, .85f, .055f);
    for (int i = 0; i < 48; ++i) s.ball(s.gold, onCircle(i * 7.5f, .765f, .08f), .018f);
    s.star(s.gold, {0, 1.3f, .2f}, .46f);
    for (float side : {-1.f, 1.f}) s.star(s.gold, {side * .56f, 1.14f, .15f}, .25f);
    s.medallion(s.gold, s.black, "", {0, -1.08f, .16f}, .19f), s.brilliant(s.jewel(kAlloys[0]), {0, -1.08f, .2f}, .14f);
  });
}
}  // namespace

Solid buildTreasure(const Treasure& treasure) {
  static const std::map<std::string, void (*)(Shop&)> models = {
      {"coins", coins},         {"bullion", bullion},     {"girders", girders},    {"moneybag", moneybag},
      {"diamonds", diamonds},   {"alloy", alloy},         {"casket", casket},      {"token", token},
      {"order", order},         {"medal", medal},         {"cards", cards},        {"torch", torch},
      {"tickets", tickets},     {"manual", manual},       {"dogtag", dogtag},      {"brokentag", brokenTag},
      {"chest", chest},         {"openchest", openChest}, {"gift", gift},          {"whisky", whisky},
      {"cogs", cogs},           {"outfit", outfit},       {"backpack", backpack},  {"fuel", fuel},
      {"drum", drum},           {"grain", grain},         {"medkit", medkit},      {"ammunition", ammunition},
      {"parachute", parachute}, {"stores", stores},       {"promotion", promotion}};
  const auto model = models.find(treasure.model);
  if (model == models.end()) throw std::runtime_error("no treasure is called " + treasure.model);
  Shop shop(treasure);
  model->second(shop);
  return std::move(shop.solid);
}
