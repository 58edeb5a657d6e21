// The turrets of tanks.
#include "machines/TankTop.h"

#include <map>

namespace {
// Doubles the points: four on one side give a closed outline of eight, with y negated on the way
// back. The count is taken before the first push, so the new points aren't mirrored again.
std::vector<V2> mirrored(std::vector<V2> half) {  // from the front to the rear along one side, then back
  for (size_t i = half.size(); i-- > 0;) half.push_back({half[i].x, -half[i].y});
  return half;
}

// Turrets are measured in radii of their ring, and in their own height.
struct Plates {          // flat walls, which lean in
  std::vector<V2> half;  // one side's outline, from the front to the rear
  float lean, side;      // `side` is half the width at the gun's height
};
// Points must run from the front to the rear, with x falling, because turretShell() takes the
// first as the face and the last as the rear.
const std::map<TopShape, Plates> kPlates = {
    {TopShape::Plates, {{{1.02f, .55f}, {.45f, .92f}, {-.9f, .92f}, {-1.35f, .61f}}, .16f, .85f}},
    {TopShape::Wedge, {{{1.12f, .42f}, {.1f, 1}, {-.95f, .8f}, {-1.25f, .5f}}, .42f, .80f}},
    {TopShape::Horseshoe, {{{1.05f, .80f}, {.1f, .95f}, {-.45f, .89f}, {-.9f, .66f}, {-1.15f, .30f}}, .02f, .92f}},
    {TopShape::Flared, {{{1.30f, .42f}, {.30f, .96f}, {-.75f, .98f}, {-1.75f, .70f}}, .24f, .86f}},
    {TopShape::Tower, {{{1.12f, .70f}, {.65f, .96f}, {-1.05f, .96f}, {-1.5f, .62f}}, .07f, .90f}}};

// The rings' heights run from 0 to 1 and their other lengths are in ring radii. turretShell()
// scales a copy for each turret.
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
// These copy the ring tables, so they must stand below them to be filled in after them.
const Casting kDrum{kDrumRings, 44, .96f, .87f, 1.4f}, kEgg{kEggRings, 48, 1.13f, .95f, 1.6f},
    kDome{kDomeRings, 44, 1.02f, .95f, 1.15f};

// Chooses the mantlet when the design leaves it open. The sums rely on Block, Cone and Roll
// following one another in the enum. How many numbers are drawn from rng matters as well, since
// one draw more or less would change every later choice.
Mantlet usualMantlet(TopShape top, Rng& rng) {
  if (top == TopShape::Horseshoe || top == TopShape::Plates || top == TopShape::Tower) return Mantlet::Block;
  if (top != TopShape::Flared && top != TopShape::Egg) return Mantlet(int(Mantlet::Block) + rng.pick(3));
  const Mantlet round = Mantlet(int(Mantlet::Cone) + rng.pick(2));  // for flared ones, too: later numbers depend on it
  return top == TopShape::Flared ? Mantlet::Cone : round;
}
}  // namespace

