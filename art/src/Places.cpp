/*
 * Models two kinds of scenery as solids, renders them and finishes the result as flat pictures.
 * hangar() draws an empty place for a tank in a furnished hall and then works on the image with
 * blur, light and grain, where each step builds on the one before. battlefield() makes ground that
 * repeats after a given step in pixels, so whatever it puts there must repeat by the same step.
 * tree() and rock() add single things to a solid and depend on nothing but their arguments.
 */
#include "Places.h"

#include "Paints.h"
#include "Tank.h"
#include "Things.h"

// u * u + v * v is 0 in the middle, 1 where the axes meet the edges and 2 in the corners. Up to
// .35 nothing changes, and from 1.5 on the colour keeps 1 - amount, so .62 leaves .38 in the
// corners. Alpha stays as it was.
void darkenCorners(Canvas& c, float amount) {
  float w = c.w(), h = c.h();
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    float u = (x - w * .5f) / (w * .5f), v = (y - h * .5f) / (h * .5f),
          k = 1 - amount * ramp(.35f, 1.5f, u * u + v * v);
    p.r *= k, p.g *= k, p.b *= k;
  });
}

namespace {
Pose moved(V3 at, float yaw = 0, float size = 1) { return {at, yaw, 0, 0, size}; }
}  // namespace

// The point 1.15 above the origin falls on `centre`. It lies about 16 units from the lens, so at
// zoom 1 one unit there is some 56 pixels.
Camera garageLens(V2 centre, float zoom) { return Camera::lens({0, -15.5f, 5.f}, {0, 0, 1.15f}, 900 * zoom, centre); }

// Kind 1 is a round crown on a trunk, 2 a cone of leaves in tiers without a trunk, and 3 a bare
// trunk with seven branches. Heights and widths are shares of `size`.
void tree(Solid& s, V3 at, float size, int kind, uint32_t seed) {
  Rng r(seed);
  int bark = s.addPaint(plain(0x54432f, .05f, 0, .5f));
  s.use(bark);
  if (kind == 3 || kind == 1)
    s.lathe(at, {r(-.08f, .08f), r(-.08f, .08f), 1}, {{0, .07f * size}, {size * .7f, .035f * size}, {size * .72f, 0}},
            7);
  if (kind == 3) {
    for (int i = 0; i < 7; ++i) {
      float a = r(0, 6.28f), z = r(.3f, .7f) * size;
      s.lathe(at + V3{0, 0, z}, {std::cos(a), std::sin(a), .9f},
              {{0, .025f * size}, {size * r(.2f, .4f), .006f * size}}, 5);
    }
    return;
  }
  float hue = r(0, 1);
  Rgb c = kind == 2 ? mix(rgb(0x36452e), rgb(0x445438), hue) : mix(rgb(0x4c5a30), rgb(0x66683a), hue);
  int leaf = s.addPaint([c](V3 p, V3 n, float e) {
    return Finish{c * (.42f + .75f * e + .30f * noise(p * 3.f, 5)) * (1 + .3f * n.z), .05f, 0, 0, 0};
  });
  s.use(leaf);
  auto leaves = [&](V3 c0, V3 rad, int n, float q) {  // small scales on a ball
    for (int i = 0; i < n; ++i) {
      // z starts at -.55, so the underside of the ball gets no scales. max() keeps rounding from
      // handing sqrt a negative number.
      float z = r(-.55f, 1), t = r(0, 6.283f), k = std::sqrt(std::max(0.f, 1 - z * z));
      V3 d{k * std::cos(t), k * std::sin(t), z};
      V3 p = c0 + d * rad * r(.85f, 1.2f);
      V3 u = unit(cross(d, V3{r(-1, 1), r(-1, 1), r(-1, 1)})), v = unit(cross(d, u) + d * r(-.5f, .5f));
      // The normal follows the ball and leans a little upwards, not the scale itself, so that the
      // crown is shaded as one round mass and not as single splinters.
      V3 nn = unit(d + V3{0, 0, .25f});
      s.triSmooth(p - u * q, p + u * q, p + v * q * 1.6f, nn, nn, nn, r(0, 1));
    }
    // A solid core of .85 of the radius closes the view between the scales, which lie from .85 to
    // 1.2.
    s.loft({{c0.z - rad.z * .5f, c0.x, rad.x * .6f, rad.x * .6f, rad.y * .6f, 2},
            {c0.z, c0.x, rad.x * .85f, rad.x * .85f, rad.y * .85f, 2},
            {c0.z + rad.z * .6f, c0.x, rad.x * .6f, rad.x * .6f, rad.y * .6f, 2},
            {c0.z + rad.z * .85f, c0.x, rad.x * .2f, rad.x * .2f, rad.y * .2f, 2}},
           10, {{0, c0.y, 0}});
  };
  if (kind == 2) {
    // Tiers shrink as they rise: the lowest has a radius of .30 * size at a height of .22, the
    // fifth .096 at about .80, and their scales go down from 70 to 36.
    for (int i = 0; i < 5; ++i) {
      float k = i / 5.f, rr = size * .30f * (1 - k * .85f);
      leaves(at + V3{0, 0, size * (.22f + .72f * k)}, {rr, rr, size * .14f}, int(70 * (1 - k * .6f)), size * .045f);
    }
  } else {
    for (int i = 0; i < 8; ++i) {
      // 2.4 radians is close to the golden angle, so the balls go round the trunk without lining
      // up. Ball 0 sits in the middle at .76 of the height and closes the top.
      float a = i * 2.4f + r(0, 1), d = i ? size * r(.12f, .27f) : 0, q = size * r(.13f, .20f);
      leaves(at + V3{std::cos(a) * d, std::sin(a) * d, size * (.60f + (i ? r(-.14f, .16f) : .16f))}, {q, q, q * .8f},
             95, size * .028f);
    }
  }
}

