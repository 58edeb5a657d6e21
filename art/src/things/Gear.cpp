/*
 * Builds the solid for one piece of a tank's gear: a gun, shells, an armour plate or an engine.
 * Five tables hold one row for each set, and buildGear takes row set - 1 of the liveries and of
 * the table that belongs to the slot, so a set's rows must stand at the same place in each. An
 * Armoury turns the livery into materials; then gun, shells, armor or engine adds shapes to the
 * solid that it inherits from Workbench, nesting poses with at.
 */
#include "things/Gear.h"

#include "drawing/Studio.h"
#include "drawing/Workbench.h"

namespace {
struct Livery {
  uint32_t paint, fittings;
  const char* badge = "";  // only the sets that are named below have one
  // 0 means no glow, so black cannot be asked for; the accent then falls back to the fittings.
  uint32_t glow = 0;
  bool winged = false;
};
// kGold is also a test: cartridge compares a livery's fittings with it and gives a match gold
// cases instead of brass.
constexpr uint32_t kIron = 0x80868c, kSteel = 0xb4bec8, kSilver = 0xc4d0e0, kBrass = 0xe0b060, kGold = 0xffc648;
// A row too many, here or in the tables below, fails to compile, but a missing one is silently
// filled with defaults.
constexpr Livery kLiveries[kGearSets] = {
    {0x74786c, kIron},
    {0x66743a, kIron},
    {0xb09a60, kSteel},
    {0x3470b0, kSilver, "chevrons"},  // Pioneer
    {0x2e7050, kBrass, "sabres"},     // Warrior
    {0x66768a, kSteel},
    {0xa87c34, kBrass},
    {0x5838a8, kSilver, "bolt", 0x70d8ff},  // Thunder
    {0x30343c, kGold},
    {0xd8d0b8, kGold, "shield"},                   // Bulwark
    {0x26262c, 0xf0935c, "crosshair", 0xff6018},   // Tracer
    {0x243c5c, kSilver, "blast", 0x50c0ff, true},  // Iron Storm
    {0xa81818, kGold, "crown", 0xff9020, true},    // Victor
};

// The order counts: gun shrinks the mounts from CastTurret on, and gives a breech block to those
// up to Pedestal.
enum class Mount { Tripod, Wheels, Pedestal, Mantlet, CastTurret, WeldedTurret };
struct Gun {
  Mount mount;
  // Elevation is in degrees. Bore serves as a radius, and the fittings along the barrel are scaled
  // by it.
  float length, bore, elevation;
  int baffles, recuperators, rings, barrels = 1;
};
constexpr Gun kGuns[kGearSets] = {
    {Mount::Tripod, 1.5f, .085f, 28, 0, 0, 0},        {Mount::Wheels, 1.3f, .11f, 30, 0, 0, 0},
    {Mount::Wheels, 1.8f, .11f, 34, 1, 1, 0},         {Mount::Pedestal, 1.6f, .12f, 36, 1, 1, 1},
    {Mount::CastTurret, 2.f, .115f, 38, 1, 0, 2},     {Mount::Mantlet, 1.8f, .14f, 40, 1, 0, 1},
    {Mount::Pedestal, 2.1f, .13f, 38, 2, 2, 1},       {Mount::Wheels, 1.5f, .24f, 42, 0, 2, 3},
    {Mount::Mantlet, 2.f, .18f, 42, 3, 2, 2},         {Mount::WeldedTurret, 1.9f, .17f, 38, 2, 0, 2},
    {Mount::Pedestal, 2.f, .115f, 42, 2, 0, 2, 2},    {Mount::CastTurret, 2.f, .115f, 42, 2, 0, 2, 2},
    {Mount::WeldedTurret, 2.f, .11f, 44, 1, 0, 1, 3},
};

enum class Nose { Round, Pointed, Spike, Finned };
enum class Lot { Row, Fan, Clip, Crossed };
struct Shells {
  Nose nose;
  Lot lot;
  int count;
  float radius;
};
constexpr Shells kShells[kGearSets] = {
    {Nose::Round, Lot::Fan, 1, .24f},    {Nose::Round, Lot::Row, 2, .24f},       {Nose::Pointed, Lot::Row, 3, .23f},
    {Nose::Pointed, Lot::Clip, 4, .19f}, {Nose::Pointed, Lot::Crossed, 2, .26f}, {Nose::Finned, Lot::Fan, 1, .36f},
    {Nose::Round, Lot::Row, 3, .35f},    {Nose::Finned, Lot::Crossed, 2, .32f},  {Nose::Spike, Lot::Row, 3, .3f},
    {Nose::Round, Lot::Clip, 3, .32f},   {Nose::Spike, Lot::Fan, 3, .25f},       {Nose::Finned, Lot::Fan, 3, .26f},
    {Nose::Pointed, Lot::Fan, 5, .21f},
};

enum class Cut { Sheet, Glacis, Hexagon, Shield, Tower };
enum class Facing { Bare, Ribs, Bricks, Boss, Spikes };
struct Armor {
  Cut cut;
  Facing facing;
  // Counts the front plate too, so 1 leaves nothing behind it.
  int layers;
};
constexpr Armor kArmors[kGearSets] = {
    {Cut::Sheet, Facing::Bare, 1},    {Cut::Sheet, Facing::Ribs, 2},     {Cut::Glacis, Facing::Ribs, 2},
    {Cut::Hexagon, Facing::Bare, 2},  {Cut::Shield, Facing::Bare, 2},    {Cut::Hexagon, Facing::Boss, 3},
    {Cut::Glacis, Facing::Bricks, 3}, {Cut::Hexagon, Facing::Spikes, 2}, {Cut::Shield, Facing::Bricks, 3},
    {Cut::Tower, Facing::Ribs, 3},    {Cut::Shield, Facing::Spikes, 3},  {Cut::Tower, Facing::Spikes, 2},
    {Cut::Shield, Facing::Bare, 2},
};

enum class Bank { Row, Vee, Star, Turbine };
// A Vee has its number of cylinders in each of two banks, so 4 makes eight; a Turbine takes the
// number as its blades. Only blockEngine reads the intakes.
struct Engine {
  Bank bank;
  int cylinders;  // in a row, or all round
  int intakes;
};
constexpr Engine kEngines[kGearSets] = {
    {Bank::Row, 2, 0},      {Bank::Row, 3, 0},  {Bank::Vee, 2, 0},  {Bank::Row, 4, 1}, {Bank::Vee, 3, 1},
    {Bank::Star, 5, 0},     {Bank::Vee, 4, 0},  {Bank::Star, 7, 0}, {Bank::Vee, 4, 3}, {Bank::Vee, 4, 2},
    {Bank::Turbine, 12, 0}, {Bank::Star, 9, 0}, {Bank::Vee, 4, 4},
};

// The outlines surround the origin, because armor shrinks them towards it for the inner plates and
// the rivets. Those written out here run counter-clockwise, with y up.
std::vector<V2> outlineOf(Cut cut) {
  switch (cut) {
    case Cut::Sheet:
      return {{-.9f, -.8f}, {.9f, -.8f}, {.9f, .8f}, {-.9f, .8f}};
    case Cut::Glacis:
      return {{-1.05f, -.3f}, {-.8f, -.8f}, {.8f, -.8f}, {1.05f, -.3f}, {.62f, .85f}, {-.62f, .85f}};
    case Cut::Hexagon:
      return polygon(6, 1.05f, 30);
    case Cut::Shield:
      return {{0, -1.15f}, {.62f, -.65f}, {.88f, 0}, {.9f, .78f}, {0, 1.02f}, {-.9f, .78f}, {-.88f, 0}, {-.62f, -.65f}};
    case Cut::Tower:
      return {{0, -1.15f}, {.82f, -.8f}, {.82f, .7f}, {.5f, 1.05f}, {-.5f, 1.05f}, {-.82f, .7f}, {-.82f, -.8f}};
  }
  return {};
}

struct Armoury : Workbench {
  explicit Armoury(const Livery& l) : livery(l) {}
  const Livery livery;
  // The order of declaration matters: livery must exist before paint and fittings are made from
  // it, and fittings before accent, which reuses that material when there is no glow.
  const int paint = enamel(livery.paint), fittings = metal(livery.fittings),
            accent = livery.glow ? light(livery.glow) : fittings;

