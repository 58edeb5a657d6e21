/*
 * Finishes a tank by setting its armament or load on the hull and handing over the result. The
 * base comes first, because whatever stands on it is placed by measures such as zDeck that the
 * chassis leaves behind. Triangles gather in the shared solid, while the muzzle, the gun's
 * direction and the height are written to the tank along the way, so a later step can replace what
 * an earlier one set. Guns are built as part 1, the part that recoils, and part 0 is restored
 * after them.
 */
#include "machines/TankTop.h"

#include <map>

Tank TankTop::build() {
  // A fortress makes its hulls in fortress(), so it needs only the paints here.
  if (design.top == TopShape::Fortress)
    mixPaints();
  else
    chassis();
  static const std::map<TopShape, void (TankTop::*)()> others = {
      {TopShape::Open, &TankTop::openTurret}, {TopShape::Casemate, &TankTop::casemate},
      {TopShape::Fort, &TankTop::fort},       {TopShape::Mount, &TankTop::mount},
      {TopShape::Rockets, &TankTop::rockets}, {TopShape::Rails, &TankTop::rails},
      {TopShape::Canopy, &TankTop::canopy},   {TopShape::Fortress, &TankTop::fortress}};
  const auto other = others.find(design.top);
  // Shapes missing from the table, such as dome, wedge or can, are all left to turret(), which
  // passes the shape on to turretShell().
  other == others.end() ? turret() : (this->*other->second)();
  tank.length = length, tank.width = width;
  tank.hit = {0, 0, zDeck * .8f};
  tank.rearTrack = {-length * .5f + .2f, -width * .5f, .1f};
  // The triangles are moved into the tank and the tank out of this object, so build() can be used
  // only once for each TankTop.
  tank.solid = std::move(static_cast<Solid&>(*this));
  return std::move(tank);
}

// Builds what is at the gun's muzzle, and returns how far it reaches beyond the barrel.
float TankTop::muzzleBrake(V3 root, V3 aim, float tube) {
  // Each profile below turns back inside the mouth, from bore to the narrower inside, which leaves
  // a hollow for gun() to close with a dark disc.
  const float barrel = design.barrel, bore = design.calibre * .7f, inside = design.calibre * .6f;
  if (design.brake == Brake::Baffles) {
    // The radius falls to .85 of the tube between .14 and .22, and this waist parts the two
    // baffles.
    const std::vector<V2> baffles{{0, tube * .8f},     {0, tube * 1.6f},    {.14f, tube * 1.75f},
                                  {.14f, tube * .85f}, {.22f, tube * .85f}, {.22f, tube * 1.7f},
                                  {.36f, tube * 1.5f}, {.36f, bore},        {.2f, inside}};
    lathe(root + aim * barrel, aim, baffles, 16, .012f);
    return .36f;
  }
  if (design.brake == Brake::Sleeve) {
    const float wide = tube * 1.35f;
    lathe(root + aim * barrel, aim, {{0, tube * .8f}, {0, wide}, {.46f, wide}, {.46f, bore}, {.3f, inside}}, 16, .015f);
    use(dark);
    // Three dark holes on each side, at .10, .23 and .36 along a sleeve of .46.
    for (int i = 0; i < 3; ++i)
      for (float side : kSides)
        lathe(root + aim * (barrel + .10f + i * .13f) + V3{0, side * tube * 1.28f, 0}, {0, side, 0},
              {{0, .042f}, {.015f, .036f}, {.015f, 0}}, 8);
    return .46f;
  }
  if (design.brake == Brake::Swell) {
    const float wide = tube * 1.25f;
    // The swelling starts .16 before the barrel's end and is .2 long, so it adds only the .04
    // returned below.
    lathe(root + aim * (barrel - .16f), aim, {{0, tube * .85f}, {.05f, wide}, {.2f, wide}, {.2f, bore}, {.1f, inside}},
          16, .015f);
    return .04f;
  }
  return 0;
}