void rock(Solid& s, V3 at, float size, int paint, uint32_t seed) {
  Rng r(seed);
  std::vector<Solid::Plane> pl;
  for (int i = 0; i < 13; ++i) {
    float z = r(-.3f, 1), t = r(0, 6.283f), k = std::sqrt(1 - z * z);
    V3 n{k * std::cos(t), k * std::sin(t), z};
    // The rock is what remains behind all planes. dot(n, at) moves a plane from the origin to the
    // rock's place, and steep normals with z above .6 cut closer, which flattens the top.
    pl.push_back({n, size * r(.7f, 1.f) * (z > .6f ? .6f : 1) + dot(n, at)});
  }
  // These planes bound the rock where the random ones leave a side open: 1.05 * size sideways and
  // .62 upwards. The last plane lies .3 * size below `at`, so the rock sits in the ground and not
  // on it.
  for (V3 n : {V3{1, 0, 0}, V3{-1, 0, 0}, V3{0, 1, 0}, V3{0, -1, 0}, V3{0, 0, 1}})
    pl.push_back({n, size * (n.z > 0 ? .62f : 1.05f) + dot(n, at)});
  pl.push_back({{0, 0, -1}, size * .3f - at.z});
  s.use(paint);
  s.convex(pl, size * .08f);
}

// ---------------------------------------------------------------- hangar

