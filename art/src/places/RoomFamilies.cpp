// Pictures for the battle room's cards, challenges, shops and events: a few things staged close before a low eye,
// against the light.
#include <sstream>

#include "Family.h"
#include "drawing/Brush.h"
#include "drawing/Develop.h"
#include "fire/Flames.h"
#include "fire/Smoke.h"
#include "machines/Aircraft.h"
#include "machines/Tank.h"
#include "machines/TankRecipe.h"
#include "places/Landmarks.h"
#include "places/Landscape.h"
#include "places/Props.h"
#include "places/Scenery.h"
#include "things/Treasures.h"

namespace {
// ---- Things that only these pictures show. The others stand in Props.cpp and Landmarks.cpp.

Paint plain(uint32_t colour, float metal = 0, float glow = 0) {
  // The arguments are captured by value, since the paint is called long after this returns. Metal
  // raises the gloss as well: .8 gives .25 + .4 * .8 = .57.
  return [=](V3, V3, float) {
    return Finish{.colour = rgb(colour), .gloss = .25f + .4f * metal, .metal = metal, .glow = glow};
  };
}

Solid parachute() {
  // A lathe's outline is told in pairs of height along the axis and radius. The canopy starts at z
  // 3.6 with radius 2 and closes 1.6 higher.
  Solid s;
  s.use(s.addPaint(plain(0xe4dcc4, 0, .35f)))
      .lathe({0, 0, 3.6f}, kUp, {{0, 2}, {.6f, 1.85f}, {1.15f, 1.4f}, {1.5f, .75f}, {1.6f, 0}}, 24);
  s.use(s.addPaint(plain(0x3c4228)));
  // Eight cords, 45 degrees apart, run from one point in the figure to the canopy's rim. Their
  // ends repeat its radius 2 and height 3.6, so change these together.
  for (int cord = 0; cord < 8; ++cord)
    s.tube({{0, 0, 1.1f}, {2 * std::cos(cord * kPi / 4), 2 * std::sin(cord * kPi / 4), 3.6f}}, .015f);
  s.lathe({0, 0, .45f}, kUp, {{0, .15f}, {.45f, .2f}, {.55f, .07f}, {.65f, .12f}, {.8f, .04f}}, 8);
  for (float side : {-1, 1}) s.tube({{.08f * side, 0, .5f}, {.16f * side, 0, -.2f}}, .075f);
  return s;
}

Solid target() {
  Solid s;
  for (int ring = 0; ring < 5; ++ring) {
    // The radii are 1.6, 1.28, .96, .64 and .32. Each smaller disc starts .01 nearer to the eye
    // than the one around it; with their faces at the same y they would fight for the same pixels.
    const float radius = 1.6f - .32f * ring;
    s.use(s.addPaint(plain(ring % 2 ? 0xf4ecd8 : 0xc02818, 0, .15f)))
        .lathe({0, -.1f - .01f * ring, 2.6f}, {0, 1, 0}, {{0, 0}, {0, radius}, {.15f, radius}, {.15f, 0}}, 40);
  }
  s.use(s.addPaint(plain(0x6c4c2c)));
  for (float side : {-1, 1}) s.tube({{1.1f * side, .2f, 0}, {.5f * side, .2f, 2.6f}}, .09f);
  return s;
}

Solid gold() {
  Solid s;
  s.use(s.addPaint(plain(0xffb428, .9f, .12f)));
  // Layer n holds 5 - n bars in each of two rows, 30 in all. The term layer * .5f moves a layer by
  // half a bar: the lowest starts at x = -.86, the next at -.645. A step of .43 leaves .03 between
  // bars .4 wide.
  for (int layer = 0; layer < 5; ++layer)
    for (int bar = layer; bar < 5; ++bar)
      for (int row = 0; row < 2; ++row)
        s.prism({{-.2f, -.44f}, {.2f, -.44f}, {.2f, .44f}, {-.2f, .44f}}, 'z', 0, .2f, .02f, .3f,
                {{.43f * (bar - layer * .5f - 2), .92f * row, .2f * layer}});
  return s;
}

// ---- A strongroom: a wall that fills the picture, with a round opening, and its door.

constexpr float kVault = 3.1f, kVaultMiddle = 3.2f;  // the opening's radius and its middle's height

// Degrees count from +x towards +z, in the plane of the wall. The result is relative to the
// opening's middle, so callers add kVaultMiddle themselves.
V3 aroundVault(float degrees, float radius) {
  return {radius * std::cos(radians(degrees)), 0, radius * std::sin(radians(degrees))};
}

// `from` and `to` are told along y, so negative values stand out towards the eye. `gloss` is
// handed to plain() as its metal, which sets both. The outline returns to its first point to close
// the inner wall; an inner radius of 0 makes a full disc.
void vaultRing(Solid& s, uint32_t colour, float gloss, float from, float to, float inner, float outer) {
  s.use(s.addPaint(plain(colour, gloss)))
      .lathe({0, from, kVaultMiddle}, {0, 1, 0},
             {{0, inner}, {0, outer}, {to - from, outer}, {to - from, inner}, {0, inner}}, 56);
}

Solid vault() {
  Solid s;
  s.use(s.addPaint([](V3 p, V3, float edge) {  // concrete cast between boards
    // `board` is the distance from a board's middle, 0 to .55, and what lies beyond .52 is a dark
    // joint. Adding 40 keeps fmod's argument positive, as the wall reaches down to z = -22.8 and a
    // negative remainder would spoil the pattern. The stain changes about four times slower along
    // z than along x, which draws it out into streaks.
    const float board = std::fabs(std::fmod(p.z + 40, 1.1f) - .55f), stain = cloud({p.x * .5f, 0, p.z * .12f}, 4, 4);
    const Rgb worn = rgb(0x5c5850) * ((board > .52f ? .6f : 1) * (.45f + .9f * stain) + .4f * edge);
    return Finish{.colour = worn, .gloss = .12f, .rough = .05f};
  }));
  // The prism below is extruded along y, so its corners are pairs of x and z, with the middle's
  // height already added.
  const auto corner = [](int degrees, float radius) {
    const V3 at = aroundVault(float(degrees), radius);
    return V2{at.x, kVaultMiddle + at.z};
  };
  // A prism with a hole isn't needed: 36 four-sided wedges, each 10 degrees wide, leave the round
  // opening between them. Their outer radius of 26 is what makes the wall fill the picture.
  for (int a = 0; a < 360; a += 10)
    s.prism({corner(a, kVault), corner(a, 26), corner(a + 10, 26), corner(a + 10, kVault)}, 'y', 0, 2, 0);
  s.use(s.addPaint(plain(0xffa830, 0, .8f))).box({-6, 9, -1}, {6, 9.5f, 8}, 0);
  vaultRing(s, 0x3c4246, .7f, -.5f, 0, kVault, 4.1f), vaultRing(s, 0x98a0a4, .8f, -.7f, -.1f, kVault, 3.5f);
  return s;
}

Solid vaultDoor() {  // the z axis is its hinge
  Solid s;
  // The first ring has no inner radius and is the door's slab, from y = 0 to .9. The others stand
  // out from its face towards the eye, by up to .8 for the hub.
  vaultRing(s, 0x98a0a4, .8f, 0, .9f, 0, kVault), vaultRing(s, 0x3c4246, .7f, -.16f, .1f, 2.1f, 2.7f);
  vaultRing(s, 0xd8a040, .85f, -.22f, .1f, 1.9f, 2.1f), vaultRing(s, 0x3c4246, .7f, -.7f, -.5f, .85f, 1.05f);
  vaultRing(s, 0xd8a040, .85f, -.8f, .1f, 0, .3f);
  // Both paints are added once, before the loop, so that its twelve rounds share them.
  const int steel = s.addPaint(plain(0x98a0a4, .8f)), brass = s.addPaint(plain(0xd8a040, .85f));
  // Bolts lie at y = .45, halfway through the slab, and reach radius 3.5, which is .4 beyond its
  // rim. Odd rounds add a spoke, six in all, which ends at .95 in the middle of the wheel's ring
  // (.85 to 1.05) and at y = -.6, halfway through its depth.
  for (int i = 0; i < 12; ++i) {  // bolts, rivets and the spokes of its wheel
    const V3 out = aroundVault(30.f * i, 1), middle{0, 0, kVaultMiddle};
    s.use(steel), s.tube({middle + out * 2.4f + V3{0, .45f, 0}, middle + out * 3.5f + V3{0, .45f, 0}}, .2f, 10);
    if (i % 2) s.tube({middle + V3{0, -.6f, 0}, middle + out * .95f + V3{0, -.6f, 0}}, .07f, 8);
    s.use(brass).lathe(middle + out * 2.4f + V3{0, -.3f, 0}, {0, 1, 0}, {{0, 0}, {0, .12f}, {.2f, .14f}}, 10);
  }
  // Until here the door is centred on x = 0. The move of 3.5 sets the hinge just outside the rim,
  // where the bolts on that side end.
  return s.turned(0, {-3.5f, 0, 0});
}

// The thing with soot on it, as after a fight.
Solid charred(Solid s, uint32_t seed) {
  // Each paint is moved into the function that replaces it, so the soot lies over whatever was
  // there. The solid came by value, so the caller's own keeps its clean paints.
  for (Paint& paint : s.paints)
    paint = [seed, clean = std::move(paint)](V3 p, V3 n, float edge) {
      Finish f = clean(p, n, edge);
      // Cloud values below .4 leave the paint as it was; from .72 on a fifth of the colour remains
      // and no gloss. The glow isn't touched, so lit parts stay lit under soot.
      const float soot = ramp(.4f, .72f, cloud(p * .3f, seed, 5));
      f.colour = f.colour * (1 - .8f * soot), f.gloss *= 1 - soot;
      return f;
    };
  return s;
}

Solid banner(uint32_t colour) {
  Solid s;
  s.use(s.addPaint(plain(0xd8aa50, .6f))).tube({{0, 0, 0}, {0, 0, 7.2f}}, .06f);
  // The glow follows the normal's x, so folds that turn to one side are brighter than those that
  // turn to the other. Without the waves in cloth() the banner would be evenly bright.
  s.use(s.addPaint([c = rgb(colour)](V3, V3 n, float) {  // the sun shines through the cloth, brighter in some folds
    return Finish{.colour = c * .3f, .gloss = 0, .glow = 1.4f + 4 * n.x};
  }));
  // The wave's depth grows with x, so the cloth stays fixed at the pole and swings most at its
  // free end. There it also hangs lower, by .09 * 2.4, about .22. Neighbouring strips compute the
  // same corners and leave no gap.
  const auto cloth = [](float x, float z) { return V3{x, .1f * x * std::sin(2.9f * x), z - .09f * x}; };
  for (float x = 0; x < 2.4f; x += .1f) s.quad(cloth(x, 5.5f), cloth(x + .1f, 5.5f), cloth(x + .1f, 7), cloth(x, 7));
  return s;
}

Solid lorry() {
  constexpr TankDesign kLorry{.quality = 2,
                              .hull = HullShape::Truck,
                              .top = TopShape::Canopy,
                              .length = 6.6f,
                              .width = 2.3f,
                              .paint = {0x5c6838, 0x5c6838, 0x4c5430},
                              .sign = 1000};
  return buildTank(kLorry).solid;
}

// Names are tried in order: those listed here, then landmarks, then props, so an earlier one hides
// a later one of the same name. The last line relies on fault() not returning, because `thing` is
// empty then. The seed matters just to `ace` and the props.
Solid thingOf(const Recipe& r, const std::string& name, uint32_t seed) {
  if (name == "parachute") return parachute();
  if (name == "target") return target();
  if (name == "gold") return gold();
  if (name == "chest") return buildTreasure({"chest", 4, 0x8c4010});
  if (name == "airdrop") return buildTreasure({"parachute", 1, 0xb04020});
  if (name == "vault") return vault();
  if (name == "vaultdoor") return vaultDoor();
  if (name == "red" || name == "blue") return banner(name == "red" ? 0xc02818 : 0x2860b8);
  if (name == "lorry") return lorry();
  if (name == "flier") return bomber(true);
  if (name == "ace") return buildTank(someTank(TankKind::Heavy, 6, seed)).solid;
  if (name == "hero") return buildTank(designOf(r)).solid;  // the tank whose recipe this one names by `like`
  if (const std::optional<Solid> known = landmark(name)) return *known;
  const std::optional<Solid> thing = prop(name, seed);
  if (!thing) r.fault("there is no prop " + name);
  return *thing;
}

// ---- The stage: x runs to the right and y away; the eye stands 13 metres before the origin.

// What `sky` in a recipe stands for: an hour and its weather. The recipe may choose other colours, rays and exposure.
struct Hour {
  // Colours are kept as text because they serve as defaults for Recipe::colour(), in the form in
  // which it takes them.
  const char *zenith, *horizon, *sun;
  float rays, exposure;
  float white;    // light besides the sun's own colour
  float high;     // how high the sun or the moon stands
  float clear;    // how far one sees, in metres
  float clouds;   // how bright they are
  float corners;  // how dark the picture's are
  float lamps;    // how bright they seem
};
// Rows are found by the position of their name in kHourNames, so the two lists must keep the same
// order and length: the fifth row belongs to "night". Its lamps count threefold, against .8 at
// noon.
constexpr Hour kHours[] = {{"1a2430", "e0702c", "ffc46a", .15f, .55f, 1.2f, .5f, 300, 1, .55f, 1},
                           {"1c5888", "e4b48c", "ffd8a0", .18f, .48f, 1.1f, .35f, 170, 1.1f, .5f, 1},
                           {"0c6098", "c4b48c", "ffcc68", .13f, .5f, 1.2f, .6f, 300, 1.15f, .5f, .8f},
                           {"263a4c", "a09c94", "ffc880", .18f, .56f, 1.1f, .5f, 200, .7f, .5f, 2},
                           {"0c1838", "30507c", "6888c4", .1f, .42f, .6f, .6f, 300, 1, .55f, 3}};
const std::vector<std::string> kHourNames{"evening", "morning", "noon", "grey", "night"};

// Smoke and fire from this y on are drawn behind all things that stand closer to the eye.
constexpr float kBehind = kVeil - 13;

// These kinds are painted into the sky itself, behind the landscape, and are never put on the
// stage as lights.
bool isInTheSky(const std::string& kind) { return kind == "firework" || kind == "moon"; }
// Whatever isn't excluded here counts as light, so a kind that no branch knows still lights the
// stage, and shine() gives it an orange heart and sparks.
bool isLight(const std::string& kind) { return !isInTheSky(kind) && kind != "steam" && kind != "smoke"; }

// One star for each five pixels of width, within the upper 40% of the picture. At that lower limit
// the fading factor is 1 - .4 / .42, about .05, so the field has no visible edge.
void moon(Canvas& c, V2 at, float size, Rng& rng) {  // and the stars, which fade towards the horizon
  cairo_set_operator(c, CAIRO_OPERATOR_ADD);
  for (int i = 0; i < c.w() / 5; ++i) {
    const V2 star{rng(0, float(c.w())), rng(0, 1) * c.h() * .4f};
    cairo_arc(c, star.x, star.y, rng(.4f, 1.1f), 0, 2 * kPi);
    setColour(c, 0xd0e0ff, rng(.1f, .8f) * (1 - star.y / (.42f * c.h()))), cairo_fill(c);
  }
  setGlow(c, at, size * 9, {{0, 0x90b0e0, .45}, {.3, 0x6088c0, .16}, {1, 0, 0}}), cairo_paint(c);
  // Stars and halo add their light to the sky, but the disc is painted over them: added, it would
  // take on the sky's colour and let stars show through.
  cairo_set_operator(c, CAIRO_OPERATOR_OVER);
  setGlow(c, at, size, {{0, 0xfffcf0, 1}, {.93, 0xe4ecf8, 1}, {1, 0xe4ecf8, 0}}), cairo_paint(c);
}

// The unnamed string gives this the same signature as shine(), so that showLights() can choose
// between the two in one call.
void firework(Canvas& c, const std::string&, V2 at, float size, Rng& rng) {
  constexpr uint32_t kColours[] = {0xffc040, 0xff5030, 0x60d0ff, 0x80f070};
  const uint32_t colour = kColours[rng.pick(4)];
  cairo_set_operator(c, CAIRO_OPERATOR_ADD);
  cairo_set_line_width(c, std::max(1.f, size * .012f));
  for (int i = 0; i < 90; ++i) {
    // The square root spreads the sparks evenly over the area; a plain random radius would crowd
    // them around the middle. The shortest reach is .32 of the size.
    const float turn = rng(0, 2 * kPi), reach = size * std::sqrt(rng(.1f, 1));
    // The tip sinks with the square of its reach, as if it had fallen: by .1 of the size at full
    // reach, by .025 at half. The curve's control points stay on the straight way, so a trail
    // bends mostly near its end.
    const V2 way{std::cos(turn) * reach, std::sin(turn) * reach}, tip = at + way + V2{0, .1f * reach * reach / size};
    setFade(c, at, tip, {{.2, colour, 0}, {.8, colour, .6}, {1, 0xfff8e0, 1}});
    cairo_move_to(c, at.x, at.y),
        cairo_curve_to(c, at.x + way.x / 3, at.y + way.y / 3, at.x + way.x * .7f, at.y + way.y * .7f, tip.x, tip.y);
    cairo_stroke(c);
    setGlow(c, tip, size * .05f, {{0, 0xfff8e0, .9}, {.3, colour, .5}, {1, colour, 0}}), cairo_paint(c);
  }
  setGlow(c, at, size * 1.6f, {{0, colour, .3}, {1, colour, 0}}), cairo_paint(c);
  cairo_set_operator(c, CAIRO_OPERATOR_OVER);
}

// Draws one of the `lights`. A `fire` has smoke, too, `smoke` and `steam` have no light, and the others are light
// alone. A `pool` isn't drawn: its light only falls on what lies there.
void shine(Canvas& c, const std::string& kind, V2 at, float size, Rng& rng) {
  struct Smoke {
    int puffs;
    uint32_t low, high;
    float thick, thinner;
  };
  static const std::map<std::string, Smoke> smokes = {{"fire", {10, 0x6a4026, 0x25282f, .75f, .05f}},
                                                      {"smoke", {14, 0x4c4640, 0x8c8880, .75f, .045f}},
                                                      {"steam", {10, 0xe8e0d4, 0xe8e0d4, .3f, .02f}}};
  // Puffs are drawn from the highest to the lowest, so the smaller, denser ones near the source
  // cover those above. Height grows with i but the drift to the right with i * i, which bends the
  // column. For a fire, puff 10 is 3.1 sizes wide with a thickness of .25, while puff 1 has .7.
  if (const auto found = smokes.find(kind); found != smokes.end())
    for (int i = found->second.puffs; i > 0; --i) {
      const Smoke& smoke = found->second;
      const float wide = size * (.9f + .22f * i);
      c.paste(
          puff(96, blend(smoke.low, smoke.high, float(i) / smoke.puffs), rng.next(), smoke.thick - smoke.thinner * i),
          at.x + size * .03f * i * i - wide / 2, at.y - size * .36f * i - wide / 2, wide / 96);
    }
  if (!isLight(kind) || kind == "pool") return;
  const bool isFire = kind == "fire";
  const uint32_t colour = kind == "spirit" ? 0x50d8ff : 0xff8020;
  cairo_set_operator(c, CAIRO_OPERATOR_ADD);
  if (isFire) setGlow(c, at, 1.6f * size, {{0, colour, .6}, {.4, colour, .2}, {1, colour, 0}}), cairo_paint(c);
  // The first two rounds are the heart, the rest sparks. A fire skips the heart, since flames are
  // pasted there below; a lamp stops after it and has no sparks; a spirit gets both.
  for (int i = isFire ? 2 : 0; i < (kind == "lamp" ? 2 : 14); ++i) {  // the light's heart, and sparks around it
    const bool isHeart = i < 2;
    // Screen y runs downwards, so the range -1.3 to .5 throws most sparks upwards: as far as 1.43
    // sizes above the middle, but .55 below it.
    const V2 middle = at + V2{rng(-1, 1), rng(-1.3f, .5f)} * (size * (isHeart ? .12f : 1.1f));
    setGlow(c, middle, isHeart ? (kind == "lamp" ? .5f * size : size) : rng(2, 4),
            {{0, 0xfff4d0, .9}, {.25, colour, .5}, {1, colour, 0}});
    cairo_paint(c);
  }
  cairo_set_operator(c, CAIRO_OPERATOR_OVER);
  if (!isFire) return;
  // The added 2 keeps the canvas from being empty when a distant fire is smaller than a pixel. The
  // flames are pasted over, not added, with 62% of their height above the light's place.
  const Canvas flames = blaze(int(size * 1.5f) + 2, int(size * 2.1f) + 2, rng(), rng.next());
  c.paste(flames, at.x - flames.w() * .5f, at.y - flames.h() * .62f);
}

void furnish(Landscape& stage, const Recipe& r, bool isSnowy) {
  const bool isWar = r.whole("war");  // if so, things farther away than kBehind are charred
  const float trees = r.number("trees", 40), firs = r.number("firs");
  const uint32_t leaves = blend(0x587c30, r.colour("soil", "6c5840"), .4f);
  const auto treeOf = [&](float detail, uint32_t seed) {
    // `firs` is a share, rounded up to eighths: .5 takes the remainders 0 to 3, half of the seeds,
    // and .3 takes 0 to 2. As the seed decides, the same tree stays a fir at any detail.
    const bool isFir = seed % 8 < 8 * firs;
    const Solid tree = isFir     ? scenery::fir(13, seed, detail)
                       : isSnowy ? scenery::deadTree(10, seed)
                                 : scenery::leafyTree(12, leaves, seed, detail);
    return isSnowy ? scenery::snowedOn(tree) : tree;
  };
  if (trees > 0) stage.plantWoods(treeOf, trees / 160);
  Rng rng(r.seed());
  for (const auto& [name, at, yaw, size, lift] : placedIn(r, "props")) {
    // Each prop draws one number, whether it needs it or not. A prop appended to the recipe
    // therefore leaves the look of those before it unchanged.
    const uint32_t kind = rng.next();
    Solid thing = thingOf(r, name, kind);
    // Soot comes before snow, so that snow lies on top of it. The limit of .3 lets snow hold on
    // steeper faces than on the trees, which use the default.
    if (isWar && at.y > kBehind) thing = charred(thing, kind);
    if (isSnowy && name != "hero") thing = scenery::snowedOn(thing, .3f);
    stage.put(thing, at, yaw, size * lifeSize(name), lift);
  }
}

// The view through a gunner's sight.
void aim(Canvas& c) {
  const float w = float(c.w()), h = float(c.h()), x = w * .5f, y = h * .47f, r = w * .455f;
  // This just adds to the path. Everything up to the cairo_stroke() below is drawn in one go, so
  // crossing lines don't darken each other.
  const auto line = [&](V2 from, V2 to) { cairo_move_to(c, from.x, from.y), cairo_line_to(c, to.x, to.y); };
  for (float side : {-1.f, 1.f}) {
    line({x + side * r, y}, {x + side * r * .16f, y});
    // Marks stand at .33, .5, .67 and .84 of the radius, and every second one is taller.
    for (int mark = 1; mark <= 4; ++mark) {
      const float at = x + side * r * (.16f + .17f * mark), high = mark % 2 ? 5 : 9;
      line({at, y - high}, {at, y + high});
    }
  }
  for (int range = 1; range <= 5; ++range) {
    const float at = y + r * .16f * range, half = range % 2 ? 7 : 12;
    line({x - half, at}, {x + half, at});
  }
  line({x, y + r * .1f}, {x, y + r * .92f});
  line({x - 9, y + 13}, {x, y}), line({x, y}, {x + 9, y + 13});
  setColour(c, 0x0c0e08, .9), cairo_set_line_width(c, 1.8), cairo_stroke(c);
  // The rectangle and the circle run in opposite directions, so under cairo's default winding rule
  // the circle is a hole and just the surroundings turn black. It needs the empty path that
  // cairo_stroke() leaves behind.
  cairo_rectangle(c, 0, 0, w, h), cairo_arc_negative(c, x, y, r, 2 * kPi, 0);
  setColour(c, 0x060807), cairo_fill(c);
  setGlow(c, {x, y}, r + 1, {{.72, 0, 0}, {.97, 0, .75}, {1, 0, 0}}), cairo_paint(c);
  // With a width of 5 the rim covers the radii from r + .5 to r + 5.5 and so hides the border
  // between the view and the black.
  cairo_arc(c, x, y, r + 3, 0, 2 * kPi);
  setFade(c, {x - r, y - r}, {x + r, y + r}, {{0, 0x9aa098}, {.5, 0x3c423c}, {1, 0x141814}});
  cairo_set_line_width(c, 5), cairo_stroke(c);
}

// Holds all that one picture needs, read from the recipe when it is built. picture() sets the
// stage and draws; terrain(), weather() and daylight() turn the recipe's words into what the stage
// asks for. Their functions point back to this object, so it must outlive the stage, which is
// local to picture().
class Tableau {
 public:
  explicit Tableau(const Recipe& r) : r_(r) {
    for (const char* ofTank : {"role", "size", "running"}) r.text(ofTank);  // unread words would count as misspelt
  }