// Builds a collar on the deck and the body above it, then returns the measures by which mantlets,
// guns and fittings are placed. The body is a leaning prism for shapes in kPlates, a lathed can,
// or else a lofted casting. Shapes without an entry of their own end as a dome.
TankTop::Shell TankTop::turretShell(TopShape shape, float x, float y, float ring, float deck) {
  // The floor lies .01 below the top of the collar, so no gap shows. With a ring of .8 a tower is
  // 1.0 tall and a dome .608.
  const float floor = deck + .05f, tall = ring * (shape == TopShape::Tower                               ? 1.25f
                                                  : shape == TopShape::Can                               ? .74f
                                                  : shape == TopShape::Flared || shape == TopShape::Dome ? .76f
                                                                                                         : .72f);
  // face, side and rear are filled in below, since they depend on the kind of body. The flank
  // given here holds for cans and castings; plates work out their own.
  Shell shell{.x = x,
              .ring = ring,
              .floor = floor,
              .roof = floor + tall,
              .gunZ = floor + tall * (shape == TopShape::Tower ? .55f : .48f),
              .flank = {x - ring * .6f, x + ring * .7f}};
  const auto reach = [&](float face, float side, float rear) {
    shell.face = x + ring * face, shell.side = ring * side, shell.rear = x - ring * rear;
  };
  use(armour).lathe({x, y, deck}, kUp, {{0, ring * .98f}, {.06f, ring * .95f}, {.06f, 0}}, 36);
  if (const auto plates = kPlates.find(shape); plates != kPlates.end()) {
    // Taken by value, so scaling the points leaves the table as it is.
    auto [half, lean, side] = plates->second;
    for (V2& p : half) p = {x + p.x * ring, p.y * ring};
    // The walls lean in, so at the gun's height the face lies behind its foot. For a wedge with a
    // ring of 1 that is .42 x .72 x .48, or .145, which puts it at .975 instead of 1.12.
    shell.face = half.front().x - lean * tall * .48f, shell.side = ring * side, shell.rear = half.back().x;
    // Starts the wrong way round, front before rear, so that the first flat edge replaces both
    // ends. An edge counts as flat if its width changes by less than a fifth of its length. A
    // horseshoe's first two edges pass and its third doesn't, so its flank runs from -.45 to 1.05
    // radii.
    shell.flank = {shell.face, shell.rear};
    for (size_t i = 1; i < half.size(); ++i)
      if (const V2 a = half[i - 1], b = half[i]; std::fabs(a.y - b.y) < .2f * (a.x - b.x))
        shell.flank = {std::min(shell.flank.x, b.x), std::max(shell.flank.y, a.x)};
    std::vector<V2> round = mirrored(half);
    // Moved aside only after mirroring, which works about y = 0; a battery's turret would
    // otherwise be mirrored across the whole tank.
    for (V2& p : round) p.y += y;
    prism(round, 'z', floor, shell.roof, .035f, lean);
  } else if (shape == TopShape::Can) {
    const std::vector<V2> can{{0, ring * .98f}, {tall * .9f, ring * .84f}, {tall, ring * .78f}, {tall, 0}};
    lathe({x, y, floor}, kUp, can, 28, .03f);
    reach(.86f, .88f, .9f);
  } else {
    // A copy, because the loop below turns its shares into real positions.
    Casting casting = shape == TopShape::Drum ? kDrum : shape == TopShape::Egg ? kEgg : kDome;
    for (Solid::Ring& r : casting.rings)
      r.z = floor + r.z * tall, r.x = x + r.x * ring, r.front *= ring, r.back *= ring, r.side *= ring;
    loft(casting.rings, casting.sides, {{0, y, 0}});
    reach(casting.face, casting.side, casting.rear);
  }
  return shell;
}

// Covers the place where the gun leaves the shell. Each kind starts a little behind shell.face, so
// that no gap opens between them. The random choice is made only if the design asks for the usual
// mantlet, and it goes by design.top, not by the shape that was built.
void TankTop::mantlet(const Shell& shell, float y) {
  const Mantlet kind = design.mantlet == Mantlet::Usual ? usualMantlet(design.top, rng) : design.mantlet;
  const float high = (shell.roof - shell.floor) * .40f, wide = shell.side * (kind == Mantlet::Block ? .66f : .42f),
              calibre = design.calibre;
  use(armour);
  if (kind == Mantlet::Block) {
    // Reaches a little further below the gun than above it: with a shell .6 tall, .24 down and
    // .216 up.
    const float low = shell.gunZ - high, top = shell.gunZ + high * .9f;
    prism({{y - wide, low}, {y + wide, low}, {y + wide, top}, {y - wide, top}}, 'x', shell.face - .15f,
          shell.face + .16f, .05f, .12f);
  }
  if (kind == Mantlet::Cone) {
    // Narrows towards the barrel and ends at .68, which is .56 ahead of the face. The last radii
    // go by the calibre, so the collar fits the gun and not the turret.
    const std::vector<V2> cone{{0, high * 1.1f},       {.16f, high * 1.05f},   {.34f, high * .76f},
                               {.62f, calibre * 2.9f}, {.68f, calibre * 2.2f}, {.68f, 0}};
    lathe({shell.face - .12f, y, shell.gunZ}, kAhead, cone, 24, .03f);
  }
  // A cylinder lying across the turret: it starts at one side and runs twice `wide` to the other.
  if (kind == Mantlet::Roll)
    lathe({shell.face - .04f, y - wide, shell.gunZ}, kLeft,
          {{0, 0}, {0, high * .84f}, {wide * 2, high * .84f}, {wide * 2, 0}}, 26, .04f);
  use(dark).lathe({shell.face + .08f, y - wide * .62f, shell.gunZ + high * .1f}, kAhead,  // the gunner's sight
                  {{0, .03f}, {.28f, .026f}, {.28f, 0}}, 8);
}

