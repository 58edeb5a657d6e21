// Pictures for the battle room's cards, challenges, shops and events: a few things staged close before a low eye,
// against the light.
#include <sstream>

#include "Family.h"
#include "drawing/Brush.h"
#include "drawing/Develop.h"
#include "fire/Flames.h"
#include "fire/Smoke.h"
#include "machines/Tank.h"
#include "machines/TankRecipe.h"
#include "places/Landmarks.h"
#include "places/Landscape.h"
#include "places/Props.h"
#include "places/Scenery.h"

namespace {
// The thing with soot on it, as after a fight.
Solid charred(Solid s, uint32_t seed) {
  // Each paint moves into the function that replaces it, so the old one lives on inside. Full soot
  // leaves a fifth of the colour and no gloss.
  for (Paint& paint : s.paints)
    paint = [seed, clean = std::move(paint)](V3 p, V3 n, float edge) {
      Finish f = clean(p, n, edge);
      const float soot = ramp(.4f, .72f, cloud(p * .3f, seed, 5));
      f.colour = f.colour * (1 - .8f * soot), f.gloss *= 1 - soot;
      return f;
    };
  return s;
}

// Names are tried in order: the two tanks, then landmarks, then props, so a landmark hides a prop
// of the same name. The seed has no effect on the hero or on landmarks. The last line relies on
// `fault` not returning.
Solid thingOf(const Recipe& r, const std::string& name, uint32_t seed) {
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
  const char* name;
  const char *zenith, *horizon, *sun;
  float rays, exposure;
  float white;    // light besides the sun's own colour
  float high;     // how high the sun or the moon stands
  float clear;    // how far one sees, in metres
  float clouds;   // how bright they are
  float corners;  // how dark the picture's are
  float lamps;    // how bright they seem
};
constexpr Hour kHours[] = {{"evening", "1a2430", "e0702c", "ffc46a", .15f, .55f, 1.2f, .5f, 300, 1, .55f, 1},
                           {"morning", "1c5888", "e4b48c", "ffd8a0", .18f, .48f, 1.1f, .35f, 170, 1.1f, .5f, 1},
                           {"noon", "0c6098", "c4b48c", "ffcc68", .13f, .5f, 1.2f, .6f, 300, 1.15f, .5f, .8f},
                           {"grey", "263a4c", "a09c94", "ffc880", .18f, .56f, 1.1f, .5f, 200, .7f, .5f, 2},
                           {"night", "0c1838", "30507c", "6888c4", .1f, .42f, .6f, .6f, 300, 1, .55f, 3}};

// Smoke and fire from this y on are drawn behind all things that stand closer to the eye.
constexpr float kBehind = kVeil - 13;

bool isInTheSky(const std::string& kind) { return kind == "firework" || kind == "moon"; }
// Whatever isn't in the sky, steam or smoke counts as a light, a pool included, so a new kind
// without light has to be named here.
bool isLight(const std::string& kind) { return !isInTheSky(kind) && kind != "steam" && kind != "smoke"; }

void moon(Canvas& c, V2 at, float size, Rng& rng) {  // and the stars, which fade towards the horizon
  cairo_set_operator(c, CAIRO_OPERATOR_ADD);
  // A picture 1000 wide gets 200 stars. They end at .4 of the height while their brightness would
  // reach zero at .42, so it stays above zero.
  for (int i = 0; i < c.w() / 5; ++i) {
    const V2 star{rng(0, float(c.w())), rng(0, 1) * c.h() * .4f};
    cairo_arc(c, star.x, star.y, rng(.4f, 1.1f), 0, 2 * kPi);
    fill(c, 0xd0e0ff, rng(.1f, .8f) * (1 - star.y / (.42f * c.h())));
  }
  setGlow(c, at, size * 9, {{0, 0x90b0e0, .45}, {.3, 0x6088c0, .16}, {1, 0, 0}}), cairo_paint(c);
  // The halo was added to the sky, but the disc has to cover the stars behind it, which takes the
  // normal operator again.
  cairo_set_operator(c, CAIRO_OPERATOR_OVER);
  setGlow(c, at, size, {{0, 0xfffcf0, 1}, {.93, 0xe4ecf8, 1}, {1, 0xe4ecf8, 0}}), cairo_paint(c);
}

void firework(Canvas& c, V2 at, float size, Rng& rng) {
  constexpr uint32_t kColours[] = {0xffc040, 0xff5030, 0x60d0ff, 0x80f070};
  const uint32_t colour = kColours[rng.pick(4)];
  cairo_set_operator(c, CAIRO_OPERATOR_ADD);
  cairo_set_line_width(c, std::max(1.f, size * .012f));
  for (int i = 0; i < 90; ++i) {
    // The root spreads the tips evenly over the area instead of crowding them in the middle; the
    // shortest reach is about .32 of the size.
    const float turn = rng(0, 2 * kPi), reach = size * std::sqrt(rng(.1f, 1));
    // Sparks that fly farther sink more: with a size of 100, a reach of 100 drops by 10 pixels and
    // one of 50 by 2.5. The curve sets out straight and bends only towards its tip.
    const V2 way{std::cos(turn) * reach, std::sin(turn) * reach}, tip = at + way + V2{0, .1f * reach * reach / size};
    setFade(c, at, tip, {{.2, colour, 0}, {.8, colour, .6}, {1, 0xfff8e0, 1}});
    cairo_move_to(c, at.x, at.y),
        cairo_curve_to(c, at.x + way.x / 3, at.y + way.y / 3, at.x + way.x * .7f, at.y + way.y * .7f, tip.x, tip.y);
    cairo_stroke(c);
    setGlow(c, tip, size * .05f, {{0, 0xfff8e0, .9}, {.3, colour, .5}, {1, colour, 0}}), cairo_paint(c);
  }
  setGlow(c, at, size * 1.6f, {{0, colour, .3}, {1, colour, 0}}), cairo_paint(c);
  // Put back for whatever is drawn next, which would otherwise be added to the picture as light.
  cairo_set_operator(c, CAIRO_OPERATOR_OVER);
}

// Colours at the foot and at the top, and how dense the smoke is; each puff upwards loses
// `thinner`. Keep puffs * thinner below `thick`, or the topmost would have no density left: 14 *
// .045 = .63 against .75.
struct Smoke {
  int puffs;
  uint32_t low, high;
  float thick, thinner;
};
void raise(const Smoke& smoke, Canvas& c, V2 at, float size, Rng& rng) {
  // From the top down, so that the lower, denser puffs cover the higher ones.
  for (int i = smoke.puffs; i > 0; --i) {
    const float wide = size * (.9f + .22f * i);
    const uint32_t colour = blend(smoke.low, smoke.high, float(i) / smoke.puffs);
    // The drift to the right grows with the square of i and the rise only evenly, so the column
    // leans over as if in a wind: puff 10 is 3 sizes aside and 3.6 up.
    c.paste(puff(96, colour, rng.next(), smoke.thick - smoke.thinner * i), at.x + size * .03f * i * i - wide / 2,
            at.y - size * .36f * i - wide / 2, wide / 96);
  }
}

// Draws one of the `lights`. A `fire` has smoke, too, `smoke` and `steam` have no light, and the others are light
// alone. A `pool` isn't drawn: its light only falls on what lies there.
void shine(Canvas& c, const std::string& kind, V2 at, float size, Rng& rng) {
  // Smoke comes first, so that the glow and the flames of the same fire lie over it.
  if (kind == "fire") raise({10, 0x6a4026, 0x25282f, .75f, .05f}, c, at, size, rng);
  if (kind == "smoke") raise({14, 0x4c4640, 0x8c8880, .75f, .045f}, c, at, size, rng);
  if (kind == "steam") raise({10, 0xe8e0d4, 0xe8e0d4, .3f, .02f}, c, at, size, rng);
  if (!isLight(kind) || kind == "pool") return;
  const bool isFire = kind == "fire";
  const uint32_t colour = kind == "spirit" ? 0x50d8ff : 0xff8020;
  cairo_set_operator(c, CAIRO_OPERATOR_ADD);
  if (isFire) setGlow(c, at, 1.6f * size, {{0, colour, .6}, {.4, colour, .2}, {1, colour, 0}}), cairo_paint(c);
  // The first two rounds draw the heart and the other twelve the sparks. A lamp stops after its
  // heart, and a fire skips it, as its flames are pasted on afterwards.
  for (int i = isFire ? 2 : 0; i < (kind == "lamp" ? 2 : 14); ++i) {  // the light's heart, and sparks around it
    const bool isHeart = i < 2;
    const V2 middle = at + V2{rng(-1, 1), rng(-1.3f, .5f)} * (size * (isHeart ? .12f : 1.1f));
    // Sparks measure 2 to 4 pixels however large or near the light is; only their spread follows
    // its size.
    setGlow(c, middle, isHeart ? (kind == "lamp" ? .5f * size : size) : rng(2, 4),
            {{0, 0xfff4d0, .9}, {.25, colour, .5}, {1, colour, 0}});
    cairo_paint(c);
  }
  cairo_set_operator(c, CAIRO_OPERATOR_OVER);
  if (!isFire) return;
  // The 2 extra pixels keep the flames' canvas from being empty when a distant fire shrinks to
  // nothing.
  const Canvas flames = blaze(int(size * 1.5f) + 2, int(size * 2.1f) + 2, rng(), rng.next());
  // The light's point lies 62 percent down the flames, so more of them rises above it than hangs
  // below.
  c.paste(flames, at.x - flames.w() * .5f, at.y - flames.h() * .62f);
}

void furnish(Landscape& stage, const Recipe& r, bool isSnowy) {
  const bool isWar = r.whole("war");  // if so, things farther away than kBehind are charred
  const float trees = r.number("trees", 40), firs = r.number("firs");
  const uint32_t leaves = blend(0x587c30, r.colour("soil", "6c5840"), .4f);
  const auto treeOf = [&](float detail, uint32_t seed) {
    // The share of firs goes in eighths: .25 accepts the remainders 0 and 1, so a quarter of the
    // seeds; 0 gives none and 1 gives firs alone.
    const bool isFir = seed % 8 < 8 * firs;
    const Solid tree = isFir     ? scenery::fir(13, seed, detail)
                       : isSnowy ? scenery::deadTree(10, seed)
                                 : scenery::leafyTree(12, leaves, seed, detail);
    return isSnowy ? scenery::snowedOn(tree) : tree;
  };
  if (trees > 0) stage.plantWoods(treeOf, trees / 160);
  Rng rng(r.seed());
  for (const auto& [name, at, yaw, size, lift] : placedIn(r, "props")) {
    // Drawn for each prop, whether it needs one or not, so exchanging one name leaves the seeds of
    // the others as they were.
    const uint32_t kind = rng.next();
    Solid thing = thingOf(r, name, kind);
    // Soot before snow, or the snow would be blackened, too. The hero keeps its bare paint in
    // either weather.
    if (isWar && at.y > kBehind) thing = charred(thing, kind);
    if (isSnowy && name != "hero") thing = scenery::snowedOn(thing, .3f);
    stage.put(thing, at, yaw, size * lifeSize(name), lift);
  }
}

// The view through a gunner's sight.
void aim(Canvas& c) {
  const float w = float(c.w()), h = float(c.h()), x = w * .5f, y = h * .47f, r = w * .455f;
  const auto line = [&](V2 from, V2 to) { cairo_move_to(c, from.x, from.y), cairo_line_to(c, to.x, to.y); };
  // The side bars stop at .16 of the radius to leave the middle free. Their marks stand at .33,
  // .5, .67 and .84 of it, every second one taller.
  for (float side : {-1, 1}) {
    line({x + side * r, y}, {x + side * r * .16f, y});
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
  // The lines so far only gathered in one path, and this draws them together. It has to come
  // before the rectangle, which would otherwise join them.
  stroke(c, 1.8, 0x0c0e08, .9);
  // The circle runs against the rectangle's direction, so under cairo's default winding rule its
  // inside counts as zero and stays open, while everything around it turns black.
  cairo_rectangle(c, 0, 0, w, h), cairo_arc_negative(c, x, y, r, 2 * kPi, 0);
  fill(c, 0x060807);
  setGlow(c, {x, y}, r + 1, {{.72, 0, 0}, {.97, 0, .75}, {1, 0, 0}}), cairo_paint(c);
  // A ring 5 wide around r + 3 covers r + .5 to r + 5.5, so it frames the view without narrowing
  // it.
  cairo_arc(c, x, y, r + 3, 0, 2 * kPi);
  setFade(c, {x - r, y - r}, {x + r, y + r}, {{0, 0x9aa098}, {.5, 0x3c423c}, {1, 0x141814}});
  cairo_set_line_width(c, 5), cairo_stroke(c);
}

class Tableau {
 public:
  explicit Tableau(const Recipe& r) : r_(r) {
    for (const char* ofTank : {"role", "size", "running"}) r.text(ofTank);  // unread words would count as misspelt
    // Two distances in one text: "10 20" puts water between 10 and 20 metres beyond the origin.
    std::istringstream(r.text("water")) >> water_.x >> water_.y;
  }

  Canvas picture() {
    // The stage asks these functions for the shape and look of its ground; they read this object's
    // fields, so it has to outlive the stage.
    Landscape stage(
        camera_,
        {[this](V2 p) { return height(p); }, [this](V3 p) { return soil(p); }, [this](V2 p) { return grass(p); }},
        seed_);
    furnish(stage, r_, luma(soil_) > .6f);
    // A pool counts here, though `shine` draws nothing for it. This is how it lights the ground
    // without being seen.
    for (const Placed& light : lights_)
      if (isLight(light.name))
        stage.light({light.at.x, light.at.y, light.lift},
                    (light.name == "spirit" ? Rgb{.5f, 1.6f, 2.4f} : Rgb{2, .95f, .35f}) * hour_.lamps,
                    2.2f * light.size);
    Canvas c = stage.picture(r_.w, r_.h, weather(), daylight());
    // Lights in the sky and behind the veil were drawn during stage.picture, so only the near ones
    // are left. They come before `develop`, to be treated with the rest, and the sight comes after
    // it, to keep its plain colours.
    showLights(c, [](const Placed& light) { return !isInTheSky(light.name) && light.at.y < kBehind; });
    develop(c, 0);
    if (r_.whole("sight")) aim(c);
    c.eachPixel([&](int x, int y, Canvas::Px& p) {
      p *= 1 - hour_.corners * ramp(.3f, .8f, std::hypot(x - r_.w * .5f, y - r_.h * .48f) / r_.w);
    });
    return c;
  }

 private:
  bool isWater(V2 p) const {
    // The same offset moves both shores, so the water winds but keeps its width. Equal ends leave
    // no point between them, and so no water.
    const float shore = 5 * cloud({p.x * .12f, 3, 0}, seed_, 3) - 2.5f;
    return p.y > water_.x + shore && p.y < water_.y + shore;
  }
  float height(V2 p) const {
    // Without lumps the water lies flat. Hills begin only 35 metres away, so the stage itself
    // stays nearly level.
    const float lumps = isWater(p) ? 0 : .25f * patches(p, 3, seed_, 4);
    return 2.4f * hills_ * ramp(35, 150, p.y) * patches(p, 60, seed_) + lumps;
  }
  Finish soil(V3 at) const {
    const V2 p{at.x, at.y};
    if (isWater(p)) {
      // Noise six times finer in y than in x gives long ripples lying across the view.
      const float wave = cloud({at.x * .25f, at.y * 1.5f, 0}, seed_, 4);
      return {.colour = mix(zenith_ * .55f + rgb(0x204c5c) * .6f, horizon_, ramp(.35f, .75f, wave) * .75f)};
    }
    const float lumps = patches(p, 2.5f, seed_, 4) + .6f * patches(p, .25f, seed_, 2);
    // Squaring deepens the hollows: lumps of 1 give 1.4 times the soil's colour, and lumps of .5
    // only .43.
    return {.colour = soil_ * (.1f + lumps * lumps * 1.3f), .gloss = .05f, .rough = .3f};
  }
  float grass(V2 p) const {  // grass grows where the soil has a strong colour, not on snow or stone
    // How far the weakest channel falls below the strongest: white gives 0, and {.4, .3, .2} gives
    // .5. Below .4 nothing grows.
    const float green = 1 - std::min({soil_.x, soil_.y, soil_.z}) / std::max({soil_.x, soil_.y, soil_.z});
    return green < .4f || isWater(p) ? 0 : grass_ * green * (.3f + .7f * ramp(.35f, .65f, patches(p, 5, seed_)));
  }

  DrawOptions daylight() const {
    DrawOptions o;
    o.skyLights = 8, o.keyLights = 3, o.exposure = r_.number("exposure", hour_.exposure);
    o.key = sun_ * 1.8f + Rgb{1, 1, 1} * hour_.white, o.keyFrom = {-.7f, -.45f, hour_.high};
    o.sky = zenith_ + Rgb{.3f, .32f, .38f};
    // A second light in the sun's colour, from the right and from behind the things, opposite the
    // main one.
    o.extra = {{{.6f, .7f, .35f}, sun_ * 2.2f, false}};
    return o;
  }

  // Not const, because the functions it hands over draw from rng_ when the stage calls them.
  Weather weather() {
    const Rgb clouds = (zenith_ * .6f + mix(sun_, horizon_, .5f) * .5f) * hour_.clouds;
    Weather weather{
        zenith_,    horizon_, clouds, sun_, {r_.number("sunat", .5f), eyeline_ - .2f}, r_.number("rays", hour_.rays),
        hour_.clear};
    weather.inTheSky = [this](Canvas& sky) {
      showLights(sky, [](const Placed& light) { return isInTheSky(light.name); });
    };
    // Captures nothing, so it can pass as the plain function pointer that showLights takes. The
    // veil below copies it, since it is called after this method has ended.
    const auto hangsBehind = [](const Placed& light) { return !isInTheSky(light.name) && light.at.y >= kBehind; };
    if (std::ranges::any_of(lights_, hangsBehind))
      weather.veil = [=, this](Canvas& veil) { showLights(veil, hangsBehind); };
    return weather;
  }

  void showLights(Canvas& c, bool (*areWanted)(const Placed& light)) {
    for (const Placed& light : lights_) {
      if (!areWanted(light)) continue;
      const V2 at = camera_.project({light.at.x, light.at.y, light.lift});
      // Metres become pixels by the distance from the eye, 13 before the origin: a light at y = 13
      // looks half as large as one at 0. It has to stand beyond y = -13.
      const float size = light.size * camera_.scale / (light.at.y + 13);
      if (light.name == "moon")
        moon(c, at, size, rng_);
      else if (light.name == "firework")
        firework(c, at, size, rng_);
      else
        shine(c, light.name, at, size, rng_);
    }
  }

  // The order matters: colours need hour_, the camera needs eyeline_, and rng_ needs seed_, each
  // declared earlier.
  const Recipe& r_;
  const Hour& hour_ = chosen(r_, "sky", kHours);
  const Rgb zenith_ = rgb(r_.colour("zenith", hour_.zenith)), horizon_ = rgb(r_.colour("horizon", hour_.horizon)),
            sun_ = rgb(r_.colour("sun", hour_.sun)), soil_ = rgb(r_.colour("soil", "6c5840"));
  const uint32_t seed_ = r_.seed();
  const float eyeline_ = r_.number("eyeline", .64f), hills_ = r_.number("hills", 5), grass_ = r_.number("grass", .5f);
  V2 water_;  // the y at which it begins and ends
  // The eye looks level, so `eyeline` is the height of the horizon in the picture: at .64 it lies
  // below the middle and things rise against the sky.
  const Camera camera_ =
      Camera::lens({0, -13, 2}, {0, 0, 2}, r_.w* r_.number("lens", 1.25f), {r_.w / 2.f, r_.h* eyeline_});
  const std::vector<Placed> lights_ = placedIn(r_, "lights");
  Rng rng_{seed_};
};

Canvas tableau(const Recipe& r) { return Tableau(r).picture(); }
}  // namespace

FamilyGroup tableauFamilies() { return {{"tableau", tableau}}; }