  Canvas picture() {
    Landscape stage(camera_, terrain(), seed_);
    // No word in the recipe asks for snow: a soil brighter than .6 counts as snowy.
    furnish(stage, r_, luma(soil_) > .6f);
    // Lights must be on the stage before it is drawn, as they fall on the things there. Pools
    // belong to them although shine() doesn't draw them.
    for (const Placed& light : lights_)
      if (isLight(light.name))
        stage.light({light.at.x, light.at.y, light.lift},
                    (light.name == "spirit" ? Rgb{.5f, 1.6f, 2.4f} : Rgb{2, .95f, .35f}) * hour_.lamps,
                    2.2f * light.size);
    Canvas c = stage.picture(r_.w, r_.h, weather(), daylight());
    // Each light is shown in one of three places: in the sky, in the veil, or here, over the
    // finished things. It comes before develop(), so that fires are developed with the rest, while
    // the sight is drawn afterwards and keeps its own colours.
    showLights(c, [](const Placed& light) { return !isInTheSky(light.name) && light.at.y < kBehind; });
    develop(c, 0);
    if (r_.whole("sight")) aim(c);
    // Distances are told in picture widths. Darkening starts at .3 and is full at .8, which even
    // the corners of a square picture, at about .72, don't quite reach.
    c.eachPixel([&](int x, int y, Canvas::Px& p) {
      p *= 1 - hour_.corners * ramp(.3f, .8f, std::hypot(x - r_.w * .5f, y - r_.h * .48f) / r_.w);
    });
    return c;
  }

