/*
 * Builds a tank's body below its turret or gun: running gear, hull, fittings and loads, appended
 * as triangles to the shared list tris. chassis() is the way in; it derives the heights and widths
 * that the later steps read, so those steps depend on its order. Wheels and tracks are made for
 * the left side and then copied, first inwards and then to the right. The hull builder chosen by
 * design.hull also sets glacis, where the front plate meets the deck, and the fittings and loads
 * take their places from it. x runs forward, y to the left and z up, and the paint set by use()
 * stays in force until the next use().
 */
#include "machines/TankHull.h"

namespace {
// The points that a band around all of them would touch, anticlockwise.
std::vector<V2> hullOf(std::vector<V2> points) {
  std::ranges::sort(points, [](V2 a, V2 b) { return a.x < b.x || (a.x == b.x && a.y < b.y); });
  // Twice the signed area of the triangle o, a, b. It is positive for a left turn; at zero or
  // below, the middle point goes, so duplicates and points on a straight edge drop out as well.
  const auto bend = [](V2 o, V2 a, V2 b) { return (a.x - o.x) * (b.y - o.y) - (a.y - o.y) * (b.x - o.x); };
  std::vector<V2> hull;
  for (int half = 0; half < 2; ++half) {
    // Points found by the first pass must survive the second, so popping stops at this half's own
    // first two.
    const size_t start = hull.size();
    for (V2 p : points) {
      while (hull.size() >= start + 2 && bend(hull[hull.size() - 2], hull.back(), p) <= 0) hull.pop_back();
      hull.push_back(p);
    }
    // The last point of one half is the first of the other; keeping it would put it into the loop
    // twice.
    hull.pop_back();
    std::ranges::reverse(points);
  }
  return hull;
}

// A circle in the side view: x along the hull, z above the ground. The radius excludes the track's
// thickness.
struct Wheel {
  float x, z, radius;
};
// The points through which a track runs that lies around all the wheels, so far beyond their rims.
std::vector<V2> around(std::initializer_list<Wheel> wheels, float beyond) {
  // Each rim gives 40 points, so a loop bends in small steps. At a reach of .375 one step is about
  // .059 long, well below the length of a link.
  std::vector<V2> points;
  for (const Wheel& wheel : wheels)
    for (int i = 0; i < 40; ++i) {
      const float turn = 2 * kPi * i / 40, reach = wheel.radius + beyond;
      points.push_back({wheel.x + reach * std::cos(turn), wheel.z + reach * std::sin(turn)});
    }
  return hullOf(points);
}

// Stands in for design.wheel when that is not positive. A gear missing from the switch would get
// radius 0, by which roadWheels() then divides.
float usualWheel(Gear gear, bool light) {  // a road wheel's radius
  switch (gear) {
    case Gear::Large:
      return light ? .37f : .41f;
    case Gear::Rollers:
      return light ? .24f : .30f;
    case Gear::Bogies:
    case Gear::Pairs:
      return light ? .22f : .26f;
    case Gear::Overlapping:
      return .42f;
    case Gear::Small:
      return .17f;
  }
  return 0;
}
}  // namespace

void TankHull::chassis() {
  // A truck takes nothing from below, so truck() has to build wheels, hull and fittings by itself.
  if (design.hull == HullShape::Truck) return truck();
  const bool light = width < 2.7f;
  // The width that one side's tracks take up together, gaps included. With a width of 3 and a tank
  // that is not heavy, one track gives .465 and two give .72; runningGear() then makes each of the
  // two .26 wide.
  track = width * (design.kind == TankKind::Heavy ? .175f : .155f) * (1 + .55f * (design.tracks - 1));
  wheel_ = design.wheel > 0 ? design.wheel : usualWheel(design.gear, light);
  bool tall = design.gear == Gear::Overlapping || design.gear == Gear::Large;
  // Height of the upper run's guard. Tall gear adds a margin to the wheel's diameter: a radius of
  // .41 gives .82 + .27 = 1.09. A rhomboid hull is asked for first and keeps 1.28 even with tall
  // gear.
  zTrack = design.hull == HullShape::Rhomboid ? 1.28f
           : tall                             ? wheel_ * 2 + (light ? .22f : .27f)
           : light                            ? .92f
                                              : 1.02f;
  // Room for the return rollers above the road wheels. It matters for radii above .33: .35 gives
  // 1.06 in place of 1.02.
  if (!tall) zTrack = std::max(zTrack, wheel_ * 2 + .36f);
  float raise = design.hull == HullShape::Cast       ? .72f
                : narrow                             ? .40f
                : design.hull == HullShape::Rhomboid ? .14f
                : design.hull == HullShape::Stepped  ? .48f
                                                     : .52f;
  bool low =
      !narrow && (design.top == TopShape::Casemate || design.top == TopShape::Mount || design.top == TopShape::Fort);
  // Both factors shrink just the part above the tracks. A sloped hull under a casemate gets 1.02 +
  // .52 * .62 = 1.34, and a light one .92 + .52 * .62 * .82 = 1.18.
  zDeck = zTrack + raise * (low ? .62f : 1) * (light && design.hull != HullShape::Rhomboid ? .82f : 1);
  mixPaints();
  // Comes after the heights, which place the end wheels, and before hull(), since rhomboidHull()
  // measures its side plates from the wheels.
  runningGear();
  hull();
  // Needs hull() to have run, because the tarpaulin is placed by glacis.
  if (design.quality >= 2 && design.top != TopShape::Mount && design.top != TopShape::Fort &&
      design.top != TopShape::Fortress)
    stowage();
  if (design.skirts == Skirts::Walls) sideWalls();
  if (design.skirts == Skirts::Plates) sidePlates();
}