  bool isSuit() const { return *livery.badge; }
  // Does nothing for a set without a badge, so callers need no test. Where the paint's luma is
  // above .3, black takes its place in the medallion.
  void badge(V3 middle, float radius) {
    if (isSuit()) medallion(fittings, luma(rgb(livery.paint)) > .3f ? black : paint, livery.badge, middle, radius);
  }
  // `along` and `wide` are true lengths only if the axis has length 1.
  void band(int material, V3 from, V3 axis, float along, float wide, float radius) {
    rod(material, from + axis * along, from + axis * (along + wide), radius);
  }

  void badgeOnFlank(V3 middle, float radius) {
    at({middle, 14, 0, 76}, [&] {
      if (livery.winged) wings(fittings, {0, 0, -.02f}, .2f, .7f);
      badge({0, 0, .06f}, radius);
    });
  }

  // ---------------------------------------------------------------- guns

  void barrel(const Gun& gun, V3 from) {
    const V3 ahead{1, 0, 0};
    const float bore = gun.bore, muzzle = gun.length;
    // The sleeve's taper ends at a radius of one bore, inside the steel tube, which is still about
    // 1.03 bores there, so no open edge shows.
    lathe(paint, from, ahead, {{-.3f, 0}, {-.3f, bore * 1.55f}, {muzzle * .4f, bore * 1.5f}, {muzzle * .46f, bore}});
    lathe(steel, from, ahead, {{0, bore * 1.1f}, {muzzle, bore * .95f}});
    band(fittings, from, ahead, muzzle * .36f, .07f, bore * 1.66f);
    for (int i = 0; i < gun.rings; ++i)
      hoop(accent, from + ahead * (muzzle * .54f + .15f * i), ahead, bore * 1.1f, .045f);
    // Laid back from the muzzle, .1 wide and .15 from start to start: on a barrel of length 2 they
    // begin at 1.9, 1.75 and 1.6.
    for (int i = 0; i < gun.baffles; ++i) band(fittings, from, ahead, muzzle - .1f - .15f * i, .1f, bore * 1.6f);
    band(fittings, from, ahead, muzzle - .12f, .13f, bore * 1.22f);
    // Reaches .02 beyond the muzzle because the ring before it ends at .01 and would otherwise
    // cover the mouth.
    band(livery.glow ? accent : black, from, ahead, muzzle, .02f, bore * .8f);
    // The first lies above the barrel and the second below; a third would coincide with the
    // second, so a row can use two at most.
    for (int i = 0; i < gun.recuperators; ++i)
      band(fittings, from + V3{0, 0, (i ? -2.1f : 2.1f) * bore}, ahead, -.1f, muzzle * .42f, bore * .65f);
  }

