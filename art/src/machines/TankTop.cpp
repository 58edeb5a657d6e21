#include "machines/TankTop.h"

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
  switch (design.top) {
    case TopShape::Open:
      openTurret();
      break;
    case TopShape::Casemate:
      casemate();
      break;
    case TopShape::Fort:
      fort();
      break;
    case TopShape::Mount:
      mount();
      break;
    case TopShape::Rockets:
      rockets();
      break;
    case TopShape::Rails:
      rails();
      break;
    case TopShape::Canopy:
      canopy();
      break;
    case TopShape::Fortress:
      fortress();
      break;
    default:
      turret();
  }
  tank.length = length, tank.width = width;
  tank.hit = {0, 0, zDeck * .8f};
  tank.rearTrack = {-length * .5f + .2f, -width * .5f, .1f};
  return std::move(tank);
}

// ---------------------------------------------------------------- guns

void TankTop::gun(V3 root, float degrees, float len, float cal, Brake brake) {
  float a = degrees * kPi / 180, tube = .012f + cal * 1.22f, tip = len;
  V3 aim{std::cos(a), 0, std::sin(a)};
  tank.gunDir = aim;
  if (design.wreck) {
    tank.muzzle = root;
    return;
  }
  solid.part(1);
  solid.use(armour);
  solid.lathe(root, aim,
              {{-.3f, 0},
               {-.3f, tube * 1.5f},
               {len * .30f, tube * 1.42f},
               {len * .32f, tube * 1.1f},
               {len * .62f, tube},
               {len, tube * .86f},
               {len, cal * .62f},
               {len - .25f, cal * .55f}},
              18, .012f);
  if (brake == Brake::Baffles) {
    solid.lathe(root + aim * len, aim,
                {{0, tube * .8f},
                 {0, tube * 1.6f},
                 {.14f, tube * 1.75f},
                 {.14f, tube * .85f},
                 {.22f, tube * .85f},
                 {.22f, tube * 1.7f},
                 {.36f, tube * 1.5f},
                 {.36f, cal * .7f},
                 {.2f, cal * .6f}},
                16, .012f);
    tip += .36f;
  } else if (brake == Brake::Sleeve) {
    solid.lathe(root + aim * len, aim,
                {{0, tube * .8f}, {.0f, tube * 1.35f}, {.46f, tube * 1.35f}, {.46f, cal * .7f}, {.3f, cal * .6f}}, 16,
                .015f);
    solid.use(dark);
    for (int i = 0; i < 3; ++i)
      for (float side : kSides)
        solid.lathe(root + aim * (len + .10f + i * .13f) + V3{0, side * tube * 1.28f, 0}, {0, side, 0},
                    {{0, .042f}, {.015f, .036f}, {.015f, 0}}, 8);
    tip += .46f;
  } else if (brake == Brake::Swell) {
    solid.lathe(root + aim * (len - .16f), aim,
                {{0, tube * .85f}, {.05f, tube * 1.25f}, {.2f, tube * 1.25f}, {.2f, cal * .7f}, {.1f, cal * .6f}}, 16,
                .015f);
    tip += .04f;
  }
  solid.use(dark);
  solid.lathe(root + aim * (tip - .03f), aim, {{0, cal * .72f}, {.002f, 0}}, 14);
  if (design.quality >= 4) {  // one ring of trim for each step above blue
    solid.use(trim);
    for (int i = 0; i < design.quality - 3; ++i)
      solid.lathe(root + aim * (len * .66f + .20f * i), aim,
                  {{0, tube * .9f}, {0, tube * 1.14f}, {.11f, tube * 1.14f}, {.11f, tube * .9f}}, 16);
  }
  solid.part(0);
  tank.muzzle = root + aim * tip;
}

// ---------------------------------------------------------------- turrets

