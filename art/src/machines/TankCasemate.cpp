// Guns that stand on the hull without a turret.
#include "machines/TankTop.h"

void TankTop::casemate() {  // the front plate carries the hull's slope on upwards
  const bool isSloped = design.hull == HullShape::Sloped;
  // Face and back are measured at deck height; lean is how far the front has moved back at the
  // roof. At width 3 and turret 1, tall is .69 m, and an upright, wide hull gets a lean of .35 *
  // .69 = .24 m. On a sloped hull, lean follows the front plate's own slope, and foot and tuck
  // share .38 so that the sides run on as one plane.
  const float half = width * .5f - .04f, tall = .23f * width * design.turret, roof = zDeck + tall,
              back = rear + length * .30f, face = glacis + (narrow ? .3f : .04f),
              lean = isSloped ? (front - glacis) / (zDeck - zNose) * tall : tall * (narrow ? .5f : .35f),
              tuck = isSloped ? .38f
                     : narrow ? .22f
                              : .14f,
              foot = half - (isSloped ? .38f * (zDeck - zTrack) : 0);
  // The body is what lies behind all the planes, whose normals point outwards; that is why the
  // floor's height is negated. The floor sinks .02 m into the deck to leave no slit, and on a
  // narrow hull it reaches down almost to the tracks.
  std::vector<Plane> planes{{kUp, roof},
                            {{0, 0, -1}, narrow ? -(zTrack + .04f) : -(zDeck - .02f)},
                            Plane::through({face, 0, zDeck}, {tall, 0, lean}),
                            Plane::through({back, 0, zDeck}, {-1, 0, .5f})};
  for (float side : kSides) planes.push_back(Plane::through({0, side * foot, zDeck}, {0, side, tuck}));
  use(armour).convex(planes, .035f);
  // At 30% of the height the front has moved back by 30% of lean, so the mantlet sits on the
  // plate. The right is -y, hence the minus.
  const V3 root{face - lean * .30f, -design.aside, zDeck + tall * .30f};
  casemateMantlet(root, std::min(.36f, tall * .45f));
  // Both are taken halfway up: the back leans in by .5 per metre, so by tall * .25 there, and the
  // front by half of lean.
  const float middle = (back + tall * .25f + face - lean * .5f) * .5f, wide = foot - tuck * tall * .5f;
  mark({middle, 0, zDeck + tall * .54f}, tall * .60f);
  cupola({back + .75f, wide * .5f, roof}, .28f);
  hatch({back + .7f, -wide * .45f, roof}, .26f);
  use(steel).box({face - lean - .34f, wide * .22f, roof}, {face - lean - .12f, wide * .22f + .18f, roof + .12f}, .02f);
  // Extras add up with quality: a tank of 5 also has what 3 and 4 bring.
  if (design.quality >= 3) roll({back - .16f, -half * .6f, zDeck + .16f}, half * 1.2f, .14f, .13f);
  if (design.quality >= 4) machineGun({back + .6f, -wide * .45f, roof});
  if (design.quality >= 5) {
    use(trim);
    for (float side : kSides)
      box({back + .45f, side * foot - .05f, zDeck + .02f}, {face - .25f, side * foot + .03f, zDeck + .10f}, .01f);
  }
  aerial({back + .15f, -wide * .8f, roof - .2f}, 1.5f);
  // The gun starts .3 m ahead of root, still inside the mantlet, which ends at .42 m as a block
  // and .61 m as a cone.
  gun(root + V3{.3f, 0, 0}, 1);
  tank.height = roof;
}