Canvas hangar(int w, int h, V2 tank, uint32_t seed) {
  Solid s;
  Rng r(seed);
  const float X = 19, Y = 15, Z = 9.6f;
  int floor = s.addPaint([=](V3 p, V3, float) {
    float n = cloud(p * .5f, seed, 5), fine = noise(p * 9.f, seed + 1);
    Rgb c = rgb(0x66665e) * (.55f + .6f * n + .12f * fine);
    // Slabs of 4 by 4 units: the value reaches 2 on a joint, and just the last few hundredths are
    // darkened. fmod keeps the sign of its argument, so 60 and 61 are added to stay positive over
    // the whole floor; 61 also moves the joints across to y = -1, 3, 7.
    float jx = std::fabs(std::fmod(p.x + 60, 4.f) - 2), jy = std::fabs(std::fmod(p.y + 61, 4.f) - 2);
    c = c * (1 - .5f * ramp(1.975f, 1.99f, std::max(jx, jy)));
    c = mix(c, rgb(0x2a2723), .75f * ramp(.60f, .75f, cloud(p * .35f + V3{7, 3, 0}, seed + 2, 4)));  // oil
    // A worn ring of 5.6 units around the tank's place, in dashes of .12 radians light and .08
    // dark. Adding 20 keeps the angle from atan2 positive for fmod.
    float d = std::hypot(p.x, p.y * 1.02f), a = std::atan2(p.y, p.x);
    float paint = ramp(.0f, .03f, .10f - std::fabs(d - 5.6f)) * ramp(.3f, .45f, noise(p * 3.f, seed + 4));
    bool dash = std::fmod(a + 20, .2f) < .12f;
    c = mix(c, rgb(dash ? 0xb9924a : 0x2a2a26), paint * .8f);
    // Two tracks, 1.35 to either side of a slightly slanting line, with a bar every quarter of a
    // unit.
    float marks = ramp(0, .1f, .22f - std::fabs(std::fabs(p.x * .9f + p.y * .22f) - 1.35f)) *
                  (std::fmod(p.y * 4 + 80, 1.f) < .55f ? 1 : .3f);
    c = c * (1 - .25f * marks * ramp(.35f, .6f, n));
    return Finish{c, .34f + .3f * ramp(.55f, .7f, n), 0, 0, .04f};
  });
  s.use(floor);
  s.quad({-X, -13, 0}, {X, -13, 0}, {X, Y, 0}, {-X, Y, 0});

  auto sheet = [&](uint32_t hex) {
    Rgb c = rgb(hex);
    return s.addPaint([=](V3 p, V3, float e) {
      // The noise is stretched along z, so the rust runs down in streaks. The last factor darkens
      // the foot of the walls, from .62 at the floor to full colour at 2.5.
      float streak = noise({p.x * 2.3f, p.y * 2.3f, p.z * .25f}, seed + 7), n = cloud(p * .5f, seed + 8, 4);
      Rgb k = mix(c * (.6f + .6f * n), rgb(0x5c3f29), .5f * ramp(.6f, .85f, streak) * ramp(.45f, .6f, n));
      return Finish{k * (1 + .6f * e) * mix(.62f, 1.f, ramp(0, 2.5f, p.z)), .22f, 0, 0, .02f};
    });
  };
  int wall = sheet(0x6a7064), lower = sheet(0x464d44), girder = sheet(0x4d5250),
      dark = s.addPaint(plain(0x1c1f20, .3f, .2f));
  int pane = s.addPaint([=](V3 p, V3, float) {
    float n = cloud(p * 1.3f, seed + 9, 3);
    return Finish{mix(rgb(0xcfd3bd), rgb(0xe9dfb6), n), .5f, 0, .75f + .5f * n, 0};
  });
  // Back wall: a plinth, ribs, a band of windows, a great door.
  s.use(lower);
  s.box({-X, Y, 0}, {X, Y + .4f, 2.2f}, .03f);
  s.use(wall);
  s.box({-X, Y + .1f, 2.2f}, {X, Y + .4f, Z}, 0);
  for (float x = -X; x < X; x += .62f) s.box({x, Y - .04f, 2.2f}, {x + .30f, Y + .12f, Z}, .03f);
  for (int i = 0; i < 6; ++i) {
    float x = -16.2f + i * 6.1f;
    // Places 2 and 3 begin at x = -4.0 and 2.1, where the door stands from -4.6 to 4.6.
    if (i == 2 || i == 3) continue;
    s.use(dark);
    s.box({x, Y - .16f, 4.0f}, {x + 4.6f, Y + .1f, 7.4f}, .03f);
    s.use(pane);
    for (int a = 0; a < 6; ++a)
      for (int b = 0; b < 3; ++b)
        s.box({x + .12f + a * .74f, Y - .19f, 4.15f + b * 1.08f},
              {x + .12f + a * .74f + .64f, Y - .15f, 4.15f + b * 1.08f + .96f}, 0);
  }
  s.use(lower);
  for (int i = 0; i < 2; ++i) {
    float x = -4.6f + i * 4.65f;
    s.box({x, Y - .35f, 0}, {x + 4.55f, Y - .1f, 6.4f}, .04f);
    s.use(girder);
    for (float z : {.2f, 3.1f, 6.0f}) s.box({x, Y - .48f, z}, {x + 4.55f, Y - .34f, z + .28f}, .03f);
    for (float u : {0.f, 2.13f, 4.27f}) s.box({x + u, Y - .48f, 0}, {x + u + .28f, Y - .34f, 6.4f}, .03f);
    // The bars switched the paint to girder; without this the second leaf would get that paint as
    // well.
    s.use(lower);
  }
  s.use(girder);
  s.box({-5.4f, Y - .6f, 6.4f}, {5.4f, Y - .2f, 6.9f}, .05f);
  // Side walls and columns.
  for (float side : {-1.f, 1.f}) {
    s.use(wall);
    s.box({side * X - .2f, -13, 0}, {side * X + .2f, Y, Z}, 0);
    for (float y = -6; y < Y; y += 5.2f) {
      s.use(girder);
      s.box({side * (X - .9f) - .28f, y, 0}, {side * (X - .9f) + .28f, y + .5f, Z}, .05f);
      s.box({side * (X - .9f) - .5f, y - .2f, 0}, {side * (X - .9f) + .5f, y + .7f, .35f}, .05f);
    }
  }
  // Roof trusses.
  s.use(girder);
  // The trusses at 4.4 and 9.6 share their y with columns of the side walls, which stand every 5.2
  // units from -6, so moving one calls for moving the other.
  for (float y : {4.4f, 9.6f, 14.2f}) {
    s.box({-X, y, 8.1f}, {X, y + .25f, 8.35f}, .03f), s.box({-X, y, 9.6f}, {X, y + .25f, 9.85f}, .03f);
    for (float x = -X; x < X; x += 2.2f)
      s.tube({{x, y + .12f, 8.2f}, {x + 1.1f, y + .12f, 9.7f}, {x + 2.2f, y + .12f, 8.2f}}, .07f, 5);
  }
  for (float x : {-8.5f, 8.5f}) {  // lamps
    s.use(dark);
    s.tube({{x, 6.4f, 9.7f}, {x, 6.4f, 7.5f}}, .03f, 5);
    s.lathe({x, 6.4f, 7.0f}, {0, 0, 1}, {{0, .62f}, {.12f, .6f}, {.38f, .22f}, {.5f, .1f}, {.5f, 0}}, 22, .02f);
    s.use(pane);
    s.lathe({x, 6.4f, 6.98f}, {0, 0, -1}, {{0, .5f}, {.06f, .3f}, {.08f, 0}}, 20);
  }
  // Things that stand about.
  auto put = [&](const char* n, int q, V3 at, float yaw, float size) {
    s.add(buildThing(n, q, seed + 5), moved(at, yaw, size));
  };
  for (int i = 0; i < 3; ++i) put("drum", 1, {-12.6f + i * 1.15f, 10.6f + (i % 2) * .9f, 0}, i * 40.f, .85f);
  put("drum", 6, {-13.4f, 9.3f, 0}, 0, .85f);
  put("crate", 1, {11.2f, 10.8f, 0}, 12, 1.15f), put("crate", 1, {13.8f, 11.4f, 0}, -8, 1.15f),
      put("crate", 2, {12.4f, 11.2f, 1.4f}, 20, 1.1f);
  put("crate", 1, {-9.2f, 12.6f, 0}, 4, 1.2f), put("engine", 1, {8.4f, 12.0f, .5f}, 25, 1.1f);
  for (int i = 0; i < 7; ++i) put("shell", 1, {6.2f + i * .34f, 13.4f - (i % 2) * .3f, 0}, 0, .55f);
  // A base for the engine, which was put at a height of .5, the top of this box.
  s.use(dark);
  s.box({7.1f, 11.3f, 0}, {9.8f, 12.8f, .5f}, .05f);
  // Fixed numbers and not the seed choose the parked tanks. They stand outside the painted ring,
  // whose middle stays empty.
  Tank parked[2] = {buildTank(someTank(TankKind::Medium, 2, 11)), buildTank(someTank(TankKind::Heavy, 1, 5))};
  s.add(parked[0].solid, moved({-10.8f, 3.6f, 0}, -62)), s.add(parked[1].solid, moved({12.2f, 3.8f, 0}, 238));

  DrawOptions o;
  o.samples = 2, o.exposure = .40f, o.shadowMap = 1400;
  o.skyLights = 48, o.keyLights = 16;
  o.sky = {.40f, .47f, .55f}, o.key = {2.9f, 2.45f, 1.75f}, o.keyFrom = {-.62f, -.12f, .92f};
  Canvas c(draw(s, garageLens(tank), w, h, o));
  // Daylight above the trusses, and a lens that keeps only the tank's place sharp.
  Canvas sky(w, h);
  // The hall has no roof, so the picture is laid over this gradient, which shows where nothing was
  // drawn. Below y = 40 cairo goes on with the last colour.
  cairo_pattern_t* day = cairo_pattern_create_linear(0, 0, w, 40);
  cairo_pattern_add_color_stop_rgb(day, 0, .62, .62, .54), cairo_pattern_add_color_stop_rgb(day, 1, .30, .32, .31);
  cairo_set_source(sky, day), cairo_paint(sky), cairo_pattern_destroy(day);
  sky.paste(c, 0, 0);
  c = std::move(sky);
  // The copy has to be taken before the blur. The mask then lays it back over the blurred picture:
  // with tank.y = 415 nothing of it shows above 345 and all of it from 435 down.
  Canvas sharp(w, h);
  sharp.paste(c, 0, 0);
  c.blur(1);
  cairo_pattern_t* near = cairo_pattern_create_linear(0, tank.y - 70, 0, tank.y + 20);
  cairo_pattern_add_color_stop_rgba(near, 0, 0, 0, 0, 0), cairo_pattern_add_color_stop_rgba(near, 1, 0, 0, 0, 1);
  cairo_set_source_surface(c, sharp.surface(), 0, 0);
  cairo_mask(c, near);
  cairo_pattern_destroy(near);
  cairo_pattern_t* pool =
      cairo_pattern_create_radial(tank.x - 60, tank.y, 20, tank.x, tank.y + 30, w * .36);  // a warm pool on the floor
  cairo_pattern_add_color_stop_rgba(pool, 0, 1, .86, .6, .16),
      cairo_pattern_add_color_stop_rgba(pool, 1, 1, .86, .6, 0);
  // SCREEN can only lighten. The operator stays set on the canvas, so it is put back to OVER for
  // what is painted next.
  cairo_set_operator(c, CAIRO_OPERATOR_SCREEN), cairo_set_source(c, pool), cairo_paint(c),
      cairo_set_operator(c, CAIRO_OPERATOR_OVER);
  cairo_pattern_destroy(pool);
  // Shafts of daylight from the upper left.
  Canvas beams(w, h);
  for (int i = 0; i < 5; ++i) {
    // Each shaft leans to the right and widens on its way down: from t, 60 to 120 pixels, at the
    // top to t + 170 at the bottom. It has faded out at .85 of the height.
    double x = -120 + i * 210 + r(-30, 30), t = 60 + r(0, 60);
    cairo_pattern_t* g = cairo_pattern_create_linear(0, 0, 0, h * .85);
    cairo_pattern_add_color_stop_rgba(g, 0, 1, .92, .70, .20), cairo_pattern_add_color_stop_rgba(g, 1, 1, .92, .70, 0);
    cairo_set_source(beams, g);
    cairo_move_to(beams, x, -10), cairo_line_to(beams, x + t, -10), cairo_line_to(beams, x + t + 420, h),
        cairo_line_to(beams, x + 250, h);
    cairo_fill(beams);
    cairo_pattern_destroy(g);
  }
  // The shafts have a canvas of their own, so that this blur softens their edges and leaves the
  // hall alone.
  beams.blur(9);
  cairo_set_operator(c, CAIRO_OPERATOR_SCREEN);
  c.paste(beams, 0, 0);
  cairo_set_operator(c, CAIRO_OPERATOR_OVER);
  darkenCorners(c, .62f);
  // Grain comes last, as a later blur would wipe it out.
  c.grain(.028f, seed);
  return c;
}