TankTop::Shell TankTop::turretShell(TopShape shape, float x, float y, float R, float z0) {
  float h = R * (shape == TopShape::Tower                               ? 1.25f
                 : shape == TopShape::Can                               ? .74f
                 : shape == TopShape::Flared || shape == TopShape::Dome ? .76f
                                                                        : .72f),
        z = z0 + .05f;
  Shell k{x, R, x + R, R, x - R * 1.2f, z, z + h, z + h * .48f, {x - R * .6f, x + R * .7f}};
  solid.use(armour);
  solid.lathe({x, y, z0}, {0, 0, 1}, {{0, R * .98f}, {.06f, R * .95f}, {.06f, 0}}, 36);
  auto plates = [&](std::vector<V2> half, float lean) {  // flat walls around an outline, leaning in
    for (V2& p : half) p = {x + p.x * R, p.y * R};
    k.face = half.front().x - lean * h * .48f, k.rear = half.back().x;
    k.flank = {k.face, k.rear};
    for (size_t i = 1; i < half.size(); ++i)
      if (const V2 a = half[i - 1], b = half[i]; std::fabs(a.y - b.y) < .2f * (a.x - b.x))
        k.flank = {std::min(k.flank.x, b.x), std::max(k.flank.y, a.x)};
    std::vector<V2> round = mirrored(half);
    for (V2& p : round) p.y += y;
    solid.prism(round, 'z', z, k.roof, .035f, lean);
  };
  auto cast = [&](std::vector<Solid::Ring> rings, int sides) {
    for (Solid::Ring& r : rings) r.z = z + r.z * h, r.x = x + r.x * R, r.front *= R, r.back *= R, r.side *= R;
    solid.loft(rings, sides, {{0, y, 0}});
  };
  switch (shape) {
    case TopShape::Plates:
      plates({{1.02f, .55f}, {.45f, .92f}, {-.9f, .92f}, {-1.35f, .61f}}, .16f), k.side = R * .85f;
      break;
    case TopShape::Wedge:
      plates({{1.12f, .42f}, {.1f, 1}, {-.95f, .8f}, {-1.25f, .5f}}, .42f), k.side = R * .80f;
      break;
    case TopShape::Horseshoe:
      plates({{1.05f, .80f}, {.1f, .95f}, {-.45f, .89f}, {-.9f, .66f}, {-1.15f, .30f}}, .02f), k.side = R * .92f;
      break;
    case TopShape::Flared:
      plates({{1.30f, .42f}, {.30f, .96f}, {-.75f, .98f}, {-1.75f, .70f}}, .24f), k.side = R * .86f;
      break;
    case TopShape::Tower:
      plates({{1.12f, .70f}, {.65f, .96f}, {-1.05f, .96f}, {-1.5f, .62f}}, .07f), k.side = R * .90f,
                                                                                  k.gunZ = z + h * .55f;
      break;
    case TopShape::Can:
      solid.lathe({x, y, z}, {0, 0, 1}, {{0, R * .98f}, {h * .9f, R * .84f}, {h, R * .78f}, {h, 0}}, 28, .03f);
      k.face = x + R * .86f, k.side = R * .88f, k.rear = x - R * .9f;
      break;
    case TopShape::Drum:
      cast({{0, 0, 1, 1.45f, .9f, 3.2f}, {.9f, 0, .95f, 1.38f, .85f, 3.2f}, {1, 0, .9f, 1.33f, .79f, 3.2f}}, 44);
      k.face = x + R * .96f, k.side = R * .87f, k.rear = x - R * 1.4f;
      break;
    case TopShape::Egg:
      cast({{0, 0, .86f, .92f, .84f, 2.1f},
            {.12f, 0, 1.12f, 1.28f, .95f, 2.3f},
            {.48f, 0, 1.17f, 1.66f, .97f, 2.4f},
            {.74f, 0, 1.00f, 1.66f, .86f, 2.5f},
            {.90f, 0, .76f, 1.52f, .70f, 2.5f},
            {.98f, 0, .50f, 1.25f, .50f, 2.4f},
            {1, 0, .25f, .8f, .28f, 2}},
           48);
      k.face = x + R * 1.13f, k.side = R * .95f, k.rear = x - R * 1.6f;
      break;
    default:  // Dome
      cast({{0, 0, .97f, 1.04f, .92f, 2.4f},
            {.15f, 0, 1.08f, 1.20f, .99f, 2.5f},
            {.60f, 0, 1.03f, 1.16f, .94f, 2.5f},
            {.85f, 0, .87f, 1.02f, .80f, 2.4f},
            {.96f, 0, .64f, .80f, .62f, 2.2f},
            {1, 0, .32f, .42f, .33f, 2}},
           44);
      k.face = x + R * 1.02f, k.side = R * .95f, k.rear = x - R * 1.15f;
  }
  return k;
}

void TankTop::mantlet(const Shell& k, float y, float cal) {
  float h = k.roof - k.floor, high = h * .40f, wide = k.side * .42f;
  int kind = design.mantlet != Mantlet::Usual ? int(design.mantlet) - 1
             : design.top == TopShape::Horseshoe || design.top == TopShape::Plates || design.top == TopShape::Tower ? 0
             : design.top == TopShape::Flared || design.top == TopShape::Egg ? 1 + rng.pick(2)
                                                                             : rng.pick(3);
  if (design.top == TopShape::Flared && design.mantlet == Mantlet::Usual) kind = 1;
  solid.use(armour);
  if (kind == 0)
    wide = k.side * .66f, solid.prism({{y - wide, k.gunZ - high},
                                       {y + wide, k.gunZ - high},
                                       {y + wide, k.gunZ + high * .9f},
                                       {y - wide, k.gunZ + high * .9f}},
                                      'x', k.face - .15f, k.face + .16f, .05f, .12f);
  if (kind == 1)
    solid.lathe({k.face - .12f, y, k.gunZ}, {1, 0, 0},
                {{0, high * 1.1f},
                 {.16f, high * 1.05f},
                 {.34f, high * .76f},
                 {.62f, cal * 2.9f},
                 {.68f, cal * 2.2f},
                 {.68f, 0}},
                24, .03f);
  if (kind == 2)
    solid.lathe({k.face - .04f, y - wide, k.gunZ}, {0, 1, 0},
                {{0, 0}, {0, high * .84f}, {wide * 2, high * .84f}, {wide * 2, 0}}, 26, .04f);
  solid.use(dark);
  solid.lathe({k.face + .08f, y - wide * .62f, k.gunZ + high * .1f}, {1, 0, 0}, {{0, .03f}, {.28f, .026f}, {.28f, 0}},
              8);
}