// Any mantlet but Block gets the cone. Its front narrows to 1.6 calibres, .12 m for a calibre of
// .075, and the last point at radius 0 closes it.
void TankTop::casemateMantlet(V3 root, float high) {
  const float calibre = design.calibre;
  const auto [x, y, z] = root;
  if (design.mantlet == Mantlet::Block)
    return prism({{y - .5f, z - high}, {y + .5f, z - high}, {y + .5f, z + high}, {y - .5f, z + high}}, 'x', x - .25f,
                 x + .42f, .07f, .35f);
  const std::vector<V2> cone{{0, high * 1.5f},       {.28f, high * 1.45f},   {.5f, high * .95f},
                             {.80f, calibre * 2.2f}, {.86f, calibre * 1.6f}, {.86f, 0}};
  lathe({x - .25f, y, z}, {1, 0, -.02f}, cone, 26, .04f);
}

void TankTop::fort() {  // a steel box on the rear half
  // The box is half the hull long, so starting a quarter before the wanted place centres it there:
  // at = 0 on a 6 m hull gives -1.5 to 1.5. Without a place it stands at the rear.
  const float half = width * .5f - .10f, tall = .30f * width * design.turret, roof = zDeck + tall,
              back = design.at ? (*design.at - .25f) * length : rear + .05f, face = back + length * .50f,
              calibre = design.calibre;
  use(armour).prism({{face, -half}, {face, half}, {back, half * .96f}, {back, -half * .96f}}, 'z',
                    narrow ? zTrack + .04f : zDeck - .02f, roof, .04f, .20f);
  // Moved back by .2 of its height over the deck, the same share the prism above is given, so that
  // the ball stays on the front wall.
  const V3 root{face - .2f * tall * .42f, 0, zDeck + tall * .42f};
  const std::vector<V2> ball{{0, tall * .44f},       {.24f, tall * .42f},   {.42f, tall * .30f},
                             {.74f, calibre * 2.4f}, {.8f, calibre * 1.7f}, {.8f, 0}};
  lathe(root - V3{.2f, 0, 0}, kAhead, ball, 26, .04f);
  // Only a box at the rear leaves this stretch of deck free for grilles; the min ends them before
  // the glacis.
  if (!design.at)
    for (V2 part : {V2{-.62f, -.1f}, {.1f, .62f}})
      grille(face + .35f, std::min(face + 1.25f, glacis - .1f), half * part.x, half * part.y, zDeck);
  mark({mix(back, face, .5f), 0, zDeck + tall * .5f}, tall * .52f);
  cupola({back + .8f, half * .40f, roof}, .30f);
  hatch({back + .75f, -half * .40f, roof}, .28f);
  hatch({face - .75f, half * .35f, roof}, .22f);
  use(armour).lathe({back - .02f, 0, zDeck + tall * .5f}, {-1, 0, .2f},  // the rear door
                    {{0, tall * .32f}, {.06f, tall * .31f}, {.06f, 0}}, 24, .02f);
  if (design.quality >= 3) {
    const float y = half - tall * .06f;
    use(steel);
    for (int i = 0; i < 4; ++i)
      boxes({back + .5f + i * .27f, y - .07f, zDeck + tall * .08f},
            {back + .73f + i * .27f, y + .07f, zDeck + tall * .24f}, .015f);
  }
  // Shares its place with the small hatch above, so the two must be moved together.
  if (design.quality >= 4) machineGun({face - .75f, half * .35f, roof});
  trimFlanks({back + .2f, half - .04f, zDeck + .01f}, {face - .05f, half + .04f, zDeck + .10f});
  aerial({back + .2f, -half * .75f, roof - .05f}, 1.5f);
  gun(root + V3{.35f, 0, 0}, 1);
  tank.height = roof;
}