// ---------------------------------------------------------------- battlefields

const Land kLands[8] = {
    {0x7d6d4c, 0x6a6b3c, 0x9a8a62, 0x8c8674, .55f, .0f, 1}, {0x6b5a40, 0x56603a, 0x84745a, 0x7c786c, .75f, .2f, 2},
    {0x8e7a54, 0x7c7044, 0xa89268, 0x94805c, .12f, .0f, 0}, {0x747a7c, 0x686a60, 0xa4acb0, 0x74787a, .10f, .1f, 2},
    {0x5e5240, 0x4e5432, 0x786a50, 0x6c685c, .35f, .5f, 3}, {0x75664a, 0x7d7440, 0x968660, 0x858070, .65f, .0f, 1},
    {0x655e52, 0x5c5c44, 0x827a6a, 0x77736a, .20f, .2f, 3}, {0x846a4a, 0x6e6a3e, 0xa2865e, 0x8c7a62, .40f, .0f, 1}};

// `step` is the repeat in pixels, to the right and upwards. It must not be zero, as its length on
// the ground is divided by, and should be whole, because the ground uses it exactly while the
// copying at the end cuts it to int.
Canvas battlefield(int w, int h, V2 step, const Land& land, uint32_t seed) {
  const float scale = 24, tilt = 38, squash = std::sin(tilt * kPi / 180);
  // Seen at a slant of 38 degrees, depth on the ground shrinks to sin(38), about .62, so step.y is
  // stretched by that much to find the length on the ground.
  const V3 T{step.x / scale, step.y / (scale * squash), 0};  // one repeat on the ground
  const float len = length(T);
  const V3 along = T * (1 / len), across{-along.y, along.x, 0};
  const int cells = 12;
  const float per = cells / len;
  // Noise that repeats along the march: `k` whole cells per repeat.
  auto field = [=](V3 p, int k, uint32_t sd, int oct) {
    // Along the march one repeat spans exactly cells * k cells, the same number that is given as
    // the period, so p and p + T get the same value. Across it nothing need repeat, since T has no
    // part in that direction.
    return cloud({dot(p, along) * per * k, dot(p, across) * per * k, 0}, seed + sd, oct, cells * k);
  };

  Rng r(seed);
  struct Hole {
    V3 at;
    float r;
  };
  std::vector<Hole> holes;
  for (int i = 0; i < 15; ++i) holes.push_back({along * r(0, len) + across * r(-14, 46), r(.9f, 2.3f)});
  auto rel = [=](V3 p, V3 c) {  // nearest repeat of c, seen from p
    V3 d = p - c;
    // Rounds to the nearest whole repeat, which leaves u within half a length: with len = 20, a
    // hole 19 units ahead counts as one 1 unit behind.
    float u = dot(d, along);
    return d - along * (len * std::round(u / len));
  };
  auto height = [=](V3 p) {
    float z = (field(p, 1, 1, 4) - .5f) * 1.1f + (field(p, 6, 2, 2) - .5f) * .16f;
    for (const Hole& c : holes) {
      V3 q = rel(p, c.at);
      q.z = 0;
      float d = length(q) / c.r;
      // A bowl with a raised rim, where d = 1 is the hole's radius. For a radius of 2 the middle
      // lies .78 lower and the rim .34 higher, and beyond d = 1.8 nothing is left, so the cut at
      // 1.9 makes no step.
      if (d < 1.9f)
        z += c.r * .34f * (-1.15f * (1 - ramp(.2f, .95f, d)) + .5f * ramp(.55f, 1.f, d) * (1 - ramp(1.f, 1.8f, d)));
    }
    // The distance from the middle of a lane, with lanes 5.6 apart. The sine sways them by one
    // full wave per repeat, so they still join, and 20 lanes are added to keep fmod's argument
    // positive.
    float lane = std::fabs(std::fmod(dot(p, across) + 5.6f * 20 + .5f * std::sin(2 * kPi * dot(p, along) / len), 5.6f) -
                           2.8f);  // ruts
    // Two ruts, 1.15 to each side of the middle and up to .13 deep, which fade in and out in
    // patches.
    z -= .13f * ramp(.0f, .28f, .42f - std::fabs(lane - 1.15f)) * ramp(.4f, .6f, field(p, 1, 5, 2));
    return z;
  };

  Solid s;
  Rgb soil = rgb(land.soil), grass = rgb(land.grass), dust = rgb(land.dust), rockC = rgb(land.rock);
  auto holesCopy = holes;
  s.use(s.addPaint([=](V3 p, V3 n, float) {
    V3 g{p.x, p.y, 0};
    float a = field(g, 1, 10, 5), b = field(g, 4, 11, 3), fine = field(g, 16, 12, 2);
    Rgb c = mix(soil, dust, ramp(.35f, .7f, a * .6f + b * .4f));
    // Grass grows where the noise passes a limit set by land.green. For .55 that limit is .53:
    // below .47 the ground is bare, above .59 it is fully green.
    float green = ramp(.06f, -.06f, (1 - land.green) - (field(g, 2, 13, 4) * 1.15f + .22f * (fine - .5f)) + .08f);
    // The same lanes and the same patches as in height(). The two must change together, or the
    // painted ruts leave the dug ones.
    float lane =
        std::fabs(std::fmod(dot(g, across) + 5.6f * 20 + .5f * std::sin(2 * kPi * dot(g, along) / len), 5.6f) - 2.8f);
    float rut = ramp(0, .3f, .45f - std::fabs(lane - 1.15f)) * ramp(.4f, .6f, field(g, 1, 5, 2));
    for (const Hole& k : holesCopy) {
      V3 q = rel(g, k.at);
      float d = length(V3{q.x, q.y, 0}) / k.r;
      // Grass is gone inside a hole and comes back towards 1.9 radii; the noise in b frays the
      // edge.
      green *= ramp(.9f, 1.9f, d + (b - .5f));
      c = mix(c, soil * .38f, .85f * (1 - ramp(.3f, 1.5f, d + (b - .5f) * .8f)));
    }
    green *= 1 - .8f * rut;
    c = mix(c, mix(grass, grass * 1.35f + dust * .08f, fine), green);
    c = mix(c, soil * .62f, rut * .5f);
    // The number of bars is rounded to a whole one per repeat, or the pattern would break at the
    // join: for len = 20 that is 59 bars, .339 apart instead of .34.
    float tread = std::fmod(dot(g, along) * std::round(len / .34f) / len + 400, 1.f);
    c = c * (1 - .25f * rut * (tread < .45f ? 1 : 0));
    c = c * (.72f + .36f * b + .28f * fine);
    if (fine > .83f) c = mix(c, rockC, .5f * (1 - green));
    float wet = land.wet * ramp(.52f, .42f, a) * (1 - green);
    return Finish{c * (1 - .4f * wet), .04f + .7f * wet, 0, 0, .12f + (1 - n.z) * .2f};
  }));
  // The ground as a fine net of heights.
  const float X0 = -3, X1 = w / scale + 3, Y0 = -6, Y1 = h / (scale * squash) + 6, cell = .30f;
  int nx = int((X1 - X0) / cell), ny = int((Y1 - Y0) / cell);
  std::vector<V3> net(size_t(nx + 1) * (ny + 1)), nor(net.size());
  for (int j = 0; j <= ny; ++j)
    for (int i = 0; i <= nx; ++i) {
      V3 p{X0 + i * cell, Y0 + j * cell, 0};
      p.z = height(p);
      net[size_t(j) * (nx + 1) + i] = p;
    }
  // Clamping lets the normals below ask for neighbours past the edge; there they use the point
  // itself and the slope of one side.
  auto at = [&](int i, int j) { return size_t(std::clamp(j, 0, ny)) * (nx + 1) + std::clamp(i, 0, nx); };
  for (int j = 0; j <= ny; ++j)
    for (int i = 0; i <= nx; ++i)
      nor[at(i, j)] = unit(cross(net[at(i + 1, j)] - net[at(i - 1, j)], net[at(i, j + 1)] - net[at(i, j - 1)]));
  for (int j = 0; j < ny; ++j)
    for (int i = 0; i < nx; ++i) {
      size_t a = at(i, j), b = at(i + 1, j), c = at(i + 1, j + 1), d = at(i, j + 1);
      s.triSmooth(net[a], net[b], net[c], nor[a], nor[b], nor[c]),
          s.triSmooth(net[a], net[c], net[d], nor[a], nor[c], nor[d]);
    }
  // Things on the ground, each set down once for every repeat in sight. Tall ones keep off the lanes.
  int stone = s.addPaint([=](V3 p, V3 n, float e) {
    return Finish{rockC * (.6f + .5f * cloud(p * 1.5f, 3, 3) + .3f * e) * (.85f + .25f * n.z), .06f, 0, 0, .2f};
  });
  int steel = s.addPaint(wornSteel(0x5c5a54, seed)), timber = s.addPaint(plain(0x5e4a34, .06f, 0, .3f)),
      bag = s.addPaint(plain(0x8a7d58, .04f, 0, .5f));
  auto everywhere = [&](V3 p, auto put) {
    for (int k = -3; k <= 3; ++k) {
      // Each copy is moved by whole repeats and then set on the ground. Copies too far out are
      // dropped before the costlier work.
      V3 q = p + T * float(k);
      if (q.x < X0 - 4 || q.x > X1 + 4 || q.y < Y0 - 4 || q.y > Y1 + 8) continue;
      q.z = height(q);
      put(q);
    }
  };
  for (int i = 0; i < 260; ++i) {
    V3 p = along * r(0, len) + across * r(-30, 62);
    float size = r(.06f, .26f);
    // Drawn once, outside everywhere(), so that all copies of a stone have the same shape. Drawing
    // it inside would break the repeat.
    uint32_t sd = r.next();
    everywhere(p, [&](V3 q) { rock(s, q, size, stone, sd); });
  }
  auto kerb = [&](int n, auto put) {  // along both edges of the field, off the lanes
    for (int i = 0; i < n; ++i) {
      // Leaves the band from -10.5 to 24 across the march free of tall things.
      float v = r.chance(.5f) ? r(24, 50) : r(-34, -10.5f);
      V3 p = along * r(0, len) + across * v;
      uint32_t sd = r.next();
      everywhere(p, [&](V3 q) { put(q, sd); });
    }
  };
  // Sizes run from 2.6 to about 4.8. A land whose last number is 0 has no trees.
  if (land.trees) kerb(46, [&](V3 q, uint32_t sd) { tree(s, q, 2.6f + (sd % 100) * .022f, land.trees, sd); });
  kerb(14, [&](V3 q, uint32_t sd) { rock(s, q, .5f + (sd % 100) * .009f, stone, sd); });
  kerb(6, [&](V3 q, uint32_t sd) {  // tank traps in a row
    s.use(steel);
    for (int i = 0; i < 3; ++i) {
      // Three beams cross .6 above the ground. Each goes .56 down from there, and with its
      // thickness of .09 it just touches the ground.
      V3 c = q + along * (i * 1.9f) + V3{0, 0, .6f}, d[3] = {{1, 0, .75f}, {-.5f, .87f, .75f}, {-.5f, -.87f, .75f}};
      for (V3 k : d) s.tube({c - k * .75f, c + k * .75f}, .09f, 4);
    }
    (void)sd;
  });
  kerb(5, [&](V3 q, uint32_t) {  // sandbags
    s.use(bag);
    for (int row = 0; row < 3; ++row)
      for (int i = 0; i < 7 - row; ++i) {
        // Rows of 7, 6 and 5 bags on an arc. Half a bag is added per row, so that each lies over a
        // joint; 57.3 turns radians into degrees to lay the bag along the arc.
        float a = (i + row * .5f - 3) * .42f;
        s.loft({{0, 0, .34f, .34f, .17f, 2.6f}, {.12f, 0, .37f, .37f, .2f, 2.6f}, {.22f, 0, .28f, .28f, .14f, 2.4f}},
               12, {q + V3{1.9f * std::sin(a), 1.9f * std::cos(a) - 1.9f, row * .21f}, -a * 57.3f});
      }
  });
  kerb(5, [&](V3 q, uint32_t sd) {  // broken fence
    s.use(timber);
    for (int i = 0; i < 6; ++i) {
      V3 c = q + along * (i * 1.5f);
      // A row of posts is long enough to cross a hole, so each post finds its own ground.
      c.z = height(c);
      s.lathe(c, {((sd >> i) % 5 - 2.f) * .12f, .05f, 1}, {{0, .07f}, {1.1f, .06f}, {1.1f, 0}}, 6);
      // Bits of the seed decide which rails are missing, so that the gaps are the same in every
      // copy.
      if ((sd >> i) % 3) s.tube({c + V3{0, 0, .8f}, c + along * 1.5f + V3{0, 0, .75f}}, .035f, 4);
    }
  });

  DrawOptions o;
  o.samples = 2, o.exposure = .40f, o.shadowMap = 2000, o.skyLights = 26, o.keyLights = 9;
  o.key = {3.2f, 2.7f, 2.0f}, o.sky = {.46f, .52f, .62f}, o.keyFrom = {-.74f, -.12f, .60f};
  // Every pixel one step along shows what lies one step back, so only a strip at the left and one below are drawn.
  const int sx = int(step.x), sy = int(step.y);
  const Camera camera = Camera::slanted(tilt, scale, {0, float(h)});
  Camera below = camera;
  // The lower strip is pasted at (sx, h - sy), so its camera moves the origin from (0, h) by just
  // that much, and the two strips fit together.
  below.centre = {-float(sx), float(sy)};
  // One lighting serves both strips, so that light and shadow agree where they meet.
  const Lighting light(s, camera, o);
  Canvas c(w, h);
  c.paste(Canvas(draw(s, camera, sx, h, o, light)), 0, 0);
  c.paste(Canvas(draw(s, below, w - sx, sy, o, light)), float(sx), float(h - sy));
  // The grain goes on before the copying and so repeats with the ground; added later it would
  // differ from one step to the next.
  c.grain(.02f, seed);
  // cairo must finish its own drawing before the pixels are touched by hand, and be told
  // afterwards that they have changed.
  cairo_surface_flush(c.surface());
  auto* d = reinterpret_cast<uint32_t*>(cairo_image_surface_get_data(c.surface()));
  const int stride = cairo_image_surface_get_stride(c.surface()) / 4;
  // From the bottom up and from left to right, so that the source is final when it is read. With a
  // step of (100, 50) and h = 600, the pixel (250, 520) takes (150, 570), which lies in the lower
  // strip.
  for (int y = h - 1; y >= 0; --y)
    for (int x = 0; x < w; ++x)
      if (x >= sx && y + sy < h) d[y * stride + x] = d[(y + sy) * stride + x - sx];
  cairo_surface_mark_dirty(c.surface());
  return c;
}