void TankTop::turretFittings(const Shell& k, float y) {
  float R = k.ring, h = k.roof - k.floor, back = k.x - R * .42f;
  bool soft = design.top == TopShape::Dome || design.top == TopShape::Egg, leans = design.top == TopShape::Wedge;
  const bool hasLinks =
      !leans && (design.quality == 3 || design.quality == 4);  // spare track links, hung on the rear flanks
  const float links = k.x - R * .92f, flank = hasLinks ? std::max(k.flank.x, links + .46f) : k.flank.x;
  if (design.apron)  // the apron hides the turret, so it bears the sign
    mark({k.x - R * .12f, 0, k.floor + h * .47f}, h * .5f, R * .7f);
  else
    mark({(flank + k.flank.y) * .5f, 0, k.floor + h * (soft ? .47f : .52f)}, h * (soft ? .56f : .66f),
         k.flank.y - flank);
  cupola({back, y + k.side * .42f, k.roof - (soft ? .07f : .01f)}, std::max(.24f, R * .27f));
  hatch({back + R * .1f, y - k.side * .40f, k.roof - (soft ? .05f : 0)}, std::max(.22f, R * .25f));
  solid.use(steel);
  solid.lathe({k.x + R * .32f, y - k.side * .1f, k.roof - .03f}, {0, 0, 1}, {{0, .09f}, {.09f, .07f}, {.11f, 0}}, 12,
              .01f);
  if (design.quality >= 2 &&
      design.top != TopShape::Can) {  // a bin at the back; from blue quality on, a rolled canvas on it
    solid.use(armour);
    solid.box({k.rear - .34f, y - k.side * .58f, k.floor + h * .22f},
              {k.rear + .14f, y + k.side * .58f, k.floor + h * .72f}, .04f);
    solid.use(canvas);
    if (design.quality >= 3)
      solid.lathe({k.rear - .17f, y - k.side * .5f, k.floor + h * .82f}, {0, 1, 0},
                  {{0, 0}, {0, .11f}, {k.side, .12f}, {k.side, 0}}, 12, .03f);
  }
  if (hasLinks) {
    solid.use(steel);
    for (float side : kSides)
      for (float x : {links, links + .23f})
        solid.box({x, y + side * k.side * .97f - .05f, k.floor + h * .25f},
                  {x + .2f, y + side * k.side * .97f + .05f, k.floor + h * .62f}, .015f);
  }
  if (design.quality >= 4) machineGun({back + .05f, y + k.side * .42f, k.roof + .2f});
  if (design.quality >= 5) {  // trim along the flanks
    solid.use(trim);
    for (float side : kSides)
      solid.box({k.x - R * .6f, y + side * k.side * .94f - .12f, k.floor + h * .04f},
                {k.x + R * .3f, y + side * k.side * .94f + .12f, k.floor + h * .13f}, .01f);
  }
  if (design.quality == 6) {  // smoke dischargers
    solid.use(dark);
    for (float side : kSides)
      for (int i = 0; i < 3; ++i)
        solid.lathe({k.x + R * .62f - i * .13f, y + side * k.side * .76f, k.floor + h * .80f}, {.75f, side * .55f, .5f},
                    {{0, 0}, {0, .055f}, {.26f, .055f}, {.26f, .04f}, {.2f, 0}}, 10);
  }
  if (design.frameAerial) {
    std::vector<V3> rail;
    for (int i = 0; i <= 20; ++i) {
      const float a = kPi * (.2f + 1.6f * i / 20);
      rail.push_back({k.x + std::cos(a) * R * 1.12f, y + std::sin(a) * R * 1.08f, k.roof + .04f});
      if (i % 4) continue;
      solid.use(steel);
      solid.tube({rail.back(), {k.x + std::cos(a) * R * .85f, y + std::sin(a) * R * .8f, k.roof - .12f}}, .018f, 5);
    }
    solid.tube(rail, .028f, 6);
  }
  aerial({k.rear + .15f, y - k.side * .30f, k.roof - .12f}, 1.6f);
}

