#include "machines/TankHull.h"

void TankHull::chassis() {
  if (design.hull == HullShape::Truck) return truck();
  const bool light = width < 2.7f;
  track = width * (design.kind == TankKind::Heavy ? .175f : .155f) * (1 + .55f * (design.tracks - 1));
  switch (design.gear) {
    case Gear::Large:
      wheel_ = light ? .37f : .41f;
      break;
    case Gear::Rollers:
      wheel_ = light ? .24f : .30f;
      break;
    case Gear::Pairs:
    case Gear::Bogies:
      wheel_ = light ? .22f : .26f;
      break;
    case Gear::Overlapping:
      wheel_ = .42f;
      break;
    case Gear::Small:
      wheel_ = .17f;
      break;
  }
  if (design.wheel > 0) wheel_ = design.wheel;
  bool tall = design.gear == Gear::Overlapping || design.gear == Gear::Large;
  zTrack = design.hull == HullShape::Rhomboid ? 1.28f
           : tall                             ? wheel_ * 2 + (light ? .22f : .27f)
           : light                            ? .92f
                                              : 1.02f;
  if (!tall) zTrack = std::max(zTrack, wheel_ * 2 + .36f);
  float raise = design.hull == HullShape::Cast       ? .72f
                : narrow                             ? .40f
                : design.hull == HullShape::Rhomboid ? .14f
                : design.hull == HullShape::Stepped  ? .48f
                                                     : .52f;
  bool low =
      !narrow && (design.top == TopShape::Casemate || design.top == TopShape::Mount || design.top == TopShape::Fort);
  zDeck = zTrack + raise * (low ? .62f : 1) * (light && design.hull != HullShape::Rhomboid ? .82f : 1);
  paints();
  runningGear();
  hull();
  if (design.quality >= 2 && design.top != TopShape::Mount && design.top != TopShape::Fort &&
      design.top != TopShape::Fortress)
    stowage();
  if (design.skirts != Skirts::None) skirts();
}

// ---------------------------------------------------------------- wheels and tracks, built on the left, then mirrored

void TankHull::roadWheel(V3 c, float rad, float wide, bool tyre) {
  V3 out{0, 1, 0}, in = c - out * (wide / 2);
  solid.use(tyre ? rubber : steel);
  float inner = tyre ? .78f : .86f;
  solid.lathe(in, out, {{0, rad * inner}, {0, rad}, {wide, rad}, {wide, rad * inner}}, 26, .02f);
  solid.use(armour);
  float f = inner + .02f;
  solid.lathe(in, out,
              {{0, 0},
               {0, rad * f},
               {wide * .96f, rad * f},
               {wide * .96f, rad * (f - .08f)},
               {wide * .62f, rad * (f - .16f)},
               {wide * .80f, rad * .34f},
               {wide * 1.12f, rad * .30f},
               {wide * 1.18f, rad * .2f},
               {wide * 1.18f, 0}},
              24, .015f);
  solid.use(steel);
  for (int i = 0; i < 8; ++i) {
    float a = 2 * kPi * i / 8;
    bolt(in + out * (wide * .72f) + V3{std::cos(a), 0, std::sin(a)} * (rad * .46f), out, rad * .055f);
  }
}

void TankHull::sprocket(V3 c, float rad, float wide) {
  V3 out{0, 1, 0};
  solid.use(steel);
  for (int i = 0; i < 14; ++i) {
    float a = 360.f * i / 14;
    V3 away{std::cos(a * kPi / 180), 0, std::sin(a * kPi / 180)};
    solid.box({-.05f, -wide * .5f, -.045f}, {.07f, wide * .5f, .045f}, .012f, {c + away * rad, 0, a});
  }
  solid.use(armour);
  solid.lathe(c - out * (wide / 2), out,
              {{0, 0},
               {0, rad},
               {wide, rad},
               {wide, rad * .8f},
               {wide * .75f, rad * .7f},
               {wide * .9f, rad * .35f},
               {wide * 1.15f, rad * .3f},
               {wide * 1.15f, 0}},
              24, .015f);
  solid.use(steel);
  for (int i = 0; i < 8; ++i) {
    float a = 2 * kPi * i / 8;
    bolt(c + out * (wide * .36f) + V3{std::cos(a), 0, std::sin(a)} * (rad * .58f), out, .03f);
  }
}

