#include "machines/TankTop.h"

#include <map>

namespace {
std::vector<V2> mirrored(std::vector<V2> half) {  // from the front to the rear along one side, then back
  for (size_t i = half.size(); i-- > 0;) half.push_back({half[i].x, -half[i].y});
  return half;
}
}  // namespace

Tank TankTop::build() {
  if (design.top == TopShape::Fortress)
    paints();
  else
    chassis();
  static const std::map<TopShape, void (TankTop::*)()> others = {
      {TopShape::Open, &TankTop::openTurret}, {TopShape::Casemate, &TankTop::casemate},
      {TopShape::Fort, &TankTop::fort},       {TopShape::Mount, &TankTop::mount},
      {TopShape::Rockets, &TankTop::rockets}, {TopShape::Rails, &TankTop::rails},
      {TopShape::Canopy, &TankTop::canopy},   {TopShape::Fortress, &TankTop::fortress}};
  const auto other = others.find(design.top);
  other == others.end() ? turret() : (this->*other->second)();
  tank.length = length, tank.width = width;
  tank.hit = {0, 0, zDeck * .8f};
  tank.rearTrack = {-length * .5f + .2f, -width * .5f, .1f};
  return std::move(tank);
}

// ---------------------------------------------------------------- guns

void TankTop::gun(V3 root, float degrees, float barrel, float calibre, Brake brake) {
  float turn = radians(degrees), tube = .012f + calibre * 1.22f, tip = barrel;
  V3 aim{std::cos(turn), 0, std::sin(turn)};
  tank.gunDir = aim;
  if (design.wreck) {
    tank.muzzle = root;
    return;
  }
  solid.part(1);
  solid.use(armour);
  const std::vector<V2> profile{{-.3f, 0},
                                {-.3f, tube * 1.5f},
                                {barrel * .30f, tube * 1.42f},
                                {barrel * .32f, tube * 1.1f},
                                {barrel * .62f, tube},
                                {barrel, tube * .86f},
                                {barrel, calibre * .62f},
                                {barrel - .25f, calibre * .55f}};
  solid.lathe(root, aim, profile, 18, .012f);
  if (brake == Brake::Baffles) {
    const std::vector<V2> baffles{{0, tube * .8f},     {0, tube * 1.6f},      {.14f, tube * 1.75f},
                                  {.14f, tube * .85f}, {.22f, tube * .85f},   {.22f, tube * 1.7f},
                                  {.36f, tube * 1.5f}, {.36f, calibre * .7f}, {.2f, calibre * .6f}};
    solid.lathe(root + aim * barrel, aim, baffles, 16, .012f);
    tip += .36f;
  } else if (brake == Brake::Sleeve) {
    solid.lathe(
        root + aim * barrel, aim,
        {{0, tube * .8f}, {.0f, tube * 1.35f}, {.46f, tube * 1.35f}, {.46f, calibre * .7f}, {.3f, calibre * .6f}}, 16,
        .015f);
    solid.use(dark);
    for (int i = 0; i < 3; ++i)
      for (float side : kSides)
        solid.lathe(root + aim * (barrel + .10f + i * .13f) + V3{0, side * tube * 1.28f, 0}, {0, side, 0},
                    {{0, .042f}, {.015f, .036f}, {.015f, 0}}, 8);
    tip += .46f;
  } else if (brake == Brake::Swell) {
    solid.lathe(
        root + aim * (barrel - .16f), aim,
        {{0, tube * .85f}, {.05f, tube * 1.25f}, {.2f, tube * 1.25f}, {.2f, calibre * .7f}, {.1f, calibre * .6f}}, 16,
        .015f);
    tip += .04f;
  }
  solid.use(dark);
  solid.lathe(root + aim * (tip - .03f), aim, {{0, calibre * .72f}, {.002f, 0}}, 14);
  if (design.quality >= 4) {  // one ring of trim for each step above blue
    solid.use(trim);
    for (int i = 0; i < design.quality - 3; ++i)
      solid.lathe(root + aim * (barrel * .66f + .20f * i), aim,
                  {{0, tube * .9f}, {0, tube * 1.14f}, {.11f, tube * 1.14f}, {.11f, tube * .9f}}, 16);
  }
  solid.part(0);
  tank.muzzle = root + aim * tip;
}

// ---------------------------------------------------------------- turrets

