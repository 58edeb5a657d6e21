// A printed map, the table on which it lies at a briefing, and the fog that hides what lies ahead on a map.
#include <memory>

#include "Family.h"
#include "drawing/Brush.h"
#include "drawing/Develop.h"
#include "drawing/Paints.h"
#include "drawing/Words.h"
#include "machines/Tank.h"
#include "things/Things.h"

namespace {
// kRoad colours every fourth house; the road surface has a colour of its own in terrainMap.
constexpr uint32_t kInk = 0x4a3a2a, kRoad = 0xa8482c, kWater = 0x6c98a8;

// The land that the map shows. Distances are pixels.
struct Terrain {
  // Each kind of noise adds its own number to the seed, so that woods and rivers don't follow the
  // hills.
  uint32_t seed;
  float height(V2 p) const { return cloud({p.x * .0042f, p.y * .0042f, 0}, seed, 6); }
  float wood(V2 p) const { return cloud({p.x * .009f, p.y * .009f, 3}, seed + 1, 4); }
  // Rivers run where the value is 0. The noise is turned, as it shows straight lines along its axes.
  float river(V2 p) const {
    // A turn by about 37 degrees; as .8 * .8 + .6 * .6 is 1, it doesn't stretch the noise.
    const float turned = .8f * p.x + .6f * p.y, beside = .8f * p.y - .6f * p.x;
    return cloud({turned * .0027f, beside * .0027f, 7}, seed + 2, 3) - .5f;
  }
};

Rgb landAt(const Terrain& land, V2 p) {
  // Slopes are measured over 2 pixels, so steep is halved into height per pixel; its lower limit
  // keeps level ground from causing a division by 0 below.
  const float z = land.height(p), right = land.height({p.x + 2, p.y}) - z, down = land.height({p.x, p.y + 2}) - z,
              steep = std::max(1e-4f, std::hypot(right, down) / 2);
  Rgb c = mix(mix(rgb(0xc2c896), rgb(0xe6d8ac), ramp(.36f, .52f, z)), rgb(0xc8a070), ramp(.52f, .74f, z));
  // Ground that falls toward the lower right lies in shade: a sum of -.03 gives .5 from the first
  // factor and 1.135 from the second, which returns some light, so .57 in all. Level ground gets
  // .98.
  c = c * clamp01(1 + 16 * (right + down) - .02f) * (1 + .5f * clamp01(-9 * (right + down)));
  const float grain = noise({p.x * .33f, p.y * .33f, 0}, land.seed + 4);
  c = mix(c, rgb(0x7c9468) * (.8f + .35f * grain), .62f * ramp(.555f, .575f, land.wood(p)) * ramp(.7f, .62f, z));
  // Dividing by steep turns the height left to the nearest contour into pixels, so contours are
  // equally wide on gentle and steep slopes. At a z of .51, lines is 17.34, which is .01 of height
  // from contour 17; with a steep of .005 that is 2 pixels, too far off to be inked.
  const float step = 1 / 34.f, lines = z / step, away = std::fabs(lines - std::round(lines)) * step / steep;
  const bool bold = int(std::round(lines)) % 4 == 0;
  c = mix(c, rgb(0x94643c), (bold ? .62f : .34f) * ramp(bold ? 1.5f : 1.1f, .3f, away));
  const float stream = land.river(p), turnX = land.river({p.x + 2, p.y}) - stream,
              turnY = land.river({p.x, p.y + 2}) - stream;
  // Again a value divided by its slope, here giving the distance in pixels from the river's
  // middle. The dark bank goes on first and the water then covers its inner part.
  const float bank = std::fabs(stream) / std::max(1e-5f, std::hypot(turnX, turnY) / 2);
  c = mix(c, rgb(0x3c6478), ramp(4.6f, 3.6f, bank));
  return mix(c, rgb(kWater), ramp(3.4f, 2.4f, bank));
}

std::vector<V2> findTowns(const Terrain& land, int w, int h, Rng& rng) {  // low and dry
  std::vector<V2> towns;
  // Stops at 22 towns or after 900 tries, so a small or wet map gets fewer, perhaps none.
  for (int i = 0; i < 900 && towns.size() < 22; ++i) {
    const V2 p{rng(20, w - 20.f), rng(20, h - 20.f)};
    const auto isClose = [&](V2 town) { return length(p - town) <= 130; };
    if (land.height(p) < .56f && std::fabs(land.river(p)) > .02f && std::ranges::none_of(towns, isClose))
      towns.push_back(p);
  }
  return towns;
}

// A road joins two towns, unless a third one is nearer to both.
void traceRoads(cairo_t* c, const std::vector<V2>& towns, uint32_t seed) {
  for (size_t i = 0; i < towns.size(); ++i)
    for (size_t j = 0; j < i; ++j) {
      const V2 a = towns[i], b = towns[j], way = b - a, side{-way.y, way.x};
      // Neither end rules out its own road: its distance to the other end equals the road's length
      // and so isn't smaller.
      const auto isBetween = [&](V2 town) { return std::max(length(a - town), length(town - b)) < length(way); };
      if (std::ranges::any_of(towns, isBetween)) continue;
      cairo_move_to(c, a.x, a.y);
      for (int step = 1; step <= 24; ++step) {
        // t * (1 - t) is 0 at both ends, so the road meets its towns; with a turn of .5 it strays
        // by an eighth of its length at the middle.
        const float t = step / 24.f, turn = noise({t * 3, float(i), float(j)}, seed + 8) - .5f,
                    bend = turn * .5f * t * (1 - t) * 2;
        cairo_line_to(c, a.x + way.x * t + side.x * bend, a.y + way.y * t + side.y * bend);
      }
    }
}

void drawHouses(cairo_t* c, V2 town, Rng& rng) {
  for (int i = 0; i < 16; ++i) {
    const float turn = rng(0, 2 * kPi), far = rng(0, 15);
    cairo_save(c);
    cairo_translate(c, town.x + std::cos(turn) * far, town.y + std::sin(turn) * far * .8f);
    cairo_rotate(c, rng(-.3f, .3f));
    cairo_rectangle(c, -rng(1.5f, 3.5f), -rng(1.5f, 3), rng(3, 7), rng(3, 5));
    fill(c, i % 4 ? kInk : kRoad);
    cairo_restore(c);
  }
}

void drawGrid(cairo_t* c, int w, int h) {
  constexpr int kCell = 128;
  for (int x = 64; x < w; x += kCell) cairo_move_to(c, x + .5, 0), cairo_line_to(c, x + .5, h);
  for (int y = 40; y < h; y += kCell) cairo_move_to(c, 0, y + .5), cairo_line_to(c, w, y + .5);
  stroke(c, 1, 0x24404c, .34);
  // Columns count up from 40 and rows count down from 71: the line at x 192 is 41, the one at y
  // 168 is 70.
  for (int x = 64; x < w; x += kCell) label(c, std::to_string(40 + x / kCell), x + 4.f, 15, 12, 0x24404c, 0, false);
  for (int y = 40; y < h; y += kCell) label(c, std::to_string(71 - y / kCell), 4, y - 4.f, 12, 0x24404c, 0, false);
}

// Old paper: stains, and folds that catch the light on one side.
void age(Canvas& c, uint32_t seed) {
  const float fold = c.w() / 4.f, across = c.h() / 2.f;
  const auto crease = [](float at, float every) {
    // The signed distance to the nearest fold. With folds 320 apart, x 317 lies 3 before one and
    // is lightened by .033, while x 323 lies 3 after it and is darkened by .047.
    const float off = at - every * std::round(at / every);
    return std::fabs(off) < 9 ? (off < 0 ? .05f : -.07f) * (1 - std::fabs(off) / 9) : 0;
  };
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float old = cloud({x * .006f, y * .006f, 9}, seed + 5, 4);
    const float light = 1 + crease(float(x), fold) + crease(float(y), across) - .22f * ramp(.52f, .75f, old);
    p.r *= light, p.g *= light * .99f, p.b *= light * .95f;
  });
  c.grain(.02f, seed);
}