// Lays links around all the points that the wheels' rims pass through.
void TankHull::tracks(const std::vector<V2>& round, float sag) {
  std::vector<V2> pts = round, hull;
  std::sort(pts.begin(), pts.end(), [](V2 a, V2 b) { return a.x < b.x || (a.x == b.x && a.y < b.y); });
  auto turn = [](V2 o, V2 a, V2 b) { return (a.x - o.x) * (b.y - o.y) - (a.y - o.y) * (b.x - o.x); };
  for (int pass = 0; pass < 2; ++pass) {
    size_t start = hull.size();
    for (V2 p : pts) {
      while (hull.size() >= start + 2 && turn(hull[hull.size() - 2], hull.back(), p) <= 0) hull.pop_back();
      hull.push_back(p);
    }
    hull.pop_back();
    std::reverse(pts.begin(), pts.end());
  }
  float around = 0;
  for (size_t i = 0; i < hull.size(); ++i) {
    V2 step = hull[(i + 1) % hull.size()] - hull[i];
    around += std::hypot(step.x, step.y);
  }
  int links = int(around / .155f);
  float pitch = around / links, yc = width * .5f - link_ * .5f, walked = 0, want = 0;
  solid.use(steel);
  for (size_t i = 0; i < hull.size(); ++i) {
    V2 a = hull[i], step = hull[(i + 1) % hull.size()] - a;
    float l = std::hypot(step.x, step.y);
    for (; want < walked + l; want += pitch) {
      V2 p = a + step * ((want - walked) / l);
      if (step.x < 0 && p.y > zTrack - .3f) p.y -= sag * std::sin(kPi * clamp01((p.x - rear) / (front - rear)));
      Pose q{{p.x, yc, p.y}, 0, std::atan2(step.y, step.x) * 180 / kPi};
      solid.box({-pitch * .45f, -link_ * .5f, -.03f}, {pitch * .45f, link_ * .5f, .025f}, design.fine ? .012f : 0, q);
      solid.box({-pitch * .16f, -link_ * .46f, -.06f}, {pitch * .16f, link_ * .46f, -.02f}, design.fine ? .01f : 0, q);
      if (design.fine) solid.box({-pitch * .2f, -.05f, .02f}, {pitch * .2f, .05f, .12f}, .015f, q);
    }
    walked += l;
  }
}

