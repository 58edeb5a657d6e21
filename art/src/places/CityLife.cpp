/*
 * Draws the small films that are laid over the picture of the city and writes them, with their
 * paths, as one effect. Each helper renders its frames through `EffectFile::frame` and gets back
 * names; a part then joins a list of such names with keys that say where it is and when. Places
 * come from the camera, poses and constants of `City`, so that films and picture agree. Frames
 * that look alike are drawn once and named repeatedly, which keeps the effect small.
 */
#include "places/City.h"

#include "drawing/Brush.h"
#include "drawing/Movement.h"
#include "fire/Smoke.h"
#include "machines/Tank.h"

namespace {
constexpr float kLength = 90, kStep = .125f;  // seconds; CityMap.cpp shows a new moment after each step

// With its middle at the origin, the camera gives pixels counted from there with y down, so only
// the sign of y has to change.
V2 inPicture(V3 p) {  // from the picture's middle, y up
  const V2 at = City::camera({}).project(p);
  return {at.x, -at.y};
}

// Puts the origin of the solid in the middle of a square picture. Parts are placed by their
// middle, so a key can simply name the spot where that origin belongs.
Canvas alone(const Solid& s, int size, bool castsShadow = true) {
  DrawOptions o = City::daylight();
  o.samples = 4, o.shadow = castsShadow, o.shadowMap = 300;
  return Canvas(draw(s, City::camera({size * .5f, size * .5f}), size, size, o));
}

// ---- Smoke: puffs follow each other, and after two of them the film begins anew.

constexpr V2 kPlume{260, 200}, kMouth{16, 12};  // the picture's size; the chimney's mouth, from the lower left corner

// At each moment 14 puffs are under way, at ages spread evenly from 0 to 1. The film has 2 * 8 =
// 16 pictures, or 2 seconds.
std::vector<std::string> smoke(EffectFile& effect) {
  constexpr int kPuffs = 2, kAlive = 14, kSteps = 8;  // `kSteps`: pictures from one puff to the next
  constexpr float kDrawn = 90;
  std::vector<Canvas> puffs;
  for (uint32_t i = 0; i < kPuffs; ++i) puffs.push_back(puff(int(kDrawn), 0xf4ece0, i + 5)), puffs.back().blur(4);
  std::vector<std::string> film;
  for (int step = 0; step < kPuffs * kSteps; ++step) {
    Canvas c(int(kPlume.x), int(kPlume.y));
    // The oldest puff comes first, so that younger ones cover it near the mouth.
    for (int i = kAlive - 1; i >= 0; --i) {
      const float age = (i + float(step % kSteps) / kSteps) / kAlive, size = 13 + 76 * std::pow(age, .85f);
      // Keeps a puff's look while it ages: eight steps later it has i + 1 and step / kSteps is
      // also one higher, so the difference is the same. The added 28 keeps the number from falling
      // below zero and does not change its remainder by 2.
      const Canvas& one = puffs[size_t(step / kSteps - i + kAlive * kPuffs) % kPuffs];
      const V2 at{kMouth.x + 180 * std::pow(age, 1.25f), kPlume.y - kMouth.y - 140 * std::pow(age, .75f)};
      // Both ends are 0, so puffs neither pop up nor vanish suddenly; by an age of about .04 the
      // puff is at full strength.
      const float thick = std::min(1.f, 26 * age) * (1 - age);
      c.paste(one, at.x - size / 2, at.y - size / 2, size / kDrawn, thick);
    }
    film.push_back(effect.frame(std::move(c)));
  }
  return film;
}

// ---- The flag on the command centre

std::vector<std::string> flag(EffectFile& effect) {
  constexpr int kSteps = 14, kFolds = 12;
  constexpr float kLong = 4.4f, kDeep = 2.5f;
  std::vector<std::string> film;
  for (int step = 0; step < kSteps; ++step) {
    Solid s([](V3, V3, float) { return Finish{.colour = rgb(0xb03426), .gloss = .1f}; });
    // `along` scales the wave, so the edge at the pole stays still. The phase moves by one whole
    // turn in 14 steps, which makes the last picture lead into the first. The upper corner at the
    // pole is the origin, and `drawCityLife` puts it on the pole's top.
    const auto at = [&](int fold, float down) {
      const float along = float(fold) / kFolds,
                  wave = std::sin(2 * kPi * (1.3f * along - float(step) / kSteps + .1f * down));
      return V3{along * kLong, .55f * along * wave, -down * kDeep - .35f * along + .22f * along * wave};
    };
    for (int i = 0; i < kFolds; ++i) s.quad(at(i, 1), at(i + 1, 1), at(i + 1, 0), at(i, 0));
    film.push_back(effect.frame(alone(s, 100, false)));
  }
  return film;
}

// ---- A tank on the training ground looks about

Solid withTurretAt(const Tank& tank, float degrees) {
  // Takes two copies of the tank and strips each of what the other keeps. A triangle belongs to
  // the turret if it is marked as part 1 or lies wholly above 58 % of the height; one that crosses
  // that line stays with the hull.
  Solid hull = tank.solid, turret = tank.solid;
  const auto isTurret = [&](const Tri& t) {
    return t.part == 1 || std::min({t.p[0].z, t.p[1].z, t.p[2].z}) > .58f * tank.height;
  };
  std::erase_if(hull.tris, isTurret);
  std::erase_if(turret.tris, [&](const Tri& t) { return !isTurret(t); });
  hull.add(turret.turned(degrees), {});
  return hull;
}

std::vector<std::string> lookout(EffectFile& effect, float yaw) {
  // Equal neighbours are pauses. The row begins and ends at 0 so that the film can repeat.
  constexpr float kAims[] = {0, 48, 48, -20, -60, -60, 0}, kEach = 3;  // degrees; seconds from each to the next
  constexpr float kFinest = 4;
  const Tank tank = buildTank(someTank(TankKind::Medium, 2, 41));
  std::map<int, std::string> drawn;
  std::vector<std::string> film;
  // Six stretches of 3 seconds give 144 moments. The end is cut a little short so that `from + 1`
  // stays within `kAims`.
  for (float t = 0; t < kEach * (std::size(kAims) - 1) - .01f; t += kStep) {
    const int from = int(t / kEach);
    // Angles are rounded to 4 degrees and serve as keys of `drawn`, so at most 28 pictures are
    // rendered. At t = 1.5 the turret is halfway to 48 degrees, and 24 / 4 gives 6.
    const int aim = std::lround(mix(kAims[from], kAims[from + 1], ramp(.1f, .9f, t / kEach - from)) / kFinest);
    if (!drawn.contains(aim)) drawn[aim] = effect.frame(alone(withTurretAt(tank, aim * kFinest).turned(yaw), 110));
    film.push_back(drawn[aim]);
  }
  return film;
}

// ---- A loaded lorry comes to the depot, and drives back empty

std::vector<V3> rounded(std::vector<V3> way) {
  // Each pass cuts the corners: a stretch is replaced by its points at a quarter and three
  // quarters, while both ends of the way stay. The number of points doubles each time, from 6 to
  // 48. `way` must not be empty.
  for (int pass = 0; pass < 3; ++pass) {
    std::vector<V3> finer{way.front()};
    for (size_t i = 1; i < way.size(); ++i)
      finer.push_back(mix(way[i - 1], way[i], .25f)), finer.push_back(mix(way[i - 1], way[i], .75f));
    finer.push_back(way.back());
    way = finer;
  }
  return way;
}

// Follows the way at constant speed and adds one frame and one key for every step, so both lists
// stay equally long.
Part drive(EffectFile& effect, const std::vector<V3>& way, float start, bool isLoaded) {
  constexpr float kSpeed = 4.4f, kTurn = 7.5f, kKeepsRight = 1.3f, kFade = 1;
  const Solid car = lorry(isLoaded);
  std::map<int, std::string> drawn;
  Part part{{}, {}, false, kStep};
  float left = 0, t = start;
  for (size_t i = 1; i < way.size(); ++i) {
    const V3 along = way[i] - way[i - 1], ahead = unit(along);
    // `left` is the distance from the start of this stretch, .55 m more at each step. What reaches
    // beyond its end is carried into the next, so corners do not disturb the pace, and a stretch
    // shorter than a step may pass without a key.
    for (; left < length(along); left += kSpeed * kStep, t += kStep) {
      const int course = std::lround(heading(ahead) / kTurn);
      if (!drawn.contains(course)) drawn[course] = effect.frame(alone(car.turned(course * kTurn), 84));
      part.frames.push_back(drawn[course]);
      // {ahead.y, -ahead.x} points to the right of the course: driving along +x, it is -y. Lorries
      // that come and go therefore keep to different sides.
      part.keys.push_back({t, inPicture(way[i - 1] + ahead * left + V3{ahead.y, -ahead.x, 0} * kKeepsRight)});
    }
    left -= length(along);
  }
  // At the depot's gate, the loaded lorry fades out and the empty one fades in.
  for (Key& key : part.keys) key.opacity = 255 * clamp01((isLoaded ? t - kStep - key.t : key.t - start) / kFade);
  // The fade above treats only the end at the depot; this also hides the far end. It needs at
  // least one key, so the way must have some length.
  part.keys.front().opacity = part.keys.back().opacity = 0;
  return part;
}

// ---- The shadow of a cloud

Canvas shade(int w, int h, uint32_t seed) {
  // `ramp` leaves full shade within .45 of the middle and none beyond .9, and the cloud noise
  // shifts that border to make it ragged.
  Canvas c(w, h);
  c.eachPixel([=](int x, int y, Canvas::Px& p) {
    const float u = 2.f * x / w - 1, v = 2.f * y / h - 1, thick = cloud({u * 2, v * 1.4f, .5f}, seed, 4);
    p = {.03f, .06f, .12f, .4f * ramp(.9f, .45f, std::hypot(u, v) + 1.2f * (thick - .5f))};
  });
  return c;
}
}  // namespace