// ---------------------------------------------------------------- wheels and tracks, built on the left, then mirrored

void TankHull::roadWheel(V3 centre, float radius, float wide, bool tyre) {
  const V3 out = kLeft, inside = centre - out * (wide / 2);
  // The disc reaches .02 of the radius under the ring around it, so no gap shows between them.
  // With a tyre of radius .30, the rubber begins at .234 and the disc ends at .24.
  const float inner = tyre ? .78f : .86f, disc = inner + .02f;
  use(tyre ? rubber : steel)
      .lathe(inside, out, {{0, radius * inner}, {0, radius}, {wide, radius}, {wide, radius * inner}}, 26, .02f);
  // Pairs of distance along the axle and distance from it, as shares of width and radius. Values
  // above 1 let the hub cap stand out beyond the tyre.
  const std::vector<V2> hub{{0, 0},       {0, disc},     {.96f, disc}, {.96f, disc - .08f}, {.62f, disc - .16f},
                            {.80f, .34f}, {1.12f, .30f}, {1.18f, .2f}, {1.18f, 0}};
  use(armour).lathe(inside, out, scaled(hub, {wide, radius}), 24, .015f);
  boltRing(inside + out * (wide * .72f), out, radius * .46f, 8, radius * .055f);
}

void TankHull::sprocket(V3 centre, float radius, float wide) {
  const V3 out = kLeft;
  use(steel);
  // Each tooth is turned by its own angle, so its long side points away from the axle. It ends .07
  // beyond the rim and thus reaches through the track, whose middle lies .045 beyond.
  for (int i = 0; i < 14; ++i) {
    const float turn = 360.f * i / 14;
    const V3 tooth = centre + V3{std::cos(radians(turn)), 0, std::sin(radians(turn))} * radius;
    box({-.05f, -wide * .5f, -.045f}, {.07f, wide * .5f, .045f}, .012f, {tooth, 0, turn});
  }
  const std::vector<V2> hub{{0, 0}, {0, 1}, {1, 1}, {1, .8f}, {.75f, .7f}, {.9f, .35f}, {1.15f, .3f}, {1.15f, 0}};
  use(armour).lathe(centre - out * (wide / 2), out, scaled(hub, {wide, radius}), 24, .015f);
  boltRing(centre + out * (wide * .36f), out, radius * .58f, 8, .03f);
}

// Lays links along a loop.
void TankHull::tracks(const std::vector<V2>& loop, float sag) {
  const auto next = [&](size_t i) { return loop[(i + 1) % loop.size()]; };
  float around = 0;
  for (size_t i = 0; i < loop.size(); ++i) around += std::hypot(next(i).x - loop[i].x, next(i).y - loop[i].y);
  // Rounding the number of links down and stretching them closes the loop without a gap: a length
  // of 12 gives 77 links of .1558 instead of 77.4 of .155.
  const float pitch = around / int(around / .155f), y = width * .5f - link_ * .5f;
  float walked = 0, want = 0;
  use(steel);
  for (size_t i = 0; i < loop.size(); ++i) {
    const V2 from = loop[i], step = next(i) - from;
    const float reach = std::hypot(step.x, step.y);
    // Where the next link belongs is carried over from edge to edge. A long straight edge takes
    // many links, while of the short ones around a rim about every third takes one. An edge of
    // length zero takes none, so the division by reach is not met.
    for (; want < walked + reach; want += pitch) {
      V2 p = from + step * ((want - walked) / reach);
      // Running backwards and high up marks the upper run. It hangs in half a sine wave: nothing
      // at the rear and front, the full sag midway.
      if (step.x < 0 && p.y > zTrack - .3f) p.y -= sag * std::sin(kPi * clamp01((p.x - rear) / (front - rear)));
      const Pose link{{p.x, y, p.y}, 0, heading(step)};
      const auto block = [&](float x, float half, float low, float high, float bevel) {
        box({-pitch * x, -half, low}, {pitch * x, half, high}, bevel, link);
      };
      // Lengths are shares of the pitch to either side, so this plate fills .9 of it and leaves a
      // slit before the next link. Without design.fine there are no bevels and no guide teeth,
      // which saves many triangles.
      block(.45f, link_ * .5f, -.03f, .025f, design.fine ? .012f : 0);
      block(.16f, link_ * .46f, -.06f, -.02f, design.fine ? .01f : 0);
      if (design.fine) block(.2f, .05f, .02f, .12f, .015f);
    }
    walked += reach;
  }
}

