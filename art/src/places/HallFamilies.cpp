// Where tanks are shown, designed, built and supplied. Panels cover the middle of these pictures, so what tells the
// place stands at the sides.
#include <memory>

#include "Family.h"
#include "drawing/Brush.h"
#include "drawing/Develop.h"
#include "drawing/Paints.h"
#include "machines/Tank.h"
#include "places/Hangar.h"
#include "places/Scenery.h"
#include "things/Gear.h"
#include "things/Things.h"
#include "things/Treasures.h"

namespace {
Paint shining(uint32_t colour, float glow) {
  return [=](V3, V3, float) { return Finish{.colour = rgb(colour), .gloss = .3f, .glow = glow}; };
}

// The paint of a floor, with dust and oil on it.
Paint floorOf(uint32_t colour, float joints, float oily, uint32_t seed) {
  return [=](V3 p, V3, float) {
    const float worn = cloud(p * .5f, seed, 5), oil = oily * ramp(.58f, .72f, cloud(p * .35f, seed + 2, 4));
    // Dark lines where two boards or slabs meet, 2% of a slab wide: 8 centimetres when joints is
    // 4. Adding 90 keeps the first operand of fmod above nought, as its sign would otherwise flip
    // the pattern left of the middle.
    const float joint = std::fabs(std::fmod(p.x + 90, joints) - joints / 2) / joints;
    const Rgb tone = rgb(colour) * (.5f + .8f * worn) * (1 - .6f * oil) * (joint > .49f ? .5f : 1);
    return Finish{.colour = tone, .gloss = .3f + .3f * oil, .rough = .03f};
  };
}

// A floor between three walls. The eye looks in where the fourth would stand.
struct Room : Solid {
  const float side, back, top;

  // size.x is half the width, as the room runs from -side to side, while size.y is where the back
  // wall stands. gable raises that wall alone. use() sets the paint for the shapes that follow, so
  // the side walls take the paint of the back one.
  Room(V3 size, const Paint& floor, const Paint& walls, float gable = 0) : side(size.x), back(size.y), top(size.z) {
    constexpr float kFront = -13;
    use(floor).quad({-side, kFront, 0}, {side, kFront, 0}, {side, back, 0}, {-side, back, 0});
    use(walls).box({-side, back, 0}, {side, back + .3f, top + gable}, 0);
    for (float x : {-side, side}) box({x - .2f, kFront, 0}, {x + .2f, back, top}, 0);
  }

  // Panes in a frame, in the back wall.
  void window(int pane, int frame, float left, float sill, float wide, float high, int columns, int rows) {
    // The pane lies 5 centimetres before the wall and the bars a little before the pane; level
    // with the wall they would be lost in it.
    const V3 at{left, back - .05f, sill};
    use(pane).quad(at, at + V3{wide, 0, 0}, at + V3{wide, 0, high}, at + V3{0, 0, high});
    use(frame);
    for (int i = 0; i <= columns; ++i) {
      const float x = at.x + wide * i / columns;
      box({x - .05f, at.y - .1f, at.z}, {x + .05f, at.y - .01f, at.z + high}, 0);
    }
    for (int i = 0; i <= rows; ++i) {
      const float z = at.z + high * i / rows;
      box({at.x, at.y - .1f, z - .05f}, {at.x + wide, at.y - .01f, z + .05f}, 0);
    }
  }

  void beams(int paint, std::initializer_list<float> places, float thick) {  // under the ceiling
    use(paint);
    for (float y : places) box({-side, y, top - thick}, {side, y + .35f, top}, .03f);
  }

