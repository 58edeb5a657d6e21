/*
 * Models the houses, yards and vehicles of the city as solids put together from boxes, prisms,
 * lathed profiles, tubes and lofts. The paints are functions that compute colour, gloss and glow
 * from a point's position. `use` sets the paint for the shapes that follow, and helpers such as
 * `block`, `gable`, `chimney` and `flag` change it on their way, so code that goes on after one of
 * them has to choose its paint again. The building methods place these pieces round an origin on
 * the ground. Some take measures from constants in `City` that CityLife.cpp reads too, so that its
 * smoke and flag meet the model.
 */
#include "places/CityBuildings.h"

#include "machines/Tank.h"
#include "places/City.h"
#include "places/Scenery.h"
#include "things/Things.h"

int CityBuilder::openGate() {  // dark under the roof, warm on the floor
  return addPaint([](V3 p, V3, float) {
    // A post .2 m wide halves the light every 2.2 m: p.x + 60 leaves a rest of 1.1 at x = .5, 2.7
    // and 4.9. The 60 keeps the first argument of fmod positive as far as x = -60; below zero its
    // rest would change sign.
    const float low = ramp(6.2f, 0, p.z), post = std::fabs(std::fmod(p.x + 60, 2.2f) - 1.1f) < .1f ? .5f : 1.f;
    const Rgb light = mix(rgb(0x2a221a), rgb(0xd89a4c), low * low) * post;
    return Finish{.colour = light, .gloss = .1f, .glow = .25f + .9f * low * low};
  });
}

int CityBuilder::soil() {
  return addPaint([](V3 p, V3, float) {
    const Rgb brown = rgb(0x77684c) * (.6f + .7f * cloud(p * .5f, 40, 4));
    return Finish{.colour = brown, .gloss = .04f, .rough = .35f};
  });
}

// Weathered blocks without any geometry for the joints. x + y stands for the way along a wall, so
// that one formula serves walls along x and walls along y.
int CityBuilder::masonry(uint32_t colour, float course) {
  return addPaint([c = rgb(colour), course](V3 p, V3 n, float edge) {
    // `wall` is 1 on an upright face and 0 on a level top, which keeps the rain streaks and the
    // dirt at the foot off flat roofs.
    const float row = std::floor(p.z / course), wall = 1 - n.z;
    const float joint = std::fabs(std::fmod(p.z + 50, course) / course - .5f), stain = cloud(p * .35f, 31, 4);
    // One shade for each block, which is two courses long; odd rows are shifted by half a block.
    // With a course of .5 m, the place x + y = .6 falls into block 300 in row 0 but into 301 in
    // row 1.
    const float block = lattice(int((p.x + p.y) / (course * 2) + (int(row) % 2) * .5f + 300), int(row), 0, 12);
    // The noise is stretched upwards, 1.1 against .16, so its spots become streaks about seven
    // times as tall as they are wide.
    const float rain = noise({(p.x + p.y) * 1.1f, p.z * .16f, 0}, 13);
    const Rgb worn = c * (.62f + .5f * stain + .16f * block) * (1 - .18f * ramp(.42f, .5f, joint)) * (1 + .3f * edge) *
                     (1 - .25f * ramp(.55f, .85f, rain) * wall);
    return Finish{.colour = mix(worn, rgb(0x54503f), .45f * ramp(2.2f, 0, p.z) * wall), .gloss = .08f, .rough = .02f};
  });
}

int CityBuilder::tiles(uint32_t colour) {
  return addPaint([c = rgb(colour)](V3 p, V3, float edge) {
    // The seams lie .9 / .7 = 1.29 m apart along x or y. As in `masonry`, the added constant keeps
    // the argument of fmod positive.
    const float joint = std::fabs(std::fmod((p.x + p.y) * .7f + 90, .9f) / .9f - .5f), stain = cloud(p * .3f, 32, 4);
    return Finish{.colour = c * (.62f + .6f * stain) * (1 - .22f * ramp(.38f, .5f, joint)) * (1 + .4f * edge),
                  .gloss = .14f};
  });
}

int CityBuilder::panes(uint32_t colour, float glow) {
  return addPaint([c = rgb(colour), glow](V3 p, V3, float) {  // in a steel grid, each a little different
    // A pane is 1 / 1.25 = .8 m wide and 1 / 1.45 = .69 m tall. The whole part of `across` and
    // `up` picks its shade, the fraction tells where in the pane the point lies.
    const float across = (p.x + p.y) * 1.25f + 200, up = p.z * 1.45f + 50;
    const float u = across - std::floor(across), v = up - std::floor(up);
    if (std::min({u, 1 - u, v, 1 - v}) < .09f) return Finish{.colour = rgb(0x30342f), .gloss = .2f};
    const float light = .55f + .8f * lattice(int(across), int(up), 0, 8);
    // The more a pane glows, the less it mirrors: gloss is .75 for `window`, whose glow is 0, and
    // .19 for `lit`, whose glow is .75.
    return Finish{.colour = c * light, .gloss = .75f * (1 - glow), .metal = .15f, .glow = glow * light};
  });
}

