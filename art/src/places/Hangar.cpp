/*
 * Builds a great hall as a solid, draws it through the garage's lens and works the drawing up into
 * a finished backdrop. The hall's constructor lays the floor first, under its own part number,
 * which lets the mirror image leave the floor out and then be cut to the floor's shape. After that
 * the steps paint over one canvas in a fixed order: reflection, sky, blur of the distance, warm
 * light, shafts, film tones, dark corners and grain. The seed sets the stains, the beams and the
 * grain.
 */
#include "places/Hangar.h"

#include "drawing/Develop.h"
#include "drawing/Lighting.h"
#include "drawing/Paints.h"
#include "machines/Tank.h"
#include "things/Things.h"

namespace {
// A part number, not a size: layFloor marks the floor with it, and mirroredByFloor hides or picks
// out the floor by it.
constexpr int kFloor = 9;                                            // the part of the hall that is its floor
constexpr float kSide = 19, kBack = 15, kFront = -13, kHigh = 9.6f;  // where the hall's walls and roof are

// The hall with all that stands about in it.
struct Hall : Solid {
  explicit Hall(uint32_t seed) : seed(seed) {
    layFloor();
    backWall(), sideWalls(), roof();
    furnish();
  }

 private:
  // Must stay above the paints: members are initialised in the order they are declared, and each
  // of these paints copies the seed.
  const uint32_t seed;
  const int wall = sheet(0x6a7064), plinth = sheet(0x464d44), girder = sheet(0x4d5250),
            dark = addPaint(plain(0x1c1f20, .3f, .2f)),
            pane = addPaint([s = seed](V3 p, V3, float) {
              const float dirt = cloud(p * 1.3f, s + 9, 3);
              return Finish{.colour = mix(rgb(0xcfd3bd), rgb(0xe9dfb6), dirt), .gloss = .5f, .glow = .75f + .5f * dirt};
            });