  void wheel(V3 hub) {
    // The wheel is built flat and stood up by the 90 degrees. Both wheels turn the same way, so
    // their badges face the same side.
    at({hub, 0, 0, 90}, [&] {
      hoop(black, {}, kUp, .46f, .11f), hoop(fittings, {0, 0, .04f}, kUp, .36f, .05f);
      for (int i = 0; i < 8; ++i) rod(paint, {}, onCircle(i * 45.f, .4f), .045f);
      ball(fittings, {0, 0, .03f}, .12f), badge({0, 0, .12f}, .33f);
    });
  }

  // What carries the barrel, which turns about the origin.
  void tripod() {
    for (float angle : {-20.f, 100.f, 220.f}) rod(paint, {0, 0, -.25f}, onCircle(angle, .7f, -.95f), .06f);
    rod(iron, {0, 0, -.4f}, {}, .12f);
  }

  void carriage() {
    for (float y : {-1.f, 1.f})
      wheel({0, y * .62f, -.45f}), rod(paint, {0, y * .2f, -.35f}, {-1.05f, y * .5f, -.85f}, .09f);
    rod(iron, {0, -.6f, -.45f}, {0, .6f, -.45f}, .1f);
    at({{.22f, 0, 0}, 0, 16}, [&] { box(paint, {-.03f, -.5f, -.5f}, {.04f, .5f, .58f}); });
  }