  void hangLamp(int steel, V3 at) {
    use(steel).tube({{at.x, at.y, top}, at + V3{0, 0, .4f}}, .03f, 6);
    // Pairs are height along the axis and radius there: the shade is .6 wide at its rim and .08 at
    // the top. The glowing part below runs along the opposite axis and so hangs down out of it.
    lathe(at, kUp, {{0, .6f}, {.14f, .5f}, {.4f, .08f}}, 24);
    use(shining(0xffe8b0, 1)).lathe(at, -kUp, {{.02f, .46f}, {.08f, .3f}, {.12f, 0}}, 20);
  }
};

// What is painted on a finished picture, such as sparks and lamplight, must be projected with this
// same lens, or it would miss the things it belongs to.
Camera roomLens(int w, int h) { return garageLens({w * .5f, h * .576f}); }

struct Beam {  // of daylight: where its left edge meets the picture's top and bottom, in shares of the width
  float from, to, wide;
};

// Lays the drawn room over a plain colour, which shows wherever no wall or roof is. The shafts of
// daylight get a canvas of their own, because the blur that softens their edges would otherwise
// smear the room. Developing and darkening come last and so take in the shafts as well.
Canvas photographed(const Recipe& r, const Solid& s, const DrawOptions& light, uint32_t above, uint32_t daylight,
                    const std::vector<Beam>& beams) {
  const int w = r.w, h = r.h;
  Canvas c(w, h);
  setColour(c, above), cairo_paint(c);
  c.paste(Canvas(draw(s, roomLens(w, h), w, h, light)), 0, 0);
  Canvas shafts(w, h);
  // A shaft is twice as wide at the bottom as at the top. With {.02, .16, .07} and a width of 1000
  // it spans 20 to 90 above and 160 to 300 below, and it has faded out at nine tenths of the
  // height.
  for (const auto& [from, to, wide] : beams) {
    setFade(shafts, {0, 0}, {0, h * .9f}, {{0, daylight, .3}, {1, daylight, 0}});
    cairo_move_to(shafts, from * w, 0), cairo_line_to(shafts, (from + wide) * w, 0);
    cairo_line_to(shafts, (to + 2 * wide) * w, h), cairo_line_to(shafts, to * w, h), cairo_fill(shafts);
  }
  shafts.blur(12);
  shineOver(c, shafts);
  develop(c), darkenCorners(c, .4f);
  return c;
}

// ---- The drawing office

// A hazy morning over the works, behind panes that nobody has wiped.
Paint worksOutside(uint32_t seed) {
  return [=](V3 p, V3, float) {
    // Sheds repeat every 1.9 metres, their roofs climbing from 3.5 to about 4.2 and dropping
    // again; chimneys .32 wide stand every 5.3 metres. The pattern depends on the place in the
    // room and not on the pane, so the windows show parts of one view.
    const float shed = std::fmod(p.x + 40, 1.9f), chimney = std::fabs(std::fmod(p.x + 41.2f, 5.3f) - 2);
    const bool isBuilt = p.z < 3.5f + .35f * shed || (chimney < .16f && p.z < 5.9f);
    const float clouds = cloud({p.x * .35f, p.z, 0}, seed, 4), dust = cloud(p * 2.5f, seed + 1, 3);
    const Rgb sky = mix(rgb(0xf8dcb0), rgb(0x88b0d0), clamp01(ramp(3, 8, p.z) + .8f * (clouds - .5f)));
    return Finish{.colour = isBuilt ? mix(rgb(0x506878), sky, .45f) : sky, .gloss = .3f, .glow = .72f + .25f * dust};
  };
}

// White lines on blue: a tank from its side and from the front.
class Blueprint {
 public:
  // Draws the tank on grey, from the side and then from the front. The picture is then subtracted
  // from itself with a shift of 2 pixels: even areas cancel out to black and edges remain, whose
  // brightness becomes the strength of a line. line() looks these up by row and column, so
  // eachPixel must go through the rows from the top.
  explicit Blueprint(uint32_t seed) {
    const Solid tank = buildTank(someTank(TankKind::Heavy, 1, seed)).solid;
    Canvas flat(kWide, kHigh);
    setColour(flat, 0x808080), cairo_paint(flat);
    DrawOptions o;
    o.samples = 2, o.skyLights = 4, o.keyLights = 2;
    const auto show = [&](float yaw, float x) {
      flat.paste(Canvas(draw(tank.turned(yaw), Camera::slanted(2, 62, {x, kHigh * .72f}), kWide, kHigh, o)), 0, 0);
    };
    show(0, kWide * .36f), show(-90, kWide * .84f);
    Canvas edges = flat.copy();
    cairo_set_operator(edges, CAIRO_OPERATOR_DIFFERENCE), edges.paste(flat, 2, 2);
    edges.blur(1);
    edges.eachPixel([this](int, int, Canvas::Px& p) { line_.push_back(ramp(.02f, .2f, luma({p.r, p.g, p.b}))); });
  }
  // Blends the four nearest values; v counts up from the bottom edge. The limits of kWide - 2 and
  // kHigh - 2 leave room for the neighbour to the right and below: the last column read is 759 of
  // 760.
  float line(float u, float v) const {
    const float x = clamp01(u) * (kWide - 2), y = clamp01(1 - v) * (kHigh - 2);
    const size_t at = size_t(y) * kWide + size_t(x);
    const float across = x - std::floor(x), down = y - std::floor(y);
    return mix(mix(line_[at], line_[at + 1], across), mix(line_[at + kWide], line_[at + kWide + 1], across), down);
  }
  Finish at(float u, float v) const {
    // How far in from the nearest edge, as a share of the width; the 1.8 is about 760 / 420, so
    // the frame lies equally far in on all sides.
    const float margin = std::min({u, 1 - u, 1.8f * v, 1.8f * (1 - v)});
    const float frame = ramp(.012f, .006f, std::fabs(margin - .03f));
    return {mix(rgb(0x2458a0), rgb(0xf0f6fc), std::max(line(u, v), .8f * frame)), .05f, 0, .2f};
  }