void TankHull::runningGear() {
  const float th = .045f, gap = .2f;
  link_ = (track - gap * (design.tracks - 1)) / design.tracks;
  bool high = design.hull == HullShape::Rhomboid;
  float reach = high ? .80f : design.gear == Gear::Small ? .74f : .70f, span = length * reach;
  float xf = length * .5f - .42f, xr = -length * .5f + .40f, zs = zTrack - .40f, zi = zTrack - (high ? .40f : .44f),
        rs = .33f, ri = .29f;
  if (zTrack < .9f) rs = .27f, ri = .24f, zs = zTrack - .33f, zi = zTrack - .35f;
  if (design.trailing) ri = wheel_ * 1.15f, zi = ri + th * 2, xr += ri - .25f;
  float step = design.gear == Gear::Large         ? 2.10f
               : design.gear == Gear::Overlapping ? 1.18f
               : design.gear == Gear::Small       ? 2.15f
                                                  : 2.25f;
  int n = std::max(3, int(span / (wheel_ * step)) + 1);
  const bool pairs = design.gear == Gear::Bogies || design.gear == Gear::Pairs;
  if (pairs) n = std::max(4, n / 2 * 2);
  if (design.wheels) n = design.wheels, span = std::min(span, (n - 1) * wheel_ * 2.5f);
  const float middle = design.trailing ? length * .07f : 0;

  std::vector<V2> rims;
  auto ring = [&](float x, float z, float q) {
    for (int i = 0; i < 40; ++i)
      rims.push_back({x + q * std::cos(2 * kPi * i / 40), z + q * std::sin(2 * kPi * i / 40)});
  };
  std::vector<float> xs;
  for (int i = 0; i < n; ++i) {
    float x = middle + mix(-span * .5f, span * .5f, i / (n - 1.f));
    if (pairs) x += (i % 2 ? -1 : 1) * wheel_ * .10f;  // the two of a pair stand close
    xs.push_back(x);
  }
  ring(xf, zs, rs + th), ring(xr, zi, ri + th);
  for (float x : {xs.front(), xs.back()}) ring(x, wheel_ + th * 2, wheel_ + th);

  size_t first = solid.tris.size();
  tracks(rims, design.gear == Gear::Large || design.gear == Gear::Overlapping ? .07f : .025f);
  float yc = width * .5f - link_ * .5f, low = wheel_ + th * 2;
  for (int i = 0; i < n; ++i) {
    if (design.gear == Gear::Overlapping)
      roadWheel({xs[size_t(i)], i % 2 ? yc + link_ * .20f : yc - link_ * .14f, low}, wheel_, link_ * .34f, false);
    else
      roadWheel({xs[size_t(i)], yc + link_ * .05f, low}, wheel_, link_ * .62f, design.gear != Gear::Small);
  }
  const V3 ahead{xf, yc + link_ * .05f, zs}, behind{xr, yc + link_ * .05f, zi};
  sprocket(design.rearDrive ? behind : ahead, design.rearDrive ? ri : rs, link_ * .55f);
  roadWheel(design.rearDrive ? ahead : behind, design.rearDrive ? rs : ri, link_ * .5f, false);
  if (design.gear == Gear::Bogies)
    for (int i = 0; i + 1 < n; i += 2) {  // the arm that carries a pair, and its return roller
      float x = (xs[size_t(i)] + xs[size_t(i + 1)]) / 2, y = yc + link_ * .30f;
      solid.use(armour);
      solid.prism({{x - wheel_ * .45f, low + wheel_ * 1.1f},
                   {x + wheel_ * .45f, low + wheel_ * 1.1f},
                   {x + wheel_ * 1.05f, low},
                   {x + wheel_ * .8f, low - .1f},
                   {x - wheel_ * .8f, low - .1f},
                   {x - wheel_ * 1.05f, low}},
                  'y', y - .06f, y + .10f, .03f);
      solid.lathe({x, y - .1f, low + wheel_ * .55f}, {0, 1, 0}, {{0, 0}, {0, .12f}, {.24f, .12f}, {.24f, 0}}, 12, .02f);
      roadWheel({x, yc, zTrack - .14f}, .10f, link_ * .5f, true);
    }
  if (design.gear == Gear::Rollers || design.gear == Gear::Pairs) {
    int rollers = 3 + (length > 6.2f);
    for (int i = 0; i < rollers; ++i)
      roadWheel({mix(xr + .9f, xf - .9f, i / (rollers - 1.f)), yc, zTrack - .16f}, .11f, link_ * .5f, true);
  }
  size_t last = solid.tris.size();
  for (int inner = 1; inner < design.tracks; ++inner)
    for (size_t k = first; k < last; ++k) {
      Tri q = solid.tris[k];
      for (V3& p : q.p) p.y -= inner * (link_ + gap);
      solid.tris.push_back(q);
    }
  last = solid.tris.size();
  for (size_t k = first; k < last; ++k) {
    Tri q = solid.tris[k];
    for (int i = 0; i < 3; ++i) q.p[i].y = -q.p[i].y, q.n[i].y = -q.n[i].y;
    std::swap(q.p[1], q.p[2]), std::swap(q.n[1], q.n[2]);
    solid.tris.push_back(q);
  }
}

// ---------------------------------------------------------------- hulls