// A box with rows of windows laid on its walls. If it has windows, `white` is the current paint
// afterwards.
void CityBuilder::block(V3 lo, V3 hi, int paint, Windows windows) {
  use(paint).box(lo, hi, .1f);
  // Only whole storeys get windows, with .6 m kept free: a wall of 7.2 m gives 6.6 / 3.1, so 2
  // rows. One that is too low for a storey stays bare.
  const int storeys = int((hi.z - lo.z - .6f) / windows.storey);
  for (int storey = 0; storey < storeys; ++storey) {
    const float sill = lo.z + .95f + storey * windows.storey, head = sill + windows.tall;
    // Calls put(from, to, low, high, out) for each bar that makes the windows of a wall, which runs from `a` to `b`.
    const auto wall = [&](float a, float b, auto put) {
      // The windows are counted with .8 m to spare, then spread evenly: 20 m give 19.2 / 2.3, so 8
      // windows, 2.5 m apart. Even the narrowest wall gets one.
      const int count = std::max(1, int((b - a - .8f) / windows.apart));
      for (int i = 0; i < count; ++i) {
        const float middle = a + (b - a) * (i + .5f) / count, half = windows.half;
        // Which windows are lit follows from their numbers and the place of the house, not from
        // chance, so each drawing shows the same ones. For lo.x = -10 it is the third window of
        // the lowest row and the first of the next. Among nine neighbours in a row, exactly one is
        // lit.
        use((i * 7 + storey * 5 + int(lo.x + 50)) % 9 == 0 ? lit : window);
        put(middle - half, middle + half, sill, head, .05f);
        use(white);
        put(middle - half - .13f, middle + half + .13f, sill - .16f, sill, .14f);
        put(middle - half - .1f, middle + half + .1f, head, head + .14f, .09f);
      }
    };
    // Each call makes a bar on both opposite walls. It begins .02 m inside the wall and ends `out`
    // in front of it, so that no face coincides with the wall's own; sills stand out furthest and
    // throw the panes back.
    wall(lo.x, hi.x, [&](float from, float to, float low, float top, float out) {
      box({from, lo.y - out, low}, {to, lo.y + .02f, top}, 0), box({from, hi.y - .02f, low}, {to, hi.y + out, top}, 0);
    });
    wall(lo.y, hi.y, [&](float from, float to, float low, float top, float out) {
      box({lo.x - out, from, low}, {lo.x + .02f, to, top}, 0), box({hi.x - .02f, from, low}, {hi.x + out, to, top}, 0);
    });
  }
}

// The roof is a triangle drawn out along its ridge. `lo` and `hi` are the corners of the walls,
// not of the roof, which adds its own overhang.
void CityBuilder::gable(V2 lo, V2 hi, float eaves, float rise, int paint, char ridge) {
  constexpr float kOver = .5f;  // how far the roof reaches beyond the walls
  // From here on, x runs along the ridge and y across it. For the corners {4, -5} and {11, 7} with
  // ridge 'y', the triangle reaches from 3.5 to 11.5 with its top at 7.5, and the roof runs from
  // -5.5 to 7.5.
  if (ridge == 'y') std::swap(lo.x, lo.y), std::swap(hi.x, hi.y);
  use(paint).prism({{lo.y - kOver, eaves}, {hi.y + kOver, eaves}, {(lo.y + hi.y) / 2, eaves + rise}}, ridge,
                   lo.x - kOver, hi.x + kOver, .06f);
}

// Each pair of the profile is a height above the foot and a radius. The last two points turn
// inwards and 1 m down, which makes the mouth hollow, so `height` has to be well above 1.
void CityBuilder::chimney(V3 foot, float height, float radius) {
  const std::vector<V2> profile{{0, radius * 1.25f},
                                {height * .1f, radius * 1.1f},
                                {height, radius * .72f},
                                {height, radius * .5f},
                                {height - 1, radius * .45f}};
  use(brick).lathe(foot, kUp, profile, 22);
  use(white);
  // At .8 of the height the shaft has narrowed to about .80 of `radius`, so a ring of .84 just
  // stands out. A thicker shaft would swallow the rings.
  for (float ring : {.8f, .9f})
    lathe({foot.x, foot.y, foot.z + height * ring}, kUp,
          {{0, radius * .7f}, {0, radius * .84f}, {.45f, radius * .83f}, {.45f, radius * .7f}}, 22);
}

void CityBuilder::pole(V3 foot, float height) {
  use(white).lathe(foot, kUp, {{0, .09f}, {height, .06f}, {height, 0}}, 8);
}