// Where the road wheels stand along the hull.
std::vector<float> TankHull::roadWheels() const {
  const bool inPairs = design.gear == Gear::Bogies || design.gear == Gear::Pairs;
  const float apart = design.gear == Gear::Large         ? 2.10f  // counted in radii
                      : design.gear == Gear::Overlapping ? 1.18f
                      : design.gear == Gear::Small       ? 2.15f
                                                         : 2.25f;
  float span = length * (design.hull == HullShape::Rhomboid ? .80f : design.gear == Gear::Small ? .74f : .70f);
  // A hull of length 6 on rollers with radius .30 has a span of 4.2; 4.2 / .675 is 6.2, so seven
  // wheels stand .70 apart.
  int count = std::max(3, int(span / (wheel_ * apart)) + 1);
  if (inPairs) count = std::max(4, count / 2 * 2);
  // Comes last, so a given count is neither raised nor made even. It must be at least 2, since the
  // spacing divides by count - 1. The limit on the span keeps a few wheels from spreading along
  // the whole hull.
  if (design.wheels) count = design.wheels, span = std::min(span, (count - 1) * wheel_ * 2.5f);
  const float middle = design.trailing ? length * .07f : 0;
  std::vector<float> places;
  for (int i = 0; i < count; ++i) {
    const float x = middle + mix(-span * .5f, span * .5f, i / (count - 1.f));
    // Even places move forward and odd ones back, which narrows the gap inside a pair by a fifth
    // of a radius and widens the gap between pairs by as much. runningGear() hangs bogies on the
    // same pairs: 0 and 1, 2 and 3.
    places.push_back(inPairs ? x + (i % 2 ? -1 : 1) * wheel_ * .10f : x);  // the two of a pair stand close
  }
  return places;
}

void TankHull::runningGear() {
  constexpr float kThick = .045f, kGap = .2f;  // a track's thickness, and the gap between two on one side
  link_ = (track - kGap * (design.tracks - 1)) / design.tracks;
  // The usual radii keep zTrack above .9. Tall gear with a small design.wheel gets below it: a
  // light tank with .32 has .64 + .22 = .86, and its end wheels must shrink to fit.
  const bool isHigh = design.hull == HullShape::Rhomboid, isLow = zTrack < .9f;
  const Wheel ahead{length * .5f - .42f, zTrack - (isLow ? .33f : .40f), isLow ? .27f : .33f};
  Wheel behind{-length * .5f + .40f, zTrack - (isLow ? .35f : isHigh ? .40f : .44f), isLow ? .24f : .29f};
  // The rear wheel now rests on the ground like the road wheels, so its height follows the same
  // rule as `low` below. It moves forward by what it has grown beyond .25, and roadWheels() shifts
  // the others ahead to make room.
  if (design.trailing)
    behind.radius = wheel_ * 1.15f, behind.z = behind.radius + kThick * 2, behind.x += behind.radius - .25f;
  const std::vector<float> places = roadWheels();
  // The track's middle then lies .045 above the ground, and its cleats, .06 deep, sink in by .015.
  const float low = wheel_ + kThick * 2;

  // Marks where the left side's gear begins. Whatever is added between here and the copies at the
  // end gets repeated for the other tracks.
  const size_t first = tris.size();
  const bool isLarge = design.gear == Gear::Large || design.gear == Gear::Overlapping;
  // The first and last road wheels are enough, as those between them stand at the same height and
  // cannot bend the loop. Gear without return rollers sags more.
  tracks(around({ahead, behind, {places.front(), low, wheel_}, {places.back(), low, wheel_}}, kThick),
         isLarge ? .07f : .025f);

  const float y = width * .5f - link_ * .5f;
  // Overlapping wheels stand closer than their diameter, so neighbours are set apart sideways: .20
  // + .14 of a link's width is just the .34 that a wheel is wide.
  for (size_t i = 0; i < places.size(); ++i)
    if (design.gear == Gear::Overlapping)
      roadWheel({places[i], i % 2 ? y + link_ * .20f : y - link_ * .14f, low}, wheel_, link_ * .34f, false);
    else
      roadWheel({places[i], y + link_ * .05f, low}, wheel_, link_ * .62f, design.gear != Gear::Small);
  const auto [driven, idle] = design.rearDrive ? std::pair(behind, ahead) : std::pair(ahead, behind);
  sprocket({driven.x, y + link_ * .05f, driven.z}, driven.radius, link_ * .55f);
  roadWheel({idle.x, y + link_ * .05f, idle.z}, idle.radius, link_ * .5f, false);
  if (design.gear == Gear::Bogies)
    for (size_t i = 0; i + 1 < places.size(); i += 2) bogie((places[i] + places[i + 1]) / 2, y, low);
  if (design.gear == Gear::Rollers || design.gear == Gear::Pairs) {
    const int rollers = 3 + (length > 6.2f);
    for (int i = 0; i < rollers; ++i)
      roadWheel({mix(behind.x + .9f, ahead.x - .9f, i / (rollers - 1.f)), y, zTrack - .16f}, .11f, link_ * .5f, true);
  }
  // Inwards first: the mirroring takes everything from `first` on, and so brings the inner tracks
  // to the right side too.
  copyInwards(first, link_ + kGap), copyToRight(first);
}