namespace {
// Turrets are measured in radii of their ring, and in their own height.
struct Plates {          // flat walls, which lean in
  std::vector<V2> half;  // one side's outline, from the front to the rear
  float lean, side;      // `side` is half the width at the gun's height
};
const std::map<TopShape, Plates> kPlates = {
    {TopShape::Plates, {{{1.02f, .55f}, {.45f, .92f}, {-.9f, .92f}, {-1.35f, .61f}}, .16f, .85f}},
    {TopShape::Wedge, {{{1.12f, .42f}, {.1f, 1}, {-.95f, .8f}, {-1.25f, .5f}}, .42f, .80f}},
    {TopShape::Horseshoe, {{{1.05f, .80f}, {.1f, .95f}, {-.45f, .89f}, {-.9f, .66f}, {-1.15f, .30f}}, .02f, .92f}},
    {TopShape::Flared, {{{1.30f, .42f}, {.30f, .96f}, {-.75f, .98f}, {-1.75f, .70f}}, .24f, .86f}},
    {TopShape::Tower, {{{1.12f, .70f}, {.65f, .96f}, {-1.05f, .96f}, {-1.5f, .62f}}, .07f, .90f}}};

struct Casting {
  std::vector<Solid::Ring> rings;
  int sides;
  float face, side, rear;  // how far it reaches to the front, to each side and back
};
const std::vector<Solid::Ring> kDrumRings{
    {0, 0, 1, 1.45f, .9f, 3.2f}, {.9f, 0, .95f, 1.38f, .85f, 3.2f}, {1, 0, .9f, 1.33f, .79f, 3.2f}};
const std::vector<Solid::Ring> kEggRings{{0, 0, .86f, .92f, .84f, 2.1f},      {.12f, 0, 1.12f, 1.28f, .95f, 2.3f},
                                         {.48f, 0, 1.17f, 1.66f, .97f, 2.4f}, {.74f, 0, 1.00f, 1.66f, .86f, 2.5f},
                                         {.90f, 0, .76f, 1.52f, .70f, 2.5f},  {.98f, 0, .50f, 1.25f, .50f, 2.4f},
                                         {1, 0, .25f, .8f, .28f, 2}};
const std::vector<Solid::Ring> kDomeRings{{0, 0, .97f, 1.04f, .92f, 2.4f},     {.15f, 0, 1.08f, 1.20f, .99f, 2.5f},
                                          {.60f, 0, 1.03f, 1.16f, .94f, 2.5f}, {.85f, 0, .87f, 1.02f, .80f, 2.4f},
                                          {.96f, 0, .64f, .80f, .62f, 2.2f},   {1, 0, .32f, .42f, .33f, 2}};
const Casting kDrum{kDrumRings, 44, .96f, .87f, 1.4f}, kEgg{kEggRings, 48, 1.13f, .95f, 1.6f},
    kDome{kDomeRings, 44, 1.02f, .95f, 1.15f};
}  // namespace

TankTop::Shell TankTop::turretShell(TopShape shape, float x, float y, float ring, float deck) {
  const float floor = deck + .05f, tall = ring * (shape == TopShape::Tower                               ? 1.25f
                                                  : shape == TopShape::Can                               ? .74f
                                                  : shape == TopShape::Flared || shape == TopShape::Dome ? .76f
                                                                                                         : .72f);
  Shell shell{.x = x,
              .ring = ring,
              .floor = floor,
              .roof = floor + tall,
              .gunZ = floor + tall * (shape == TopShape::Tower ? .55f : .48f),
              .flank = {x - ring * .6f, x + ring * .7f}};
  const auto reach = [&](float face, float side, float rear) {
    shell.face = x + ring * face, shell.side = ring * side, shell.rear = x - ring * rear;
  };
  solid.use(armour).lathe({x, y, deck}, kUp, {{0, ring * .98f}, {.06f, ring * .95f}, {.06f, 0}}, 36);
  if (const auto plates = kPlates.find(shape); plates != kPlates.end()) {
    auto [half, lean, side] = plates->second;
    for (V2& p : half) p = {x + p.x * ring, p.y * ring};
    shell.face = half.front().x - lean * tall * .48f, shell.side = ring * side, shell.rear = half.back().x;
    shell.flank = {shell.face, shell.rear};
    for (size_t i = 1; i < half.size(); ++i)
      if (const V2 a = half[i - 1], b = half[i]; std::fabs(a.y - b.y) < .2f * (a.x - b.x))
        shell.flank = {std::min(shell.flank.x, b.x), std::max(shell.flank.y, a.x)};
    std::vector<V2> round = mirrored(half);
    for (V2& p : round) p.y += y;
    solid.prism(round, 'z', floor, shell.roof, .035f, lean);
  } else if (shape == TopShape::Can) {
    const std::vector<V2> can{{0, ring * .98f}, {tall * .9f, ring * .84f}, {tall, ring * .78f}, {tall, 0}};
    solid.lathe({x, y, floor}, kUp, can, 28, .03f);
    reach(.86f, .88f, .9f);
  } else {
    Casting casting = shape == TopShape::Drum ? kDrum : shape == TopShape::Egg ? kEgg : kDome;
    for (Solid::Ring& r : casting.rings)
      r.z = floor + r.z * tall, r.x = x + r.x * ring, r.front *= ring, r.back *= ring, r.side *= ring;
    solid.loft(casting.rings, casting.sides, {{0, y, 0}});
    reach(casting.face, casting.side, casting.rear);
  }
  return shell;
}

void TankTop::mantlet(const Shell& shell, float y, float calibre) {
  float tall = shell.roof - shell.floor, high = tall * .40f, wide = shell.side * .42f;
  int kind = design.mantlet != Mantlet::Usual ? int(design.mantlet) - 1
             : design.top == TopShape::Horseshoe || design.top == TopShape::Plates || design.top == TopShape::Tower ? 0
             : design.top == TopShape::Flared || design.top == TopShape::Egg ? 1 + rng.pick(2)
                                                                             : rng.pick(3);
  if (design.top == TopShape::Flared && design.mantlet == Mantlet::Usual) kind = 1;
  solid.use(armour);
  if (kind == 0) {
    wide = shell.side * .66f;
    const float low = shell.gunZ - high, top = shell.gunZ + high * .9f;
    solid.prism({{y - wide, low}, {y + wide, low}, {y + wide, top}, {y - wide, top}}, 'x', shell.face - .15f,
                shell.face + .16f, .05f, .12f);
  }
  if (kind == 1)
    solid.lathe({shell.face - .12f, y, shell.gunZ}, {1, 0, 0},
                {{0, high * 1.1f},
                 {.16f, high * 1.05f},
                 {.34f, high * .76f},
                 {.62f, calibre * 2.9f},
                 {.68f, calibre * 2.2f},
                 {.68f, 0}},
                24, .03f);
  if (kind == 2)
    solid.lathe({shell.face - .04f, y - wide, shell.gunZ}, {0, 1, 0},
                {{0, 0}, {0, high * .84f}, {wide * 2, high * .84f}, {wide * 2, 0}}, 26, .04f);
  solid.use(dark).lathe({shell.face + .08f, y - wide * .62f, shell.gunZ + high * .1f}, {1, 0, 0},
                        {{0, .03f}, {.28f, .026f}, {.28f, 0}}, 8);
}