  void pedestal() {
    lathe(paint, {0, 0, -.95f}, kUp, {{0, .8f}, {.12f, .8f}, {.16f, .5f}, {.6f, .3f}, {.6f, 0}});
    hoop(fittings, {0, 0, -.84f}, kUp, .78f, .06f);
    for (float y : {-.45f, .35f}) box(paint, {-.32f, y, -.5f}, {.32f, y + .1f, .2f}, .06f);
    // A suit has its badge at this spot, so only the other sets get this ring and knob.
    if (!isSuit()) hoop(fittings, {0, -.52f, -.1f}, {0, 1, 0}, .22f, .05f), ball(fittings, {0, -.5f, -.1f}, .09f);
    badgeOnFlank({0, -.54f, -.15f}, .38f);
  }

  void mantlet() {
    rod(paint, {0, -.55f, 0}, {0, .55f, 0}, .52f);
    box(iron, {-.42f, -.72f, -.7f}, {-.2f, .72f, .7f}, .06f);
    at({{0, -.55f, 0}, 0, 0, 90}, [&] { cog(fittings, {}, .46f, 10); });
  }

  void castTurret() {
    turretFittings();
    // v climbs from 0 at the foot to 1 at the roof. Its fourth power keeps the wall steep until
    // the roof closes: the radius is .86 at 0, .84 at .5, .59 at .9 and 0 at 1.
    skin(paint, 32, 12, [](float u, float v) {
      return V3{-.35f, 0, -.45f} + onCircle(u * 360, .86f * std::pow(1 - v * v * v * v, .35f), .8f * v);
    });
  }

  void weldedTurret() {
    turretFittings();
    slab(paint, {{.5f, -.62f}, {.5f, .62f}, {0, .88f}, {-1.25f, .7f}, {-1.25f, -.7f}, {0, -.88f}}, -.45f, .38f, .22f);
  }

  void turretFittings() {
    // This collar ends at -.45, where both turrets begin, and shares the cast turret's middle and
    // radius; change them together.
    rod(fittings, {-.35f, 0, -.62f}, {-.35f, 0, -.45f}, .86f);
    lathe(fittings, {-.55f, 0, .3f}, kUp, {{0, .3f}, {.14f, .3f}, {.18f, .24f}, {.18f, 0}});
    badgeOnFlank({-.2f, -.9f, -.08f}, .36f);
  }

  void mount(Mount mount) {
    switch (mount) {
      case Mount::Tripod:
        return tripod();
      case Mount::Wheels:
        return carriage();
      case Mount::Pedestal:
        return pedestal();
      case Mount::Mantlet:
        return mantlet();
      case Mount::CastTurret:
        return castTurret();
      case Mount::WeldedTurret:
        return weldedTurret();
    }
  }

  void gun(const Gun& gun) {
    // Mount and barrels share this raised origin, but only the barrels take the elevation, so the
    // mount stays level.
    at({{0, 0, .7f}, -18}, [&] {
      at({{}, 0, 0, 0, gun.mount >= Mount::CastTurret ? .82f : 1}, [&] { mount(gun.mount); });
      at({{}, 0, gun.elevation, 0, 1.1f}, [&] {
        for (int i = 0; i < gun.barrels; ++i) barrel(gun, V3{0, .26f, .28f} * fromMiddle(i, gun.barrels));
        // The breech widens with the number of barrels: two of bore .115 give a half of .1955 and
        // a box from -.39 to .39.
        const float half = gun.bore * 1.7f;
        if (gun.mount <= Mount::Pedestal)
          box(steel, {-.6f, -half * gun.barrels, -half}, {-.2f, half * gun.barrels, half}, .05f);
      });
    });
  }

  // ---------------------------------------------------------------- shells

  void ogive(int material, float from, float to, float radius, float blunt) {
    // The radius falls as 1 - v * v to the power `blunt`, so a smaller power makes a fuller nose:
    // half way up, .5 leaves 87% of the radius, .9 leaves 77% and 1 leaves 75%.
    skin(material, 24, 12,
         [=](float u, float v) { return onCircle(u * 360, radius * std::pow(1 - v * v, blunt), mix(from, to, v)); });
  }