void TankHull::hull() {
  zNose = mix(zBelly_, zTrack, .72f);
  solid.use(armour);
  switch (design.hull) {
    case HullShape::Sloped:
      slopedHull();
      break;
    case HullShape::Stepped:
      steppedHull();
      break;
    case HullShape::Cast:
      castHull();
      break;
    case HullShape::Rhomboid:
      rhomboidHull();
      break;
    default:
      narrowHull();
  }
  if (design.hull != HullShape::Rhomboid) {  // mudguards
    solid.use(armour);
    for (float side : kSides) {
      float a = side * (width * .5f - track), b = side * (width * .5f + .03f), y0 = std::min(a, b), y1 = std::max(a, b);
      solid.box({rear - .02f, y0, zTrack + .01f}, {front - .02f, y1, zTrack + .045f}, .01f);
      solid.box({-.02f, y0, -.02f}, {.34f, y1, .015f}, .01f, {{front - .04f, 0, zTrack + .03f}, 0, -32});
      solid.box({-.30f, y0, -.02f}, {.02f, y1, .015f}, .01f, {{rear, 0, zTrack + .03f}, 0, 35});
    }
  }
  frontFittings();
  deckFittings();
}

void TankHull::slopedHull() {
  float in = width * .5f - track - .04f, full = width * .5f - .02f;
  float run = rng(1.5f, 1.9f) * (zDeck - zNose);
  glacis = front - run;
  solid.prism({{rear + .25f, zBelly_},
               {front - .55f, zBelly_},
               {front, zNose},
               {glacis, zDeck},
               {rear + .02f, zDeck},
               {rear, zTrack}},
              'y', -in, in, .03f);
  V3 plate = unit({zDeck - zNose, 0, run}), back = unit({-1, 0, .35f});
  std::vector<Solid::Plane> planes{{{0, 0, 1}, zDeck},
                                   {{0, 0, -1}, -zTrack - .03f},
                                   {plate, dot(plate, {glacis, 0, zDeck})},
                                   {back, dot(back, {rear, 0, zTrack})}};
  for (float side : kSides) {  // the flanks lean in above the tracks
    V3 flank = unit({0, side, .38f});
    planes.push_back({flank, dot(flank, {0, side * full, zTrack + .03f})});
  }
  solid.convex(planes, .03f);
}

void TankHull::steppedHull() {
  float in = width * .5f - track - .04f, full = width * .5f - .02f, step = front - std::min(1.3f, length * .2f);
  glacis = step - .08f;
  solid.prism({{rear + .25f, zBelly_},
               {front - .45f, zBelly_},
               {front, zNose},
               {front - .12f, zTrack + .06f},
               {step, zTrack + .22f},
               {rear, zTrack + .22f}},
              'y', -in, in, .03f);
  solid.prism({{rear, zTrack + .03f}, {step, zTrack + .03f}, {step - .10f, zDeck}, {rear + .04f, zDeck}}, 'y', -full,
              full, .03f);
  solid.use(dark);  // the driver's visor on the upright plate
  solid.box({step - .06f, in * .35f, zDeck - .34f}, {step + .03f, in * .35f + .36f, zDeck - .22f}, .015f);
}