void TankTop::turretFittings(const Shell& shell, float y) {
  float ring = shell.ring, tall = shell.roof - shell.floor, back = shell.x - ring * .42f;
  bool soft = design.top == TopShape::Dome || design.top == TopShape::Egg, leans = design.top == TopShape::Wedge;
  const bool hasLinks =
      !leans && (design.quality == 3 || design.quality == 4);  // spare track links, hung on the rear flanks
  const float links = shell.x - ring * .92f, flank = hasLinks ? std::max(shell.flank.x, links + .46f) : shell.flank.x;
  if (design.apron)  // the apron hides the turret, so it bears the sign
    mark({shell.x - ring * .12f, 0, shell.floor + tall * .47f}, tall * .5f, ring * .7f);
  else
    mark({(flank + shell.flank.y) * .5f, 0, shell.floor + tall * (soft ? .47f : .52f)}, tall * (soft ? .56f : .66f),
         shell.flank.y - flank);
  cupola({back, y + shell.side * .42f, shell.roof - (soft ? .07f : .01f)}, std::max(.24f, ring * .27f));
  hatch({back + ring * .1f, y - shell.side * .40f, shell.roof - (soft ? .05f : 0)}, std::max(.22f, ring * .25f));
  solid.use(steel);
  solid.lathe({shell.x + ring * .32f, y - shell.side * .1f, shell.roof - .03f}, kUp,
              {{0, .09f}, {.09f, .07f}, {.11f, 0}}, 12, .01f);
  if (design.quality >= 2 &&
      design.top != TopShape::Can) {  // a bin at the back; from blue quality on, a rolled canvas on it
    solid.use(armour).box({shell.rear - .34f, y - shell.side * .58f, shell.floor + tall * .22f},
                          {shell.rear + .14f, y + shell.side * .58f, shell.floor + tall * .72f}, .04f);
    solid.use(canvas);
    if (design.quality >= 3)
      solid.lathe({shell.rear - .17f, y - shell.side * .5f, shell.floor + tall * .82f}, {0, 1, 0},
                  {{0, 0}, {0, .11f}, {shell.side, .12f}, {shell.side, 0}}, 12, .03f);
  }
  if (hasLinks) {
    solid.use(steel);
    for (float side : kSides)
      for (float x : {links, links + .23f})
        solid.box({x, y + side * shell.side * .97f - .05f, shell.floor + tall * .25f},
                  {x + .2f, y + side * shell.side * .97f + .05f, shell.floor + tall * .62f}, .015f);
  }
  if (design.quality >= 4) machineGun({back + .05f, y + shell.side * .42f, shell.roof + .2f});
  if (design.quality >= 5) {  // trim along the flanks
    solid.use(trim);
    for (float side : kSides)
      solid.box({shell.x - ring * .6f, y + side * shell.side * .94f - .12f, shell.floor + tall * .04f},
                {shell.x + ring * .3f, y + side * shell.side * .94f + .12f, shell.floor + tall * .13f}, .01f);
  }
  if (design.quality == 6) {  // smoke dischargers
    solid.use(dark);
    for (float side : kSides)
      for (int i = 0; i < 3; ++i)
        solid.lathe({shell.x + ring * .62f - i * .13f, y + side * shell.side * .76f, shell.floor + tall * .80f},
                    {.75f, side * .55f, .5f}, {{0, 0}, {0, .055f}, {.26f, .055f}, {.26f, .04f}, {.2f, 0}}, 10);
  }
  if (design.frameAerial) {
    std::vector<V3> rail;
    for (int i = 0; i <= 20; ++i) {
      const float turn = kPi * (.2f + 1.6f * i / 20);
      rail.push_back({shell.x + std::cos(turn) * ring * 1.12f, y + std::sin(turn) * ring * 1.08f, shell.roof + .04f});
      if (i % 4) continue;
      solid.use(steel).tube(
          {rail.back(), {shell.x + std::cos(turn) * ring * .85f, y + std::sin(turn) * ring * .8f, shell.roof - .12f}},
          .018f, 5);
    }
    solid.tube(rail, .028f, 6);
  }
  aerial({shell.rear + .15f, y - shell.side * .30f, shell.roof - .12f}, 1.6f);
}

void TankTop::apron(const Shell& shell) {  // open in front and above
  const float radius = shell.ring * 1.42f, low = shell.floor + .02f,
              high = shell.floor + (shell.roof - shell.floor) * .92f;
  solid.use(armour);
  const int plates = 9;
  for (int i = 0; i < plates; ++i) {
    const float turn = 180 + (i - (plates - 1) * .5f) * 30, half = radius * std::tan(radians(15));
    solid.box({radius - .02f, -half + .01f, low}, {radius + .02f, half - .01f, high}, .01f,
              {{shell.x - shell.ring * .12f, 0, 0}, turn});
  }
}