// The cloth hangs towards +x from a pole that it makes itself. Its wave stands still; the moving
// flag of the command centre is drawn in CityLife.cpp.
void CityBuilder::flag(V3 foot, float height, uint32_t colour) {
  pole(foot, height);
  use([c = rgb(colour)](V3 p, V3, float) {
    return Finish{.colour = c * (.8f + .5f * std::sin(p.x * 2.1f)), .gloss = .1f};
  });
  const float low = foot.z + height - 2.1f, high = foot.z + height - .2f;
  // A point of the cloth after `fold` steps of .42 m. Neighbouring strips ask for the same points,
  // so no gaps open between them; the eighth fold hangs .4 m lower than the first.
  const auto cloth = [&](int fold, float z) {
    return V3{foot.x + fold * .42f, foot.y + .25f * std::sin(fold * 1.1f), z - fold * .05f};
  };
  for (int i = 0; i < 8; ++i) quad(cloth(i, low), cloth(i + 1, low), cloth(i + 1, high), cloth(i, high));
}

void CityBuilder::commandCentre() {
  // Two blocks cross: a long one with low wings, and a higher one in the middle that carries the
  // dome and reaches out to the columns.
  block({-10, -5, 0}, {10, 5, 7.2f}, stone);
  block({-4, -7, 0}, {4, 5.5f, 9.6f}, stone);
  use(white);
  for (float x : {-3.2f, -1.1f, 1.1f, 3.2f})
    lathe({x, -8.3f, .5f}, kUp, {{0, .5f}, {.3f, .4f}, {6.2f, .34f}, {6.6f, .5f}, {6.6f, 0}}, 14);
  box({-4.6f, -9, 0}, {4.6f, -6, .5f}, .08f), box({-5.2f, -9.8f, 0}, {5.2f, -6, .25f}, .08f);
  box({-4.4f, -9, 7.1f}, {4.4f, -6.5f, 7.9f}, .1f);
  prism({{-4.4f, 7.9f}, {4.4f, 7.9f}, {0, 9.9f}}, 'y', -9, -6.6f, .06f);
  gable({-10, -5}, {-4, 5}, 7.2f, 2.6f, roofGrey, 'x'), gable({4, -5}, {10, 5}, 7.2f, 2.6f, roofGrey, 'x');
  use(roofGrey).lathe({0, 0, 9.6f}, kUp,
                      {{0, 3.6f}, {.8f, 3.6f}, {1, 3.3f}, {2.2f, 2.9f}, {3.2f, 2.1f}, {3.8f, .9f}, {3.9f, 0}}, 30,
                      .05f);
  // The pole starts at 13.2 m, inside the dome, whose top is at 9.6 + 3.9 = 13.5 m, and ends at
  // `kFlagpole`. `drawCityLife` hangs the moving flag at that same point.
  pole({City::kFlagpole.x, City::kFlagpole.y, 13.2f}, City::kFlagpole.z - 13.2f);
  use(dark).box({-.9f, -7.1f, .5f}, {.9f, -6.9f, 3.6f}, .03f);
}

void CityBuilder::factory() {
  // With a storey of 6 m, the 7 m wall gets a single row of tall windows: 6.4 / 6 is just above 1.
  // A slightly lower wall would lose them.
  block({-17, -10, 0}, {17, 9, 7}, brick, {.storey = 6, .apart = 3.4f, .half = 1.0f, .tall = 3.6f});
  for (int i = 0; i < 6; ++i) {  // saw-tooth roof with glazing
    float x = -17 + i * 5.67f;
    // Six teeth at steps of 5.67 m cover the 34 m of the hall. The ridge lies only .5 m from the
    // left edge, so the left side is steep, and the glazing lies about .1 m in front of it.
    use(roofGrey).prism({{x, 7}, {x + 5.6f, 7}, {x + .5f, 10.6f}}, 'y', -10.3f, 9.3f, .05f);
    use(window).prism({{x - .06f, 7.3f}, {x + .1f, 7.3f}, {x + .52f, 10.2f}, {x + .36f, 10.2f}}, 'y', -9.8f, 8.8f, 0);
  }
  // The gateway is built up in layers, each a little nearer to the viewer than the one it covers:
  // concrete at y = -11.6, the dark opening at -11.75, the lit inside at -11.8 and the slats of
  // the door at -11.9. The slats end at x = -3.1, so the door stands open to their right.
  use(concrete).box({-7.6f, -11.6f, 0}, {7.6f, -9.8f, 8.2f}, .12f);
  use(dark).box({-6.4f, -11.75f, 0}, {6.4f, -11.5f, 6.3f}, .03f);
  use(steel);
  for (int i = 0; i < 8; ++i) box({-6.4f + i * .42f, -11.9f, .1f}, {-6.4f + i * .42f + .34f, -11.7f, 6.2f}, .03f);
  use(gate).box({-2.6f, -11.8f, .05f}, {6.2f, -11.74f, 6.2f}, 0);
  use(white);
  // Even corners lie 1 m from the middle and odd ones .42 m, beginning at the top. Corner 10 is
  // corner 0 again, which closes the star; its middle lies .28 m further forward, so each triangle
  // catches the light differently.
  const auto star = [](int corner) {  // over the gate
    const float turn = kPi * corner / 5 + kPi / 2, reach = corner % 2 ? .42f : 1.f;
    return V3{std::cos(turn) * reach, -11.72f, 7.3f + std::sin(turn) * reach};
  };
  for (int i = 0; i < 10; ++i) tri({0, -12.0f, 7.3f}, star(i), star(i + 1));
  for (int i = 0; i < 5; ++i)  // vents on the roof
    use(steel).lathe({-13.6f + i * 5.67f, -4, 8.2f}, kUp,
                     {{0, .55f}, {1.8f, .55f}, {1.9f, .8f}, {2.3f, .7f}, {2.4f, 0}}, 14);
  // The constants give the tops, so the height is what remains above the roof at 7 m: 24 - 7 = 17
  // m for the first. `drawCityLife` lets the smoke rise from the same points.
  for (V3 top : City::kChimneys) chimney({top.x, top.y, 7}, top.z - 7, 1.5f);
  add(buildTank(someTank(TankKind::Medium, 3, 21)).solid, {{2.4f, -16, 0}, -90});
  add(buildTank(someTank(TankKind::Heavy, 3, 23)).solid, {{-8.4f, -16.5f, 0}, -80});
}