  // Shells stand on the origin and are 2 high.
  void finnedShell(float radius) {
    const float fin = radius * 1.3f;
    lathe(fittings, {}, kUp, {{0, 0}, {0, radius * .4f}, {.5f, radius * .4f}, {1, radius}});
    // Two upright slabs through the middle, at right angles to each other, make four fins.
    for (float yaw : {35.f, 125.f})
      at({{}, yaw, 0, 90}, [&] {
        slab(fittings, {{-fin, 0}, {fin, 0}, {fin, .3f}, {0, .75f}, {-fin, .3f}}, -.025f, .025f, 0);
      });
    band(paint, {}, kUp, 1, .3f, radius);
    // At 1.82 the painted nose has narrowed to .57 of the radius, so the tip, .6 wide at its foot,
    // just closes over it.
    ogive(paint, 1.3f, 2, radius, .7f), ogive(fittings, 1.82f, 2.1f, radius * .6f, 1);
    for (float z : {1.02f, 1.3f}) hoop(accent, kUp * z, kUp, radius, .04f);
  }

  void cartridge(Nose nose, float radius) {
    // Pairs of height and radius, the latter as a share of the shell's radius; that is why only
    // the second number is scaled below.
    const std::vector<V2> shellCase{{0, 0},    {0, 1.14f}, {.07f, 1.14f}, {.07f, .9f},
                                    {.12f, 1}, {.95f, 1},  {1.08f, .86f}};
    lathe(livery.fittings == kGold ? gold : brass, {}, kUp, scaled(shellCase, V2{1, radius}));
    band(livery.glow ? accent : copper, {}, kUp, 1.06f, .12f, radius * .92f);
    if (nose == Nose::Spike) {
      lathe(paint, {}, kUp,
            {{1.18f, radius * .86f}, {1.34f, radius * .6f}, {1.5f, radius * .9f}, {1.54f, radius * .4f}});
      lathe(silver, {}, kUp, {{1.5f, radius * .42f}, {1.8f, radius * .38f}, {2.25f, 0}});
    } else {
      ogive(paint, 1.18f, 1.95f, radius * .88f, nose == Nose::Round ? .5f : .9f);
      if (nose == Nose::Pointed) ogive(fittings, 1.68f, 2.1f, radius * .56f, 1);
    }
  }

  void shells(const Shells& shells) {
    const int count = shells.count;
    const float radius = shells.radius;
    if (livery.winged) at(facing({0, .4f, .5f}), [&] { wings(fittings, {}, .35f, 1.05f); });
    for (int i = 0; i < count; ++i) {
      // Shells away from the middle stand further back and are drawn smaller. This is the pose for
      // a Row, which the other lots then change or replace.
      const float place = fromMiddle(i, count), back = std::fabs(place) * .16f;
      Pose pose{{place * radius * 2.3f, back, 0}, 9, 0, 0, 1 - back * .7f};
      // The 54 degrees are shared out: neighbours among three differ by 18, among five by 10.8. A
      // lone shell has no neighbours to fan out from, so it gets a lean of its own.
      if (shells.lot == Lot::Fan) pose.at.x *= .5f, pose.pitch = count == 1 ? -36 : -place * 54 / float(count);
      if (shells.lot == Lot::Crossed) pose = {{place * 1.1f, place * .5f, 0}, 9, place * 68};
      // .16 is about the tangent of the 9 degrees by which the tray is turned, so the shells keep
      // to its line.
      if (shells.lot == Lot::Clip) pose.at.y = pose.at.x * .16f, pose.size = 1;
      at(pose, [&] { shells.nose == Nose::Finned ? finnedShell(radius) : cartridge(shells.nose, radius); });
    }
    if (shells.lot == Lot::Clip) {
      // Shells stand 2.3 radii apart, so half the tray is 1.15 radii for each, plus .06: four of
      // radius .19 give .934.
      const V3 corner{count * radius * 1.15f + .06f, radius + .08f, .45f};
      at({{}, 9}, [&] { box(paint, {-corner.x, -corner.y, -.05f}, corner, .06f); });
    }
    at(facing({.08f, -.62f, shells.lot == Lot::Crossed ? .85f : .45f}), [&] { badge({}, .38f); });
  }