// Places everything by the shell's measures, so it suits any shape turretShell() makes. Most
// pieces depend on quality, and some on the top as well. It must run before liftOff(), or a
// wreck's fittings would stay in the air.
void TankTop::turretFittings(const Shell& shell) {
  const float ring = shell.ring, side = shell.side, tall = shell.roof - shell.floor, back = shell.x - ring * .42f;
  const bool isSoft = design.top == TopShape::Dome || design.top == TopShape::Egg;
  const bool hasLinks = design.top != TopShape::Wedge && (design.quality == 3 || design.quality == 4);
  // Two links, .2 long and .23 apart, end .43 after their start. The free flank begins at .46, so
  // the sign never lies over them.
  const float links = shell.x - ring * .92f, flank = hasLinks ? std::max(shell.flank.x, links + .46f) : shell.flank.x;
  if (design.apron)  // the apron hides the turret, so it bears the sign
    mark({shell.x - ring * .12f, 0, shell.floor + tall * .47f}, tall * .5f, ring * .7f);
  else
    mark({(flank + shell.flank.y) * .5f, 0, shell.floor + tall * (isSoft ? .47f : .52f)}, tall * (isSoft ? .56f : .66f),
         shell.flank.y - flank);
  // Rounded roofs fall away from the middle, so there the cupola is sunk .07 instead of .01. The
  // least radius keeps it usable on small turrets: a ring of .8 would give .216, and .24 is used.
  cupola({back, side * .42f, shell.roof - (isSoft ? .07f : .01f)}, std::max(.24f, ring * .27f));
  hatch({back + ring * .1f, -side * .40f, shell.roof - (isSoft ? .05f : 0)}, std::max(.22f, ring * .25f));
  use(steel).lathe({shell.x + ring * .32f, -side * .1f, shell.roof - .03f}, kUp, {{0, .09f}, {.09f, .07f}, {.11f, 0}},
                   12, .01f);
  // The bin reaches .14 into the shell, because the rear wall may lean or curve away from it.
  if (design.quality >= 2 && design.top != TopShape::Can) {  // a bin at the back
    use(armour).box({shell.rear - .34f, -side * .58f, shell.floor + tall * .22f},
                    {shell.rear + .14f, side * .58f, shell.floor + tall * .72f}, .04f);
    if (design.quality >= 3) roll({shell.rear - .17f, -side * .5f, shell.floor + tall * .82f}, side, .11f, .12f);
  }
  if (hasLinks) spareLinks(shell, links);
  if (design.quality >= 4) machineGun({back + .05f, side * .42f, shell.roof + .2f});
  trimFlanks({shell.x - ring * .6f, side * .94f - .12f, shell.floor + tall * .04f},
             {shell.x + ring * .3f, side * .94f + .12f, shell.floor + tall * .13f});
  if (design.quality == 6) smokeDischargers(shell);
  if (design.frameAerial) frameAerial(shell);
  aerial({shell.rear + .15f, -side * .30f, shell.roof - .12f}, 1.6f);
}

// `from` is the rear end of the first link. Its spacing is tied to the .46 that turretFittings()
// keeps free, so change both together.
void TankTop::spareLinks(const Shell& shell, float from) {  // of a track, hung on the rear flanks
  const float tall = shell.roof - shell.floor, y = shell.side * .97f;
  use(steel);
  for (float x : {from, from + .23f})
    boxes({x, y - .05f, shell.floor + tall * .25f}, {x + .2f, y + .05f, shell.floor + tall * .62f}, .015f);
}

// Three short tubes on each side, stepped backwards by .13. The profile turns back from .26 to .2,
// which leaves an open mouth.
void TankTop::smokeDischargers(const Shell& shell) {
  use(dark);
  for (float side : kSides)
    for (int i = 0; i < 3; ++i)
      lathe({shell.x + shell.ring * .62f - i * .13f, side * shell.side * .76f,
             shell.floor + (shell.roof - shell.floor) * .80f},
            {.75f, side * .55f, .5f}, {{0, 0}, {0, .055f}, {.26f, .055f}, {.26f, .04f}, {.2f, 0}}, 10);
}

// The rail runs from 36 to 324 degrees and so stays open for 72 degrees in front, over the gun.
// Every fourth of its 21 points gets a stay, six in all.
void TankTop::frameAerial(const Shell& shell) {  // a rail on stays
  const float ring = shell.ring;
  std::vector<V3> rail;
  use(steel);
  for (int i = 0; i <= 20; ++i) {
    const float turn = kPi * (.2f + 1.6f * i / 20), x = std::cos(turn) * ring, y = std::sin(turn) * ring;
    rail.push_back({shell.x + x * 1.12f, y * 1.08f, shell.roof + .04f});
    if (i % 4 == 0) tube({rail.back(), {shell.x + x * .85f, y * .8f, shell.roof - .12f}}, .018f, 5);
  }
  tube(rail, .028f, 6);
}