 private:
  Terrain terrain() const {
    // "12 40": the water begins at y = 12 and ends at y = 40.
    std::istringstream shores(r_.text("water"));
    V2 water;
    shores >> water.x >> water.y;
    const auto patches = [seed = seed_](V2 p, float size, int octaves) {
      return cloud({p.x / size, p.y / size, .5f}, seed, octaves);
    };
    // The shore wanders with x alone and shifts both banks by the same amount, so "12 40" stays 28
    // metres wide everywhere. Two equal numbers give no water.
    const auto isWater = [seed = seed_, water](V2 p) {
      const float shore = 5 * cloud({p.x * .12f, 3, 0}, seed, 3) - 2.5f;
      return p.y > water.x + shore && p.y < water.y + shore;
    };
    // Grass grows where the soil has a strong colour, not on snow or stone.
    const float green = 1 - std::min({soil_.x, soil_.y, soil_.z}) / std::max({soil_.x, soil_.y, soil_.z});
    // Hills rise from y = 35 and have their full height from 150 on, so the ground where the props
    // stand has just small lumps. Water goes without these to stay smooth.
    return {[=, hills = r_.number("hills", 5)](V2 p) {
              return 2.4f * hills * ramp(35, 150, p.y) * patches(p, 60, 3) + (isWater(p) ? 0 : .25f * patches(p, 3, 4));
            },
            [=, this](V3 at) {
              const V2 p{at.x, at.y};
              if (isWater(p)) {
                // The noise changes six times faster along y than along x, which gives long, flat
                // waves across the view.
                const float wave = cloud({at.x * .25f, at.y * 1.5f, 0}, seed_, 4);
                return Finish{mix(zenith_ * .55f + rgb(0x204c5c) * .6f, horizon_, ramp(.35f, .75f, wave) * .75f)};
              }
              const float lumps = patches(p, 2.5f, 4) + .6f * patches(p, .25f, 2);
              return Finish{.colour = soil_ * (.1f + lumps * lumps * 1.3f), .gloss = .05f, .rough = .3f};
            },
            [=, grass = r_.number("grass", .5f)](V2 p) {
              // `green` is 0 for grey soil and .6 for one such as {.5, .4, .2}. Below .4 nothing
              // grows; above it even the barest patches keep .3 of the grass.
              return green < .4f || isWater(p) ? 0 : grass * green * (.3f + .7f * ramp(.35f, .65f, patches(p, 5, 3)));
            }};
  }