void TankHull::castHull() {  // a round nose, a steep front, tall sides and soft corners
  float in = width * .5f - track - .04f, full = width * .5f - .02f, roll = .36f, run = .85f * (zDeck - zTrack);
  glacis = front - .34f - run;
  solid.prism({{rear + .25f, zBelly_}, {front - .5f, zBelly_}, {front - .25f, zTrack + .1f}, {rear, zTrack + .1f}}, 'y',
              -in, in, .05f);
  solid.lathe({front - roll, -in, zNose - .02f}, {0, 1, 0},
              {{0, 0}, {0, roll * .94f}, {.08f, roll}, {2 * in - .08f, roll}, {2 * in, roll * .94f}, {2 * in, 0}}, 28,
              .02f);
  V3 plate = unit({zDeck - zTrack, 0, run}), back = unit({-1, 0, .12f});
  std::vector<Solid::Plane> planes{{{0, 0, 1}, zDeck},
                                   {{0, 0, -1}, -zTrack - .03f},
                                   {plate, dot(plate, {glacis, 0, zDeck})},
                                   {back, dot(back, {rear, 0, zTrack})}};
  for (float side : kSides) {
    V3 flank = unit({0, side, .05f}), corner = unit({.75f, side, .45f}), shoulder = unit({0, side, 1.4f});
    planes.push_back({flank, dot(flank, {0, side * full, zTrack})});
    planes.push_back({corner, dot(corner, {glacis + .05f, side * full * .86f, zDeck - .04f})});
    planes.push_back({shoulder, dot(shoulder, {0, side * full * .93f, zDeck})});
  }
  solid.convex(planes, .05f);
  for (float side : kSides)  // hoods over the two drivers
    solid.loft(
        {{0, 0, .30f, .40f, .26f, 2.4f}, {.12f, -.03f, .26f, .38f, .24f, 2.3f}, {.20f, -.06f, .14f, .3f, .16f, 2}}, 20,
        {{glacis - .02f, side * in * .52f, zDeck - .06f}});
}

void TankHull::rhomboidHull() {  // the deck lies between and over the tracks
  float in = width * .5f - track - .03f, full = width * .5f, step = front - .75f;
  glacis = step - .06f;
  solid.prism({{rear + .3f, zBelly_},
               {front - .65f, zBelly_},
               {front - .12f, zNose},
               {front - .3f, zTrack - .12f},
               {step, zTrack - .05f},
               {step - .06f, zDeck},
               {rear + .1f, zDeck},
               {rear, zTrack - .3f}},
              'y', -in, in, .03f);
  solid.use(dark);
  solid.box({step - .03f, in * .25f, zDeck - .26f}, {step + .04f, in * .25f + .36f, zDeck - .15f}, .015f);
  solid.use(armour);
  for (float side : kSides) {
    float a = side * (in - .02f), b = side * (full + .04f), y0 = std::min(a, b), y1 = std::max(a, b);
    solid.box({rear + .1f, y0, zTrack + .03f}, {front - .35f, y1, zTrack + .075f}, .012f);  // covers over the tracks
    solid.box({-.02f, y0, -.02f}, {.42f, y1, .018f}, .01f, {{front - .37f, 0, zTrack + .05f}, 0, -26});
    float out = side * (full + .035f), low = wheel_ * 2 + .22f;  // side plates with openings that let the mud fall out
    const int n = 5;
    float x0 = rear + .55f, x1 = front - .95f, bay = (x1 - x0) / n;
    solid.box({x0, out - .025f, low + .30f}, {x1, out + .025f, zTrack + .04f}, .012f);
    for (int i = 0; i <= n; ++i)
      solid.box({x0 + i * bay - .10f, out - .025f, low - .02f}, {x0 + i * bay + .10f, out + .025f, low + .32f}, .012f);
    solid.box({x0 - .1f, out - .025f, low - .06f}, {x1 + .1f, out + .025f, low + .04f}, .012f);
  }
}

void TankHull::narrowHull() {
  const float in = width * .5f - track - .04f;
  const bool prow = design.hull == HullShape::Prow;
  const float run = prow ? 1.75f * (zDeck - zNose) : 1.05f, step = zTrack + .12f;
  glacis = front - run;
  const std::vector<V2> belly{{rear, zTrack}, {rear + .25f, zBelly_}, {front - .5f, zBelly_}, {front, zNose}};
  const auto onBelly = [&](std::vector<V2> above) {
    above.insert(above.end(), belly.begin(), belly.end());
    solid.prism(above, 'y', -in, in, .03f);
  };
  if (prow) {
    onBelly({{glacis, zDeck}, {rear + .05f, zDeck}});
  } else {
    onBelly({{front - .14f, zTrack + .03f}, {glacis, step}, {rear, step}});
    solid.prism({{glacis + .12f, zTrack}, {glacis, zDeck}, {rear + .05f, zDeck}, {rear, zTrack}}, 'y', -in, in, .03f);
    solid.use(dark);
    solid.box({glacis + .03f, in * .1f, zDeck - .2f}, {glacis + .1f, in * .1f + .34f, zDeck - .11f}, .015f);
    return;
  }
  for (float y : kSides)  // lockers on the mudguards
    for (int i = 0; i < 3; ++i) {
      const float x = mix(rear + .5f, glacis - .9f, i / 2.f) + rng(-.06f, .06f), outer = width * .5f - .05f;
      solid.box({x - .42f, std::min(y * in, y * outer), zTrack + .04f},
                {x + .42f, std::max(y * in, y * outer), zTrack + .26f}, .035f);
    }
}