void TankTop::smallTurrets() {
  for (const SmallTurret& small : design.others) {
    if (small.calibre <= 0) continue;
    const float radius = small.calibre > .03f ? .62f : .46f, tall = radius * .82f;
    const V3 at{small.x, small.y, zDeck};
    const bool looksBack = small.x < 0;
    solid.use(armour).lathe(at - V3{0, 0, .1f}, kUp,
                            {{0, radius}, {tall, radius * .93f}, {tall + .08f, radius * .8f}, {tall + .08f, 0}}, 24,
                            .02f);
    hatch(at + V3{looksBack ? radius * .2f : -radius * .2f, 0, tall - .02f}, radius * .42f);
    const float turn = (looksBack ? 180.f : 0.f) + (small.y > 0 ? 9.f : -9.f) * (looksBack ? -1 : 1),
                barrel = .35f + small.calibre * 26;
    const V3 aim{std::cos(radians(turn)), std::sin(radians(turn)), .04f},
        root = at + aim * (radius * .7f) + V3{0, 0, tall * .5f};
    solid.lathe(root, aim, {{0, .17f}, {.2f, .16f}, {.3f, .08f}, {.3f, 0}}, 14, .02f);
    solid.use(design.wreck ? dark : armour);
    const float tube = .022f + small.calibre * .9f;
    solid.lathe(
        root, aim,
        {{0, tube * 1.3f}, {barrel * .5f, tube * 1.2f}, {barrel * .5f, tube}, {barrel + .2f, tube}, {barrel + .2f, 0}},
        10);
  }
}

void TankTop::liftOff(size_t first, V3 ring, const Pose& off) {
  for (size_t i = first; i < solid.tris.size(); ++i)
    for (int j = 0; j < 3; ++j) {
      solid.tris[i].p[j] = off(solid.tris[i].p[j] - ring) + ring;
      solid.tris[i].n[j] = off.turn(solid.tris[i].n[j]);
    }
}

void TankTop::turret() {
  const float x = design.at.value_or(.04f) * length, ring = width * .33f * design.turret, z = zDeck + design.raised;
  smallTurrets();
  solid.use(armour);
  if (design.raised > 0)
    solid.lathe({x, 0, zDeck - .02f}, kUp, {{0, ring * 1.12f}, {design.raised, ring * 1.04f}, {design.raised, 0}}, 8,
                .03f);
  size_t first = solid.tris.size();
  Shell shell = turretShell(design.top == TopShape::Rockets ? TopShape::Dome : design.top, x, 0, ring, z);
  mantlet(shell, 0, design.calibre);
  turretFittings(shell, 0);
  if (design.apron) apron(shell);
  if (design.wreck) liftOff(first, {x, 0, z}, {{-.25f, .25f, .12f}, 24, -9, 11});
  for (int i = 0; i < design.guns; ++i)
    gun({shell.face, (i - (design.guns - 1) * .5f) * shell.side * .62f, shell.gunZ}, 1.5f, design.barrel,
        design.calibre, design.brake);
  tank.muzzle.y = 0;
  tank.height = shell.roof;
}

void TankTop::openTurret() {  // tall sloped walls, no roof, a counterweight behind
  float x = -.02f * length, ring = width * .36f * design.turret, tall = ring * .72f, z = zDeck + .08f, lean = .16f;
  size_t first = solid.tris.size();
  solid.use(armour).lathe({x, 0, zDeck}, kUp, {{0, ring * .95f}, {.09f, ring * .92f}, {.09f, 0}}, 36);
  std::vector<V2> half{{1.05f, .40f}, {.45f, .92f}, {-.75f, .92f}, {-1.25f, .60f}}, round = mirrored(half);
  for (size_t i = 0; i < round.size(); ++i) {
    V2 a = round[i] * ring, b = round[(i + 1) % round.size()] * ring;
    auto foot = [&](V2 p) { return V3{x + p.x, p.y, z}; };
    auto head = [&](V2 p) { return V3{x + p.x * (1 - lean), p.y * (1 - lean), z + tall}; };
    auto inside = [&](V3 p) { return V3{x + (p.x - x) * .95f, p.y * .95f, p.z}; };
    solid.quad(foot(b), foot(a), head(a), head(b));
    solid.quad(inside(foot(a)), inside(foot(b)), inside(head(b)), inside(head(a)));
    size_t rim = solid.tris.size();
    solid.quad(head(b), head(a), inside(head(a)), inside(head(b)));
    for (; rim < solid.tris.size(); ++rim) solid.tris[rim].edge = 1;
  }
  solid.use(dark).lathe({x, 0, z}, kUp, {{0, ring * .9f}, {.02f, ring * .9f}, {.02f, 0}}, 24);
  solid.use(armour);
  solid.box({x - ring * 1.62f, -ring * .55f, z + tall * .25f}, {x - ring * 1.18f, ring * .55f, z + tall * .95f},
            .06f);                                                                                    // counterweight
  solid.box({x - ring * .2f, -.16f, z + tall * .3f}, {x + ring * .8f, .16f, z + tall * .62f}, .04f);  // breech
  solid.use(wood);
  for (int i = 0; i < 4; ++i)
    for (float side : kSides)
      solid.lathe({x - ring * .75f + i * .17f, side * ring * .66f, z}, kUp,
                  {{0, .06f}, {.32f, .06f}, {.5f, .02f}, {.5f, 0}}, 8);
  Shell shell{x, ring, x + ring * .98f, ring * .84f, x - ring * 1.5f, z, z + tall, z + tall * .5f};
  mantlet(shell, 0, design.calibre);
  mark({x - ring * .1f, 0, z + tall * .5f}, tall * .55f);
  if (design.quality >= 3) {
    solid.use(canvas).lathe({shell.rear - .22f, -ring * .45f, z + tall * .35f}, {0, 1, 0},
                            {{0, 0}, {0, .13f}, {ring * .9f, .13f}, {ring * .9f, 0}}, 12, .03f);
  }
  if (design.quality >= 4) machineGun({x - ring * 1.35f, 0, z + tall * .95f});
  if (design.quality >= 5) {
    solid.use(trim);
    for (float side : kSides)
      solid.box({x - ring * .7f, side * ring * .91f - .04f, z + .02f},
                {x + ring * .42f, side * ring * .91f + .04f, z + .11f}, .01f);
  }
  aerial({x - ring * .9f, -ring * .75f, z + tall * .6f}, 1.6f);
  if (design.wreck) liftOff(first, {x, 0, z}, {{0, .15f, .05f}, 14, -6, 8});
  gun({shell.face, 0, shell.gunZ}, 1.5f, design.barrel, design.calibre, design.brake);
  tank.height = z + tall;
}