 private:
  static constexpr int kWide = 760, kHigh = 420;
  std::vector<float> line_;
};

void hang(Solid& s, const std::shared_ptr<Blueprint>& print, V3 corner, V3 across, V3 up) {
  // The paint holds its own share of the print, so the print lives as long as the paint does. A
  // point's shares along the two edges become u and v, which holds only if across and up are at
  // right angles.
  s.use([=](V3 p, V3, float) {
    return print->at(dot(p - corner, across) / dot(across, across), dot(p - corner, up) / dot(up, up));
  });
  s.quad(corner, corner + across, corner + across + up, corner + up);
}

// A board on its stand, with a lamp over it.
void drawingBoard(Solid& s, const std::shared_ptr<Blueprint>& print, V3 at, float turn) {
  const Pose pose{at, turn};
  // The corner is a place and is both turned and moved; the edges are directions and are only
  // turned. out points up and towards the front of the room.
  const V3 corner = pose({-1.5f, -.5f, 1.05f}), across = pose.turn({3, 0, 0}), up = pose.turn({0, 1.15f, 1.5f}),
           out = unit(cross(across, up));
  s.use(scenery::boards(0x94704c));
  // The wood reaches 5% beyond the print on each side and lies 4 centimetres behind it, so that it
  // does not cover it.
  const V3 low = corner - across * .05f - up * .05f - out * .04f, wide = across * 1.1f, high = up * 1.1f;
  s.quad(low, low + wide, low + wide + high, low + high);
  s.quad(low, low + wide, low + wide - out * .1f, low - out * .1f);
  hang(s, print, corner, across, up);
  s.use(plain(0x2c3034, .4f, .3f));
  for (float x : {-1.3f, 1.3f})
    s.tube({pose({x, -.7f, 0}), pose({x, 0, 1.6f}), pose({x, .9f, 0})}, .06f),
        s.tube({pose({x, -.7f, .3f}), pose({x, .9f, .3f})}, .04f);
  s.tube({corner + up * .55f - across * .02f + out * .06f, corner + up * .55f + across * 1.02f + out * .06f}, .035f);
  s.tube({pose({1.5f, .6f, 2.5f}), pose({1.3f, .5f, 3.3f}), pose({.5f, 0, 3.4f})}, .035f);
  s.lathe(pose({.5f, 0, 3.15f}), kUp, {{0, .3f}, {.14f, .24f}, {.28f, .06f}}, 18);
  s.use(shining(0xffe0a0, 1)).lathe(pose({.5f, 0, 3.14f}), {0, 0, -1}, {{0, .26f}, {.03f, 0}}, 18);
}

// A stand on which an engine is tested, with its dials beside it.
void testStand(Solid& s, V3 at, float turn) {
  // Built around its own origin and turned as a whole at the end, so the numbers below need no
  // heed of where it will stand. The engine rests at 1.05, on top of the side beams.
  Solid stand;
  const int steel = stand.addPaint(plain(0x7c5c24, .4f, .2f)), dark = stand.addPaint(plain(0x2c3034, .5f, .4f)),
            pale = stand.addPaint(shining(0xf4ecd0, .35f)), red = stand.addPaint(plain(0xa83020, .4f));
  stand.use(steel);
  for (float x : {-1.2f, 1.2f})
    for (float y : {-.6f, .6f}) stand.box({x - .09f, y - .09f, 0}, {x + .09f, y + .09f, .95f}, .02f);
  for (float y : {-.6f, .6f}) stand.box({-1.4f, y - .1f, .85f}, {1.4f, y + .1f, 1.05f}, .02f);
  for (float x : {-1.2f, 0.f, 1.2f}) stand.box({x - .08f, -.6f, .2f}, {x + .08f, .6f, .34f}, .02f);
  stand.use(dark);
  stand.tube({{.9f, .5f, 2}, {1.6f, .8f, 2.2f}, {1.8f, .9f, 7}}, .13f, 12);  // the exhaust
  stand.box({-2.5f, .3f, 0}, {-1.8f, .7f, 2.5f}, .04f);
  for (int i = 0; i < 3; ++i) {
    const V3 dial{-2.15f, .29f, 2.15f - .55f * i};
    stand.use(pale).lathe(dial, {0, -1, 0}, {{0, .21f}, {.02f, .21f}, {.02f, 0}}, 20);
    // The first needle stands upright and the others lean further, by .05 for each dial.
    stand.use(red).tube({dial + V3{0, -.03f, 0}, dial + V3{.05f * i, -.03f, .17f}}, .018f, 5);
  }
  stand.add(buildGear(Slot::Engine, 6), {{0, 0, 1.05f}, 0, 0, 0, 1.25f});
  s.add(stand.turned(turn), {at});
}

// Darkens the room, except around the places in `lit`.
void lightLamps(Canvas& c, std::initializer_list<V3> lit) {
  const Camera lens = roomLens(c.w(), c.h());
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    Rgb light{.34f, .38f, .46f};
    for (V3 at : lit) {
      const V2 middle = lens.project(at);
      const float away = std::hypot(x - middle.x, y - middle.y) * (at.y - lens.eye.y) / (2.9f * lens.scale);
      light = light + Rgb{1, .84f, .58f} * std::exp(-away * away);
    }
    p.r *= light.x, p.g *= light.y, p.b *= light.z;
  });
}