void TankTop::mount() {  // a gun behind a shield, open to the sky
  // As in fort, half the box's length, here .27 of the hull's, is taken off to centre it on the
  // wanted place.
  const float half = width * .5f - .06f, tall = .34f * width * design.turret,
              back = design.at ? (*design.at - .27f) * length : rear + .06f, face = back + length * .54f;
  shield(back, face, half, tall);
  mark({back + length * .27f, 0, zDeck + tall * .42f}, tall * .5f);
  if (design.pulpit) {  // a round stand for a machine gunner
    const V3 foot{face + .05f, -half + .42f, zDeck - .3f};
    const float rim = tall * 1.1f + .3f;
    // The profile climbs the outside, crosses the lip and comes down inside to a floor at .9 of
    // tall. At width 3 and turret 1 the rim is 1.42 m over the foot and the floor .92 m, which
    // leaves a wall of .5 m.
    lathe(foot, kUp, {{0, .46f}, {rim, .46f}, {rim, .40f}, {tall * .9f, .39f}, {tall * .9f, 0}}, 24, .015f);
    machineGun(foot + V3{.1f, 0, rim});
  }
  use(dark).box({back + .1f, -half + .06f, zDeck - .01f}, {face - .1f, half - .06f, zDeck + .02f}, 0);
  use(armour);
  boxes({back + .25f, half - .17f - .13f, zDeck}, {face - .5f, half - .17f + .13f, zDeck + .38f}, .03f);
  use(wood);
  for (int i = 0; i < 6; ++i)
    lathe({back + .4f + i * .22f, -half + .36f, zDeck + .38f}, kUp, {{0, .07f}, {.3f, .07f}, {.48f, .02f}, {.48f, 0}},
          10);
  const float tilt = design.kind == TankKind::Artillery ? 16 : 3;
  const V3 root{face - .35f, 0, zDeck + tall * .55f};
  // These corners are relative to root, so the tilt swings the cradle about that point. Everything
  // down to the gun call must use the same root and tilt to stay in line with the barrel.
  use(armour).box({-1.1f, -.30f, -.22f}, {.6f, .30f, -.02f}, .03f, {root, 0, tilt});  // the cradle
  use(steel).box({-1.35f, -.20f, -.16f}, {-.75f, .20f, .2f}, .04f, {root, 0, tilt});
  use(armour).lathe(root + V3{-.2f, 0, .24f}, ahead(tilt), {{0, 0}, {0, .1f}, {1.5f, .1f}, {1.5f, 0}}, 12, .02f);
  if (design.quality >= 3) roll({back - .12f, -half * .8f, zDeck + .2f}, half * 1.6f, .13f, .13f);
  if (design.quality >= 4) machineGun({back + .5f, half - .1f, zDeck + tall * .72f});
  trimFlanks({back + .3f, half - .05f, zDeck + .04f}, {face - .3f, half + .05f, zDeck + .12f});
  aerial({back + .1f, -half, zDeck + tall * .7f}, 1.4f);
  gun(root, tilt);
  tank.height = zDeck + tall;
}

// Plates on all four sides of a gun; the front one leaves a gap for it.
void TankTop::shield(float back, float face, float half, float tall) {
  constexpr float kThick = .05f;
  // The back plate, and the sides towards the back, reach only 72% of the height.
  const float low = zDeck - .02f, high = zDeck + tall * .72f, gap = half * .40f;
  use(armour);
  for (float side : kSides)
    prism({{back, low}, {face, low}, {face - .25f, zDeck + tall}, {back + .35f, high}}, 'y', side * half - kThick * .5f,
          side * half + kThick * .5f, .015f);
  prism({{-half, low}, {half, low}, {half, high}, {-half, high}}, 'x', back, back + kThick, .015f);
  // Leaning back 14 degrees moves the plate by about .25 m per metre of height, which meets the
  // sides' upper corner .25 m behind face when tall is about 1 m.
  const Pose leaning{{face, 0, low}, 0, 14};
  // Measured along the slope: 1.05 * cos 14 is 1.02, so the leaning plate still ends level with
  // the sides' front corner.
  boxes({0, gap, 0}, {kThick, half, tall * 1.05f}, .015f, leaning);
  // A low sill closes the foot of the gap. It ends at about .22 of tall, well under the gun, which
  // mount places at .55.
  box({0, -gap, 0}, {kThick, gap, tall * .22f}, .015f, leaning);
}