// ---------------------------------------------------------------- guns without a turret

void TankTop::casemate() {  // the front plate carries the hull's slope on upwards
  float half = width * .5f - .04f, tall = .23f * width * design.turret, roof = zDeck + tall,
        back = rear + length * .30f, floor = narrow ? zTrack + .04f : zDeck - .02f;
  float face = glacis + (narrow ? .3f : .04f), lean = design.hull == HullShape::Sloped
                                                          ? (front - glacis) / (zDeck - zNose) * tall
                                                          : tall * (narrow ? .5f : .35f);
  V3 plate = unit({tall, 0, lean}), tail = unit({-1, 0, .5f});
  std::vector<Solid::Plane> planes{
      {kUp, roof}, {{0, 0, -1}, -floor}, {plate, dot(plate, {face, 0, zDeck})}, {tail, dot(tail, {back, 0, zDeck})}};
  float tuck = design.hull == HullShape::Sloped ? .38f
               : narrow                         ? .22f
                                                : .14f,
        foot = half - (design.hull == HullShape::Sloped ? .38f * (zDeck - zTrack) : 0);
  for (float side : kSides) {
    V3 flank = unit({0, side, tuck});
    planes.push_back({flank, dot(flank, {0, side * foot, zDeck})});
  }
  solid.use(armour).convex(planes, .035f);
  float gunZ = zDeck + tall * .30f, gunX = face - lean * .30f, y = -design.aside, high = std::min(.36f, tall * .45f);
  if (design.mantlet != Mantlet::Block)
    solid.lathe({gunX - .25f, y, gunZ}, {1, 0, -.02f},
                {{0, high * 1.5f},
                 {.28f, high * 1.45f},
                 {.5f, high * .95f},
                 {.80f, design.calibre * 2.2f},
                 {.86f, design.calibre * 1.6f},
                 {.86f, 0}},
                26, .04f);
  else
    solid.prism({{y - .5f, gunZ - high}, {y + .5f, gunZ - high}, {y + .5f, gunZ + high}, {y - .5f, gunZ + high}}, 'x',
                gunX - .25f, gunX + .42f, .07f, .35f);
  float mid = (back + tall * .25f + face - lean * .5f) * .5f, wide = foot - tuck * tall * .5f;
  mark({mid, 0, zDeck + tall * .54f}, tall * .60f);
  cupola({back + .75f, wide * .5f, roof}, .28f);
  hatch({back + .7f, -wide * .45f, roof}, .26f);
  solid.use(steel);
  solid.box({face - lean - .34f, wide * .22f, roof}, {face - lean - .12f, wide * .22f + .18f, roof + .12f}, .02f);
  if (design.quality >= 3) {
    solid.use(canvas).lathe({back - .16f, -half * .6f, zDeck + .16f}, {0, 1, 0},
                            {{0, 0}, {0, .14f}, {half * 1.2f, .13f}, {half * 1.2f, 0}}, 12, .03f);
  }
  if (design.quality >= 4) machineGun({back + .6f, -wide * .45f, roof});
  if (design.quality >= 5) {
    solid.use(trim);
    for (float side : kSides)
      solid.box({back + .45f, side * foot - .05f, zDeck + .02f}, {face - .25f, side * foot + .03f, zDeck + .10f}, .01f);
  }
  aerial({back + .15f, -wide * .8f, roof - .2f}, 1.5f);
  gun({gunX + .3f, y, gunZ}, 1.f, design.barrel, design.calibre, design.brake);
  tank.height = roof;
}