void TankHull::bogie(float x, float y, float low) {  // the arm that carries a pair, and its return roller
  const float outside = y + link_ * .30f;
  const auto at = [&](float ahead, float z) { return V2{x + wheel_ * ahead, z}; };
  const float top = low + wheel_ * 1.1f, foot = low - .1f;
  const std::vector<V2> arm{at(-.45f, top), at(.45f, top),  at(1.05f, low),
                            at(.8f, foot),  at(-.8f, foot), at(-1.05f, low)};
  use(armour).prism(arm, 'y', outside - .06f, outside + .10f, .03f);
  lathe({x, outside - .1f, low + wheel_ * .55f}, kLeft, {{0, 0}, {0, .12f}, {.24f, .12f}, {.24f, 0}}, 12, .02f);
  roadWheel({x, y, zTrack - .14f}, .10f, link_ * .5f, true);
}

// A side's further tracks are copies of its outer one, which is all triangles from `first` on.
void TankHull::copyInwards(size_t first, float apart) {
  // Fixed before the loop, because the list grows while it is being copied. With a single track
  // per side nothing is added.
  const size_t last = tris.size();
  for (int inner = 1; inner < design.tracks; ++inner)
    for (size_t i = first; i < last; ++i) {
      Tri t = tris[i];
      for (V3& p : t.p) p.y -= inner * apart;
      tris.push_back(t);
    }
}

void TankHull::copyToRight(size_t first) {
  const size_t last = tris.size();
  for (size_t i = first; i < last; ++i) {
    Tri t = tris[i];
    // The normals are mirrored along with the corners, or the right side would be lit as if it
    // faced left.
    for (int corner = 0; corner < 3; ++corner) t.p[corner].y = -t.p[corner].y, t.n[corner].y = -t.n[corner].y;
    // Mirroring turns a triangle inside out. Swapping two corners restores its winding, and their
    // normals must go with them.
    std::swap(t.p[1], t.p[2]), std::swap(t.n[1], t.n[2]);
    tris.push_back(t);
  }
}

// ---------------------------------------------------------------- hulls

void TankHull::hull() {
  // 72 hundredths of the way up from the belly to the track guard. The hull builders use it, so it
  // has to be set before the switch.
  zNose = mix(zBelly_, zTrack, .72f);
  use(armour);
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
    case HullShape::Narrow:
    case HullShape::Prow:
      narrowHull();
      break;
    case HullShape::Truck:  // truck() builds all of it
      break;
  }
  if (design.hull != HullShape::Rhomboid) {  // mudguards
    const float inner = width * .5f - track, outer = width * .5f + .03f;
    // Needed again, because some hull builders end with the dark paint of a visor.
    use(armour);
    boxes({rear - .02f, inner, zTrack + .01f}, {front - .02f, outer, zTrack + .045f}, .01f);
    boxes({-.02f, inner, -.02f}, {.34f, outer, .015f}, .01f, {{front - .04f, 0, zTrack + .03f}, 0, -32});
    boxes({-.30f, inner, -.02f}, {.02f, outer, .015f}, .01f, {{rear, 0, zTrack + .03f}, 0, 35});
  }
  frontFittings();
  deckFittings();
}

void TankHull::slopedHull() {
  // `inner` bounds what fits between the tracks, with .04 to spare; `outer` bounds what lies above
  // them. The other hulls divide the width in the same way.
  float inner = width * .5f - track - .04f, outer = width * .5f - .02f;
  // The plate runs forward 1.5 to 1.9 times as far as it rises, so a height of .5 gives a length
  // of .75 to .95.
  float run = rng(1.5f, 1.9f) * (zDeck - zNose);
  glacis = front - run;
  const std::vector<V2> side{{rear + .25f, zBelly_}, {front - .55f, zBelly_}, {front, zNose},
                             {glacis, zDeck},        {rear + .02f, zDeck},    {rear, zTrack}};
  prism(side, 'y', -inner, inner, .03f);
  // The upper body is what remains behind all these planes. The front plane's normal has rise and
  // run swapped, which makes it square to the line from the deck to the nose and flush with the
  // lower body's front.
  std::vector<Plane> planes{{kUp, zDeck},
                            {{0, 0, -1}, -zTrack - .03f},
                            Plane::through({glacis, 0, zDeck}, {zDeck - zNose, 0, run}),
                            Plane::through({rear, 0, zTrack}, {-1, 0, .35f})};
  for (float side : kSides)  // the flanks lean in above the tracks
    planes.push_back(Plane::through({0, side * outer, zTrack + .03f}, {0, side, .38f}));
  convex(planes, .03f);
}