// Sets the aim and the muzzle even for a wreck, whose barrel is left out. With several guns the
// last call decides both, so turret() afterwards brings the muzzle back to the middle.
void TankTop::gun(V3 root, float degrees) {
  const V3 aim = ahead(degrees);
  tank.gunDir = aim, tank.muzzle = root;
  if (design.wreck) return;
  const float barrel = design.barrel, calibre = design.calibre, tube = .012f + calibre * 1.22f;
  // Starts .3 behind the root to bury the breech end in the mantlet, and ends by turning back .25
  // into the bore. A calibre of .075 gives a tube of .1035.
  const std::vector<V2> profile{{-.3f, 0},
                                {-.3f, tube * 1.5f},
                                {barrel * .30f, tube * 1.42f},
                                {barrel * .32f, tube * 1.1f},
                                {barrel * .62f, tube},
                                {barrel, tube * .86f},
                                {barrel, calibre * .62f},
                                {barrel - .25f, calibre * .55f}};
  part(1);
  use(armour).lathe(root, aim, profile, 18, .012f);
  const float tip = barrel + muzzleBrake(root, aim, tube);
  // Set .03 inside the tip, so that the bore looks deep and black.
  use(dark).lathe(root + aim * (tip - .03f), aim, {{0, calibre * .72f}, {.002f, 0}}, 14);
  // Quality 6 gives three rings, .20 apart; at 3 or below the count isn't positive and there are
  // none.
  for (int i = 0; i < design.quality - 3; ++i)  // one ring for each step above blue
    use(trim).lathe(root + aim * (barrel * .66f + .20f * i), aim,
                    {{0, tube * .9f}, {0, tube * 1.14f}, {.11f, tube * 1.14f}, {.11f, tube * .9f}}, 16);
  part(0);
  tank.muzzle = root + aim * tip;
}

void TankTop::canopy() {
  const float half = width * .5f - .08f, from = rear + .08f, to = glacis - .16f, eaves = 2.05f, top = 2.75f;
  // `out` moves the whole arch outwards: the canvas uses 0 and the hoops .025, so they stand out
  // from it. At i = 4 the curve reaches its top, and at i = 8 it is down at the eaves on the other
  // side.
  const auto arch = [&](float out) {  // across the lorry, from the boards up and over
    std::vector<V2> outline{{half + out, 1.5f}};
    for (int i = 0; i <= 8; ++i) {
      const float turn = kPi * i / 8;
      outline.push_back({(half + out) * std::cos(turn), eaves + (top - eaves + out) * std::sin(turn)});
    }
    outline.push_back({-half - out, 1.5f});
    return outline;
  };
  use(canvas).prism(arch(0), 'x', from + .05f, to, .04f);
  constexpr int kHoops = 5;  // they show through the canvas
  for (int i = 0; i < kHoops; ++i) {
    const float x = mix(from + .1f, to - .05f, float(i) / (kHoops - 1));
    prism(arch(.025f), 'x', x - .035f, x + .035f, .012f);
  }
  use(armour);
  boxes({from, half - .05f, 1.16f}, {to, half + .05f, 1.68f}, .02f);
  for (float x = from + .2f; x < to; x += .72f)
    boxes({x, half + .06f - .03f, 1.12f}, {x + .07f, half + .06f + .03f, 1.72f}, .01f);
  box({from - .05f, -half, 1.16f}, {from + .05f, half, 1.68f}, .02f);
  tank.height = top;
}