void TankTop::apron(const Shell& shell) {  // open in front and above
  const float radius = shell.ring * 1.42f, low = shell.floor + .02f,
              high = shell.floor + (shell.roof - shell.floor) * .92f;
  use(armour);
  const int plates = 9;
  for (int i = 0; i < plates; ++i) {
    // Nine plates, 30 degrees apart, stand at 60 to 300 degrees and leave a quarter of the circle
    // open in front. Half a plate is the radius times tan 15, at which neighbours would just meet;
    // the .01 taken off leaves a narrow joint.
    const float turn = 180 + fromMiddle(i, plates) * 30, half = radius * std::tan(radians(15));
    box({radius - .02f, -half + .01f, low}, {radius + .02f, half - .01f, high}, .01f,
        {{shell.x - shell.ring * .12f, 0, 0}, turn});
  }
}

void TankTop::smallTurrets() {
  for (const SmallTurret& small : design.others) {
    // Entries the recipe didn't fill have no calibre and are passed over.
    if (small.calibre <= 0) continue;
    const float radius = small.calibre > .03f ? .62f : .46f, tall = radius * .82f;
    const V3 at{small.x, small.y, zDeck};
    const bool looksBack = small.x < 0;
    use(armour).lathe(at - V3{0, 0, .1f}, kUp,
                      {{0, radius}, {tall, radius * .93f}, {tall + .08f, radius * .8f}, {tall + .08f, 0}}, 24, .02f);
    hatch(at + V3{looksBack ? radius * .2f : -radius * .2f, 0, tall - .02f}, radius * .42f);
    // Turrets behind the middle look back, and each turns 9 degrees outwards. With y above 0 that
    // is 9 degrees in front but 171 behind, hence the change of sign.
    const float turn = (looksBack ? 180.f : 0.f) + (small.y > 0 ? 9.f : -9.f) * (looksBack ? -1 : 1),
                barrel = .35f + small.calibre * 26;
    const V3 aim = around(radians(turn), 1, .04f), root = at + aim * (radius * .7f) + V3{0, 0, tall * .5f};
    lathe(root, aim, {{0, .17f}, {.2f, .16f}, {.3f, .08f}, {.3f, 0}}, 14, .02f);
    // Unlike the main gun, these barrels stay on a wreck, only darkened.
    use(design.wreck ? dark : armour);
    const float tube = .022f + small.calibre * .9f;
    lathe(
        root, aim,
        {{0, tube * 1.3f}, {barrel * .5f, tube * 1.2f}, {barrel * .5f, tube}, {barrel + .2f, tube}, {barrel + .2f, 0}},
        10);
  }
}

void TankTop::liftOff(size_t first, V3 ring, const Pose& off) {
  for (size_t i = first; i < tris.size(); ++i)
    for (int j = 0; j < 3; ++j) {
      // Turned about the ring's centre, not the tank's origin, or the turret would swing far off
      // the hull. Normals are only turned, since a shift has no meaning for a direction.
      tris[i].p[j] = off(tris[i].p[j] - ring) + ring;
      tris[i].n[j] = off.turn(tris[i].n[j]);
    }
}

// Small turrets and the raised base are built before `first` is taken, so they stay in place when
// a wreck's turret is thrown off. Shell, mantlet, fittings and apron come after it and move
// together. The guns follow last; on a wreck they only set the aim and muzzle.
void TankTop::turret() {
  const float x = design.at.value_or(.04f) * length, ring = width * .33f * design.turret, z = zDeck + design.raised;
  smallTurrets();
  use(armour);
  if (design.raised > 0)
    lathe({x, 0, zDeck - .02f}, kUp, {{0, ring * 1.12f}, {design.raised, ring * 1.04f}, {design.raised, 0}}, 8, .03f);
  size_t first = tris.size();
  // A rocket tank has no shape of its own in turretShell(), so it gets a dome under its frame.
  Shell shell = turretShell(design.top == TopShape::Rockets ? TopShape::Dome : design.top, x, 0, ring, z);
  mantlet(shell, 0);
  turretFittings(shell);
  if (design.apron) apron(shell);
  if (design.wreck) liftOff(first, {x, 0, z}, {{-.25f, .25f, .12f}, 24, -9, 11});
  // Guns are spread evenly about the middle: two stand at .31 of the shell's half width on either
  // side, and a single one at 0.
  for (int i = 0; i < design.guns; ++i)
    gun({shell.face, fromMiddle(i, design.guns) * shell.side * .62f, shell.gunZ}, 1.5f);
  // The last gun's muzzle may lie to one side; one point in the middle stands for them all.
  tank.muzzle.y = 0;
  tank.height = shell.roof;
}