  // ---------------------------------------------------------------- armor

  void ribs() {
    for (int row = -1; row <= 1; ++row) {
      const float y = row * .34f, half = .5f - .05f * row * row;
      rod(fittings, {-half, y, .21f}, {half, y, .21f}, .075f);
    }
  }

  void bricks() {
    for (int row = -1; row <= 1; ++row)
      for (int i = 0, count = row ? 2 : 3; i < count; ++i)
        at({{fromMiddle(i, count) * .42f, row * .34f, .2f}}, [&] {
          slab(row ? steel : fittings, {{-.2f, -.16f}, {.2f, -.16f}, {.2f, .16f}, {-.2f, .16f}}, 0, .12f);
        });
  }

  void armor(const Armor& armor) {
    const std::vector<V2> outline = outlineOf(armor.cut);
    at(facing({0, 0, .8f}, 0, livery.winged ? 0 : 24), [&] {
      if (livery.winged) wings(fittings, {0, .25f, -.25f}, .5f, 1.15f);
      // The plates behind are .13 thick and .2 apart, which leaves gaps of .07; the first spans
      // -.2 to -.07.
      for (int i = 1; i < armor.layers; ++i) slab(i % 2 ? iron : fittings, outline, -.2f * i, -.2f * i + .13f, 0);
      slab(fittings, outline, 0, .14f);
      // The painted plate covers this one up to .76 of the outline, so the glow is left as a thin
      // line around it.
      if (livery.glow) slab(accent, scaled(outline, .8f), .1f, .16f, 0);
      slab(paint, scaled(outline, .76f), .12f, .22f, 1);
      for (size_t i = 0; i < outline.size(); ++i) {
        // The index wraps so that the last edge gets its middle rivet too: four corners make eight
        // rivets. At .85 they sit on the rim outside the painted plate.
        const V2 corner = outline[i], middle = (corner + outline[(i + 1) % outline.size()]) * .5f;
        for (V2 rivet : {corner, middle}) ball(fittings, {rivet.x * .85f, rivet.y * .85f, .14f}, .06f);
        const V3 out{corner.x, corner.y, .05f};
        if (armor.facing == Facing::Spikes) lathe(silver, out * .92f, out, {{0, .16f}, {.4f, 0}}, 12);
      }
      if (armor.facing == Facing::Ribs) ribs();
      if (armor.facing == Facing::Bricks) bricks();
      if (armor.facing == Facing::Boss)
        ball(fittings, {0, 0, .05f}, .42f), hoop(fittings, {0, 0, .22f}, kUp, .44f, .05f);
      badge({0, 0, .3f}, .5f);
    });
  }

  // ---------------------------------------------------------------- engines

  void cylinder(V3 from, V3 axis) {
    band(black, from, axis, 0, .55f, .15f);
    // Fins of radius .2 leave the black core of .15 visible between them; the outermost one
    // carries the glow.
    for (int i = 0; i < 4; ++i) band(i == 3 && livery.glow ? accent : steel, from, axis, .12f + .1f * i, .055f, .2f);
    lathe(paint, from, axis, {{.52f, 0}, {.52f, .21f}, {.66f, .2f}, {.72f, .12f}, {.72f, 0}});
    ball(fittings, from + axis * .72f, .07f);
  }

  void turbine(int blades) {
    at(facing({0, 0, .8f}, 0, 48), [&] {
      lathe(paint, {}, kUp, {{-1.5f, .45f}, {-1, .72f}, {-.3f, .82f}, {.1f, .76f}, {0, .7f}});
      // The disc lies just behind the blades, so a glow shows through between them.
      rod(accent, kUp * -.1f, {}, .7f), hoop(fittings, kUp * .1f, kUp, .74f, .1f);
      for (float back : {-.4f, -.95f}) hoop(back > -.5f ? accent : fittings, kUp * back, kUp, .82f + back * .08f, .05f);
      for (int i = 0; i < blades; ++i)
        at({kUp * .08f, 360.f * i / blades, 0, 30}, [&] { box(silver, {.2f, -.1f, 0}, {.68f, .1f, .02f}, 0); });
      badge(kUp * .24f, .34f);
    });
  }