void TankTop::fort() {  // a steel box on the rear half
  float half = width * .5f - .10f, tall = .30f * width * design.turret, roof = zDeck + tall,
        back = design.at ? (*design.at - .25f) * length : rear + .05f, face = back + length * .50f;
  solid.use(armour).prism({{face, -half}, {face, half}, {back, half * .96f}, {back, -half * .96f}}, 'z',
                          (narrow ? zTrack + .04f : zDeck - .02f), roof, .04f, .20f);
  float gunZ = zDeck + tall * .42f, gunX = face - .2f * tall * .42f;
  const std::vector<V2> ball{{0, tall * .44f},
                             {.24f, tall * .42f},
                             {.42f, tall * .30f},
                             {.74f, design.calibre * 2.4f},
                             {.8f, design.calibre * 1.7f},
                             {.8f, 0}};
  solid.lathe({gunX - .2f, 0, gunZ}, {1, 0, 0}, ball, 26, .04f);
  if (!design.at) {
    grille(face + .35f, std::min(face + 1.25f, glacis - .1f), -half * .62f, -half * .1f, zDeck);
    grille(face + .35f, std::min(face + 1.25f, glacis - .1f), half * .1f, half * .62f, zDeck);
  }
  mark({mix(back, face, .5f), 0, zDeck + tall * .5f}, tall * .52f);
  cupola({back + .8f, half * .40f, roof}, .30f);
  hatch({back + .75f, -half * .40f, roof}, .28f);
  hatch({face - .75f, half * .35f, roof}, .22f);
  solid.use(armour);
  solid.lathe({back - .02f, 0, zDeck + tall * .5f}, {-1, 0, .2f}, {{0, tall * .32f}, {.06f, tall * .31f}, {.06f, 0}},
              24,
              .02f);  // rear door
  if (design.quality >= 3) {
    solid.use(steel);
    for (float side : kSides)
      for (int i = 0; i < 4; ++i)
        solid.box({back + .5f + i * .27f, side * (half - tall * .06f) - .07f, zDeck + tall * .08f},
                  {back + .73f + i * .27f, side * (half - tall * .06f) + .07f, zDeck + tall * .24f}, .015f);
  }
  if (design.quality >= 4) machineGun({face - .75f, half * .35f, roof});
  if (design.quality >= 5) {
    solid.use(trim);
    for (float side : kSides)
      solid.box({back + .2f, side * half - .04f, zDeck + .01f}, {face - .05f, side * half + .04f, zDeck + .10f}, .01f);
  }
  aerial({back + .2f, -half * .75f, roof - .05f}, 1.5f);
  gun({gunX + .35f, 0, gunZ}, 1.f, design.barrel, design.calibre, design.brake);
  tank.height = roof;
}

void TankTop::mount() {  // a gun behind a shield, open to the sky
  float half = width * .5f - .06f, tall = .34f * width * design.turret,
        back = design.at ? (*design.at - .27f) * length : rear + .06f, face = back + length * .54f, thick = .05f;
  solid.use(armour);
  for (float side : kSides)
    solid.prism(
        {{back, zDeck - .02f}, {face, zDeck - .02f}, {face - .25f, zDeck + tall}, {back + .35f, zDeck + tall * .72f}},
        'y', side * half - thick * .5f, side * half + thick * .5f, .015f);
  solid.prism({{-half, zDeck - .02f}, {half, zDeck - .02f}, {half, zDeck + tall * .72f}, {-half, zDeck + tall * .72f}},
              'x', back, back + thick, .015f);
  mark({back + length * .27f, 0, zDeck + tall * .42f}, tall * .5f);
  float gap = half * .40f;
  for (float side : kSides)  // the shield, in two halves
    solid.box({0, side * gap, 0}, {thick, side * half, tall * 1.05f}, .015f, {{face, 0, zDeck - .02f}, 0, 14});
  solid.box({0, -gap, 0}, {thick, gap, tall * .22f}, .015f, {{face, 0, zDeck - .02f}, 0, 14});
  if (design.pulpit) {  // a round stand for a machine gunner
    const V3 at{face + .05f, -half + .42f, zDeck - .3f};
    solid.lathe(at, kUp,
                {{0, .46f}, {tall * 1.1f + .3f, .46f}, {tall * 1.1f + .3f, .40f}, {tall * .9f, .39f}, {tall * .9f, 0}},
                24, .015f);
    machineGun(at + V3{.1f, 0, tall * 1.1f + .3f});
  }
  solid.use(dark).box({back + .1f, -half + .06f, zDeck - .01f}, {face - .1f, half - .06f, zDeck + .02f}, 0);
  solid.use(armour);
  for (float side : kSides)
    solid.box({back + .25f, side * (half - .17f) - .13f, zDeck},
              {face - .5f, side * (half - .17f) + .13f, zDeck + .38f}, .03f);
  solid.use(wood);
  for (int i = 0; i < 6; ++i)
    solid.lathe({back + .4f + i * .22f, -half + .36f, zDeck + .38f}, kUp,
                {{0, .07f}, {.3f, .07f}, {.48f, .02f}, {.48f, 0}}, 10);
  float tilt = design.kind == TankKind::Artillery ? 16.f : 3.f;
  V3 root{face - .35f, 0, zDeck + tall * .55f};
  solid.use(armour);  // cradle
  solid.box({-1.1f, -.30f, -.22f}, {.6f, .30f, -.02f}, .03f, {root, 0, tilt});
  solid.use(steel).box({-1.35f, -.20f, -.16f}, {-.75f, .20f, .2f}, .04f, {root, 0, tilt});
  solid.use(armour);
  solid.lathe(root + V3{-.2f, 0, .24f}, {std::cos(radians(tilt)), 0, std::sin(radians(tilt))},
              {{0, 0}, {0, .1f}, {1.5f, .1f}, {1.5f, 0}}, 12, .02f);
  if (design.quality >= 3) {
    solid.use(canvas).lathe({back - .12f, -half * .8f, zDeck + .2f}, {0, 1, 0},
                            {{0, 0}, {0, .13f}, {half * 1.6f, .13f}, {half * 1.6f, 0}}, 12, .03f);
  }
  if (design.quality >= 4) machineGun({back + .5f, half - .1f, zDeck + tall * .72f});
  if (design.quality >= 5) {
    solid.use(trim);
    for (float side : kSides)
      solid.box({back + .3f, side * half - .05f, zDeck + .04f}, {face - .3f, side * half + .05f, zDeck + .12f}, .01f);
  }
  aerial({back + .1f, -half, zDeck + tall * .7f}, 1.4f);
  gun(root, tilt, design.barrel, design.calibre, design.brake);
  tank.height = zDeck + tall;
}