Canvas plan(const Recipe& r) {  // a tank in white lines, to adorn empty panels
  const Blueprint print(r.seed());
  Canvas c(r.w, r.h);
  const float ground = r.h * .86f;
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float aerials = ramp(0, .3f, float(y) / r.h);  // the tank's aerials fade towards the top
    // The picture stays white and the line goes into the opacity. Blueprint sets its tanks at .72
    // of the height from the top, which is v = .28, so taking v from .28 upwards stands the tank
    // on the ground line.
    p = {1, 1, 1, y < ground ? aerials * print.line(.02f + .97f * x / r.w, .28f + .57f * (1 - y / ground)) : 0};
  });
  setColour(c, 0xffffff, .8);
  cairo_rectangle(c, 0, ground, r.w, 1.5);
  // A scale with a mark every 12 pixels; marks 0, 5, 10 and so on are twice as long.
  for (int mark = 0; mark * 12 < r.w; ++mark)
    cairo_rectangle(c, mark * 12, ground, 1, mark % 5 ? r.h * .04 : r.h * .08);
  cairo_fill(c);
  return c;
}

Canvas drawingOffice(const Recipe& r) {
  const uint32_t seed = r.seed();
  Room s({13, 9, 9}, floorOf(0x8c6844, .7f, .25f, seed), plain(0xb8bcb0, .08f));
  const int frame = s.addPaint(plain(0x30383c, .3f)), pane = s.addPaint(worksOutside(seed));
  s.use(scenery::boards(0x8c6844)).box({-s.side, s.back - .12f, 0}, {s.side, s.back, 1.5f}, .03f);
  for (float x : {-12.4f, -3.6f, .4f, 8.8f}) s.window(pane, frame, x, 2.2f, 3.4f, 5.4f, 4, 6);
  // Each print hangs on the wall and lies on a board as well, and the two share it instead of
  // drawing the tank again. On the wall they fit the gaps between the windows.
  const auto print = std::make_shared<Blueprint>(seed), other = std::make_shared<Blueprint>(seed + 1);
  hang(s, other, {-8.6f, s.back - .06f, 3}, {4.6f, 0, 0}, {0, 0, 2.6f});
  hang(s, print, {4.1f, s.back - .06f, 3}, {4.4f, 0, 0}, {0, 0, 2.5f});
  s.beams(frame, {-2, 3, 8}, .8f);
  drawingBoard(s, print, {-7.9f, -2.4f, 0}, 22), drawingBoard(s, other, {-10.4f, 4, 0}, 16);
  testStand(s, {8.1f, -2.2f, 0}, -24);
  s.hangLamp(frame, {8, -2.2f, 5.2f});
  for (int i = 0; i < 9; ++i)  // rolled plans
    s.use(plain(i % 3 ? 0xe0dcc8 : 0x3c6ca8, .1f))
        .tube({{11.2f + .17f * (i % 4), 5 + .2f * (i / 4), .1f}, {11.3f + .2f * (i % 4), 5.1f, 1.6f + .2f * (i % 3)}},
              .08f, 10);

  DrawOptions o;
  o.samples = 2, o.exposure = .47f, o.shadowMap = 2600, o.skyLights = 40, o.keyLights = 14;
  o.sky = {.4f, .5f, .62f}, o.key = {2.3f, 2.2f, 1.9f}, o.keyFrom = {-.5f, .2f, .9f};
  if (!r.whole("evening"))
    return photographed(r, s, o, 0x30363a, 0xd8ecf8, {{-.05f, .2f, .08f}, {.1f, .34f, .06f}, {.62f, .85f, .08f}});
  Canvas c = photographed(r, s, o, 0x30363a, 0xd8ecf8, {});  // the lamps are lit
  // These places follow the two boards and the lamp over the test stand; if those move, the light
  // has to move with them.
  lightLamps(c, {{-7.7f, -2.4f, 1.8f}, {-10.2f, 4, 1.8f}, {8, -2.2f, 2}});
  return c;
}