// Walls without a roof, around the outline. `lean` is the share by which they draw in up to their rim.
void TankTop::openWalls(V3 middle, const std::vector<V2>& outline, float tall, float lean) {
  // The foot keeps the outline as given, and the head draws it in: with a lean of .16, a point 1
  // from the middle ends at .84. inside() shrinks either by a twentieth, which gives the walls
  // their thickness.
  const auto foot = [&](V2 p) { return V3{middle.x + p.x, p.y, middle.z}; };
  const auto head = [&](V2 p) { return V3{middle.x + p.x * (1 - lean), p.y * (1 - lean), middle.z + tall}; };
  const auto inside = [&](V3 p) { return V3{middle.x + (p.x - middle.x) * .95f, p.y * .95f, p.z}; };
  for (size_t i = 0; i < outline.size(); ++i) {
    // The remainder joins the last point to the first, so the outline must not repeat its first
    // point.
    const V2 a = outline[i], b = outline[(i + 1) % outline.size()];
    quad(foot(b), foot(a), head(a), head(b));
    // The corners go round the other way than in the outer wall, so that this face looks inwards.
    quad(inside(foot(a)), inside(foot(b)), inside(head(b)), inside(head(a)));
    // Remembers where the rim's triangles begin, so that only they are marked as an edge.
    size_t rim = tris.size();
    quad(head(b), head(a), inside(head(a)), inside(head(b)));
    for (; rim < tris.size(); ++rim) tris[rim].edge = 1;
  }
}

// Does without turretShell(), since that always builds a roof. It measures its walls itself and
// fills in a Shell by hand, so that mantlet() and gun() can still be used.
void TankTop::openTurret() {  // tall sloped walls, no roof, a counterweight behind
  const float x = -.02f * length, ring = width * .36f * design.turret, tall = ring * .72f, z = zDeck + .08f;
  const size_t first = tris.size();
  use(armour).lathe({x, 0, zDeck}, kUp, {{0, ring * .95f}, {.09f, ring * .92f}, {.09f, 0}}, 36);
  openWalls({x, 0, z}, scaled(mirrored({{1.05f, .40f}, {.45f, .92f}, {-.75f, .92f}, {-1.25f, .60f}}), ring), tall,
            .16f);
  use(dark).lathe({x, 0, z}, kUp, {{0, ring * .9f}, {.02f, ring * .9f}, {.02f, 0}}, 24);
  use(armour);  // a counterweight and the breech
  box({x - ring * 1.62f, -ring * .55f, z + tall * .25f}, {x - ring * 1.18f, ring * .55f, z + tall * .95f}, .06f);
  box({x - ring * .2f, -.16f, z + tall * .3f}, {x + ring * .8f, .16f, z + tall * .62f}, .04f);
  use(wood);
  for (int i = 0; i < 4; ++i)
    for (float side : kSides)
      lathe({x - ring * .75f + i * .17f, side * ring * .66f, z}, kUp, {{0, .06f}, {.32f, .06f}, {.5f, .02f}, {.5f, 0}},
            8);
  // In the order of Shell's fields, from x to gunZ. flank stays zero, as turretFittings(), which
  // would need it, isn't called here.
  const Shell shell{x, ring, x + ring * .98f, ring * .84f, x - ring * 1.5f, z, z + tall, z + tall * .5f};
  mantlet(shell, 0);
  mark({x - ring * .1f, 0, z + tall * .5f}, tall * .55f);
  if (design.quality >= 3) roll({shell.rear - .22f, -ring * .45f, z + tall * .35f}, ring * .9f, .13f, .13f);
  if (design.quality >= 4) machineGun({x - ring * 1.35f, 0, z + tall * .95f});
  trimFlanks({x - ring * .7f, ring * .91f - .04f, z + .02f}, {x + ring * .42f, ring * .91f + .04f, z + .11f});
  aerial({x - ring * .9f, -ring * .75f, z + tall * .6f}, 1.6f);
  // Moves all that was built since `first`, so whatever is to be thrown off with the turret must
  // be added above this line.
  if (design.wreck) liftOff(first, {x, 0, z}, {{0, .15f, .05f}, 14, -6, 8});
  gun({shell.face, 0, shell.gunZ}, 1.5f);
  tank.height = z + tall;
}