void TankHull::steppedHull() {
  // Hulls longer than 6.5 get the full 1.3 before the upright plate; one of length 6 gets 1.2.
  float inner = width * .5f - track - .04f, outer = width * .5f - .02f, step = front - std::min(1.3f, length * .2f);
  glacis = step - .08f;
  const std::vector<V2> side{{rear + .25f, zBelly_},        {front - .45f, zBelly_}, {front, zNose},
                             {front - .12f, zTrack + .06f}, {step, zTrack + .22f},   {rear, zTrack + .22f}};
  prism(side, 'y', -inner, inner, .03f);
  prism({{rear, zTrack + .03f}, {step, zTrack + .03f}, {step - .10f, zDeck}, {rear + .04f, zDeck}}, 'y', -outer, outer,
        .03f);
  use(dark);  // the driver's visor on the upright plate
  box({step - .06f, inner * .35f, zDeck - .34f}, {step + .03f, inner * .35f + .36f, zDeck - .22f}, .015f);
}

void TankHull::castHull() {  // a round nose, a steep front, tall sides and soft corners
  float inner = width * .5f - track - .04f, outer = width * .5f - .02f, roll = .36f, run = .85f * (zDeck - zTrack);
  glacis = front - .34f - run;
  prism({{rear + .25f, zBelly_}, {front - .5f, zBelly_}, {front - .25f, zTrack + .1f}, {rear, zTrack + .1f}}, 'y',
        -inner, inner, .05f);
  // A drum lying across the hull. Its axis is set back by its own radius, so that it ends exactly
  // at `front`.
  lathe({front - roll, -inner, zNose - .02f}, kLeft,
        {{0, 0}, {0, roll * .94f}, {.08f, roll}, {2 * inner - .08f, roll}, {2 * inner, roll * .94f}, {2 * inner, 0}},
        28, .02f);
  std::vector<Plane> planes{{kUp, zDeck},
                            {{0, 0, -1}, -zTrack - .03f},
                            Plane::through({glacis, 0, zDeck}, {zDeck - zTrack, 0, run}),
                            Plane::through({rear, 0, zTrack}, {-1, 0, .12f})};
  for (float side : kSides) {  // the flank, the front corner and the shoulder
    planes.push_back(Plane::through({0, side * outer, zTrack}, {0, side, .05f}));
    planes.push_back(Plane::through({glacis + .05f, side * outer * .86f, zDeck - .04f}, {.75f, side, .45f}));
    planes.push_back(Plane::through({0, side * outer * .93f, zDeck}, {0, side, 1.4f}));
  }
  convex(planes, .05f);
  for (float side : kSides)  // hoods over the two drivers
    loft({{0, 0, .30f, .40f, .26f, 2.4f}, {.12f, -.03f, .26f, .38f, .24f, 2.3f}, {.20f, -.06f, .14f, .3f, .16f, 2}}, 20,
         {{glacis - .02f, side * inner * .52f, zDeck - .06f}});
}

void TankHull::rhomboidHull() {  // the deck lies between and over the tracks
  float inner = width * .5f - track - .03f, outer = width * .5f, step = front - .75f;
  glacis = step - .06f;
  const std::vector<V2> side{{rear + .3f, zBelly_},        {front - .65f, zBelly_}, {front - .12f, zNose},
                             {front - .3f, zTrack - .12f}, {step, zTrack - .05f},   {step - .06f, zDeck},
                             {rear + .1f, zDeck},          {rear, zTrack - .3f}};
  prism(side, 'y', -inner, inner, .03f);
  use(dark).box({step - .03f, inner * .25f, zDeck - .26f}, {step + .04f, inner * .25f + .36f, zDeck - .15f}, .015f);
  use(armour);  // covers over the tracks, and side plates with openings that let the mud fall out
  boxes({rear + .1f, inner - .02f, zTrack + .03f}, {front - .35f, outer + .04f, zTrack + .075f}, .012f);
  boxes({-.02f, inner - .02f, -.02f}, {.42f, outer + .04f, .018f}, .01f, {{front - .37f, 0, zTrack + .05f}, 0, -26});
  constexpr int kBays = 5;
  const float plate = outer + .035f, low = wheel_ * 2 + .22f, from = rear + .55f, to = front - .95f;
  // Two strips joined by six posts leave five openings. The posts reach into both strips, so no
  // seam shows. With a wheel radius of .17, `low` is .56 and the openings run from .60 to .86.
  const auto plates = [&](float x0, float x1, float z0, float z1) {
    boxes({x0, plate - .025f, z0}, {x1, plate + .025f, z1}, .012f);
  };
  plates(from, to, low + .30f, zTrack + .04f);
  for (int i = 0; i <= kBays; ++i) {
    const float x = from + i * ((to - from) / kBays);
    plates(x - .10f, x + .10f, low - .02f, low + .32f);
  }
  plates(from - .1f, to + .1f, low - .06f, low + .04f);
}

