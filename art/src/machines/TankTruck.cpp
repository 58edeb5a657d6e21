// A lorry with six wheels, which is built as a tank's hull: it carries rockets, or what lies under canvas.
#include "machines/TankHull.h"

void TankHull::truckWheel(V3 at, bool twin) {
  const float radius = .50f, wide = twin ? .44f : .24f, out = at.y > 0 ? 1.f : -1.f;
  const V3 axis{0, out, 0};
  const std::vector<V2> tyre{{0, radius * .6f},     {0, radius * .93f},    {.05f, radius},
                             {wide - .05f, radius}, {wide, radius * .93f}, {wide, radius * .6f}};
  solid.use(rubber).lathe(at - axis * (wide * .5f), axis, tyre, 28, .02f);
  const std::vector<V2> hub{{0, 0}, {0, .62f}, {.97f, .62f}, {.8f, .5f}, {.8f, .25f}, {1.1f, .2f}, {1.1f, 0}};
  solid.use(armour).lathe(at - axis * (wide * .5f), axis, scaled(hub, {wide, radius}), 20, .015f);
  boltRing(at + axis * (wide * .32f), axis, radius * .38f, 6, .03f);
}

void TankHull::truck() {
  track = .3f, zTrack = 1.f, zDeck = 1.2f, zNose = .8f;
  paints();
  const float half = width * .5f, hood = front - 1.55f, cab = hood - 1.35f, side = half - .18f;
  glacis = cab;
  for (float y : kSides) {
    truckWheel({front - .75f, y * side, .50f}, false);
    for (float x : {rear + .75f, rear + 1.9f}) truckWheel({x, y * (side - .08f), .50f}, true);
  }
  solid.use(dark);  // frame and axles
  for (float y : kSides) solid.box({rear, y * .45f - .06f, .68f}, {front - .1f, y * .45f + .06f, .88f}, .01f);
  for (float x : {front - .75f, rear + .75f, rear + 1.9f})
    solid.box({x - .07f, -side, .43f}, {x + .07f, side, .57f}, .01f);
  solid.use(armour);  // bumper and bonnet
  solid.box({front - .06f, -half + .1f, .62f}, {front + .04f, half - .1f, .84f}, .02f);
  solid.prism({{hood, .86f}, {front - .16f, .86f}, {front - .2f, 1.52f}, {hood, 1.7f}}, 'y', -.50f, .50f, .05f);
  solid.use(dark);
  for (int i = 0; i < 6; ++i)
    solid.box({front - .2f, -.38f + i * .14f, .95f}, {front - .13f, -.32f + i * .14f, 1.44f}, 0);  // radiator
  solid.use(armour);
  for (float y : kSides) {  // mudguards, lamps and running boards
    const float y0 = y * .52f, y1 = y * half;
    solid.box({-.46f, y0, -.02f}, {.46f, y1, .03f}, .015f, {{front - .75f, 0, 1.12f}});
    solid.box({-.36f, y0, -.02f}, {0, y1, .03f}, .015f, {{front - 1.19f, 0, 1.12f}, 0, 48});
    solid.box({0, y0, -.02f}, {.34f, y1, .03f}, .015f, {{front - .31f, 0, 1.12f}, 0, -42});
    solid.box({cab + .1f, y0, .66f}, {hood - .1f, y1, .72f}, .015f);
    const V3 at{front - .3f, y * .72f, 1.33f};
    solid.lathe(at - V3{.09f, 0, 0}, {1, 0, 0}, {{0, 0}, {0, .06f}, {.06f, .12f}, {.17f, .125f}, {.17f, .1f}}, 14,
                .01f);
    solid.use(lamp).lathe(at + V3{.04f, 0, 0}, {1, 0, 0}, {{0, .1f}, {.03f, .07f}, {.04f, 0}}, 14);
    solid.use(armour);
  }
  solid.prism({{cab, .8f}, {hood + .02f, .8f}, {hood - .02f, 1.66f}, {hood - .3f, 2.25f}, {cab + .03f, 2.25f}}, 'y',
              -half + .16f, half - .16f, .06f);
  solid.use(dark);  // windows
  for (float y : kSides) {
    solid.box({hood - .76f, y * (half - .165f) - .02f, 1.68f}, {hood - .32f, y * (half - .165f) + .02f, 2.08f}, .01f);
    solid.box({-.03f, y * .42f - .34f, -.2f}, {.04f, y * .42f + .34f, .2f}, .01f, {{hood - .16f, 0, 1.95f}, 0, -25});
  }
  solid.use(wood).box({rear + .05f, -half + .08f, 1.08f}, {cab - .12f, half - .08f, 1.2f}, .02f);
  solid.use(armour);
  for (float y : kSides)  // lockers over the hind wheels, and a drum behind the cab
    solid.box({rear + .4f, y * (half - .3f) - .2f, 1.2f}, {cab - .9f, y * (half - .3f) + .2f, 1.5f}, .03f);
  solid.lathe({cab - .45f, -half + .1f, .82f}, {0, 1, 0}, {{0, 0}, {0, .2f}, {.5f, .2f}, {.5f, 0}}, 18, .02f);
  tank.exhaust = {rear, .4f, .7f};
}