void TankHull::frontFittings() {
  float in = width * .5f - track;
  if (design.hullGun > 0) {  // a short gun beside the driver
    const float cal = design.hullGun, z = (zDeck + zNose) * .5f + .02f, x = mix(front, glacis, .75f);
    solid.use(armour);
    solid.lathe({x - .3f, -in * .45f, z}, {1, 0, .03f},
                {{0, .30f}, {.3f, .28f}, {.45f, cal * 2}, {1.0f, cal * 1.5f}, {1.0f, cal * .7f}, {.8f, 0}}, 16, .02f);
  }
  if (design.hull == HullShape::Sloped ||
      design.hull == HullShape::Prow) {  // visor and machine gun, flat on the front plate
    V3 mid{mix(front, glacis, .55f), 0, mix(zNose, zDeck, .55f)};
    Pose plate{mid, 0, -std::atan2(zDeck - zNose, front - glacis) * 180 / kPi};
    solid.use(armour);
    solid.box({-.16f, in * .25f, -.02f}, {.22f, in * .25f + .5f, .07f}, .03f, plate);
    solid.use(dark);
    solid.box({.19f, in * .25f + .1f, .015f}, {.235f, in * .25f + .4f, .05f}, .005f, plate);
    solid.use(armour);
    solid.loft({{0, 0, .2f, .2f, .2f, 2},
                {.06f, 0, .19f, .19f, .19f, 2},
                {.12f, 0, .14f, .14f, .14f, 2},
                {.15f, 0, .06f, .06f, .06f, 2}},
               16, {mid + V3{0, -in * .48f, 0}, 0, plate.pitch});
    solid.use(dark);
    solid.lathe(mid + V3{.05f, -in * .48f, .08f}, {1, 0, .05f}, {{0, .035f}, {.3f, .03f}, {.3f, 0}}, 8);
    if (design.quality >= 3 && design.quality < 5) {  // spare links across the plate
      solid.use(steel);
      for (int i = 0; i < 5; ++i)
        solid.box({.28f, -in * .7f + i * in * .29f, 0}, {.44f, -in * .7f + (i + .9f) * in * .29f, .07f}, .015f, plate);
    }
    if (design.quality >= 5) star(mid + plate.turn({.1f, 0, .01f}) + V3{0, -in * .05f, 0}, plate.turn({0, 0, 1}), .30f);
  } else {
    float x = design.hull == HullShape::Cast ? front - .34f - .3f * (zDeck - zTrack) : glacis;
    solid.use(dark);
    solid.lathe({x, -in * .5f, (zDeck + zTrack) / 2 + .03f}, {1, 0, 0},
                {{0, .16f}, {.14f, .13f}, {.18f, .04f}, {.42f, .03f}, {.42f, 0}}, 12);
    if (design.quality >= 5) {
      if (design.hull == HullShape::Cast)
        star({front - .30f - .45f * (zDeck - zTrack), 0, zTrack + .5f * (zDeck - zTrack)}, unit({1, 0, .85f}), .30f);
      else
        star({glacis + .10f, 0, zDeck - .24f}, {1, 0, 0}, .22f);
    }
  }
  bool pair = rng.chance(.5f) || design.quality >= 5;
  for (float side : kSides) {  // tow hooks and head lamps
    solid.use(steel);
    solid.box({front - .16f, side * in * .62f - .05f, zNose - .22f},
              {front + .05f, side * in * .62f + .05f, zNose - .08f}, .02f);
    if (side < 0 && !pair) continue;
    V3 at{front - .34f, side * (width * .5f - track * .5f), zTrack + .20f};
    solid.use(armour);
    solid.lathe(at - V3{.09f, 0, 0}, {1, 0, 0}, {{0, 0}, {0, .05f}, {.06f, .1f}, {.16f, .105f}, {.16f, .085f}}, 14,
                .01f);
    solid.use(lamp);
    solid.lathe(at + V3{.03f, 0, 0}, {1, 0, 0}, {{.0f, .085f}, {.03f, .06f}, {.04f, 0}}, 14);
    solid.use(steel);
    solid.box({at.x - .03f, at.y - .02f, zTrack + .03f}, {at.x + .03f, at.y + .02f, at.z - .08f}, 0);
  }
}