void TankTop::rockets() {  // sixty tubes in a frame above an ordinary turret
  turret();
  const float tilt = 14, reach = design.barrel, calibre = .062f * design.turret, x = design.at.value_or(.04f) * length,
              z = tank.height + .62f;
  const V3 aim{std::cos(radians(tilt)), 0, std::sin(radians(tilt))}, up{-aim.z, 0, aim.x};
  const V3 root = V3{x - .15f, 0, z} - aim * (reach * .45f);
  tank.gunDir = aim, tank.muzzle = root + aim * reach;
  if (design.wreck) return;
  solid.part(1);
  auto bank = [&](int rows, int across, float y, float high) {
    for (int row = 0; row < rows; ++row)
      for (int column = 0; column < across; ++column) {
        const V3 from =
            root + up * (high + row * calibre * 2.2f) + V3{0, y + (column - (across - 1) * .5f) * calibre * 2.2f, 0};
        solid.use(armour).lathe(from, aim,
                                {{0, calibre * .6f},
                                 {0, calibre},
                                 {reach, calibre},
                                 {reach, calibre * .75f},
                                 {reach - .15f, calibre * .7f}},
                                8);
        solid.use(design.quality >= 4 ? trim : dark);  // the rockets' heads
        solid.lathe(from + aim * (reach - .12f), aim, {{0, calibre * .72f}, {.08f, calibre * .5f}, {.14f, 0}}, 6);
      }
  };
  const float wide = calibre * 2.2f * 12;
  bank(3, 12, 0, 0);
  for (float side : kSides) bank(2, 6, side * wide * .29f, -calibre * 5.6f);
  solid.use(steel);
  for (float at : {.22f, .75f})
    solid.box({reach * at - .05f, -wide * .54f, -calibre * 1.5f}, {reach * at + .05f, wide * .54f, -calibre * .9f},
              .01f, {root, 0, tilt});
  for (float side : kSides)  // the arms that stand on the turret's cheeks
    solid.tube({root + aim * (reach * .5f) + V3{0, side * wide * .5f, -.05f},
                {x, side * width * .30f * design.turret, tank.height - .35f}},
               .05f, 6);
  solid.part(0);
  tank.height = z + .35f;
}

void TankTop::rails() {  // eight rails side by side, a rocket on and under each
  const float tilt = design.wreck ? 4 : 11, reach = design.barrel, calibre = design.calibre * .72f,
              apart = width * .88f / 7;
  const V3 root{rear + .35f, 0, zDeck + .62f};
  const V3 aim{std::cos(radians(tilt)), 0, std::sin(radians(tilt))}, up{-aim.z, 0, aim.x};
  tank.gunDir = aim, tank.muzzle = root + aim * reach;
  tank.height = zDeck + 1.7f;
  mark({glacis + .75f, 0, 1.25f}, .42f);
  aerial({glacis + .1f, -width * .35f, 2.2f}, 1.2f);
  solid.use(steel);
  for (float side : kSides) {
    solid.tube({{root.x + .5f, side * .6f, zDeck}, root + aim * .7f + V3{0, side * .6f, 0}}, .06f);
    solid.tube({{root.x + 1.5f, side * .5f, zDeck}, root + aim * 2.4f + V3{0, side * .6f, 0}}, .05f);
  }
  solid.part(1);
  for (float at : {.6f, reach * .48f, reach * .9f})
    solid.box({at - .05f, -width * .47f, -.13f}, {at + .05f, width * .47f, -.05f}, .01f, {root, 0, tilt});
  for (int i = 0; i < 8; ++i) {
    const float y = (i - 3.5f) * apart;
    solid.use(armour);
    solid.box({0, y - .02f, -.06f}, {reach, y + .02f, .06f}, .008f, {root, 0, tilt});
    solid.box({0, y - .05f, .05f}, {reach, y + .05f, .075f}, .005f, {root, 0, tilt});
    if (design.wreck) continue;
    for (float way : kSides) {
      const V3 from = root + aim * .1f + up * (way * (.08f + calibre)) + V3{0, y, 0};
      solid.use(dark);
      for (float turn : {45.f, 135.f})  // fins
        solid.box({0, -calibre * 1.9f, -.01f}, {.28f, calibre * 1.9f, .01f}, 0, {from, 0, tilt, turn});
      solid.use(armour).lathe(from, aim, {{0, 0}, {0, calibre}, {1.25f, calibre}, {1.25f, 0}}, 10);
      solid.use(trim).lathe(from + aim * 1.25f, aim, {{0, calibre * 1.02f}, {.3f, calibre * .8f}, {.55f, 0}}, 10);
    }
  }
  solid.part(0);
}