void drawCityLife(const std::string& name, Output& out) {
  EffectFile effect(name);
  Movement life{kLength, true, {}};

  const Pose training = City::place(&CityBuilder::trainingGround);
  life.parts.push_back({lookout(effect, training.yaw + 80), {{0, inPicture(training({1, 3.5f, 0}))}}, false, kStep});

  std::vector<V3> way;
  // `kDelivery` counts from the lower left corner but `ground` from the middle: {1480, 645}
  // becomes {780, 195}, beyond the right edge at 700.
  for (V2 at : City::kDelivery) way.push_back(City::ground(at - V2{City::kWidth, City::kHeight} * .5f));
  life.parts.push_back(drive(effect, rounded(way), 6, true));
  std::reverse(way.begin(), way.end());
  life.parts.push_back(drive(effect, rounded(way), 48, false));

  const V2 pole = inPicture(City::place(&CityBuilder::commandCentre)(City::kFlagpole));
  life.parts.push_back({flag(effect), {{0, pole}}, false, kStep});

  std::vector<std::string> film = smoke(effect);
  for (V3 chimney : City::kChimneys) {
    const V2 top = inPicture(City::place(&CityBuilder::factory)(chimney));
    // The key names the middle of the picture, which lies 114 pixels right of the chimney's mouth
    // and 88 above it.
    life.parts.push_back({film, {{0, top + kPlume * .5f - kMouth}}, false, kStep});
    // The next chimney shows the same pictures five steps ahead, so the three do not puff in time
    // and nothing more has to be drawn.
    std::rotate(film.begin(), film.begin() + 5, film.end());
  }

  const std::string shadow = effect.frame(shade(200, 130, 3));
  for (float from : {-2100, -700})
    life.parts.push_back({{shadow}, {{0, {from, -120}, 0, {6, 6}}, {kLength, {from + 2800, 160}, 0, {6, 6}}}});
  effect.add(life);
  effect.write(out);
}