void CityBuilder::laboratory() {
  block({-13, -4, 0}, {6, 6, 6.4f}, cream);
  block({5, -7, 0}, {14, 6, 9.4f}, cream);
  use(concrete);
  // Slabs that reach .3 m beyond the walls finish the two flat roofs; what stands on a roof starts
  // at the top of its slab, at 6.9 or 9.9 m.
  box({-13.3f, -4.3f, 6.4f}, {5, 6.3f, 6.9f}, .08f), box({4.7f, -7.3f, 9.4f}, {14.3f, 6.3f, 9.9f}, .08f);
  use(steel).lathe({9.5f, -.5f, 9.9f}, kUp, {{0, 3.5f}, {1.2f, 3.5f}, {2.4f, 3.1f}, {3.6f, 2.2f}, {4.4f, 1}, {4.6f, 0}},
                   32, .04f);
  use(dark);
  box({9, -4.2f, 10.6f}, {10.f, -1, 14.4f}, .05f);
  for (int i = 0; i < 3; ++i) {  // tanks, with pipes that lead into the house
    const float x = -10.5f + i * 4.4f;
    use(white).lathe({x, -8.2f, 0}, kUp, {{0, 1.7f}, {3.6f, 1.7f}, {4.4f, 1.1f}, {4.7f, 0}}, 26, .05f);
    // The pipe begins inside the tank's cap and ends at y = -4, in the plane of the front wall, so
    // neither end shows.
    use(steel).tube({{x, -8.2f, 4.4f}, {x, -6.5f, 5.4f}, {x, -4, 5.4f}}, .25f, 8);
  }
  use(steel);
  for (float x : {-9, -3}) lathe({x, 1, 6.9f}, kUp, {{0, 1}, {1.1f, 1}, {1.3f, .6f}, {1.3f, 0}}, 18, .05f);
  // An aerial mast on four legs.
  for (int i = 0; i < 4; ++i) tube({{-11.6f + (i % 2) * 1.3f, 4.6f - (i / 2) * 1.3f, 6.9f}, {-11, 4, 16}}, .07f, 5);
  for (float z : {9, 11, 13})
    tube({{-11.5f, 3.5f, z}, {-10.5f, 4.5f, z}, {-11.5f, 4.5f, z}, {-11.5f, 3.5f, z}}, .05f, 4);
}

