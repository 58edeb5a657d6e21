/*
 * Builds the hangar as a solid and turns it into a picture that looks photographed. `hall` models
 * the building, and its floor is a part of its own so that `mirroredByFloor` can draw it apart
 * from the rest. `hangar` draws the hall, lays the reflection over it, and then works on the flat
 * picture: daylight, blur, light on the floor, beams, film tones, dark corners and grain. The
 * drawings share one `Lighting` and one lens, which makes them fit over each other. `rock` and the
 * first two functions stand apart from the hall.
 */
#include "places/Places.h"

#include "drawing/Paints.h"
#include "machines/Tank.h"
#include "things/Things.h"

void darkenCorners(Canvas& c, float amount) {
  float w = c.w(), h = c.h();
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    // The squares add up to 0 in the middle, 1 halfway along an edge and 2 in a corner. The ramp
    // is full from 1.5, so with an amount of .45 the corners keep .55 of their light.
    float u = (x - w * .5f) / (w * .5f), v = (y - h * .5f) / (h * .5f),
          k = 1 - amount * ramp(.35f, 1.5f, u * u + v * v);
    p.r *= k, p.g *= k, p.b *= k;
  });
}

// Screen can only brighten, and black in `light` changes nothing. The operator is set back because
// later drawing on `c` counts on the usual one.
void shineOver(Canvas& c, const Canvas& light, float share) {
  cairo_set_operator(c, CAIRO_OPERATOR_SCREEN);
  c.paste(light, 0, 0, 1, share);
  cairo_set_operator(c, CAIRO_OPERATOR_OVER);
}

namespace {
Pose moved(V3 at, float yaw = 0, float size = 1) { return {at, yaw, 0, 0, size}; }
}  // namespace

Camera garageLens(V2 centre, float zoom) { return Camera::lens({0, -15.5f, 5.f}, {0, 0, 1.15f}, 900 * zoom, centre); }

// A stone is the space inside a set of planes, each given by its normal and its distance along it;
// dot(n, at) moves the plane along with the stone.
void rock(Solid& s, V3 at, float size, int paint, uint32_t seed) {
  Rng r(seed);
  std::vector<Solid::Plane> pl;
  for (int i = 0; i < 13; ++i) {
    // A height and a turn drawn evenly give directions spread evenly over the sphere. Few point
    // down, as z starts at -.3.
    float z = r(-.3f, 1), t = r(0, 6.283f), k = std::sqrt(1 - z * z);
    V3 n{k * std::cos(t), k * std::sin(t), z};
    // Planes that face mostly up are drawn in to .6, which makes the stone flatter.
    pl.push_back({n, size * r(.7f, 1.f) * (z > .6f ? .6f : 1) + dot(n, at)});
  }
  // The random planes might leave a side open. These five and the one below close the body
  // whatever was drawn.
  for (V3 n : {V3{1, 0, 0}, V3{-1, 0, 0}, V3{0, 1, 0}, V3{0, -1, 0}, V3{0, 0, 1}})
    pl.push_back({n, size * (n.z > 0 ? .62f : 1.05f) + dot(n, at)});
  // For a normal that points down, dot(n, at) is -at.z, so the stone ends .3 of its size below
  // `at`.
  pl.push_back({{0, 0, -1}, size * .3f - at.z});
  s.use(paint);
  s.convex(pl, size * .08f);
}

// ---------------------------------------------------------------- hangar