Canvas walker(int w, int h, float way) {
  // `along` goes from 0 to 1 and back: at way = .75 he is halfway and `turn` is -1.
  const float turn = way < .5f ? 1 : -1, along = way < .5f ? way * 2 : 2 - way * 2;
  // Eight whole swings in one round, four each way. The stride is 0 at way = 0, .5 and 1, so his
  // legs are together when he turns and when the film repeats.
  const float stride = std::sin(way * 40 * kPi / 2.5f);
  Solid s;
  const int cloth = s.addPaint(plain(0x6a6c48, .1f, 0, .3f)), steel = s.addPaint(plain(0x4c5440, .3f, .2f)),
            skin = s.addPaint(plain(0xc49a78, .1f)), wood = s.addPaint(plain(0x4c3626, .2f)),
            leather = s.addPaint(plain(0x2c2620, .2f));
  Camera camera = City::camera({w * .5f, h * .78f});
  const V3 at{(along - .5f) * (w - 24.f) / camera.scale, 0, 0};
  camera.scale *= 1.25f;
  const auto limb = [&](int paint, V3 from, V3 to, float thick) { s.use(paint).tube({at + from, at + to}, thick, 7); };
  for (float side : {-1, 1}) {
    // The legs swing against each other, and each arm against the leg on its own side.
    const float swing = side * stride * .42f;
    limb(cloth, {0, side * .14f, .95f}, {swing * .5f, side * .14f, .5f}, .13f);
    limb(leather, {swing * .5f, side * .14f, .5f}, {swing, side * .14f, .08f}, .12f);
    limb(cloth, {0, side * .33f, 1.5f}, {-swing * .6f, side * .36f, 1}, .1f);
  }
  s.use(cloth).lathe(at + V3{0, 0, .9f}, kUp, {{0, .24f}, {.3f, .26f}, {.65f, .3f}, {.75f, .12f}, {.8f, 0}}, 12);
  s.use(skin).lathe(at + V3{0, 0, 1.68f}, kUp, {{0, .08f}, {.1f, .16f}, {.25f, .15f}, {.34f, 0}}, 10);
  s.use(steel).lathe(at + V3{0, 0, 1.86f}, kUp, {{0, .27f}, {.08f, .24f}, {.2f, .15f}, {.26f, 0}}, 12);
  // Only this piece depends on `turn`; its slant shows which way he goes.
  limb(wood, {-.3f * turn, -.26f, 2.2f}, {.1f * turn, -.3f, 1.15f}, .06f);
  DrawOptions o;
  o.samples = 4, o.shadow = true, o.exposure = .62f, o.keyFrom = {-.74f, -.1f, .66f};
  return Canvas(draw(s, camera, w, h, o));
}