void CityBuilder::supplyDepot() {
  for (int i = 0; i < 2; ++i) {  // round-roofed sheds
    const float x = -8.5f + i * 9;
    // Half an ellipse, 8.4 m wide and 5.2 m high, from the right foot over the top to the left;
    // the prism's closing side is the floor. With 9 m from shed to shed, .6 m remain between them.
    std::vector<V2> arc;
    for (int step = 0; step <= 12; ++step) {
      const float turn = kPi * step / 12;
      arc.push_back({x + std::cos(turn) * 4.2f, std::sin(turn) * 5.2f});
    }
    use(roofGrey).prism(arc, 'y', -5, 8, .05f);
    use(dark).box({x - 2.3f, -5.15f, 0}, {x + 2.3f, -4.9f, 3.6f}, .05f);
    use(gate).box({x - .3f, -5.2f, .05f}, {x + 2.2f, -5.1f, 3.5f}, 0);
    use(white);
    for (float y : {-2, 2, 6}) lathe({x, y, 5.05f}, kUp, {{0, .5f}, {.5f, .45f}, {.55f, 0}}, 12);
  }
  use(wood);
  box({5.4f, -4, 0}, {14, 6, .5f}, .04f);
  // Three rows of three on the platform, whose top is at .5 m: i % 3 picks the column and i / 3
  // the row. Numbers 3 and 7 are drums, and each piece is turned 11 degrees further than the last,
  // to look set down by hand.
  for (int i = 0; i < 9; ++i)
    add(buildThing(i % 4 == 3 ? "drum" : "crate", i % 3 ? 1 : 2, 3),
        {{6.9f + (i % 3) * 2.7f, -2.4f + (i / 3) * 2.9f, .5f}, i * 11.f - 20, 0, 0, 1.15f});
  use(steel);  // crane
  box({13.2f, 6.8f, 0}, {14.2f, 7.8f, 11}, .1f);
  tube({{13.7f, 7.3f, 10.8f}, {6.5f, 2, 12.6f}}, .28f, 6);
  // A stay from mast to tip, and a rope that begins on the jib half a metre short of the tip.
  tube({{13.7f, 7.3f, 13}, {6.5f, 2, 12.7f}}, .05f, 4), tube({{7, 2.3f, 12.5f}, {7, 2.3f, 6}}, .05f, 4);
}

void CityBuilder::trainingGround() {
  use(earth);
  for (int i = 0; i < 5; ++i)
    loft({{0, 0, 3.6f, 3.6f, 1.9f, 2}, {.9f, 0, 2.4f, 2.4f, 1.1f, 2}, {1.2f, 0, .9f, .9f, .4f, 2}}, 20,
         {{-9.f + i * 5.2f, -6.f + (i % 2) * 3, 0}, 30.f * i});
  fence({-18, -13}, {18, 12});
  for (int i = 0; i < 4; ++i) target(-12 + i * 6.f);
  use(concrete).prism({{-4, 0}, {4, 0}, {1.5f, 1.8f}, {-1.5f, 1.8f}}, 'y', -12, -8.5f, .05f, 0, {{10, 2, 0}, 20});
  use(steel);
  for (int i = 0; i < 6; ++i)  // tank traps
    for (V3 beam : {V3{1, 0, .8f}, V3{-.5f, .87f, .8f}, V3{-.5f, -.87f, .8f}}) {
      // Three beams cross here, 120 degrees apart as seen from above. They reach .8 * .9 = .72 m
      // below the crossing at .8 m, so with their thickness they just touch the ground.
      const V3 middle{-14.f + i * 2.4f, -10.4f, .8f};
      tube({middle - beam * .9f, middle + beam * .9f}, .14f, 4);
    }
  watchTower();
  // A third tank stands between these. Its turret turns, so CityLife.cpp draws it.
  add(buildTank(someTank(TankKind::Light, 2, 40)).solid, {{-11, 2, 0}, 20});
  // The turning tank stands at {1, 3.5, 0} in this building's own measure, as `drawCityLife` sets
  // it; leave that spot free.
  add(buildTank(someTank(TankKind::Destroyer, 2, 42)).solid, {{8, -4, 0}, 140});
}

// Posts along the four sides, then two rails. Steps of 2.5 m lead exactly from -13 to 12, and this
// second loop of posts also sets those in the corners, so the corners do not hang on the rounding
// of the 2.4 m steps.
void CityBuilder::fence(V2 lo, V2 hi) {
  use(wood);
  const auto post = [&](float x, float y) { box({x - .1f, y - .1f, 0}, {x + .1f, y + .1f, 1.5f}, 0); };
  for (float x = lo.x; x <= hi.x; x += 2.4f)
    for (float y : {lo.y, hi.y}) post(x, y);
  for (float y = lo.y; y <= hi.y; y += 2.5f)
    for (float x : {lo.x, hi.x}) post(x, y);
  for (float rail : {.6f, 1.2f}) {
    for (float y : {lo.y, hi.y}) box({lo.x, y - .04f, rail}, {hi.x, y + .04f, rail + .12f}, 0);
    for (float x : {lo.x, hi.x}) box({x - .04f, lo.y, rail}, {x + .04f, hi.y, rail + .12f}, 0);
  }
}

void CityBuilder::target(float x) {
  use(wood).box({x - .12f, 9, 0}, {x + .12f, 9.2f, 3.4f}, 0);
  // Discs of 1.5, 1.14, .78 and .42 m, red and white by turns. Each lies .03 m further towards -y
  // than the larger one behind it; in one plane they would hide each other at random.
  for (int ring = 0; ring < 4; ++ring) {
    const float radius = 1.5f - ring * .36f;
    use(ring % 2 ? white : roofRed)
        .lathe({x, 8.95f - ring * .03f, 2.8f}, {0, -1, 0}, {{0, radius}, {.05f, radius}, {.05f, 0}}, 24);
  }
}