Canvas terrainMap(int w, int h, uint32_t seed) {  // hills, woods, rivers, roads and towns on folded paper
  const Terrain land{seed};
  Canvas c(w, h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) { p = Canvas::Px::of(landAt(land, {float(x), float(y)}), 1); });
  Rng rng(seed);
  const std::vector<V2> towns = findTowns(land, w, h, rng);
  cairo_set_line_join(c, CAIRO_LINE_JOIN_ROUND);
  // The bends come from the seed and not from rng, so both tracings agree. All the ink goes down
  // before the paler surface, which keeps crossings open and leaves .9 pixel of outline on each
  // side.
  traceRoads(c, towns, seed), stroke(c, 4.4, kInk, .8);
  traceRoads(c, towns, seed), stroke(c, 2.6, 0xe8c890);
  for (V2 town : towns) drawHouses(c, town, rng);
  drawGrid(c, w, h), age(c, seed);
  return c;
}

// ---- The briefing's table. The map on it is 15 wide, where a book or a can is about 2 across.

Paint planks(uint32_t seed) {
  return [=](V3 p, V3, float) {
    const float plank = std::floor(p.y / 1.7f), joint = std::fabs(p.y / 1.7f - std::round(p.y / 1.7f)) * 1.7f;
    // Adding plank * 7 shifts the noise, so the grain breaks off at each joint; it is stretched 14
    // times longer along the plank than across it.
    const float grain = cloud({p.x * .5f + plank * 7, p.y * 7, 0}, seed, 4);
    const Rgb wood = rgb(0x6a4628) * ((.45f + .9f * grain) * ramp(.008f, .03f, joint));
    return Finish{.colour = wood, .gloss = .12f, .rough = .05f};
  };
}