void TankHull::narrowHull() {
  const float inner = width * .5f - track - .04f;
  const bool prow = design.hull == HullShape::Prow;
  const float run = prow ? 1.75f * (zDeck - zNose) : 1.05f, step = zTrack + .12f;
  glacis = front - run;
  const std::vector<V2> belly{{rear, zTrack}, {rear + .25f, zBelly_}, {front - .5f, zBelly_}, {front, zNose}};
  // Closes an upper outline with the shared belly. The points above must run from front to rear,
  // since the belly goes on from the rear to the nose; otherwise the outline would cross itself.
  const auto onBelly = [&](std::vector<V2> above) {
    above.insert(above.end(), belly.begin(), belly.end());
    prism(above, 'y', -inner, inner, .03f);
  };
  if (prow) {
    onBelly({{glacis, zDeck}, {rear + .05f, zDeck}});
  } else {
    onBelly({{front - .14f, zTrack + .03f}, {glacis, step}, {rear, step}});
    prism({{glacis + .12f, zTrack}, {glacis, zDeck}, {rear + .05f, zDeck}, {rear, zTrack}}, 'y', -inner, inner, .03f);
    use(dark).box({glacis + .03f, inner * .1f, zDeck - .2f}, {glacis + .1f, inner * .1f + .34f, zDeck - .11f}, .015f);
    return;
  }
  for (float y : kSides)  // lockers on the mudguards
    for (int i = 0; i < 3; ++i) {
      const float x = mix(rear + .5f, glacis - .9f, i / 2.f) + rng(-.06f, .06f), outer = width * .5f - .05f;
      box({x - .42f, y * inner, zTrack + .04f}, {x + .42f, y * outer, zTrack + .26f}, .035f);
    }
}

void TankHull::frontFittings() {
  const float inner = width * .5f - track;
  if (design.hullGun > 0) hullGun(inner * .45f);
  if (design.hull == HullShape::Sloped || design.hull == HullShape::Prow)
    glacisFittings(inner);
  else
    uprightFront(inner);
  // The draw comes first, so it is made whatever the quality. Without a pair, the left lamp is the
  // one that stays.
  const bool hasPair = rng.chance(.5f) || design.quality >= 5;
  for (float side : kSides) {  // tow hooks and head lamps
    use(steel).box({front - .16f, side * inner * .62f - .05f, zNose - .22f},
                   {front + .05f, side * inner * .62f + .05f, zNose - .08f}, .02f);
    if (side > 0 || hasPair) headLamp(side * (width * .5f - track * .5f));
  }
}

void TankHull::hullGun(float right) {  // a short gun beside the driver
  const float calibre = design.hullGun;
  const V3 root{mix(front, glacis, .75f) - .3f, -right, (zDeck + zNose) * .5f + .02f};
  // The outline turns back from 1.0 to .8 at its end, which hollows out the muzzle.
  use(armour).lathe(
      root, {1, 0, .03f},
      {{0, .30f}, {.3f, .28f}, {.45f, calibre * 2}, {1.0f, calibre * 1.5f}, {1.0f, calibre * .7f}, {.8f, 0}}, 16, .02f);
}

void TankHull::glacisFittings(float inner) {  // a visor and a machine gun, flat on the sloped front plate
  const V3 middle{mix(front, glacis, .55f), 0, mix(zNose, zDeck, .55f)}, right{0, -inner * .48f, 0};
  // In this pose x runs down along the plate and z stands out from it. Taking the same share, .55,
  // of length and height puts `middle` exactly on the plate.
  const Pose plate{middle, 0, -heading(V2{front - glacis, zDeck - zNose})};
  use(armour).box({-.16f, inner * .25f, -.02f}, {.22f, inner * .25f + .5f, .07f}, .03f, plate);
  use(dark).box({.19f, inner * .25f + .1f, .015f}, {.235f, inner * .25f + .4f, .05f}, .005f, plate);
  const std::vector<Ring> ball{{0, 0, .2f, .2f, .2f, 2},
                               {.06f, 0, .19f, .19f, .19f, 2},
                               {.12f, 0, .14f, .14f, .14f, 2},
                               {.15f, 0, .06f, .06f, .06f, 2}};
  use(armour).loft(ball, 16, {middle + right, 0, plate.pitch});
  use(dark).lathe(middle + V3{.05f, right.y, .08f}, {1, 0, .05f}, {{0, .035f}, {.3f, .03f}, {.3f, 0}}, 8);
  // Links and star would share the same place, so the quality ranges must not meet. The five links
  // cover the plate from -.70 to .72 of `inner`.
  if (design.quality == 3 || design.quality == 4) {  // spare links across the plate
    use(steel);
    for (int i = 0; i < 5; ++i)
      box({.28f, -inner * .7f + i * inner * .29f, 0}, {.44f, -inner * .7f + (i + .9f) * inner * .29f, .07f}, .015f,
          plate);
  }
  if (design.quality >= 5) star(middle + plate.turn({.1f, 0, .01f}) + V3{0, -inner * .05f, 0}, plate.turn(kUp), .30f);
}