void CityBuilder::watchTower() {
  use(wood);
  for (float x : {14, 17})
    for (float y : {-11.5f, -8.5f}) box({x - .15f, y - .15f, 0}, {x + .15f, y + .15f, 7}, 0);
  box({13.4f, -12.1f, 6.6f}, {17.6f, -7.9f, 7}, .04f);
  box({13.4f, -12.1f, 7}, {17.6f, -11.9f, 8}, 0), box({13.4f, -12.1f, 7}, {13.6f, -7.9f, 8}, 0);
  gable({13.2f, -12.3f}, {17.8f, -7.7f}, 9.3f, 1.6f, roofRed, 'x');
  // `gable` has left the red of the roof as the current paint.
  use(wood);
  for (float x : {13.6f, 17.4f})
    for (float y : {-11.9f, -8.1f}) box({x - .1f, y - .1f, 7}, {x + .1f, y + .1f, 9.4f}, 0);
}

void CityBuilder::mine() {
  use(earth).loft({{0, 2, 13, 13, 8, 2.2f},
                   {3, 2, 11, 11, 6.6f, 2.3f},
                   {6, 2.5f, 8, 8.5f, 4.8f, 2.2f},
                   {8.2f, 3, 5, 5.5f, 3, 2},
                   {9.4f, 3, 2, 2, 1.2f, 2}},
                  40, {{0, 4, 0}});
  // A fixed seed, so that the hill has the same rocks each time. Rocks that are set draw further
  // numbers and those left out do not, so a change to the condition below also moves the rocks
  // that follow.
  Rng rng(5);
  for (int i = 0; i < 190; ++i) {  // the hill is craggy, except around its entry
    // The ring on which rocks may lie narrows with the square of the height, as the hill does:
    // halfway up, `wide` is 1 - .8 * .25 = .8, and at the top .2.
    const float up = rng(0, 1), turn = rng(0, 2 * kPi), wide = 1 - .8f * up * up;
    const V3 at{2.3f + 12.6f * wide * std::cos(turn), 4 + 7.6f * wide * std::sin(turn), 8.8f * up};
    if (std::fabs(at.x) > 4 || at.z > 4.5f)
      scenery::rock(*this, at, rng(.5f, 1.9f), i % 7 ? earth : concrete, rng.next());
  }
  // Loose rocks before the hill, scattered by remainders instead of chance. For i = 1, 37 % 21 =
  // 16 gives x = 6 and 13 % 5 = 3 gives y = -2 - 2.7 + 1 = -3.7.
  for (int i = 0; i < 14; ++i)
    scenery::rock(*this, {-10.f + (i * 37 % 21), -2.f - (i * 13 % 5) * .9f + (i % 3), .2f}, .7f + (i % 4) * .35f,
                  concrete, uint32_t(i + 3));
  use(wood);
  for (float x : {-2.6f, 2.f}) box({x, -4.4f, 0}, {x + .6f, -2, 4.2f}, .05f);
  box({-3.1f, -4.6f, 4.1f}, {3.1f, -2, 4.8f}, .05f);
  use(dark).box({-2.1f, -4.1f, 0}, {2.1f, -1, 4.1f}, 0);
  use(steel);
  // Here `y` is the distance to the side: the rails run out of the entry along -y, 1.4 m apart,
  // and the wagons below stand on them.
  for (float y : {-.7f, .7f}) tube({{y, -3, .1f}, {y, -11, .1f}}, .08f, 4);
  for (int i = 0; i < 3; ++i) {
    const Pose onRails{{0, -6.f - i * 2.4f, 0}};
    use(steel).prism({{-.8f, -.9f}, {.8f, -.9f}, {.8f, .9f}, {-.8f, .9f}}, 'z', .5f, 1.6f, .05f, -.15f, onRails);
    use(earth).loft({{1.5f, 0, .8f, .8f, .9f, 3}, {2, 0, .4f, .4f, .5f, 2}}, 12, onRails);
  }
  headframe();
  block({12, -4, 0}, {18, 2, 4.2f}, brick), gable({12, -4}, {18, 2}, 4.2f, 2, roofRed, 'x');
}

void CityBuilder::headframe() {  // the tower whose wheel lowers the miners
  use(steel);
  for (float x : {-1.6f, 1.6f}) {
    tube({{8 + x, -1.5f, 0}, {8 + x * .5f, 0, 13}}, .2f, 5);
    tube({{8 + x, 5.5f, 0}, {8 + x * .5f, .6f, 13}}, .2f, 5);
  }
  // The cross-bars have to follow the front legs, which lean inwards by about .06 m and backwards
  // by about .11 m for each metre of height. At 7.5 m a bar is 2.3 m long, at the ground it would
  // be 3.2 m.
  for (float z : {4.f, 7.5f, 10.5f})
    tube({{8 - 1.6f + z * .06f, -1.4f + z * .11f, z}, {8 + 1.6f - z * .06f, -1.4f + z * .11f, z}}, .12f, 4);
  lathe({7.8f, .2f, 13.2f}, {1, 0, 0}, {{0, 1.3f}, {0, 1.6f}, {.4f, 1.6f}, {.4f, 1.3f}}, 28);
  // Each tube runs through the hub from rim to rim, so four of them, 45 degrees apart, make eight
  // spokes. They lie at x = 8, the middle of the rim, which is .4 m wide and starts at 7.8.
  for (int i = 0; i < 4; ++i) {  // spokes
    const float up = 1.4f * std::sin(i * .785f), away = 1.4f * std::cos(i * .785f);
    tube({{8, .2f + away, 13.2f + up}, {8, .2f - away, 13.2f - up}}, .07f, 4);
  }
}