namespace {
constexpr int kFloor = 9;  // the part of the hall that is its floor

// The hall with all that stands about in it.
Solid hall(uint32_t seed) {
  Solid s;
  const float X = 19, Y = 15, Z = 9.6f;
  int floor = s.addPaint([=](V3 p, V3, float) {
    float n = cloud(p * .5f, seed, 5), fine = noise(p * 9.f, seed + 1);
    Rgb c = rgb(0x56565a) * (.45f + .65f * n + .12f * fine);
    // `fmod` keeps the sign of its input, so 60 and 61 are added to keep it positive over the
    // whole floor. The result reaches 2 at a joint: for x at 0, 4, 8 and for y at -1, 3, 7.
    float jx = std::fabs(std::fmod(p.x + 60, 4.f) - 2), jy = std::fabs(std::fmod(p.y + 61, 4.f) - 2);
    c = c * (1 - .5f * ramp(1.975f, 1.99f, std::max(jx, jy)));
    c = mix(c, rgb(0x2a2723), .75f * ramp(.60f, .75f, cloud(p * .35f + V3{7, 3, 0}, seed + 2, 4)));  // oil
    // A worn ring of radius 5.6 is painted round the origin, .1 to either side. Its dashes go by
    // angle: .12 of every .2 radians is yellow.
    float d = std::hypot(p.x, p.y * 1.02f), a = std::atan2(p.y, p.x);
    float paint = ramp(.0f, .03f, .10f - std::fabs(d - 5.6f)) * ramp(.3f, .45f, noise(p * 3.f, seed + 4));
    bool dash = std::fmod(a + 20, .2f) < .12f;
    c = mix(c, rgb(dash ? 0xb9924a : 0x2a2a26), paint * .8f);
    // Two slanting tracks, 1.5 to the left and right of the middle at y = 0. The second factor
    // breaks them into bars, four to a unit of y.
    float marks = ramp(0, .1f, .22f - std::fabs(std::fabs(p.x * .9f + p.y * .22f) - 1.35f)) *
                  (std::fmod(p.y * 4 + 80, 1.f) < .55f ? 1 : .3f);
    c = c * (1 - .25f * marks * ramp(.35f, .6f, n));
    return Finish{c, .34f + .3f * ramp(.55f, .7f, n), 0, 0, .04f};
  });
  // Only the floor may carry this number, so it is set back to 0 right after the quad. Otherwise
  // walls and things would vanish from the reflection.
  s.use(floor), s.part(kFloor);
  s.quad({-X, -13, 0}, {X, -13, 0}, {X, Y, 0}, {-X, Y, 0});
  s.part(0);

  auto sheet = [&](uint32_t hex) {
    Rgb c = rgb(hex);
    return s.addPaint([=](V3 p, V3, float e) {
      // The noise changes far more slowly along z than along x and y, which draws the rust out
      // into upright streaks.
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
    // These two windows would start at x = -4 and 2.1, where the great door stands.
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
    // The two leaves reach from -4.6 to -.05 and from .05 to 4.6, with a gap of .1 between them.
    float x = -4.6f + i * 4.65f;
    s.box({x, Y - .35f, 0}, {x + 4.55f, Y - .1f, 6.4f}, .04f);
    s.use(girder);
    for (float z : {.2f, 3.1f, 6.0f}) s.box({x, Y - .48f, z}, {x + 4.55f, Y - .34f, z + .28f}, .03f);
    for (float u : {0.f, 2.13f, 4.27f}) s.box({x + u, Y - .48f, 0}, {x + u + .28f, Y - .34f, 6.4f}, .03f);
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
  // The first two trusses share their y with columns, which stand at -6 + 5.2 * n.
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
  s.use(dark);
  // The engine was put at a height of .5, on top of this block.
  s.box({7.1f, 11.3f, 0}, {9.8f, 12.8f, .5f}, .05f);
  // The designs have fixed seeds, so the same two tanks are parked whatever the hall's seed.
  Tank parked[2] = {buildTank(someTank(TankKind::Medium, 2, 11)), buildTank(someTank(TankKind::Heavy, 1, 5))};
  s.add(parked[0].solid, moved({-10.8f, 3.6f, 0}, -62)), s.add(parked[1].solid, moved({12.2f, 3.8f, 0}, 238));
  return s;
}

// What the polished floor mirrors: what an eye beneath it would see, upside down.
Canvas mirroredByFloor(const Solid& hall, int w, int h, V2 tank, const DrawOptions& o, const Lighting& light) {
  DrawOptions above = o, floor = o;
  // From below, the floor would hide the hall, so it is left out there. It is drawn alone as well,
  // to serve as a mask.
  above.hidePart = kFloor, floor.onlyPart = kFloor, floor.samples = 1;
  // The picture is turned over later, which moves row y to h - y; the centre is therefore given
  // from the lower edge.
  Camera below = garageLens({tank.x, h - tank.y});
  // Eye and back are reflected in the floor. `up` is reflected and then reversed, so that the
  // three axes still form a rotation and not a mirror image; its z therefore stays and its y
  // changes sign. The price is an upside-down picture, which the flip below puts right.
  below.eye.z = -below.eye.z, below.back.z = -below.back.z, below.up.y = -below.up.y;
  Canvas seen(draw(hall, below, w, h, above, light)), mirrored(w, h);
  seen.blur(4);
  cairo_save(mirrored), cairo_scale(mirrored, 1, -1), cairo_translate(mirrored, 0, -h);
  mirrored.paste(seen, 0, 0);
  cairo_restore(mirrored);
  // Keeps the reflection just where the second picture has the floor, and clears the rest.
  cairo_set_operator(mirrored, CAIRO_OPERATOR_DEST_IN);
  mirrored.paste(Canvas(draw(hall, garageLens(tank), w, h, floor, light)), 0, 0);
  cairo_set_operator(mirrored, CAIRO_OPERATOR_OVER);
  return mirrored;
}

// What a lens and a film make of the hall: bright panes spill their light, shadows are cold and lights warm.
void photograph(Canvas& c) {
  Canvas spill(c.w(), c.h());
  spill.paste(c, 0, 0);
  spill.eachPixel([](int, int, Canvas::Px& p) {
    // Pixels darker than .55 add nothing and those above .85 count in full, so the blur spreads
    // light from the panes and lamps but not from the walls.
    const float k = ramp(.55f, .85f, luma({p.r, p.g, p.b}));
    p = {p.r * k, p.g * k, p.b * k, 1};
  });
  spill.blur(22);
  shineOver(c, spill, .75f);
  c.eachPixel([](int, int, Canvas::Px& p) {
    // The brightness is measured once, before any change, and steers both contrast and tone: dark
    // pixels fall to .80 and turn blue, bright ones rise to 1.16 and turn yellow.
    const float l = luma({p.r, p.g, p.b}), k = mix(.80f, 1.16f, ramp(.08f, .62f, l));
    const Rgb tone = mix(Rgb{.86f, 1.0f, 1.20f}, Rgb{1.08f, 1.0f, .88f}, ramp(.10f, .60f, l)) * k;
    p = {clamp01(p.r * tone.x), clamp01(p.g * tone.y), clamp01(p.b * tone.z), p.a};
  });
}
}  // namespace

Canvas hangar(int w, int h, V2 tank, uint32_t seed) {
  const Solid s = hall(seed);
  DrawOptions o;
  o.samples = 2, o.exposure = .52f, o.shadowMap = 1400;
  o.skyLights = 48, o.keyLights = 16;
  o.sky = {.30f, .40f, .54f}, o.key = {3.4f, 2.7f, 1.75f}, o.keyFrom = {-.62f, -.12f, .92f};
  const Lighting light(s, garageLens(tank), o);
  Canvas c(draw(s, garageLens(tank), w, h, o, light));
  shineOver(c, mirroredByFloor(s, w, h, tank, o, light), .42f);
  // Daylight above the trusses, and a lens that blurs what lies behind the tank's place.
  Canvas sky(w, h);
  cairo_pattern_t* day = cairo_pattern_create_linear(0, 0, w, 40);
  cairo_pattern_add_color_stop_rgb(day, 0, .62, .62, .54), cairo_pattern_add_color_stop_rgb(day, 1, .30, .32, .31);
  cairo_set_source(sky, day), cairo_paint(sky), cairo_pattern_destroy(day);
  // The daylight shows through where the drawing of the hall is transparent.
  sky.paste(c, 0, 0);
  c = std::move(sky);
  // The sharp copy has to be taken before the blur. It returns through a mask that is clear 70
  // pixels above the tank's place and full 20 below it; beyond these ends the gradient keeps its
  // last value.
  Canvas sharp(w, h);
  sharp.paste(c, 0, 0);
  c.blur(1);
  cairo_pattern_t* near = cairo_pattern_create_linear(0, tank.y - 70, 0, tank.y + 20);
  cairo_pattern_add_color_stop_rgba(near, 0, 0, 0, 0, 0), cairo_pattern_add_color_stop_rgba(near, 1, 0, 0, 0, 1);
  cairo_set_source_surface(c, sharp.surface(), 0, 0);
  cairo_mask(c, near);
  cairo_pattern_destroy(near);
  cairo_pattern_t* pool =
      cairo_pattern_create_radial(tank.x - 60, tank.y, 20, tank.x, tank.y + 30, w * .36);  // warm light on the floor
  cairo_pattern_add_color_stop_rgba(pool, 0, 1, .84, .56, .20),
      cairo_pattern_add_color_stop_rgba(pool, 1, 1, .86, .6, 0);
  cairo_set_operator(c, CAIRO_OPERATOR_SCREEN), cairo_set_source(c, pool), cairo_paint(c),
      cairo_set_operator(c, CAIRO_OPERATOR_OVER);
  cairo_pattern_destroy(pool);
  // Shafts of daylight from the upper left.
  Canvas beams(w, h);
  Rng r(seed);
  for (int i = 0; i < 5; ++i) {
    double x = -120 + i * 210 + r(-30, 30), t = 60 + r(0, 60);
    cairo_pattern_t* g = cairo_pattern_create_linear(0, 0, 0, h * .85);
    cairo_pattern_add_color_stop_rgba(g, 0, 1, .90, .66, .30), cairo_pattern_add_color_stop_rgba(g, 1, 1, .92, .70, 0);
    cairo_set_source(beams, g);
    // A beam is `t` wide at the top and t + 170 at the bottom, and leans to the right.
    cairo_move_to(beams, x, -10), cairo_line_to(beams, x + t, -10), cairo_line_to(beams, x + t + 420, h),
        cairo_line_to(beams, x + 250, h);
    cairo_fill(beams);
    cairo_pattern_destroy(g);
  }
  beams.blur(9);
  shineOver(c, beams);
  // The beams are in the picture by now, so they spill and warm like the panes. Grain comes last,
  // or the blur and the tones would alter it.
  photograph(c);
  darkenCorners(c, .55f);
  c.grain(.018f, seed);
  return c;
}