void TankHull::deckFittings() {
  float in = width * .5f - track * (over_ ? .7f : 1.1f);
  if ((design.top != TopShape::Mount && design.top != TopShape::Fort) || design.at) {
    float x0 = rear + .28f, x1 = rear + std::min(1.35f, length * .2f);
    grille(x0, x1, -in * .78f, -in * .12f, zDeck);
    grille(x0, x1, in * .12f, in * .78f, zDeck);
  }
  solid.use(steel);
  tank.exhaust = {rear - .12f, in * .38f, zTrack + .6f};
  for (float side : kSides)
    solid.lathe({rear - .12f, side * in * .38f, zTrack - .1f}, {0, 0, 1},
                {{0, 0}, {0, .1f}, {.5f, .1f}, {.56f, .06f}, {.7f, .06f}, {.7f, .045f}}, 12, .015f);
  // Tools and tow ropes along the flanks. Tanks of the lowest quality have none.
  if (design.quality < 2) return;
  float side = over_ ? width * .5f + .03f : width * .5f - track, z = zTrack + .14f;
  solid.use(wood);
  solid.lathe({-length * .12f, side, z + .12f}, {1, 0, 0}, {{0, 0}, {0, .03f}, {1.15f, .03f}, {1.15f, 0}}, 6);
  solid.lathe({-length * .05f, -side, z + .12f}, {1, 0, 0}, {{0, 0}, {0, .03f}, {1.25f, .03f}, {1.25f, 0}}, 6);
  solid.use(steel);
  solid.box({-length * .12f + 1.1f, side - .01f, z + .04f}, {-length * .12f + 1.34f, side + .03f, z + .21f}, .01f);
  solid.box({-length * .05f - .22f, -side - .03f, z + .04f}, {-length * .05f + .02f, -side + .01f, z + .20f}, .01f);
  std::vector<V3> rope;
  for (int i = 0; i <= 12; ++i)
    rope.push_back({mix(rear + .4f, glacis - .1f, i / 12.f), side + .005f, z + .04f * std::sin(i * 1.6f)});
  for (int k = 0; k < 2; ++k) {
    solid.tube(rope, .02f, 6);
    for (V3& p : rope) p.y = -p.y;
  }
}