// ---- The assembly line

enum class Piece { Hull, Turret, Both };

// A tank, or a part of it, that has only its coat of red lead.
Solid unfinished(Piece piece, uint32_t seed) {
  TankDesign design = someTank(TankKind::Medium, 1, seed);
  // The shape is set by hand and not left to the seed, because the cut at kDeck below is one fixed
  // height and has to suit each tank.
  design.hull = HullShape::Sloped, design.gear = Gear::Large, design.top = TopShape::Dome;
  design.pattern = Pattern::Plain, design.sign = 0;
  for (uint32_t& paint : design.paint) paint = 0x8c4428;
  Solid s = buildTank(design).solid;
  constexpr float kDeck = 1.75f;
  // Cuts by height, before the part is turned or placed. The hull keeps triangles that end at 1.75
  // or lower, the turret those that start at 1.65 or higher. One from 1.7 to 2.1 goes to the
  // turret alone; one from 1.2 to 2 crosses the cut and is dropped from both.
  if (piece != Piece::Both)
    std::erase_if(s.tris, [piece](const Tri& t) {
      const auto [low, high] = std::minmax({t.p[0].z, t.p[1].z, t.p[2].z});
      return piece == Piece::Hull ? high > kDeck : low < kDeck - .1f;
    });
  return s;
}