void TankTop::fortress() {  // two hulls that carry one deck, a battery on each and a bridge between
  const float y = width * .33f, stern = -length * .42f, bow = length * .24f;
  TankDesign half = design;
  // Hulls .34 of the width wide, set .33 from the middle, reach from .16 to .50 on each side, so
  // together they fill the width exactly.
  half.width = width * .34f, half.hull = HullShape::Sloped, half.gear = Gear::Overlapping;
  TankTop hull(half);
  hull.chassis();
  for (float side : kSides) add(hull, {{0, side * y, 0}});
  // chassis() ran on the other object, so its heights must be copied before the deck, bridge and
  // batteries are placed by them.
  zTrack = hull.zTrack, zDeck = hull.zDeck;
  const float deck = zDeck + .45f;
  use(armour);
  const std::vector<V2> outline{{bow + .5f, -y * .55f}, {bow + .5f, y * .55f}, {bow, y * 1.28f},
                                {stern, y * 1.28f},     {stern, -y * 1.28f},   {bow, -y * 1.28f}};
  prism(outline, 'z', zDeck - .1f, deck, .05f, .25f);
  prism({{bow + .7f, zTrack - .3f}, {bow + .7f, zDeck + .1f}, {stern, zDeck + .1f}, {stern, zTrack - .3f}}, 'y',
        -y * .6f, y * .6f, .05f);
  bridge(stern, y, deck);
  use(steel);
  for (float side : kSides)  // funnels
    for (float at : {.03f, .10f})
      lathe({stern + length * at, side * y * .86f, deck - .1f}, {-.2f, 0, 1},
            {{0, .20f}, {1.0f, .18f}, {1.0f, .13f}, {.8f, 0}}, 16, .03f);
  for (float side : kSides) battery(side * y, deck);
  use(trim), boxes({stern + .2f, y * 1.28f - .04f, deck - .18f}, {bow - .2f, y * 1.28f + .04f, deck - .06f}, .01f);
  // gun() has marked its triangles as part 1, so this must come after both batteries.
  for (Tri& t : tris) t.part = 0;  // its guns don't recoil
  mark({-length * .02f, 0, zTrack + .3f}, .6f);
  // The masts start at tank.height, which bridge() has set to its roof.
  for (V2 mast : {V2{.2f, 2.2f}, {-.3f, 1.8f}}) aerial({stern + length * .1f, y * mast.x, tank.height}, mast.y);
}

void TankTop::bridge(float stern, float y, float deck) {
  // The walls lean in by .12 for each unit of height, so at the window, about 1.03 up, the face
  // has drawn back by .124. The pane's front, .10 behind the foot, therefore stands just proud of
  // it.
  const float face = stern + length * .34f, back = stern + length * .08f, roof = deck + 1.35f, window = face - .14f;
  prism({{face, -y * .42f}, {face, y * .42f}, {back, y * .50f}, {back, -y * .50f}}, 'z', deck, roof, .05f, .12f);
  use(dark).box({window - .12f, -y * .34f, deck + .95f}, {window + .04f, y * .34f, deck + 1.12f}, .01f);
  cupola({stern + length * .2f, y * .18f, roof}, .34f), hatch({stern + length * .18f, -y * .2f, roof}, .3f);
  machineGun({stern + length * .25f, -y * .2f, roof});
  star({window + .10f, 0, deck + .55f}, unit({1, 0, .12f}), .42f);
  tank.height = roof;
}

// Both turrets come from turretShell(), whose measures then place the mantlet, cupola and guns.
// Only the large one goes through gun(), so it alone sets the aim and muzzle, and the second
// battery's values remain.
void TankTop::battery(float y, float deck) {  // a large turret, and a small one with two barrels behind it
  const float ring = width * .098f * design.turret;
  const Shell large = turretShell(TopShape::Flared, length * .06f, y, ring * 1.35f, deck);
  mantlet(large, y);
  cupola({large.x - large.ring * .5f, y + large.ring * .35f, large.roof}, .28f);
  gun({large.face, y, large.gunZ}, 2);
  const Shell small = turretShell(TopShape::Can, -length * .20f, y, ring * .72f, deck);
  use(dark);
  for (float barrel : kSides)
    lathe({small.face - .1f, y + barrel * .13f, small.gunZ}, {1, 0, .25f}, {{0, .05f}, {1.1f, .04f}, {1.1f, 0}}, 8);
}