// What the crew carries along on the hull. It differs from tank to tank.
void TankHull::stowage() {
  float guard = zTrack + (design.hull == HullShape::Rhomboid ? .08f : .05f),
        y = width * .5f - track * .5f - (design.hull == HullShape::Sloped ? .12f : .02f);
  float top = over_ ? zDeck : guard;
  int most = rng.pick(6), other = (most + 1 + rng.pick(5)) % 6;
  for (int what : {most, other}) {
    if (what == 0) {  // fuel drums
      for (float side : kSides) {
        solid.use(armour);
        solid.lathe({rear + .12f, side * y, top + .17f}, {1, 0, 0},
                    {{0, 0}, {0, .15f}, {.03f, .17f}, {.42f, .17f}, {.45f, .15f}, {.45f, 0}}, 18, .01f);
        solid.use(steel);
        for (float at : {.12f, .32f})
          solid.lathe({rear + .12f + at, side * y, top + .17f}, {1, 0, 0}, {{0, .175f}, {.04f, .175f}}, 18);
      }
    } else if (what == 1) {  // a log to lay under the tracks on soft ground
      solid.use(wood);
      solid.lathe({rear + .5f, -width * .5f - .10f, zTrack + .16f}, {1, 0, 0},
                  {{0, 0}, {0, .11f}, {length * .42f, .10f}, {length * .42f, 0}}, 12, .02f);
    } else if (what == 2) {  // cans
      for (int i = 0; i < 4; ++i) {
        solid.use(i % 2 ? armour : canvas);
        solid.box({rear + .55f + i * .19f, y - .17f, top}, {rear + .70f + i * .19f, y + .17f, top + .36f}, .03f);
      }
    } else if (what == 3) {  // a spare wheel
      solid.use(rubber);
      solid.lathe({rear + .75f, -y, top}, {0, 0, 1}, {{0, .30f}, {.13f, .30f}, {.13f, .22f}, {.08f, .20f}, {.08f, 0}},
                  24, .02f);
    } else if (what == 4) {  // a tarpaulin over the front guard
      solid.use(canvas);
      solid.lathe({glacis - .55f, y - track * .55f, top + .12f}, {0, 1, 0},
                  {{0, 0}, {0, .11f}, {track * 1.1f, .12f}, {track * 1.1f, 0}}, 14, .03f);
      solid.lathe({glacis - .80f, y - track * .5f, top + .10f}, {0, 1, 0},
                  {{0, 0}, {0, .10f}, {track, .09f}, {track, 0}}, 14, .03f);
    } else {  // a row of helmets and a box
      solid.use(armour);
      solid.box({rear + .6f, -y - .2f, top}, {rear + 1.2f, -y + .2f, top + .26f}, .03f);
      for (int i = 0; i < 3; ++i)
        solid.loft({{0, 0, .13f, .15f, .12f, 2}, {.08f, 0, .12f, .13f, .11f, 2}, {.13f, 0, .07f, .08f, .07f, 2}}, 14,
                   {{rear + .72f + i * .19f, -y, top + .26f}, 15.f * i});
    }
  }
}

void TankHull::skirts() {  // a few are lost in a wreck
  if (design.skirts == Skirts::Walls) {
    const float low = wheel_ * 1.25f, top = zTrack + .05f;
    for (float side : kSides) {
      const float y = side * (width * .5f + .07f);
      solid.use(armour);
      solid.prism({{rear + .75f, low},
                   {front - .85f, low},
                   {front - .3f, zTrack - .35f},
                   {front - .3f, top},
                   {rear + .15f, top},
                   {rear + .15f, zTrack - .3f}},
                  'y', y - .05f, y + .05f, .03f);
      if (design.quality < 5) continue;
      solid.use(trim);
      solid.box({rear + .8f, y - .06f, low}, {front - .9f, y + .06f, low + .07f}, .01f);
    }
    return;
  }
  float x0 = rear + .55f, x1 = front - .85f;
  int n = std::max(3, int((x1 - x0) / .95f));
  float step = (x1 - x0) / n;
  for (float side : kSides)
    for (int i = 0; i < n; ++i) {
      if (design.wreck && rng.chance(.4f)) continue;
      float y = side * (width * .5f + .10f), a = x0 + i * step + .012f, b = x0 + (i + 1) * step - .012f;
      solid.use(armour);
      solid.box({a, y - .02f, zTrack - .42f}, {b, y + .02f, zTrack + .24f}, .012f);
      if (design.quality < 5) continue;
      solid.use(trim);
      solid.box({a, y - .03f, zTrack - .47f}, {b, y + .03f, zTrack - .41f}, .01f);
    }
}