void layMap(Solid& table, uint32_t seed) {
  constexpr float kWide = 15, kHigh = 8.4f;
  constexpr int kPixels = 1280, kLines = int(kPixels * kHigh / kWide);
  std::vector<Rgb> printed;
  // Relies on eachPixel going row by row from the left, since the paint below looks colours up by
  // y * kPixels + x.
  terrainMap(kPixels, kLines, seed).eachPixel([&](int, int, Canvas::Px& p) { printed.push_back(p.light()); });
  // The pixels are shared, so that copies of the paint don't each carry some 900,000 colours.
  table.use([printed = std::make_shared<std::vector<Rgb>>(std::move(printed))](V3 p, V3, float) {
    const int x = std::clamp(int((p.x / kWide + .5f) * kPixels), 0, kPixels - 1),
              y = std::clamp(int((.5f - p.y / kHigh) * kLines), 0, kLines - 1);
    return Finish{.colour = (*printed)[size_t(y * kPixels + x)], .gloss = .05f, .rough = .03f};
  });
  table.box({-kWide / 2, -kHigh / 2, 0}, {kWide / 2, kHigh / 2, .03f}, 0);
}

// Small tanks mark where an army stands. They are cast in tin and painted in its colour.
void placeArmy(Solid& table, V2 at, float yaw, uint32_t colour, int tanks, uint32_t seed, Rng& rng) {
  for (int i = 0; i < tanks; ++i) {
    TankDesign design = someTank(TankKind(i % 3), 2, seed + uint32_t(i));
    design.fine = false;
    Solid tank = buildTank(design).solid;
    for (Paint& p : tank.paints) p = plain(colour, .35f);
    const V3 beside = around(radians(yaw), fromMiddle(i, tanks) * .95f);
    // The .03 is the top of the map's box from layMap, on which the tanks stand; change both
    // together.
    table.add(tank, {V3{at.x, at.y, .03f} + V3{-beside.y, beside.x, 0} + V3{rng(-.2f, .2f), 0, 0}, yaw, 0, 0, .17f});
  }
}

