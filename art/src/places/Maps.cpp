/*
 * Paints a map pixel by pixel from noise, then builds a lit scene in which that map lies on a
 * table. `landAt` turns the height, wood and river noise at one point into a colour. `terrainMap`
 * fills a canvas with these colours and draws roads, towns, grid and worn paper over them, in that
 * order. `briefingTable` keeps a finished map's pixels and looks them up in a paint for a thin
 * box, with tanks and other things set about it.
 */
#include "places/Maps.h"

#include <memory>

#include "drawing/Brush.h"
#include "drawing/Paints.h"
#include "drawing/Words.h"
#include "machines/Tank.h"
#include "places/Places.h"
#include "things/Things.h"

namespace {
constexpr uint32_t kInk = 0x4a3a2a, kRoad = 0xa8482c, kWater = 0x6c98a8;

// The land that the map shows. Distances are pixels.
struct Terrain {
  // The layers add different numbers to this seed (0 to 2 here, 4, 5 and 8 further down), so that
  // woods, rivers and stains do not follow the hills.
  uint32_t seed;
  float height(V2 p) const { return cloud({p.x * .0042f, p.y * .0042f, 0}, seed, 6); }
  float wood(V2 p) const { return cloud({p.x * .009f, p.y * .009f, 3}, seed + 1, 4); }
  // Rivers run where the value is 0. The noise is turned, as it shows straight lines along its axes.
  float river(V2 p) const {
    // As .8² + .6² is 1, this turns the point without stretching it, and rivers keep their scale.
    const float turned = .8f * p.x + .6f * p.y, beside = .8f * p.y - .6f * p.x;
    return cloud({turned * .0027f, beside * .0027f, 7}, seed + 2, 3) - .5f;
  }
};

Rgb landAt(const Terrain& land, V2 p) {
  // Both differences span 2 pixels, so half their length is the slope per pixel. The lower bound
  // keeps the division by `steep` finite on level ground.
  const float z = land.height(p), right = land.height({p.x + 2, p.y}) - z, down = land.height({p.x, p.y + 2}) - z,
              steep = std::max(1e-4f, std::hypot(right, down) / 2);
  Rgb c = mix(mix(rgb(0xc2c896), rgb(0xe6d8ac), ramp(.36f, .52f, z)), rgb(0xc8a070), ramp(.52f, .74f, z));
  // Light comes from the upper left: land that rises to the right and downwards faces it. A sum of
  // .02 gives 1.30 times the colour, one of -.02 gives .66 * 1.09, about .72.
  c = c * clamp01(1 + 16 * (right + down) - .02f) * (1 + .5f * clamp01(-9 * (right + down)));
  const float grain = noise({p.x * .33f, p.y * .33f, 0}, land.seed + 4);
  c = mix(c, rgb(0x7c9468) * (.80f + .35f * grain), .62f * ramp(.555f, .575f, land.wood(p)) * ramp(.70f, .62f, z));
  // Dividing the height left to the nearest contour by the slope gives pixels, so lines are
  // equally thick on steep and gentle land. At z = .48, `lines` is 16.32 and the nearest contour
  // is 16, a bold one. With a slope of .004 it lies .32 / 34 / .004, about 2.4 pixels away, too
  // far to be inked.
  const float step = 1 / 34.f, lines = z / step, away = std::fabs(lines - std::round(lines)) * step / steep;
  const bool bold = int(std::round(lines)) % 4 == 0;
  c = mix(c, rgb(0x94643c), (bold ? .62f : .34f) * ramp(bold ? 1.5f : 1.1f, .3f, away));
  const float stream = land.river(p), turnX = land.river({p.x + 2, p.y}) - stream,
              turnY = land.river({p.x, p.y + 2}) - stream;
  // The same trick gives the distance to the river's middle in pixels, so its width hardly depends
  // on the noise.
  const float bank = std::fabs(stream) / std::max(1e-5f, std::hypot(turnX, turnY) / 2);
  // The dark bank goes on first and wider; the water then covers all but a thin rim of it.
  c = mix(c, rgb(0x3c6478), ramp(4.6f, 3.6f, bank));
  return mix(c, rgb(kWater), ramp(3.4f, 2.4f, bank));
}
}  // namespace