// Colours are added to what is there, so glow and sparks can only brighten it. The operator must
// be set back at the end, or later painting on this canvas would be added too.
void sparks(Canvas& c, V2 at, float size, Rng& rng) {
  cairo_set_operator(c, CAIRO_OPERATOR_ADD);
  setGlow(c, at, size * 2.6f, {{0, 0xa0d0ff, .8}, {.12, 0x5898f0, .4}, {1, 0x204890, 0}}), cairo_paint(c);
  setGlow(c, at, size * .3f, {{0, 0xffffff, 1}, {.5, 0xe0f0ff, .9}, {1, 0x80b0ff, 0}}), cairo_paint(c);
  for (int i = 0; i < 46; ++i) {  // sparks fall in arcs
    const V2 speed{rng(-1, 1) * size * .9f, rng(-.9f, .35f) * size};
    const float from = rng(.1f, .6f), to = from + rng(.1f, .35f);
    // y runs down the picture, so the squared term pulls the spark down. One that starts at -.9 *
    // size turns at t = .5, having risen .225 * size. Each is drawn as a straight dash between two
    // moments of its flight.
    const auto fly = [&](float t) { return V2{at.x + speed.x * t, at.y + speed.y * t + size * .9f * t * t}; };
    cairo_move_to(c, fly(from).x, fly(from).y), cairo_line_to(c, fly(to).x, fly(to).y);
    setColour(c, rng.chance(.4f) ? 0xfff0c0 : 0xffa040, rng(.4f, 1)), cairo_set_line_width(c, rng(.8f, 2)),
        cairo_stroke(c);
  }
  cairo_set_operator(c, CAIRO_OPERATOR_OVER);
}

// A hall whose roof of glass lets the day in from above.
struct Works : Room {
  // The back window reaches from 3 up to 11, above the walls' 10, and so needs the gable of 3. The
  // paints below are members and are ready before this body uses them.
  explicit Works(uint32_t seed)
      : Room({19, 52, 10}, floorOf(0x746c62, 4, 1, seed), scenery::bricks(0x84503c), 3), seed(seed) {
    window(addPaint(shining(0xffe4b0, .95f)), steel, -12, 3, 24, 8, 16, 5);
    raiseRoof();
    for (float line : {-9.2f, 9.2f, -14.2f, 14.2f}) layLine(line);
    hangTurret();
    for (int i = 0; i < 4; ++i)
      add(buildThing("crate", 1, seed), {{12.6f + 1.3f * (i % 2), 1.2f + 1.5f * (i / 2), 0}, 9.f * i});
  }

 private:
  const uint32_t seed;
  const int steel = addPaint(plain(0x4c5458, .35f, .2f)), yellow = addPaint(plain(0xd89828, .4f)),
            dark = addPaint(plain(0x24282a, .4f, .3f));
  uint32_t built = 0;

  void raiseRoof() {
    use(steel);
    for (float x = -side; x <= side; x += 1.9f) box({x - .05f, -2, top + .1f}, {x + .05f, back, top + .2f}, 0);
    for (float y = 3; y < back; y += 7) {
      box({-side, y, top - .3f}, {side, y + .3f, top}, .03f);
      box({-side, y, top - 1.6f}, {side, y + .25f, top - 1.4f}, .03f);
      for (float x = -side; x < side; x += 3.2f)
        tube({{x, y + .15f, top - .3f}, {x + 1.6f, y + .15f, top - 1.5f}, {x + 3.2f, y + .15f, top - .3f}}, .08f, 5);
      for (float x : {-16.6f, -5.4f, 5.4f, 16.6f}) box({x - .22f, y, 0}, {x + .22f, y + .45f, top - .4f}, .04f);
    }
  }

  void layLine(float x) {  // of tanks on rails
    const bool isOuter = std::fabs(x) > 10;
    use(dark);
    for (float rail : {-.9f, .9f}) box({x + rail - .08f, -13, 0}, {x + rail + .08f, back, .12f}, 0);
    // The inner lines begin nearer to the eye than the outer ones. built runs on from line to
    // line, so the first tank of every three is a bare hull, and a change in the order of lines
    // moves the hulls about. The yaws of -72 and 252 mirror each other, 18 degrees to either side
    // of the hall's length.
    for (float y = isOuter ? 7.5f : -1.2f; y < 46; y += 8.5f, ++built) {
      use(yellow).box({x - 1.2f, y - 2.2f, .15f}, {x + 1.2f, y + 2.2f, .5f}, .04f);
      add(unfinished(built % 3 ? Piece::Both : Piece::Hull, seed + built), {{x, y, .5f}, x < 0 ? -72.f : 252.f});
    }
  }