  void starEngine(int cylinders) {
    at(facing({0, 0, .8f}, 0, 20), [&] {
      if (livery.winged) wings(fittings, {0, .3f, -.4f}, .6f, 1.1f);
      hoop(copper, kUp * -.2f, kUp, .86f, .08f);
      for (int i = 0; i < cylinders; ++i) {
        // Starting at 90 degrees points the first cylinder straight up; with seven, the others
        // follow 51.4 degrees apart.
        const V3 out = onCircle(90 + 360.f * i / cylinders);
        cylinder(out * .42f, out), rod(fittings, out * .4f + kUp * .26f, out * 1.02f + kUp * .22f, .03f);
      }
      lathe(fittings, {}, kUp, {{-.3f, .52f}, {.2f, .52f}, {.34f, .36f}, {.34f, 0}});
      isSuit() ? badge(kUp * .38f, .44f) : ball(brass, kUp * .3f, .22f);
    });
  }

  void blockEngine(const Engine& engine) {
    // Cylinders stand .42 apart, twice the radius of their heads, so each adds .21 to the half
    // length: four give .92 with the margin.
    const float half = engine.cylinders * .21f + .08f, splay = engine.bank == Bank::Vee ? .62f : 0;
    const int pipes = engine.intakes ? fittings : copper;
    if (livery.winged) at(facing({0, .8f, .9f}), [&] { wings(fittings, {}, .6f, 1.1f); });
    at({{}, -38}, [&] {
      box(paint, {-half, -.42f, .1f}, {half, .42f, .8f}, .12f), box(iron, {-half, -.52f, 0}, {half, .52f, .14f});
      for (int i = 0; i < engine.cylinders; ++i) {
        const float x = fromMiddle(i, engine.cylinders) * .42f;
        // A Vee's splay of .62 leans each bank by about 32 degrees. A Row has a splay of 0, so its
        // one bank is upright and the second is skipped.
        cylinder({x, -splay * .3f, .68f}, unit({0, -splay, 1}));
        if (splay > 0) cylinder({x, splay * .3f, .68f}, unit({0, splay, 1}));
        // Only the bank at negative y gets pipes; they end at the collector that is laid along the
        // block below.
        pipe(pipes, {x, -.15f - splay * .5f, 1}, {x, -.9f, .9f}, {x - .1f, -.66f, .32f}, .07f);
      }
      rod(pipes, {-half - .15f, -.66f, .3f}, {half - .3f, -.66f, .3f}, .1f);
      for (int i = 0; i < engine.intakes; ++i) {
        const V3 foot{fromMiddle(i, engine.intakes) * .42f, splay > 0 ? 0 : .35f, .8f};
        lathe(fittings, foot, kUp, {{0, .1f}, {.8f, .11f}, {1, .21f}, {.96f, .15f}});
        band(livery.glow ? accent : black, foot, kUp, .94f, .03f, .15f);
      }
      at({{half, 0, .48f}, 90, 0, 90}, [&] {
        // A suit's wheel is larger so that its rim still shows around the badge of .42.
        cog(fittings, {}, isSuit() ? .56f : .44f, 12), badge({0, 0, .2f}, .42f);
      });
    });
  }

  void engine(const Engine& engine) {
    if (engine.bank == Bank::Turbine) return turbine(engine.cylinders);
    engine.bank == Bank::Star ? starEngine(engine.cylinders) : blockEngine(engine);
  }
};
}  // namespace

Solid buildGear(Slot slot, int set) {
  // Sets count from 1 and the tables from 0, so `set` must lie between 1 and kGearSets.
  const int i = set - 1;
  Armoury armoury(kLiveries[i]);
  if (slot == Slot::Gun) armoury.gun(kGuns[i]);
  if (slot == Slot::Shell) armoury.shells(kShells[i]);
  if (slot == Slot::Armor) armoury.armor(kArmors[i]);
  if (slot == Slot::Engine) armoury.engine(kEngines[i]);
  // A member is not moved on return by itself; without std::move the whole solid would be copied.
  return std::move(armoury.solid);
}