Canvas terrainMap(int w, int h, uint32_t seed) {
  const Terrain land{seed};
  Canvas c(w, h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const Rgb k = landAt(land, {float(x), float(y)});
    p = {toScreen(clamp01(k.x)), toScreen(clamp01(k.y)), toScreen(clamp01(k.z)), 1};
  });
  auto distance = [](V2 a, V2 b) { return std::hypot(a.x - b.x, a.y - b.y); };
  // Towns stand low and dry. A road joins two of them, unless a third one is nearer to both.
  Rng r(seed);
  std::vector<V2> towns;
  // The limit on tries ends the search when there is no room for 22 towns 130 pixels apart, as on
  // a small map.
  for (int i = 0; i < 900 && towns.size() < 22; ++i) {
    const V2 p{r(20, w - 20.f), r(20, h - 20.f)};
    bool free = land.height(p) < .56f && std::fabs(land.river(p)) > .02f;
    for (V2 q : towns) free = free && distance(p, q) > 130;
    if (free) towns.push_back(p);
  }
  // Only lays the path. A stroke uses the path up, so this runs once for each of the two strokes.
  // The bends come from noise and not from `r`, so both runs give the same curves.
  auto roads = [&] {
    for (size_t i = 0; i < towns.size(); ++i)
      for (size_t k = 0; k < i; ++k) {
        const V2 a = towns[i], b = towns[k], way = b - a, side{-way.y, way.x};
        // The comparison is strict, so the road's own two towns, at distance 0 and the full
        // distance, never rule it out.
        auto isBetween = [&](V2 q) { return std::max(distance(a, q), distance(q, b)) < distance(a, b); };
        if (std::any_of(towns.begin(), towns.end(), isBetween)) continue;
        cairo_move_to(c, a.x, a.y);
        for (int s = 1; s <= 24; ++s) {
          // t * (1 - t) is 0 at both ends, so that the road meets its towns. Halfway, a noise of 1
          // moves it aside by .5 * .5 * .25 * 2 = .125 of its length.
          const float t = s / 24.f, bend = (noise({t * 3, float(i), float(k)}, seed + 8) - .5f) * .5f * t * (1 - t) * 2;
          cairo_line_to(c, a.x + way.x * t + side.x * bend, a.y + way.y * t + side.y * bend);
        }
      }
  };
  cairo_set_line_join(c, CAIRO_LINE_JOIN_ROUND);
  // The wide dark stroke must come before the narrow light one, which leaves an edge of (4.4 -
  // 2.6) / 2 = .9 pixels on both sides. As all roads are in one path, no edge cuts through a
  // crossing.
  roads(), setColour(c, kInk, .8), cairo_set_line_width(c, 4.4), cairo_stroke(c);
  roads(), setColour(c, 0xe8c890), cairo_set_line_width(c, 2.6), cairo_stroke(c);
  for (V2 t : towns)
    for (int i = 0; i < 16; ++i) {
      const float a = r(0, 2 * kPi), far = r(0, 15);
      cairo_save(c);
      cairo_translate(c, t.x + std::cos(a) * far, t.y + std::sin(a) * far * .8f), cairo_rotate(c, r(-.3f, .3f));
      cairo_rectangle(c, -r(1.5f, 3.5f), -r(1.5f, 3), r(3, 7), r(3, 5));
      setColour(c, i % 4 ? kInk : kRoad), cairo_fill(c);
      cairo_restore(c);
    }
  // Half a pixel puts the line on the middle of a pixel column, where a width of 1 stays sharp.
  for (int x = 64; x < w; x += 128) cairo_move_to(c, x + .5, 0), cairo_line_to(c, x + .5, h);
  for (int y = 40; y < h; y += 128) cairo_move_to(c, 0, y + .5), cairo_line_to(c, w, y + .5);
  setColour(c, 0x24404c, .34), cairo_set_line_width(c, 1), cairo_stroke(c);
  for (int x = 64; x < w; x += 128) label(c, std::to_string(40 + x / 128), x + 4.f, 15, 12, 0x24404c, 0, false);
  // Numbers fall down the page: y = 40 gives 71 and y = 168 gives 70.
  for (int y = 40; y < h; y += 128) label(c, std::to_string(71 - y / 128), 4, y - 4.f, 12, 0x24404c, 0, false);
  // Old paper: stains, and folds that catch the light on one side.
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float old = cloud({x * .006f, y * .006f, 9}, seed + 5, 4), fold = w / 4.f, across = h / 2.f;
    auto crease = [](float at, float every) {
      // `d` is the signed distance to the nearest fold, which is light before it and dark behind.
      // With folds 320 apart, x = 317 gives .05 * (1 - 3 / 9), about .033.
      const float d = at - every * std::round(at / every);
      return std::fabs(d) < 9 ? (d < 0 ? .05f : -.07f) * (1 - std::fabs(d) / 9) : 0;
    };
    const float k = 1 + crease(float(x), fold) + crease(float(y), across) - .22f * ramp(.52f, .75f, old);
    p.r *= k, p.g *= k * .99f, p.b *= k * .95f;
  });
  c.grain(.02f, seed);
  return c;
}