  void hangTurret() {  // on a crane across the hall
    constexpr V3 kHook{-11.7f, 5.8f, 7.4f};
    use(yellow);
    for (float y : {5.f, 6.2f}) box({-side, y, 8}, {side, y + .4f, 8.8f}, .03f);
    box({-12.6f, 4.8f, 8.8f}, {-10, 6.8f, 9.5f}, .05f);
    use(dark).tube({kHook, kHook + V3{0, 0, 1.5f}}, .07f);
    lathe(kHook, kUp, {{-.12f, 0}, {-.1f, .16f}, {.3f, .16f}, {.4f, 0}}, 12);
    for (float x : {-.55f, .55f})
      for (float y : {-.35f, .35f}) tube({kHook + V3{x, y, -1.5f}, kHook}, .035f);
    // The turret keeps its height above the tank's ground, at least 1.65. Hung 4 below the hook,
    // its lowest edge is thus near 7.4 - 4 + 1.65 = 5.05, while the chains end at 5.9, within it.
    add(unfinished(Piece::Turret, seed).turned(-60), {kHook - V3{0, 0, 4}});
  }
};

Canvas assemblyLine(const Recipe& r) {
  const uint32_t seed = r.seed();
  DrawOptions o;
  o.samples = 2, o.exposure = .4f, o.shadowMap = 2600, o.skyLights = 40, o.keyLights = 14;
  o.sky = {.5f, .46f, .42f}, o.key = {2.7f, 2.1f, 1.4f}, o.keyFrom = {-.35f, -.3f, .9f};
  // Haze begins 4 metres in and thickens with depth, to at most .7. At y = 49 it is .7 * (1 -
  // 1/e), about .44.
  o.air = [](Rgb seen, V3 at) { return mix(seen, rgb(0xe8c490), .7f * (1 - std::exp(-std::max(0.f, at.y - 4) / 45))); };
  Canvas c =
      photographed(r, Works(seed), o, 0xffdca0, 0xffdca0, {{.02f, .16f, .07f}, {.3f, .42f, .06f}, {.76f, .9f, .08f}});
  Rng rng(seed);
  const Camera lens = roomLens(r.w, r.h);
  // Painted after the picture is developed and darkened, so the sparks keep their full brightness.
  sparks(c, lens.project({-8.3f, -3.2f, 1.7f}), r.w * .05f, rng),
      sparks(c, lens.project({13.4f, 5, 2}), r.w * .03f, rng);
  return c;
}

// ---- The depot

// Four boards full of supplies.
void rack(Solid& s, V3 at, float turn, uint32_t seed) {
  static const char* const kGoods[] = {"ammunition", "fuel",   "medkit", "chest",
                                       "backpack",   "stores", "outfit", "grain"};
  Rng rng(seed);
  Solid r;
  const int steel = r.addPaint(plain(0x4c5c50, .35f, .2f)), board = r.addPaint(scenery::boards(0x8c6844));
  r.use(steel);
  for (float x : {-1.5f, 1.5f})
    for (float y : {-.45f, .45f}) r.box({x - .05f, y - .05f, 0}, {x + .05f, y + .05f, 4.3f}, .01f);
  for (int shelf = 0; shelf < 4; ++shelf) {
    // Boards lie at .25, 1.5, 2.75 and 4, the last just under the top of the posts at 4.3; goods
    // stand on the upper face of each.
    const float z = .25f + 1.25f * shelf;
    r.use(board), r.box({-1.55f, -.5f, z - .08f}, {1.55f, .5f, z}, .015f);
    for (float x : {-1, 0, 1}) {
      const Treasure goods{kGoods[rng.pick(std::size(kGoods))], 1 + rng.pick(2),
                           rng.chance(.5f) ? 0x566230u : 0x6c4c30u};
      r.add(buildTreasure(goods), {{x, 0, z}, rng(-15, 15), 0, 0, .44f});
    }
  }
  s.add(r.turned(turn), {at});
}