void TankHull::uprightFront(float inner) {  // with a machine gun
  const bool isCast = design.hull == HullShape::Cast;
  const float over = zDeck - zTrack, x = isCast ? front - .34f - .3f * over : glacis;
  use(dark).lathe({x, -inner * .5f, (zDeck + zTrack) / 2 + .03f}, kAhead,
                  {{0, .16f}, {.14f, .13f}, {.18f, .04f}, {.42f, .03f}, {.42f, 0}}, 12);
  if (design.quality < 5) return;
  // The star's tilt follows the .85 of run per height in castHull(); if one changes, the other
  // must too.
  if (isCast)
    star({front - .30f - .45f * over, 0, zTrack + .5f * over}, unit({1, 0, .85f}), .30f);
  else
    star({glacis + .10f, 0, zDeck - .24f}, kAhead, .22f);
}

void TankHull::headLamp(float y) {
  const V3 at{front - .34f, y, zTrack + .20f};
  use(armour).lathe(at - V3{.09f, 0, 0}, kAhead, {{0, 0}, {0, .05f}, {.06f, .1f}, {.16f, .105f}, {.16f, .085f}}, 14,
                    .01f);
  use(lamp).lathe(at + V3{.03f, 0, 0}, kAhead, {{.0f, .085f}, {.03f, .06f}, {.04f, 0}}, 14);
  use(steel).box({at.x - .03f, at.y - .02f, zTrack + .03f}, {at.x + .03f, at.y + .02f, at.z - .08f}, 0);
}

void TankHull::deckFittings() {
  const float inner = width * .5f - track * (over_ ? .7f : 1.1f);
  if ((design.top != TopShape::Mount && design.top != TopShape::Fort) || design.at)
    for (V2 part : {V2{-.78f, -.12f}, {.12f, .78f}})
      grille(rear + .28f, rear + std::min(1.35f, length * .2f), inner * part.x, inner * part.y, zDeck);
  // The mouth of the left pipe, which starts at zTrack - .1 and is .7 long. The battle frames
  // mirror y for the other pipe, so the two must stay symmetrical.
  tank.exhaust = {rear - .12f, inner * .38f, zTrack + .6f};
  use(steel);
  for (float side : kSides)
    lathe({rear - .12f, side * inner * .38f, zTrack - .1f}, kUp,
          {{0, 0}, {0, .1f}, {.5f, .1f}, {.56f, .06f}, {.7f, .06f}, {.7f, .045f}}, 12, .015f);
  if (design.quality >= 2) tools(over_ ? width * .5f + .03f : width * .5f - track, zTrack + .14f);
}

void TankHull::tools(float side, float z) {  // and tow ropes, along the flanks
  const float spade = -length * .12f, pick = -length * .05f;
  use(wood);
  lathe({spade, side, z + .12f}, kAhead, {{0, 0}, {0, .03f}, {1.15f, .03f}, {1.15f, 0}}, 6);
  lathe({pick, -side, z + .12f}, kAhead, {{0, 0}, {0, .03f}, {1.25f, .03f}, {1.25f, 0}}, 6);
  use(steel);
  box({spade + 1.1f, side - .01f, z + .04f}, {spade + 1.34f, side + .03f, z + .21f}, .01f);
  box({pick - .22f, -side - .03f, z + .04f}, {pick + .02f, -side + .01f, z + .20f}, .01f);
  std::vector<V3> rope;
  for (int i = 0; i <= 12; ++i)
    rope.push_back({mix(rear + .4f, glacis - .1f, i / 12.f), side + .005f, z + .04f * std::sin(i * 1.6f)});
  // The rope is drawn on the left, mirrored, and drawn again on the right.
  for (int twice = 0; twice < 2; ++twice) {
    tube(rope, .02f, 6);
    for (V3& p : rope) p.y = -p.y;
  }
}

// What the crew carries along on the hull. It differs from tank to tank.
void TankHull::stowage() {
  constexpr void (TankHull::*kLoads[])(float, float) = {&TankHull::fuelDrums, &TankHull::log,
                                                        &TankHull::cans,      &TankHull::spareWheel,
                                                        &TankHull::tarpaulin, &TankHull::helmets};
  const bool isSloped = design.hull == HullShape::Sloped, isRhomboid = design.hull == HullShape::Rhomboid;
  const float y = width * .5f - track * .5f - (isSloped ? .12f : .02f),
              top = over_ ? zDeck : zTrack + (isRhomboid ? .08f : .05f);
  // The second load is one to five places further round the table, so it cannot equal the first: 4
  // and a draw of 3 give 8 % 6 = 2. The sixes must match the length of kLoads.
  const int most = rng.pick(6), other = (most + 1 + rng.pick(5)) % 6;
  for (int load : {most, other}) (this->*kLoads[load])(y, top);
}