  DrawOptions daylight() const {
    DrawOptions o;
    o.skyLights = 8, o.keyLights = 3, o.exposure = r_.number("exposure", hour_.exposure);
    // The key light comes from the left on the eye's side, and `high` moves nothing but this one.
    // The extra light comes from beyond the things and is the stronger in the sun's colour, 2.2
    // against 1.8, which gives them their bright edges.
    o.key = sun_ * 1.8f + Rgb{1, 1, 1} * hour_.white, o.keyFrom = {-.7f, -.45f, hour_.high};
    o.sky = zenith_ + Rgb{.3f, .32f, .38f};
    o.extra = {{{.6f, .7f, .35f}, sun_ * 2.2f, false}};
    return o;
  }

  // Not const, because the functions it hands out draw random numbers from rng_ when the stage
  // calls them.
  Weather weather() {
    const Rgb clouds = (zenith_ * .6f + mix(sun_, horizon_, .5f) * .5f) * hour_.clouds;
    // The sun's place is told in shares of the picture and hangs .2 above the eyeline, so a recipe
    // that moves the eyeline moves the sun along.
    Weather weather{
        zenith_,    horizon_, clouds, sun_, {r_.number("sunat", .5f), eyeline_ - .2f}, r_.number("rays", hour_.rays),
        hour_.clear};
    weather.inTheSky = [this](Canvas& sky) {
      showLights(sky, [](const Placed& light) { return isInTheSky(light.name); });
    };
    const auto hangsBehind = [](const Placed& light) { return !isInTheSky(light.name) && light.at.y >= kBehind; };
    // The veil stays unset unless something hangs there.
    if (std::ranges::any_of(lights_, hangsBehind))
      weather.veil = [=, this](Canvas& veil) { showLights(veil, hangsBehind); };
    return weather;
  }