void TankTop::canopy() {
  const float half = width * .5f - .08f, from = rear + .08f, to = glacis - .16f, eaves = 2.05f, top = 2.75f;
  const auto arch = [&](float out) {  // across the lorry, from the boards up and over
    std::vector<V2> outline{{half + out, 1.5f}};
    for (int i = 0; i <= 8; ++i) {
      const float a = kPi * i / 8;
      outline.push_back({(half + out) * std::cos(a), eaves + (top - eaves + out) * std::sin(a)});
    }
    outline.push_back({-half - out, 1.5f});
    return outline;
  };
  solid.use(canvas).prism(arch(0), 'x', from + .05f, to, .04f);
  constexpr int kHoops = 5;  // they show through the canvas
  for (int i = 0; i < kHoops; ++i) {
    const float x = mix(from + .1f, to - .05f, float(i) / (kHoops - 1));
    solid.prism(arch(.025f), 'x', x - .035f, x + .035f, .012f);
  }
  solid.use(armour);
  for (float side : kSides) {
    solid.box({from, side * half - .05f, 1.16f}, {to, side * half + .05f, 1.68f}, .02f);
    for (float x = from + .2f; x < to; x += .72f)
      solid.box({x, side * (half + .06f) - .03f, 1.12f}, {x + .07f, side * (half + .06f) + .03f, 1.72f}, .01f);
  }
  solid.box({from - .05f, -half, 1.16f}, {from + .05f, half, 1.68f}, .02f);
  mark({glacis + .75f, 0, 1.25f}, .42f);
  tank.height = top;
}

void TankTop::fortress() {  // two hulls that carry one deck, a turret on each and a bridge between
  const float y = width * .33f;
  TankDesign half = design;
  half.width = width * .34f, half.hull = HullShape::Sloped, half.gear = Gear::Overlapping;
  TankTop hull(half);
  hull.chassis();
  for (float side : kSides) solid.add(hull.tank.solid, {{0, side * y, 0}});
  zTrack = hull.zTrack, zDeck = hull.zDeck;
  float ring = width * .098f * design.turret, deck = zDeck + .45f, stern = -length * .42f, bow = length * .24f;
  solid.use(armour);
  const std::vector<V2> outline{{bow + .5f, -y * .55f}, {bow + .5f, y * .55f}, {bow, y * 1.28f},
                                {stern, y * 1.28f},     {stern, -y * 1.28f},   {bow, -y * 1.28f}};
  solid.prism(outline, 'z', zDeck - .1f, deck, .05f, .25f);
  solid.prism({{bow + .7f, zTrack - .3f}, {bow + .7f, zDeck + .1f}, {stern, zDeck + .1f}, {stern, zTrack - .3f}}, 'y',
              -y * .6f, y * .6f, .05f);
  solid.prism({{stern + length * .34f, -y * .42f},
               {stern + length * .34f, y * .42f},
               {stern + length * .08f, y * .50f},
               {stern + length * .08f, -y * .50f}},
              'z', deck, deck + 1.35f, .05f, .12f);  // bridge
  float roof = deck + 1.35f, bridge = stern + length * .34f - .14f;
  solid.use(dark).box({bridge - .12f, -y * .34f, deck + .95f}, {bridge + .04f, y * .34f, deck + 1.12f}, .01f);
  cupola({stern + length * .2f, y * .18f, roof}, .34f), hatch({stern + length * .18f, -y * .2f, roof}, .3f);
  machineGun({stern + length * .25f, -y * .2f, roof});
  star({bridge + .10f, 0, deck + .55f}, unit({1, 0, .12f}), .42f);
  solid.use(steel);
  for (float side : kSides)  // funnels
    for (float at : {.03f, .10f})
      solid.lathe({stern + length * at, side * y * .86f, deck - .1f}, {-.2f, 0, 1},
                  {{0, .20f}, {1.0f, .18f}, {1.0f, .13f}, {.8f, 0}}, 16, .03f);
  for (float side : kSides) {
    Shell shell = turretShell(TopShape::Flared, length * .06f, side * y, ring * 1.35f, deck);
    mantlet(shell, side * y, design.calibre);
    cupola({shell.x - shell.ring * .5f, side * y + shell.ring * .35f, shell.roof}, .28f);
    gun({shell.face, side * y, shell.gunZ}, 2, design.barrel, design.calibre, design.brake);
    Shell small = turretShell(TopShape::Can, -length * .20f, side * y, ring * .72f, deck);
    solid.use(dark);
    for (float barrel : kSides)
      solid.lathe({small.face - .1f, side * y + barrel * .13f, small.gunZ}, {1, 0, .25f},
                  {{0, .05f}, {1.1f, .04f}, {1.1f, 0}}, 8);
    solid.use(trim).box({stern + .2f, side * y * 1.28f - .04f, deck - .18f},
                        {bow - .2f, side * y * 1.28f + .04f, deck - .06f}, .01f);
  }
  for (Tri& t : solid.tris) t.part = 0;  // its guns don't recoil
  mark({-length * .02f, 0, zTrack + .3f}, .6f);
  aerial({stern + length * .1f, y * .2f, roof}, 2.2f), aerial({stern + length * .1f, -y * .3f, roof}, 1.8f);
  tank.height = roof;
}