  int sheet(uint32_t colour) {  // painted iron, with streaks of rust
    return addPaint([c = rgb(colour), s = seed](V3 p, V3, float edge) {
      // Height counts about nine times less than x and y here (.25 against 2.3), which draws the
      // noise out into upright streaks. Rust needs both a high streak and a high stain, and covers
      // at most half of the paint's colour.
      const float streak = noise({p.x * 2.3f, p.y * 2.3f, p.z * .25f}, s + 7), stain = cloud(p * .5f, s + 8, 4);
      const Rgb worn =
          mix(c * (.6f + .6f * stain), rgb(0x5c3f29), .5f * ramp(.6f, .85f, streak) * ramp(.45f, .6f, stain));
      // Iron is darkest at the floor, .62 of its colour, and reaches full brightness 2.5 m up.
      return Finish{.colour = worn * (1 + .6f * edge) * mix(.62f, 1, ramp(0, 2.5f, p.z)), .gloss = .22f, .rough = .02f};
    });
  }
  void layFloor(), backWall(), sideWalls(), roof(), furnish();
};

Finish concrete(V3 p, uint32_t seed) {
  const float stain = cloud(p * .5f, seed, 5), fine = noise(p * 9.f, seed + 1);
  Rgb c = rgb(0x56565a) * (.45f + .65f * stain + .12f * fine);
  // The distance from the middle of a slab 4 m wide, so 2 means a joint: x = 4 gives fmod(64, 4) -
  // 2 = -2, which is on one. The added 60 and 61 keep fmod's argument positive all over the hall;
  // below zero its result would change sign and the joints would go wrong.
  const float jointX = std::fabs(std::fmod(p.x + 60, 4.f) - 2), jointY = std::fabs(std::fmod(p.y + 61, 4.f) - 2);
  c = c * (1 - .5f * ramp(1.975f, 1.99f, std::max(jointX, jointY)));
  const float oil = ramp(.6f, .75f, cloud(p * .35f + V3{7, 3, 0}, seed + 2, 4));
  c = mix(c, rgb(0x2a2723), .75f * oil);
  // A dashed ring is painted around the tank's place.
  const float away = std::hypot(p.x, p.y * 1.02f), turn = std::atan2(p.y, p.x);
  // The ring lies 5.6 m from the middle and reaches .1 m to either side, fading over the last .03.
  // Noise rubs gaps into it.
  const float paint = ramp(.0f, .03f, .1f - std::fabs(away - 5.6f)) * ramp(.3f, .45f, noise(p * 3.f, seed + 4));
  // Each .2 radians hold .12 of yellow and .08 of dark. Since atan2 goes down to -pi, 20 is added
  // to keep fmod's argument positive.
  c = mix(c, rgb(std::fmod(turn + 20, .2f) < .12f ? 0xb9924a : 0x2a2a26), paint * .8f);
  // Two bands, 1.35 to either side of a slightly slanted line through the middle, each crossed by
  // four bars a metre.
  const float prints = ramp(0, .1f, .22f - std::fabs(std::fabs(p.x * .9f + p.y * .22f) - 1.35f)) *
                       (std::fmod(p.y * 4 + 80, 1.f) < .55f ? 1 : .3f);  // of tracks
  const Rgb worn = c * (1 - .25f * prints * ramp(.35f, .6f, stain));
  return {.colour = worn, .gloss = .34f + .3f * ramp(.55f, .7f, stain), .rough = .04f};
}

void Hall::layFloor() {
  // What follows belongs to the floor until part(0). Without that reset the walls would count as
  // floor too, and be missing from the reflection.
  part(kFloor);
  use([s = seed](V3 p, V3, float) { return concrete(p, s); });
  quad({-kSide, kFront, 0}, {kSide, kFront, 0}, {kSide, kBack, 0}, {-kSide, kBack, 0});
  part(0);
}

void Hall::backWall() {
  use(plinth).box({-kSide, kBack, 0}, {kSide, kBack + .4f, 2.2f}, .03f);
  use(wall).box({-kSide, kBack + .1f, 2.2f}, {kSide, kBack + .4f, kHigh}, 0);
  for (float x = -kSide; x < kSide; x += .62f) box({x, kBack - .04f, 2.2f}, {x + .3f, kBack + .12f, kHigh}, .03f);
  // Bays 2 and 3 are left out because the door stands there. Bay 1 ends at -10.1 + 4.6 = -5.5,
  // just clear of the door's lintel at -5.4, and bay 5 ends at 18.9, just inside the side wall.
  for (int bay : {0, 1, 4, 5}) {  // windows on both sides of the door
    const float x = -16.2f + bay * 6.1f;
    use(dark).box({x, kBack - .16f, 4}, {x + 4.6f, kBack + .1f, 7.4f}, .03f);
    use(pane);
    for (int column = 0; column < 6; ++column)
      for (int row = 0; row < 3; ++row) {
        // Panes are .1 narrower and .12 lower than their spacing, so the dark frame shows between
        // them as bars. They stand .03 in front of it.
        const V3 corner{x + .12f + column * .74f, kBack - .19f, 4.15f + row * 1.08f};
        box(corner, {corner.x + .64f, kBack - .15f, corner.z + .96f}, 0);
      }
  }
  for (int wing = 0; wing < 2; ++wing) {  // of the great door
    const float x = -4.6f + wing * 4.65f;
    use(plinth).box({x, kBack - .35f, 0}, {x + 4.55f, kBack - .1f, 6.4f}, .04f);
    use(girder);
    for (float z : {.2f, 3.1f, 6.f}) box({x, kBack - .48f, z}, {x + 4.55f, kBack - .34f, z + .28f}, .03f);
    for (float u : {0.f, 2.13f, 4.27f}) box({x + u, kBack - .48f, 0}, {x + u + .28f, kBack - .34f, 6.4f}, .03f);
  }
  use(girder).box({-5.4f, kBack - .6f, 6.4f}, {5.4f, kBack - .2f, 6.9f}, .05f);
}

void Hall::sideWalls() {
  for (float side : {-1, 1}) {
    use(wall).box({side * kSide - .2f, kFront, 0}, {side * kSide + .2f, kBack, kHigh}, 0);
    use(girder);
    const float column = side * (kSide - .9f);
    // Columns stand at y = -6, -.8, 4.4, 9.6 and 14.8. Two of the roof's trusses use the same 4.4
    // and 9.6, so move them together.
    for (float y = -6; y < kBack; y += 5.2f) {
      box({column - .28f, y, 0}, {column + .28f, y + .5f, kHigh}, .05f);
      box({column - .5f, y - .2f, 0}, {column + .5f, y + .7f, .35f}, .05f);
    }
  }
}

void Hall::roof() {  // trusses, and the lamps that hang from them
  use(girder);
  for (float y : {4.4f, 9.6f, 14.2f}) {
    for (float z : {8.1f, 9.6f}) box({-kSide, y, z}, {kSide, y + .25f, z + .25f}, .03f);
    for (float x = -kSide; x < kSide; x += 2.2f)
      tube({{x, y + .12f, 8.2f}, {x + 1.1f, y + .12f, 9.7f}, {x + 2.2f, y + .12f, 8.2f}}, .07f, 5);
  }
  for (float x : {-8.5f, 8.5f}) {
    use(dark);
    tube({{x, 6.4f, 9.7f}, {x, 6.4f, 7.5f}}, .03f, 5);
    lathe({x, 6.4f, 7}, kUp, {{0, .62f}, {.12f, .6f}, {.38f, .22f}, {.5f, .1f}, {.5f, 0}}, 22, .02f);
    // The lamp's light is a shallow bulge that points down from just under the shade. It borrows
    // the paint of the window panes because that one glows.
    use(pane).lathe({x, 6.4f, 6.98f}, -kUp, {{0, .5f}, {.06f, .3f}, {.08f, 0}}, 20);
  }
}

void Hall::furnish() {
  const auto put = [&](const char* thing, int quality, V3 at, float yaw, float size) {
    add(buildThing(thing, quality, seed + 5), {at, yaw, 0, 0, size});
  };
  for (int i = 0; i < 3; ++i) put("drum", 1, {-12.6f + i * 1.15f, 10.6f + (i % 2) * .9f, 0}, i * 40.f, .85f);
  put("drum", 6, {-13.4f, 9.3f, 0}, 0, .85f);
  put("crate", 1, {11.2f, 10.8f, 0}, 12, 1.15f), put("crate", 1, {13.8f, 11.4f, 0}, -8, 1.15f);
  put("crate", 2, {12.4f, 11.2f, 1.4f}, 20, 1.1f), put("crate", 1, {-9.2f, 12.6f, 0}, 4, 1.2f);
  // Raised by .5 to stand on the dark block that is built below, whose top is at .5.
  put("engine", 1, {8.4f, 12, .5f}, 25, 1.1f);
  for (int i = 0; i < 7; ++i) put("shell", 1, {6.2f + i * .34f, 13.4f - (i % 2) * .3f, 0}, 0, .55f);
  use(dark).box({7.1f, 11.3f, 0}, {9.8f, 12.8f, .5f}, .05f);
  // Both tanks stand well outside the painted ring, which is kept free for the tank in the garage.
  add(buildTank(someTank(TankKind::Medium, 2, 11)).solid, {{-10.8f, 3.6f, 0}, -62});
  add(buildTank(someTank(TankKind::Heavy, 1, 5)).solid, {{12.2f, 3.8f, 0}, 238});
}

// What the polished floor mirrors: what an eye beneath it would see, upside down.
Canvas mirroredByFloor(const Solid& hall, int w, int h, V2 tank, const DrawOptions& o, const Lighting& light) {
  DrawOptions above = o, floor = o;
  // The floor has to be hidden from an eye beneath it, or it would block the view. The second
  // drawing shows the floor alone and serves only as a mask, so one sample is enough.
  above.hidePart = kFloor, floor.onlyPart = kFloor, floor.samples = 1;
  Camera below = garageLens({tank.x, h - tank.y});
  // Mirroring at z = 0 turns up from (0, y, z) into (0, y, -z). That would leave a left-handed
  // camera, so up is also reversed, to (0, -y, z), and only its y changes sign. The picture
  // therefore comes out upside down, which is why the lens is centred at h - tank.y.
  below.eye.z = -below.eye.z, below.back.z = -below.back.z, below.up.y = -below.up.y;
  Canvas seen(draw(hall, below, w, h, above, light)), mirrored(w, h);
  seen.blur(4);
  // Turns the picture upright: row y goes to h - y, so the tank's place returns to tank.y.
  cairo_save(mirrored), cairo_scale(mirrored, 1, -1), cairo_translate(mirrored, 0, -h);
  mirrored.paste(seen, 0, 0);
  cairo_restore(mirrored);
  // Keeps the reflection only where the floor's drawing is opaque. The operator is set back
  // afterwards, as it would stay with the canvas.
  cairo_set_operator(mirrored, CAIRO_OPERATOR_DEST_IN);
  mirrored.paste(Canvas(draw(hall, garageLens(tank), w, h, floor, light)), 0, 0);
  cairo_set_operator(mirrored, CAIRO_OPERATOR_OVER);
  return mirrored;
}

struct Tint {
  double at, red, green, blue, alpha = 1;
};
// Takes over the pattern: cairo_set_source holds its own reference, so the caller's is dropped
// here. Callers pass a newly made pattern and must not use it again.
void setPattern(cairo_t* c, cairo_pattern_t* pattern, std::initializer_list<Tint> tints) {
  for (const Tint& t : tints) cairo_pattern_add_color_stop_rgba(pattern, t.at, t.red, t.green, t.blue, t.alpha);
  cairo_set_source(c, pattern), cairo_pattern_destroy(pattern);
}

void showSky(Canvas& c) {  // above the trusses
  Canvas sky(c.w(), c.h());
  setPattern(sky, cairo_pattern_create_linear(0, 0, c.w(), 40), {{0, .62, .62, .54}, {1, .30, .32, .31}});
  cairo_paint(sky);
  sky.paste(c, 0, 0);
  c = std::move(sky);
}

// Blurs what lies behind the tank's place.
void focus(Canvas& c, V2 tank) {
  // The sharp copy is taken before the blur and laid back through a gradient. With tank.y = 500
  // the picture stays blurred above 430, is half sharp at 475 and fully sharp from 520 down.
  const Canvas sharp = c.copy();
  c.blur(1);
  cairo_pattern_t* near = cairo_pattern_create_linear(0, tank.y - 70, 0, tank.y + 20);
  cairo_pattern_add_color_stop_rgba(near, 0, 0, 0, 0, 0), cairo_pattern_add_color_stop_rgba(near, 1, 0, 0, 0, 1);
  cairo_set_source_surface(c, sharp.surface(), 0, 0);
  cairo_mask(c, near);
  cairo_pattern_destroy(near);
}

void lightFloor(Canvas& c, V2 tank) {
  setPattern(c, cairo_pattern_create_radial(tank.x - 60, tank.y, 20, tank.x, tank.y + 30, c.w() * .36),
             {{0, 1, .84, .56, .20}, {1, 1, .86, .6, 0}});
  // Screen can only lighten, so the glow never dulls what it covers.
  cairo_set_operator(c, CAIRO_OPERATOR_SCREEN), cairo_paint(c), cairo_set_operator(c, CAIRO_OPERATOR_OVER);
}

// Shafts of daylight from the upper left.
Canvas shafts(int w, int h, uint32_t seed) {
  Canvas beams(w, h);
  Rng rng(seed);
  for (int i = 0; i < 5; ++i) {
    // A beam leans to the right and widens by 170 pixels on its way down. One with x = -120 and a
    // width of 60 spans -120 to -60 at the top and 130 to 360 at the bottom.
    const double x = -120 + i * 210 + rng(-30, 30), wide = 60 + rng(0, 60);
    setPattern(beams, cairo_pattern_create_linear(0, 0, 0, h * .85), {{0, 1, .90, .66, .30}, {1, 1, .92, .70, 0}});
    cairo_move_to(beams, x, -10), cairo_line_to(beams, x + wide, -10), cairo_line_to(beams, x + wide + 420, h);
    cairo_line_to(beams, x + 250, h), cairo_fill(beams);
  }
  beams.blur(9);
  return beams;
}

// What a lens and a film make of the hall: bright panes spill their light, shadows are cold and lights warm.
void photograph(Canvas& c) {
  Canvas spill = c.copy();
  // Pixels below a brightness of .55 turn black and add nothing; those above .85 are kept whole.
  // What is left gets blurred and laid over the picture as a halo.
  spill.eachPixel([](int, int, Canvas::Px& p) {
    const float bright = ramp(.55f, .85f, luma({p.r, p.g, p.b}));
    p = {p.r * bright, p.g * bright, p.b * bright, 1};
  });
  spill.blur(22);
  shineOver(c, spill, .75f);
  c.eachPixel([](int, int, Canvas::Px& p) {
    // Dark pixels lose contrast and turn blue, light ones gain it and turn yellow. At .05 red is
    // multiplied by .69 and blue by .96, at .7 by 1.25 and 1.02. Factors above 1 are why the
    // result is clamped.
    const float light = luma({p.r, p.g, p.b}), contrast = mix(.8f, 1.16f, ramp(.08f, .62f, light));
    const Rgb tone = mix(Rgb{.86f, 1, 1.2f}, Rgb{1.08f, 1, .88f}, ramp(.1f, .6f, light)) * contrast;
    p = {clamp01(p.r * tone.x), clamp01(p.g * tone.y), clamp01(p.b * tone.z), p.a};
  });
}
}  // namespace

Camera garageLens(V2 centre, float zoom) { return Camera::lens({0, -15.5f, 5.f}, {0, 0, 1.15f}, 900 * zoom, centre); }

Canvas hangar(int w, int h, V2 tank, uint32_t seed) {
  const Hall hall(seed);
  DrawOptions o;
  o.samples = 2, o.exposure = .52f, o.shadowMap = 1400, o.skyLights = 48, o.keyLights = 16;
  o.sky = {.3f, .4f, .54f}, o.key = {3.4f, 2.7f, 1.75f}, o.keyFrom = {-.62f, -.12f, .92f};
  // Worked out once and shared by three drawings: the hall, its reflection and the floor's mask.
  const Lighting light(hall, garageLens(tank), o);
  Canvas c(draw(hall, garageLens(tank), w, h, o, light));
  shineOver(c, mirroredByFloor(hall, w, h, tank, o, light), .42f);
  showSky(c), focus(c, tank), lightFloor(c, tank);
  shineOver(c, shafts(w, h, seed));
  photograph(c), darkenCorners(c, .55f);
  // Grain comes after the blur in focus, which would smooth it away.
  c.grain(.018f, seed);
  return c;
}