  // The filter is a plain function pointer, so lambdas passed here can't capture anything. All
  // calls share rng_, so the order in which lights are drawn decides their random shapes.
  void showLights(Canvas& c, bool (*areWanted)(const Placed& light)) {
    for (const Placed& light : lights_) {
      if (!areWanted(light)) continue;
      const V2 at = camera_.project({light.at.x, light.at.y, light.lift});
      // The eye stands at y = -13, so a light must stand beyond that. At y = 13 it looks half as
      // large as at y = 0.
      const float size = light.size * camera_.scale / (light.at.y + 13);
      if (light.name == "moon")
        moon(c, at, size, rng_);
      else
        (light.name == "firework" ? firework : shine)(c, light.name, at, size, rng_);
    }
  }

  // The order of these members matters, as they are initialised from top to bottom: hour_ reads
  // r_, the colours read hour_, camera_ reads eyeline_, and rng_ reads seed_. The recipe is held
  // by reference and must live as long as the tableau.
  const Recipe& r_;
  const Hour& hour_ = kHours[r_.choice("sky", kHourNames)];
  const Rgb zenith_ = rgb(r_.colour("zenith", hour_.zenith)), horizon_ = rgb(r_.colour("horizon", hour_.horizon)),
            sun_ = rgb(r_.colour("sun", hour_.sun)), soil_ = rgb(r_.colour("soil", "6c5840"));
  const uint32_t seed_ = r_.seed();
  const float eyeline_ = r_.number("eyeline", .64f);
  // The eye and the point it looks at are both 2 metres high, so the view is level and the horizon
  // falls on the eyeline.
  const Camera camera_ =
      Camera::lens({0, -13, 2}, {0, 0, 2}, r_.w* r_.number("lens", 1.25f), {r_.w / 2.f, r_.h* eyeline_});
  const std::vector<Placed> lights_ = placedIn(r_, "lights");
  Rng rng_{seed_};
};

Canvas tableau(const Recipe& r) { return Tableau(r).picture(); }
}  // namespace

FamilyGroup roomFamilies() { return {{"tableau", tableau}}; }