void TankTop::apron(const Shell& k) {  // open in front and above
  const float R = k.ring * 1.42f, low = k.floor + .02f, high = k.floor + (k.roof - k.floor) * .92f;
  solid.use(armour);
  const int plates = 9;
  for (int i = 0; i < plates; ++i) {
    const float turn = 180 + (i - (plates - 1) * .5f) * 30, half = R * std::tan(15 * kPi / 180);
    solid.box({R - .02f, -half + .01f, low}, {R + .02f, half - .01f, high}, .01f, {{k.x - k.ring * .12f, 0, 0}, turn});
  }
}

void TankTop::smallTurrets() {
  for (const SmallTurret& small : design.others) {
    if (small.calibre <= 0) continue;
    const float R = small.calibre > .03f ? .62f : .46f, h = R * .82f;
    const V3 at{small.x, small.y, zDeck};
    const bool back = small.x < 0;
    solid.use(armour);
    solid.lathe(at - V3{0, 0, .1f}, {0, 0, 1}, {{0, R}, {h, R * .93f}, {h + .08f, R * .8f}, {h + .08f, 0}}, 24, .02f);
    hatch(at + V3{back ? R * .2f : -R * .2f, 0, h - .02f}, R * .42f);
    const float a = (back ? 180.f : 0.f) + (small.y > 0 ? 9.f : -9.f) * (back ? -1 : 1),
                barrel = .35f + small.calibre * 26;
    const V3 aim{std::cos(a * kPi / 180), std::sin(a * kPi / 180), .04f},
        root = at + aim * (R * .7f) + V3{0, 0, h * .5f};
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
  const float x = design.at.value_or(.04f) * length, R = width * .33f * design.turret, z = zDeck + design.raised;
  smallTurrets();
  solid.use(armour);
  if (design.raised > 0)
    solid.lathe({x, 0, zDeck - .02f}, {0, 0, 1}, {{0, R * 1.12f}, {design.raised, R * 1.04f}, {design.raised, 0}}, 8,
                .03f);
  size_t first = solid.tris.size();
  Shell k = turretShell(design.top == TopShape::Rockets ? TopShape::Dome : design.top, x, 0, R, z);
  mantlet(k, 0, design.calibre);
  turretFittings(k, 0);
  if (design.apron) apron(k);
  if (design.wreck) liftOff(first, {x, 0, z}, {{-.25f, .25f, .12f}, 24, -9, 11});
  for (int i = 0; i < design.guns; ++i)
    gun({k.face, (i - (design.guns - 1) * .5f) * k.side * .62f, k.gunZ}, 1.5f, design.barrel, design.calibre,
        design.brake);
  tank.muzzle.y = 0;
  tank.height = k.roof;
}

void TankTop::openTurret() {  // tall sloped walls, no roof, a counterweight behind
  float x = -.02f * length, R = width * .36f * design.turret, h = R * .72f, z = zDeck + .08f, lean = .16f;
  size_t first = solid.tris.size();
  solid.use(armour);
  solid.lathe({x, 0, zDeck}, {0, 0, 1}, {{0, R * .95f}, {.09f, R * .92f}, {.09f, 0}}, 36);
  std::vector<V2> half{{1.05f, .40f}, {.45f, .92f}, {-.75f, .92f}, {-1.25f, .60f}}, round = mirrored(half);
  for (size_t i = 0; i < round.size(); ++i) {
    V2 a = round[i] * R, b = round[(i + 1) % round.size()] * R;
    auto foot = [&](V2 p) { return V3{x + p.x, p.y, z}; };
    auto head = [&](V2 p) { return V3{x + p.x * (1 - lean), p.y * (1 - lean), z + h}; };
    auto inside = [&](V3 p) { return V3{x + (p.x - x) * .95f, p.y * .95f, p.z}; };
    solid.quad(foot(b), foot(a), head(a), head(b));
    solid.quad(inside(foot(a)), inside(foot(b)), inside(head(b)), inside(head(a)));
    size_t rim = solid.tris.size();
    solid.quad(head(b), head(a), inside(head(a)), inside(head(b)));
    for (; rim < solid.tris.size(); ++rim) solid.tris[rim].edge = 1;
  }
  solid.use(dark);
  solid.lathe({x, 0, z}, {0, 0, 1}, {{0, R * .9f}, {.02f, R * .9f}, {.02f, 0}}, 24);
  solid.use(armour);
  solid.box({x - R * 1.62f, -R * .55f, z + h * .25f}, {x - R * 1.18f, R * .55f, z + h * .95f}, .06f);  // counterweight
  solid.box({x - R * .2f, -.16f, z + h * .3f}, {x + R * .8f, .16f, z + h * .62f}, .04f);               // breech
  solid.use(wood);
  for (int i = 0; i < 4; ++i)
    for (float side : kSides)
      solid.lathe({x - R * .75f + i * .17f, side * R * .66f, z}, {0, 0, 1},
                  {{0, .06f}, {.32f, .06f}, {.5f, .02f}, {.5f, 0}}, 8);
  Shell k{x, R, x + R * .98f, R * .84f, x - R * 1.5f, z, z + h, z + h * .5f};
  mantlet(k, 0, design.calibre);
  mark({x - R * .1f, 0, z + h * .5f}, h * .55f);
  if (design.quality >= 3) {
    solid.use(canvas);
    solid.lathe({k.rear - .22f, -R * .45f, z + h * .35f}, {0, 1, 0}, {{0, 0}, {0, .13f}, {R * .9f, .13f}, {R * .9f, 0}},
                12, .03f);
  }
  if (design.quality >= 4) machineGun({x - R * 1.35f, 0, z + h * .95f});
  if (design.quality >= 5) {
    solid.use(trim);
    for (float side : kSides)
      solid.box({x - R * .7f, side * R * .91f - .04f, z + .02f}, {x + R * .42f, side * R * .91f + .04f, z + .11f},
                .01f);
  }
  aerial({x - R * .9f, -R * .75f, z + h * .6f}, 1.6f);
  if (design.wreck) liftOff(first, {x, 0, z}, {{0, .15f, .05f}, 14, -6, 8});
  gun({k.face, 0, k.gunZ}, 1.5f, design.barrel, design.calibre, design.brake);
  tank.height = z + h;
}

// ---------------------------------------------------------------- guns without a turret

void TankTop::casemate() {  // the front plate carries the hull's slope on upwards
  float in = width * .5f - .04f, h = .23f * width * design.turret, roof = zDeck + h, back = rear + length * .30f,
        floor = narrow ? zTrack + .04f : zDeck - .02f;
  float fx = glacis + (narrow ? .3f : .04f),
        lean = design.hull == HullShape::Sloped ? (front - glacis) / (zDeck - zNose) * h : h * (narrow ? .5f : .35f);
  V3 plate = unit({h, 0, lean}), tail = unit({-1, 0, .5f});
  std::vector<Solid::Plane> planes{{{0, 0, 1}, roof},
                                   {{0, 0, -1}, -floor},
                                   {plate, dot(plate, {fx, 0, zDeck})},
                                   {tail, dot(tail, {back, 0, zDeck})}};
  float tuck = design.hull == HullShape::Sloped ? .38f
               : narrow                         ? .22f
                                                : .14f,
        foot = in - (design.hull == HullShape::Sloped ? .38f * (zDeck - zTrack) : 0);
  for (float side : kSides) {
    V3 flank = unit({0, side, tuck});
    planes.push_back({flank, dot(flank, {0, side * foot, zDeck})});
  }
  solid.use(armour);
  solid.convex(planes, .035f);
  float gz = zDeck + h * .30f, gx = fx - lean * .30f, y = -design.aside, high = std::min(.36f, h * .45f);
  if (design.mantlet != Mantlet::Block)
    solid.lathe({gx - .25f, y, gz}, {1, 0, -.02f},
                {{0, high * 1.5f},
                 {.28f, high * 1.45f},
                 {.5f, high * .95f},
                 {.80f, design.calibre * 2.2f},
                 {.86f, design.calibre * 1.6f},
                 {.86f, 0}},
                26, .04f);
  else
    solid.prism({{y - .5f, gz - high}, {y + .5f, gz - high}, {y + .5f, gz + high}, {y - .5f, gz + high}}, 'x',
                gx - .25f, gx + .42f, .07f, .35f);
  float mid = (back + h * .25f + fx - lean * .5f) * .5f, wide = foot - tuck * h * .5f;
  mark({mid, 0, zDeck + h * .54f}, h * .60f);
  cupola({back + .75f, wide * .5f, roof}, .28f);
  hatch({back + .7f, -wide * .45f, roof}, .26f);
  solid.use(steel);
  solid.box({fx - lean - .34f, wide * .22f, roof}, {fx - lean - .12f, wide * .22f + .18f, roof + .12f}, .02f);
  if (design.quality >= 3) {
    solid.use(canvas);
    solid.lathe({back - .16f, -in * .6f, zDeck + .16f}, {0, 1, 0},
                {{0, 0}, {0, .14f}, {in * 1.2f, .13f}, {in * 1.2f, 0}}, 12, .03f);
  }
  if (design.quality >= 4) machineGun({back + .6f, -wide * .45f, roof});
  if (design.quality >= 5) {
    solid.use(trim);
    for (float side : kSides)
      solid.box({back + .45f, side * foot - .05f, zDeck + .02f}, {fx - .25f, side * foot + .03f, zDeck + .10f}, .01f);
  }
  aerial({back + .15f, -wide * .8f, roof - .2f}, 1.5f);
  gun({gx + .3f, y, gz}, 1.f, design.barrel, design.calibre, design.brake);
  tank.height = roof;
}

void TankTop::fort() {  // a steel box on the rear half
  float in = width * .5f - .10f, h = .30f * width * design.turret, roof = zDeck + h,
        back = design.at ? (*design.at - .25f) * length : rear + .05f, fx = back + length * .50f;
  solid.use(armour);
  solid.prism({{fx, -in}, {fx, in}, {back, in * .96f}, {back, -in * .96f}}, 'z',
              (narrow ? zTrack + .04f : zDeck - .02f), roof, .04f, .20f);
  float gz = zDeck + h * .42f, gx = fx - .2f * h * .42f;
  solid.lathe({gx - .2f, 0, gz}, {1, 0, 0},
              {{0, h * .44f},
               {.24f, h * .42f},
               {.42f, h * .30f},
               {.74f, design.calibre * 2.4f},
               {.8f, design.calibre * 1.7f},
               {.8f, 0}},
              26, .04f);
  if (!design.at) {
    grille(fx + .35f, std::min(fx + 1.25f, glacis - .1f), -in * .62f, -in * .1f, zDeck);
    grille(fx + .35f, std::min(fx + 1.25f, glacis - .1f), in * .1f, in * .62f, zDeck);
  }
  mark({mix(back, fx, .5f), 0, zDeck + h * .5f}, h * .52f);
  cupola({back + .8f, in * .40f, roof}, .30f);
  hatch({back + .75f, -in * .40f, roof}, .28f);
  hatch({fx - .75f, in * .35f, roof}, .22f);
  solid.use(armour);
  solid.lathe({back - .02f, 0, zDeck + h * .5f}, {-1, 0, .2f}, {{0, h * .32f}, {.06f, h * .31f}, {.06f, 0}}, 24,
              .02f);  // rear door
  if (design.quality >= 3) {
    solid.use(steel);
    for (float side : kSides)
      for (int i = 0; i < 4; ++i)
        solid.box({back + .5f + i * .27f, side * (in - h * .06f) - .07f, zDeck + h * .08f},
                  {back + .73f + i * .27f, side * (in - h * .06f) + .07f, zDeck + h * .24f}, .015f);
  }
  if (design.quality >= 4) machineGun({fx - .75f, in * .35f, roof});
  if (design.quality >= 5) {
    solid.use(trim);
    for (float side : kSides)
      solid.box({back + .2f, side * in - .04f, zDeck + .01f}, {fx - .05f, side * in + .04f, zDeck + .10f}, .01f);
  }
  aerial({back + .2f, -in * .75f, roof - .05f}, 1.5f);
  gun({gx + .35f, 0, gz}, 1.f, design.barrel, design.calibre, design.brake);
  tank.height = roof;
}

void TankTop::mount() {  // a gun behind a shield, open to the sky
  float in = width * .5f - .06f, h = .34f * width * design.turret,
        back = design.at ? (*design.at - .27f) * length : rear + .06f, fx = back + length * .54f, th = .05f;
  solid.use(armour);
  for (float side : kSides)
    solid.prism({{back, zDeck - .02f}, {fx, zDeck - .02f}, {fx - .25f, zDeck + h}, {back + .35f, zDeck + h * .72f}},
                'y', side * in - th * .5f, side * in + th * .5f, .015f);
  solid.prism({{-in, zDeck - .02f}, {in, zDeck - .02f}, {in, zDeck + h * .72f}, {-in, zDeck + h * .72f}}, 'x', back,
              back + th, .015f);
  mark({back + length * .27f, 0, zDeck + h * .42f}, h * .5f);
  float gy = in * .40f;
  for (float side : kSides)  // the shield, in two halves
    solid.box({0, std::min(side * gy, side * in), 0}, {th, std::max(side * gy, side * in), h * 1.05f}, .015f,
              {{fx, 0, zDeck - .02f}, 0, 14});
  solid.box({0, -gy, 0}, {th, gy, h * .22f}, .015f, {{fx, 0, zDeck - .02f}, 0, 14});
  if (design.pulpit) {  // a round stand for a machine gunner
    const V3 at{fx + .05f, -in + .42f, zDeck - .3f};
    solid.lathe(at, {0, 0, 1},
                {{0, .46f}, {h * 1.1f + .3f, .46f}, {h * 1.1f + .3f, .40f}, {h * .9f, .39f}, {h * .9f, 0}}, 24, .015f);
    machineGun(at + V3{.1f, 0, h * 1.1f + .3f});
  }
  solid.use(dark);
  solid.box({back + .1f, -in + .06f, zDeck - .01f}, {fx - .1f, in - .06f, zDeck + .02f}, 0);
  solid.use(armour);
  for (float side : kSides)
    solid.box({back + .25f, side * (in - .17f) - .13f, zDeck}, {fx - .5f, side * (in - .17f) + .13f, zDeck + .38f},
              .03f);
  solid.use(wood);
  for (int i = 0; i < 6; ++i)
    solid.lathe({back + .4f + i * .22f, -in + .36f, zDeck + .38f}, {0, 0, 1},
                {{0, .07f}, {.3f, .07f}, {.48f, .02f}, {.48f, 0}}, 10);
  float tilt = design.kind == TankKind::Artillery ? 16.f : 3.f;
  V3 root{fx - .35f, 0, zDeck + h * .55f};
  solid.use(armour);  // cradle
  solid.box({-1.1f, -.30f, -.22f}, {.6f, .30f, -.02f}, .03f, {root, 0, tilt});
  solid.use(steel);
  solid.box({-1.35f, -.20f, -.16f}, {-.75f, .20f, .2f}, .04f, {root, 0, tilt});
  solid.use(armour);
  solid.lathe(root + V3{-.2f, 0, .24f}, {std::cos(tilt * kPi / 180), 0, std::sin(tilt * kPi / 180)},
              {{0, 0}, {0, .1f}, {1.5f, .1f}, {1.5f, 0}}, 12, .02f);
  if (design.quality >= 3) {
    solid.use(canvas);
    solid.lathe({back - .12f, -in * .8f, zDeck + .2f}, {0, 1, 0},
                {{0, 0}, {0, .13f}, {in * 1.6f, .13f}, {in * 1.6f, 0}}, 12, .03f);
  }
  if (design.quality >= 4) machineGun({back + .5f, in - .1f, zDeck + h * .72f});
  if (design.quality >= 5) {
    solid.use(trim);
    for (float side : kSides)
      solid.box({back + .3f, side * in - .05f, zDeck + .04f}, {fx - .3f, side * in + .05f, zDeck + .12f}, .01f);
  }
  aerial({back + .1f, -in, zDeck + h * .7f}, 1.4f);
  gun(root, tilt, design.barrel, design.calibre, design.brake);
  tank.height = zDeck + h;
}

void TankTop::rockets() {  // sixty tubes in a frame above an ordinary turret
  turret();
  const float tilt = 14, len = design.barrel, cal = .062f * design.turret, x = design.at.value_or(.04f) * length,
              z = tank.height + .62f;
  const V3 aim{std::cos(tilt * kPi / 180), 0, std::sin(tilt * kPi / 180)}, up{-aim.z, 0, aim.x};
  const V3 root = V3{x - .15f, 0, z} - aim * (len * .45f);
  tank.gunDir = aim, tank.muzzle = root + aim * len;
  if (design.wreck) return;
  solid.part(1);
  auto bank = [&](int rows, int across, float y, float high) {
    for (int j = 0; j < rows; ++j)
      for (int i = 0; i < across; ++i) {
        const V3 from = root + up * (high + j * cal * 2.2f) + V3{0, y + (i - (across - 1) * .5f) * cal * 2.2f, 0};
        solid.use(armour);
        solid.lathe(from, aim, {{0, cal * .6f}, {0, cal}, {len, cal}, {len, cal * .75f}, {len - .15f, cal * .7f}}, 8);
        solid.use(design.quality >= 4 ? trim : dark);  // the rockets' heads
        solid.lathe(from + aim * (len - .12f), aim, {{0, cal * .72f}, {.08f, cal * .5f}, {.14f, 0}}, 6);
      }
  };
  const float wide = cal * 2.2f * 12;
  bank(3, 12, 0, 0);
  for (float side : kSides) bank(2, 6, side * wide * .29f, -cal * 5.6f);
  solid.use(steel);
  for (float at : {.22f, .75f})
    solid.box({len * at - .05f, -wide * .54f, -cal * 1.5f}, {len * at + .05f, wide * .54f, -cal * .9f}, .01f,
              {root, 0, tilt});
  for (float side : kSides)  // the arms that stand on the turret's cheeks
    solid.tube({root + aim * (len * .5f) + V3{0, side * wide * .5f, -.05f},
                {x, side * width * .30f * design.turret, tank.height - .35f}},
               .05f, 6);
  solid.part(0);
  tank.height = z + .35f;
}

void TankTop::rails() {  // eight rails side by side, a rocket on and under each
  const float tilt = design.wreck ? 4 : 11, len = design.barrel, cal = design.calibre * .72f, apart = width * .88f / 7;
  const V3 root{rear + .35f, 0, zDeck + .62f};
  const V3 aim{std::cos(tilt * kPi / 180), 0, std::sin(tilt * kPi / 180)}, up{-aim.z, 0, aim.x};
  tank.gunDir = aim, tank.muzzle = root + aim * len;
  tank.height = zDeck + 1.7f;
  mark({glacis + .75f, 0, 1.25f}, .42f);
  aerial({glacis + .1f, -width * .35f, 2.2f}, 1.2f);
  solid.use(steel);
  for (float side : kSides) {
    solid.tube({{root.x + .5f, side * .6f, zDeck}, root + aim * .7f + V3{0, side * .6f, 0}}, .06f);
    solid.tube({{root.x + 1.5f, side * .5f, zDeck}, root + aim * 2.4f + V3{0, side * .6f, 0}}, .05f);
  }
  solid.part(1);
  for (float at : {.6f, len * .48f, len * .9f})
    solid.box({at - .05f, -width * .47f, -.13f}, {at + .05f, width * .47f, -.05f}, .01f, {root, 0, tilt});
  for (int i = 0; i < 8; ++i) {
    const float y = (i - 3.5f) * apart;
    solid.use(armour);
    solid.box({0, y - .02f, -.06f}, {len, y + .02f, .06f}, .008f, {root, 0, tilt});
    solid.box({0, y - .05f, .05f}, {len, y + .05f, .075f}, .005f, {root, 0, tilt});
    if (design.wreck) continue;
    for (float way : kSides) {
      const V3 from = root + aim * .1f + up * (way * (.08f + cal)) + V3{0, y, 0};
      solid.use(dark);
      for (float turn : {45.f, 135.f})  // fins
        solid.box({0, -cal * 1.9f, -.01f}, {.28f, cal * 1.9f, .01f}, 0, {from, 0, tilt, turn});
      solid.use(armour);
      solid.lathe(from, aim, {{0, 0}, {0, cal}, {1.25f, cal}, {1.25f, 0}}, 10);
      solid.use(trim);
      solid.lathe(from + aim * 1.25f, aim, {{0, cal * 1.02f}, {.3f, cal * .8f}, {.55f, 0}}, 10);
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
  solid.use(canvas);
  solid.prism(arch(0), 'x', from + .05f, to, .04f);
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
  float R = width * .098f * design.turret, z = zDeck + .45f, x0 = -length * .42f, x1 = length * .24f;
  solid.use(armour);
  solid.prism({{x1 + .5f, -y * .55f},
               {x1 + .5f, y * .55f},
               {x1, y * 1.28f},
               {x0, y * 1.28f},
               {x0, -y * 1.28f},
               {x1, -y * 1.28f}},
              'z', zDeck - .1f, z, .05f, .25f);
  solid.prism({{x1 + .7f, zTrack - .3f}, {x1 + .7f, zDeck + .1f}, {x0, zDeck + .1f}, {x0, zTrack - .3f}}, 'y', -y * .6f,
              y * .6f, .05f);
  solid.prism({{x0 + length * .34f, -y * .42f},
               {x0 + length * .34f, y * .42f},
               {x0 + length * .08f, y * .50f},
               {x0 + length * .08f, -y * .50f}},
              'z', z, z + 1.35f, .05f, .12f);  // bridge
  float roof = z + 1.35f, bridge = x0 + length * .34f - .14f;
  solid.use(dark);
  solid.box({bridge - .12f, -y * .34f, z + .95f}, {bridge + .04f, y * .34f, z + 1.12f}, .01f);
  cupola({x0 + length * .2f, y * .18f, roof}, .34f), hatch({x0 + length * .18f, -y * .2f, roof}, .3f);
  machineGun({x0 + length * .25f, -y * .2f, roof});
  star({bridge + .10f, 0, z + .55f}, unit({1, 0, .12f}), .42f);
  solid.use(steel);
  for (float side : kSides)  // funnels
    for (float at : {.03f, .10f})
      solid.lathe({x0 + length * at, side * y * .86f, z - .1f}, {-.2f, 0, 1},
                  {{0, .20f}, {1.0f, .18f}, {1.0f, .13f}, {.8f, 0}}, 16, .03f);
  for (float side : kSides) {
    Shell k = turretShell(TopShape::Flared, length * .06f, side * y, R * 1.35f, z);
    mantlet(k, side * y, design.calibre);
    cupola({k.x - k.ring * .5f, side * y + k.ring * .35f, k.roof}, .28f);
    gun({k.face, side * y, k.gunZ}, 2, design.barrel, design.calibre, design.brake);
    Shell small = turretShell(TopShape::Can, -length * .20f, side * y, R * .72f, z);
    solid.use(dark);
    for (float b : kSides)
      solid.lathe({small.face - .1f, side * y + b * .13f, small.gunZ}, {1, 0, .25f},
                  {{0, .05f}, {1.1f, .04f}, {1.1f, 0}}, 8);
    solid.use(trim);
    solid.box({x0 + .2f, side * y * 1.28f - .04f, z - .18f}, {x1 - .2f, side * y * 1.28f + .04f, z - .06f}, .01f);
  }
  for (Tri& q : solid.tris) q.part = 0;  // its guns don't recoil
  mark({-length * .02f, 0, zTrack + .3f}, .6f);
  aerial({x0 + length * .1f, y * .2f, roof}, 2.2f), aerial({x0 + length * .1f, -y * .3f, roof}, 1.8f);
  tank.height = roof;
}