Canvas briefingTable(const Recipe& r) {
  const uint32_t seed = r.seed();
  Solid s;
  s.use(planks(seed)).quad({-30, -12, 0}, {30, -12, 0}, {30, 26, 0}, {-30, 26, 0});
  layMap(s, seed);
  Rng rng(seed);
  placeArmy(s, {-4.4f, -.9f}, 8, 0x5a7034, 3, seed, rng), placeArmy(s, {-1.9f, 2.3f}, -24, 0x5a7034, 2, seed, rng);
  placeArmy(s, {3.9f, .4f}, 184, 0x8c3428, 3, seed, rng), placeArmy(s, {1.9f, -2.7f}, 150, 0x8c3428, 2, seed, rng);
  const auto put = [&](const char* thing, int quality, V3 at, float yaw, float size) {
    s.add(buildThing(thing, quality, seed), {at, yaw, 0, 0, size});
  };
  put("book", 2, {-8.7f, -1.9f, 0}, 18, 1.1f), put("plans", 3, {8.6f, 2.6f, 0}, -28, 1.3f);
  put("can", 1, {-8.6f, 3.6f, 0}, 0, .7f), put("letter", 1, {8.3f, -1.4f, 0}, -14, .8f);
  put("medal", 4, {-7.9f, .9f, 0}, 30, .6f), put("shell", 3, {9.4f, .6f, 0}, 0, .6f);
  put("bullion", 4, {6.6f, 4.9f, 0}, 14, .7f);

  DrawOptions o;
  o.samples = 2, o.exposure = .46f, o.shadowMap = 1000;
  o.sky = {.26f, .3f, .36f}, o.key = {3, 2.4f, 1.55f}, o.keyFrom = {-.45f, .3f, .85f};
  Canvas c(draw(s, Camera::lens({0, -9.5f, 11}, {0, .2f, 0}, r.h * 1.18f, {r.w * .5f, r.h * .5f}), r.w, r.h, o));
  setGlow(c, {r.w * .46f, r.h * .4f}, r.w * .62, {{0, 0x140c04, 0}, {.45, 0x140c04, .12}, {1, 0x0c0804, .86}});
  cairo_paint(c);
  c.grain(.02f, seed);
  return c;
}

// The fog thickens from a ragged left edge. The screen stretches its middle third, so it billows more tightly there.
Canvas fog(const Recipe& r) {
  const uint32_t seed = r.seed();
  const float third = r.w / 3.f, stretch = r.number("stretch", 1);
  Canvas c(r.w, r.h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    // Only the middle third is stretched. At a width of 900 and a stretch of 2, x 300 stays 300,
    // 600 becomes 900 and 900 becomes 1200, so the billows there regain their usual width once the
    // screen has widened them.
    const float shown = x + (stretch - 1) * std::clamp(x - third, 0.f, third);
    const float billows = cloud({shown / 210, y / 130.f, .5f}, seed, 5);
    // Billows between 0 and 1 move the edge by up to 165 pixels either way, while the first ramp
    // keeps the leftmost column clear whatever they do.
    const float thickness = ramp(0, 40, float(x)) * ramp(-30, 230, x + 330 * (billows - .5f));
    const float light = .42f + .5f * billows;
    p = {light * .94f, light * .97f, light, thickness * (.68f + .3f * billows)};
  });
  return c;
}

// As the land is measured in pixels, a larger picture shows more of it at the same scale, not the
// same land enlarged.
Canvas terrain(const Recipe& r) {
  Canvas c = terrainMap(r.w, r.h, r.seed());
  setColour(c, 0x101416, r.number("shade")), cairo_paint(c);  // for screens that lay panels over it
  darkenCorners(c, .45f);
  return c;
}
}  // namespace

FamilyGroup mapFamilies() { return {{"terrain", terrain}, {"briefing", briefingTable}, {"fog", fog}}; }