// --- Buildings that only a clan's base has

namespace {
constexpr uint32_t kClanRed = 0xa03a2a, kClanGold = 0xd0a040;
}

void CityBuilder::clanHall() {
  commandCentre();
  // This pole stands where the command centre already has one. It reaches 18.7 m instead of 16.9
  // and narrows more slowly, so it encloses the shorter one.
  flag({0, 0, 13.2f}, 5.5f, kClanRed);
  for (float x : {-12.5f, 12.5f}) {
    block({x - 2.5f, -6, 0}, {x + 2.5f, 5, 10.4f}, stone), gable({x - 2.5f, -6}, {x + 2.5f, 5}, 10.4f, 3, roofRed, 'y');
    flag({x * .6f, -11, 0}, 7, kClanRed), flag({x, -11, 0}, 7, kClanGold);
  }
}

void CityBuilder::club() {
  block({-11, -1, 0}, {5, 7, 6.8f}, brick), gable({-11, -1}, {5, 7}, 6.8f, 3.2f, roofRed, 'x');
  block({4, -5, 0}, {11, 7, 7.4f}, cream), gable({4, -5}, {11, 7}, 7.4f, 3.2f, roofRed, 'y');
  // The foot at 8 m lies under the roof, which is about 9.3 m high at y = 4, so some 2.7 m of the
  // chimney show.
  chimney({-7, 4, 8}, 4, .6f), flag({13, -7, 0}, 9, kClanGold);
  for (int i = 0; i < 7; ++i) {  // tables under sunshades
    const V3 at{-9 + i * 2.2f, -3.8f - (i % 2) * 3, 0};
    // Foot, table top and the stick of the sunshade are one profile. The stick ends at 2.5 m,
    // inside the shade that starts at 2.4.
    use(wood).lathe(at, kUp, {{0, .1f}, {.8f, .1f}, {.8f, 1}, {.9f, 1}, {.9f, .06f}, {2.5f, .06f}}, 12);
    use(i % 2 ? white : roofRed).lathe(at, kUp, {{2.4f, 1.6f}, {3.1f, 0}}, 8);
  }
}

void CityBuilder::musterGround() {
  for (int i = 0; i < 4; ++i) add(scenery::tent(0xa89c70).posed({{-9.5f + i * 6.2f, 6.5f, 0}, 90, 0, 0, 1.9f}), {});
  for (int i = 0; i < 4; ++i) add(buildTank(someTank(TankKind::Medium, 2, 50)).solid, {{-8.f + i * 5, -3, 0}, -90});
  flag({12, -4, 0}, 11, kClanRed);
}

void CityBuilder::barracks() {
  // Three houses with 3 m between their walls and 2 m between their roofs. At 6.6 m they get one
  // row of windows, as 6 / 3.1 is just under 2; from about 6.8 m on there would be two.
  for (float x : {-12, -3, 6})
    block({x, -7, 0}, {x + 6, 6, 6.6f}, cream), gable({x, -7}, {x + 6, 6}, 6.6f, 2.4f, roofGrey, 'y');
}

void CityBuilder::convoyYard() {
  supplyDepot();
  // The lorries stand lengthwise along x, about 1.3 m before the doors of the sheds.
  for (float x : {4, 11}) add(lorry(true), {{x, -8, 0}});
}

void CityBuilder::warRoom() {
  // Low, wide windows like slits; `storey` keeps its default, so the 4.2 m of the wall hold one
  // row.
  block({-11, -3, 0}, {11, 7, 4.2f}, concrete, {.apart = 3.6f, .half = 1.2f, .tall = .7f});
  block({-5, -1, 4.2f}, {5, 6, 8.2f}, concrete);
  use(gate).box({-1.6f, -3.3f, 0}, {1.6f, -3, 3}, 0);
  use(steel);
  for (int i = 0; i < 4; ++i) tube({{7.f + (i % 2) * 2, 2.f + (i / 2) * 2, 4.2f}, {8, 3, 15}}, .1f, 5);
  // A dish on a short stem, tilted forwards and up. The profile widens to 2.3 m at the rim and
  // then returns to the middle at .3, below the rim, which hollows the bowl.
  lathe({-1, 2, 9.8f}, unit({-.3f, -.7f, .6f}), {{-1.6f, .2f}, {0, .2f}, {.4f, 1.5f}, {1.1f, 2.3f}, {.3f, 0}}, 20);
  for (float x : {6.5f, 12.f}) add(buildTank(someTank(TankKind::Heavy, 4, 23)).solid, {{x, -7, 0}, -90 + 3 * x});
  flag({-9, 3, 4.2f}, 8, kClanRed);
}

