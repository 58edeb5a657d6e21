// A lorry with six wheels, which is built as a tank's hull: it carries rockets, or what lies under canvas.
#include "machines/TankHull.h"

// `at` is the wheel's centre. The axis points away from the lorry on either side, so one profile,
// begun half a width inwards, serves both sides with the hub facing out.
void TankHull::truckWheel(V3 at, bool twin) {
  const float radius = .50f, wide = twin ? .44f : .24f, out = at.y > 0 ? 1.f : -1.f;
  const V3 axis{0, out, 0};
  const std::vector<V2> tyre{{0, radius * .6f},     {0, radius * .93f},    {.05f, radius},
                             {wide - .05f, radius}, {wide, radius * .93f}, {wide, radius * .6f}};
  use(rubber).lathe(at - axis * (wide * .5f), axis, tyre, 28, .02f);
  // Measured in shares of the wheel's width and radius. The last points, at 1.1, let the hub stand
  // out from the tyre: by .024 on a front wheel, .044 on a twin.
  const std::vector<V2> hub{{0, 0}, {0, .62f}, {.97f, .62f}, {.8f, .5f}, {.8f, .25f}, {1.1f, .2f}, {1.1f, 0}};
  use(armour).lathe(at - axis * (wide * .5f), axis, scaled(hub, {wide, radius}), 20, .015f);
  boltRing(at + axis * (wide * .32f), axis, radius * .38f, 6, .03f);
}

// Takes the place of a tank's hull, so it must leave the same measures for the tops. rails() and
// canopy() build on zDeck and glacis, and glacis is here the back of the cab.
void TankHull::truck() {
  track = .3f, zTrack = 1.f, zDeck = 1.2f, zNose = .8f;
  mixPaints();
  const float half = width * .5f, hood = front - 1.55f, side = half - .18f;
  glacis = hood - 1.35f;
  for (float y : kSides) {
    truckWheel({front - .75f, y * side, .50f}, false);
    // Twin wheels are .20 wider, so they sit .08 further in; their outer sides then end .04 inside
    // the lorry's width, the front ones .06.
    for (float x : {rear + .75f, rear + 1.9f}) truckWheel({x, y * (side - .08f), .50f}, true);
  }
  use(dark);  // frame and axles
  boxes({rear, .45f - .06f, .68f}, {front - .1f, .45f + .06f, .88f}, .01f);
  for (float x : {front - .75f, rear + .75f, rear + 1.9f}) box({x - .07f, -side, .43f}, {x + .07f, side, .57f}, .01f);
  truckFront(half, hood);
  truckCab(half, hood);
  use(wood).box({rear + .05f, -half + .08f, 1.08f}, {glacis - .12f, half - .08f, 1.2f}, .02f);
  use(armour);  // lockers over the hind wheels, and a drum behind the cab
  boxes({rear + .4f, half - .3f - .2f, 1.2f}, {glacis - .9f, half - .3f + .2f, 1.5f}, .03f);
  lathe({glacis - .45f, -half + .1f, .82f}, kLeft, {{0, 0}, {0, .2f}, {.5f, .2f}, {.5f, 0}}, 18, .02f);
  tank.exhaust = {rear, .4f, .7f};
}

void TankHull::truckFront(float half, float hood) {
  use(armour);  // bumper and bonnet
  box({front - .06f, -half + .1f, .62f}, {front + .04f, half - .1f, .84f}, .02f);
  prism({{hood, .86f}, {front - .16f, .86f}, {front - .2f, 1.52f}, {hood, 1.7f}}, 'y', -.50f, .50f, .05f);
  use(dark);  // radiator
  // Six bars, .14 apart, run from -.38 to .38 and so lie evenly about the middle.
  for (int i = 0; i < 6; ++i) box({front - .2f, -.38f + i * .14f, .95f}, {front - .13f, -.32f + i * .14f, 1.44f}, 0);
  use(armour);  // mudguards and running boards
  // The mudguard is a flat piece over the axle and two sloping ones, hinged .44 behind and ahead
  // of it. The flat piece reaches .46 each way, so the joints overlap by .02.
  boxes({-.46f, .52f, -.02f}, {.46f, half, .03f}, .015f, {{front - .75f, 0, 1.12f}});
  boxes({-.36f, .52f, -.02f}, {0, half, .03f}, .015f, {{front - 1.19f, 0, 1.12f}, 0, 48});
  boxes({0, .52f, -.02f}, {.34f, half, .03f}, .015f, {{front - .31f, 0, 1.12f}, 0, -42});
  boxes({glacis + .1f, .52f, .66f}, {hood - .1f, half, .72f}, .015f);
  for (float y : kSides) {
    const V3 at{front - .3f, y * .72f, 1.33f};
    use(armour).lathe(at - V3{.09f, 0, 0}, kAhead, {{0, 0}, {0, .06f}, {.06f, .12f}, {.17f, .125f}, {.17f, .1f}}, 14,
                      .01f);
    use(lamp).lathe(at + V3{.04f, 0, 0}, kAhead, {{0, .1f}, {.03f, .07f}, {.04f, 0}}, 14);
  }
}

void TankHull::truckCab(float half, float hood) {
  const std::vector<V2> side{
      {glacis, .8f}, {hood + .02f, .8f}, {hood - .02f, 1.66f}, {hood - .3f, 2.25f}, {glacis + .03f, 2.25f}};
  use(armour).prism(side, 'y', -half + .16f, half - .16f, .06f);
  use(dark);  // windows
  boxes({hood - .76f, half - .165f - .02f, 1.68f}, {hood - .32f, half - .165f + .02f, 2.08f}, .01f);
  // Lies in the cab's sloping front: the edge from 1.66 to 2.25 draws back by .28, which is about
  // 25 degrees, and its middle is at hood - .16.
  boxes({-.03f, .42f - .34f, -.2f}, {.04f, .42f + .34f, .2f}, .01f, {{hood - .16f, 0, 1.95f}, 0, -25});
  mark({glacis + .75f, 0, 1.25f}, .42f);  // on the doors
}