// A row of lockers under helmets.
void lockers(Solid& s, V3 at, float turn) {
  Solid l;
  const int steel = l.addPaint(plain(0x5c6c60, .4f, .1f)), dark = l.addPaint(plain(0x20262a, .3f)),
            brass = l.addPaint(plain(0xc89840, .6f, .6f)), helmet = l.addPaint(plain(0x56622e, .3f));
  for (int i = 0; i < 4; ++i) {
    const float x = -1.5f + .78f * i;
    // Each layer stands out a little before the one behind: the door 5 centimetres from the body,
    // the slits 1 from the door, and the handle furthest.
    l.use(steel), l.box({x, -.35f, .1f}, {x + .74f, .4f, 2.5f}, .03f),
        l.box({x + .05f, -.4f, .2f}, {x + .69f, -.34f, 2.4f}, .02f);
    l.use(dark);
    for (int slit = 0; slit < 4; ++slit)
      l.box({x + .2f, -.41f, 2 + .08f * slit}, {x + .54f, -.39f, 2.03f + .08f * slit}, 0);
    l.use(brass).box({x + .56f, -.46f, 1.2f}, {x + .61f, -.4f, 1.42f}, .01f);
    l.use(helmet).lathe({x + .37f, 0, 2.5f}, kUp, {{0, .34f}, {.04f, .36f}, {.12f, .3f}, {.27f, .2f}, {.33f, 0}}, 24);
  }
  s.add(l.turned(turn), {at});
}

Canvas depot(const Recipe& r) {
  const uint32_t seed = r.seed();
  Room s({14, 12, 8.4f}, floorOf(0x70685c, 3, .8f, seed), scenery::bricks(0x8c6450));
  const int frame = s.addPaint(plain(0x2c3234, .4f, .3f)), pane = s.addPaint(shining(0xf4c880, .8f));
  s.use(plain(0x4c5c44, .3f));  // the gate
  // Ten slats of .46 in steps of .5, so that gaps show between them up to 5 metres.
  for (float z = 0; z < 5; z += .5f) s.box({-4, s.back - .2f, z}, {4, s.back, z + .46f}, .06f);
  for (float x : {-12.4f, -8.f, 5.2f, 9.6f}) s.window(pane, frame, x, 4.6f, 2.8f, 2.4f, 4, 3);
  s.beams(frame, {-1, 4, 9}, .5f);
  for (float x : {-9.5f, -3.2f, 3.2f, 9.5f}) s.hangLamp(frame, {x, 4.2f, 6.2f});
  rack(s, {-8.7f, -1.4f, 0}, 20, seed), rack(s, {-12, 5, 0}, 12, seed + 1), rack(s, {-7.5f, 10.6f, 0}, 0, seed + 2);
  lockers(s, {8.7f, -1.2f, 0}, -20), rack(s, {12, 5, 0}, -12, seed + 3), rack(s, {7.5f, 10.6f, 0}, 0, seed + 4);

  DrawOptions o;
  o.samples = 2, o.exposure = .46f, o.shadowMap = 2400, o.skyLights = 40, o.keyLights = 14;
  o.sky = {.46f, .42f, .38f}, o.key = {2.7f, 2, 1.2f}, o.keyFrom = {-.2f, -.5f, .85f};
  // From and to are nearly the same, so these shafts fall almost straight down and spread evenly
  // to both sides, unlike the slanting ones of the other halls.
  return photographed(r, s, o, 0x2c2822, 0xffd08c,
                      {{.12f, .1f, .05f}, {.36f, .35f, .05f}, {.6f, .6f, .05f}, {.84f, .86f, .05f}});
}

Canvas emptyHangar(const Recipe& r) { return hangar(r.w, r.h, {r.w * .5f, r.number("floor", 415)}, r.seed()); }
}  // namespace

FamilyGroup hallFamilies() {
  return {{"hangar", emptyHangar},
          {"plan", plan},
          {"drawingoffice", drawingOffice},
          {"assemblyline", assemblyLine},
          {"depot", depot}};
}