void CityBuilder::bossPen() {
  add(buildTank(someTank(TankKind::Heavy, 5, 61)).solid, {{0, -1, 0}, -150, 0, 0, 2.4f});
  use(concrete);
  // A lathe with only four sides makes blunt pyramids. They stand in two rows of nine, before and
  // behind the tank, and leave the other two sides open.
  for (float x = -12; x <= 12; x += 3)
    for (float y : {-10, 8}) lathe({x, y, 0}, kUp, {{0, 1.1f}, {1.7f, .35f}, {1.7f, 0}}, 4);
}

void CityBuilder::fortress() {
  const auto tower = [&](V3 at) {  // with loopholes and battlements
    use(stone);
    lathe(at, kUp, {{0, 2.6f}, {6, 2.2f}, {6.3f, 2.7f}, {7, 2.7f}, {7, 0}}, 18);
    // Battlements and loopholes are modelled once beside the tower's axis and turned round it by
    // the pose: nine at 40 degrees, and below, five at 72. The loopholes end 2.5 m from the axis,
    // just outside the wall, which is 2.3 to 2.4 m thick there.
    for (int i = 0; i < 9; ++i) box({2.1f, -.5f, 6.9f}, {2.7f, .5f, 8}, .05f, {at, 40.f * i});
    use(roofRed).lathe(at, kUp, {{7, 1.9f}, {8, 1.9f}, {8, 2.2f}, {11, 0}}, 18);
    use(dark);
    for (int i = 0; i < 5; ++i) box({2.2f, -.15f, 3}, {2.5f, .15f, 4.5f}, 0, {at, 72.f * i - 100});
    // The walls and battlements that follow a call rely on this paint; without it they would come
    // out dark.
    use(stone);
  };
  use(stone);
  for (float y : {-8, 6}) {
    box({-10, y - .7f, 0}, {10, y + .7f, 4}, .1f);
    for (float x : {-10, 10}) tower({x, y, 0});
    // Merlons of 1 m with gaps of .8 m, kept clear of the corner towers.
    for (float x = -7; x < 7; x += 1.8f) box({x, y - .75f, 4}, {x + 1, y + .75f, 4.7f}, .05f);
  }
  for (float x : {-10, 10}) box({x - .7f, -8, 0}, {x + .7f, 6, 4}, .1f);
  block({-4, -3, 0}, {4, 4, 10}, stone), gable({-4, -3}, {4, 4}, 10, 2.6f, roofRed, 'x');
  use(dark).box({-1.6f, -8.9f, 0}, {1.6f, -8.5f, 3.2f}, 0);
}

// The lorry drives towards +x and stands on its wheels at z = 0, with the origin between the
// axles. `drive` in CityLife.cpp turns it from that position.
Solid lorry(bool isCovered) {
  CityBuilder car;
  car.use(car.dark);
  for (float x : {-1.9f, -1.0f, 1.7f})
    for (float y : {-.95f, .95f})
      car.lathe({x, y - .15f, .45f}, {0, 1, 0}, {{0, 0}, {0, .45f}, {.3f, .45f}, {.3f, 0}}, 14);
  // Further paints have to be added to this same builder, since `use` takes the numbers that its
  // own addPaint returns.
  int paint = car.addPaint(plain(0x5d6342, .2f)), canvas = car.addPaint(plain(0x8a8158, .04f, 0, .4f));
  car.use(paint);
  car.box({-2.6f, -1, .7f}, {1.1f, 1, 1}, .04f), car.box({1.1f, -.95f, .6f}, {2.1f, .95f, 2.1f}, .1f),
      car.box({2.1f, -.7f, .6f}, {3.1f, .7f, 1.45f}, .1f);
  car.use(car.window).box({2.08f, -.8f, 1.5f}, {2.13f, .8f, 1.95f}, 0);
  car.use(isCovered ? canvas : paint);
  if (isCovered)
    car.prism({{-1, 1}, {1, 1}, {1, 2.1f}, {.6f, 2.6f}, {-.6f, 2.6f}, {-1, 2.1f}}, 'x', -2.6f, .95f, .08f);
  else
    for (float y : {-1.f, .94f}) car.box({-2.6f, y, 1}, {1.05f, y + .06f, 1.5f}, 0);
  // The builder serves only for its paints and shapes; what the caller gets is its Solid part.
  return car;
}