Canvas briefingTable(int w, int h, uint32_t seed) {
  constexpr float wide = 15, high = 8.4f;  // the map's size, where a book or a can is about 2 across
  // The paint holds its own share of the pixels, as it outlives the loop that fills them.
  auto printed = std::make_shared<std::vector<Rgb>>();
  const int pixels = 1280, lines = int(pixels * high / wide);
  // Pixels are added in the order of the visit, and the paint below reads them at y * pixels + x,
  // so the visit has to go row by row from the top.
  terrainMap(pixels, lines, seed).eachPixel([&](int, int, Canvas::Px& p) {
    printed->push_back({toLinear(p.r), toLinear(p.g), toLinear(p.b)});
  });
  Solid s;
  s.use(s.addPaint([=](V3 p, V3, float) {
    // Planks are 1.7 wide. `joint` is the distance to the nearest gap, and `plank` shifts the
    // grain so that it does not run on from one plank to the next.
    const float plank = std::floor(p.y / 1.7f), joint = std::fabs(p.y / 1.7f - std::round(p.y / 1.7f)) * 1.7f;
    const float grain = cloud({p.x * .5f + plank * 7, p.y * 7, 0}, seed, 4);
    return Finish{rgb(0x6a4628) * ((.45f + .9f * grain) * ramp(.008f, .03f, joint)), .12f, 0, 0, .05f};
  }));
  s.quad({-30, -12, 0}, {30, -12, 0}, {30, 26, 0}, {-30, 26, 0});
  s.use(s.addPaint([=](V3 p, V3, float) {
    // The map is centred on the origin. Its right edge, x = 7.5, would give column 1280, hence the
    // clamp. y is turned over, as rows count downwards.
    const int x = std::clamp(int((p.x / wide + .5f) * pixels), 0, pixels - 1),
              y = std::clamp(int((.5f - p.y / high) * lines), 0, lines - 1);
    return Finish{(*printed)[size_t(y * pixels + x)], .05f, 0, 0, .03f};
  }));
  s.box({-wide / 2, -high / 2, 0}, {wide / 2, high / 2, .03f}, 0);

  Rng r(seed);
  auto column = [&](V3 at, float yaw, uint32_t colour, int tanks) {  // small tanks mark where the armies stand
    for (int i = 0; i < tanks; ++i) {
      TankDesign d = someTank(TankKind(i % 3), 2, seed + uint32_t(i));
      d.fine = false;
      Solid tank = buildTank(d).solid;
      for (Paint& p : tank.paints) p = plain(colour, .35f);  // cast in tin, painted in their army's colour
      // The tanks stand side by side, across the direction of `yaw` and centred on `at`: three of
      // them at -.95, 0 and .95.
      const float a = yaw * kPi / 180, beside = (i - (tanks - 1) * .5f) * .95f;
      s.add(tank, {at + V3{-std::sin(a) * beside, std::cos(a) * beside, 0} + V3{r(-.2f, .2f), 0, 0}, yaw, 0, 0, .17f});
    }
  };
  column({-4.4f, -.9f, .03f}, 8, 0x5a7034, 3), column({-1.9f, 2.3f, .03f}, -24, 0x5a7034, 2);
  column({3.9f, .4f, .03f}, 184, 0x8c3428, 3), column({1.9f, -2.7f, .03f}, 150, 0x8c3428, 2);
  auto put = [&](const char* thing, int quality, V3 at, float yaw, float size) {
    s.add(buildThing(thing, quality, seed), {at, yaw, 0, 0, size});
  };
  put("book", 2, {-8.7f, -1.9f, 0}, 18, 1.1f), put("plans", 3, {8.6f, 2.6f, 0}, -28, 1.3f);
  put("can", 1, {-8.6f, 3.6f, 0}, 0, .7f), put("letter", 1, {8.3f, -1.4f, 0}, -14, .8f);
  put("medal", 4, {-7.9f, .9f, 0}, 30, .6f), put("shell", 3, {9.4f, .6f, 0}, 0, .6f);
  put("bullion", 4, {6.6f, 4.9f, 0}, 14, .7f);

  DrawOptions o;
  o.samples = 2, o.exposure = .46f, o.shadowMap = 1000;
  o.sky = {.26f, .30f, .36f}, o.key = {3.0f, 2.4f, 1.55f}, o.keyFrom = {-.45f, .30f, .85f};
  // The zoom follows the height and the centre follows both sizes, so a larger picture shows the
  // same view.
  Canvas c(draw(s, Camera::lens({0, -9.5f, 11}, {0, .2f, 0}, h * 1.18f, {w * .5f, h * .5f}), w, h, o));
  setGlow(c, {w * .46f, h * .40f}, w * .62, {{0, 0x140c04, 0}, {.45, 0x140c04, .12}, {1, 0x0c0804, .86}});
  cairo_paint(c);
  c.grain(.02f, seed);
  return c;
}