void TankHull::fuelDrums(float y, float top) {
  for (float side : kSides) {
    const V3 end{rear + .12f, side * y, top + .17f};
    use(armour).lathe(end, kAhead, {{0, 0}, {0, .15f}, {.03f, .17f}, {.42f, .17f}, {.45f, .15f}, {.45f, 0}}, 18, .01f);
    use(steel);
    for (float band : {.12f, .32f}) lathe(end + V3{band, 0, 0}, kAhead, {{0, .175f}, {.04f, .175f}}, 18);
  }
}

// Takes the two values just to fit the table of loads; it hangs outside the right track instead of
// lying on the guard.
void TankHull::log(float, float) {  // to lay under the tracks on soft ground
  use(wood).lathe({rear + .5f, -width * .5f - .10f, zTrack + .16f}, kAhead,
                  {{0, 0}, {0, .11f}, {length * .42f, .10f}, {length * .42f, 0}}, 12, .02f);
}

void TankHull::cans(float y, float top) {
  for (int i = 0; i < 4; ++i)
    use(i % 2 ? armour : canvas)
        .box({rear + .55f + i * .19f, y - .17f, top}, {rear + .70f + i * .19f, y + .17f, top + .36f}, .03f);
}

void TankHull::spareWheel(float y, float top) {
  use(rubber).lathe({rear + .75f, -y, top}, kUp, {{0, .30f}, {.13f, .30f}, {.13f, .22f}, {.08f, .20f}, {.08f, 0}}, 24,
                    .02f);
}

void TankHull::tarpaulin(float y, float top) {  // over the front guard
  use(canvas);
  lathe({glacis - .55f, y - track * .55f, top + .12f}, kLeft,
        {{0, 0}, {0, .11f}, {track * 1.1f, .12f}, {track * 1.1f, 0}}, 14, .03f);
  lathe({glacis - .80f, y - track * .5f, top + .10f}, kLeft, {{0, 0}, {0, .10f}, {track, .09f}, {track, 0}}, 14, .03f);
}

void TankHull::helmets(float y, float top) {  // in a row on a box
  use(armour).box({rear + .6f, -y - .2f, top}, {rear + 1.2f, -y + .2f, top + .26f}, .03f);
  for (int i = 0; i < 3; ++i)
    loft({{0, 0, .13f, .15f, .12f, 2}, {.08f, 0, .12f, .13f, .11f, 2}, {.13f, 0, .07f, .08f, .07f, 2}}, 14,
         {{rear + .72f + i * .19f, -y, top + .26f}, 15.f * i});
}

void TankHull::sideWalls() {  // one long plate beside each track
  // The lower edge hangs at about the height of the axles: for a radius of .30 it is .375, with
  // the axles at .39. So the wheels show their lower halves.
  const float low = wheel_ * 1.25f, top = zTrack + .05f;
  const std::vector<V2> wall{{rear + .75f, low}, {front - .85f, low}, {front - .3f, zTrack - .35f},
                             {front - .3f, top}, {rear + .15f, top},  {rear + .15f, zTrack - .3f}};
  for (float side : kSides) {
    const float y = side * (width * .5f + .07f);
    use(armour).prism(wall, 'y', y - .05f, y + .05f, .03f);
    if (design.quality < 5) continue;
    use(trim).box({rear + .8f, y - .06f, low}, {front - .9f, y + .06f, low + .07f}, .01f);
  }
}

void TankHull::sidePlates() {  // several in a row; a wreck has lost a few
  float x0 = rear + .55f, x1 = front - .85f;
  // Rounding down makes plates at least .95 long unless the minimum of three applies: 4.6 gives
  // four plates of 1.15.
  int plates = std::max(3, int((x1 - x0) / .95f));
  float step = (x1 - x0) / plates;
  for (float side : kSides)
    for (int i = 0; i < plates; ++i) {
      // The draw is made for a wreck alone, plate by plate, so its two sides can lose different
      // ones.
      if (design.wreck && rng.chance(.4f)) continue;
      float y = side * (width * .5f + .10f), from = x0 + i * step + .012f, to = x0 + (i + 1) * step - .012f;
      use(armour);
      box({from, y - .02f, zTrack - .42f}, {to, y + .02f, zTrack + .24f}, .012f);
      if (design.quality < 5) continue;
      use(trim).box({from, y - .03f, zTrack - .47f}, {to, y + .03f, zTrack - .41f}, .01f);
    }
}
