#include "things/Gear.h"

#include "drawing/Studio.h"
#include "drawing/Workbench.h"

namespace {
struct Livery {
  uint32_t paint, fittings;
  const char* badge = "";  // only the sets that are named below have one
  uint32_t glow = 0;
  bool winged = false;
};
constexpr uint32_t kIron = 0x80868c, kSteel = 0xb4bec8, kSilver = 0xc4d0e0, kBrass = 0xe0b060, kGold = 0xffc648;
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

struct Armoury : Workbench {
  explicit Armoury(const Livery& l) : livery(l) {}
  const Livery livery;
  const int paint = enamel(livery.paint), fittings = metal(livery.fittings),
            accent = livery.glow ? light(livery.glow) : fittings;

  bool isSuit() const { return *livery.badge; }
  void badge(V3 middle, float radius) {
    if (isSuit()) medallion(fittings, luma(rgb(livery.paint)) > .3f ? black : paint, livery.badge, middle, radius);
  }
  void band(int material, V3 from, V3 axis, float along, float wide, float radius) {
    rod(material, from + axis * along, from + axis * (along + wide), radius);
  }
};

// ---------------------------------------------------------------- guns

enum class Mount { Tripod, Wheels, Pedestal, Mantlet, CastTurret, WeldedTurret };
struct Gun {
  Mount mount;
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

void barrel(Armoury& a, const Gun& gun, V3 from) {
  const V3 x{1, 0, 0};
  const float r = gun.bore, l = gun.length;
  a.lathe(a.paint, from, x, {{-.3f, 0}, {-.3f, r * 1.55f}, {l * .4f, r * 1.5f}, {l * .46f, r}});
  a.lathe(a.steel, from, x, {{0, r * 1.1f}, {l, r * .95f}});
  a.band(a.fittings, from, x, l * .36f, .07f, r * 1.66f);
  for (int i = 0; i < gun.rings; ++i) a.hoop(a.accent, from + x * (l * .54f + .15f * i), x, r * 1.1f, .045f);
  for (int i = 0; i < gun.baffles; ++i) a.band(a.fittings, from, x, l - .1f - .15f * i, .1f, r * 1.6f);
  a.band(a.fittings, from, x, l - .12f, .13f, r * 1.22f);
  a.band(a.livery.glow ? a.accent : a.black, from, x, l, .02f, r * .8f);
  for (int i = 0; i < gun.recuperators; ++i)
    a.band(a.fittings, from + V3{0, 0, (i ? -2.1f : 2.1f) * r}, x, -.1f, l * .42f, r * .65f);
}

void wheel(Armoury& a, V3 hub) {
  a.at({hub, 0, 0, 90}, [&] {
    a.hoop(a.black, {}, kUp, .46f, .11f), a.hoop(a.fittings, {0, 0, .04f}, kUp, .36f, .05f);
    for (int i = 0; i < 8; ++i) a.rod(a.paint, {}, onCircle(i * 45.f, .4f), .045f);
    a.ball(a.fittings, {0, 0, .03f}, .12f), a.badge({0, 0, .12f}, .33f);
  });
}

void mount(Armoury& a, Mount kind) {  // the barrel turns about the origin
  const auto flankBadge = [&](V3 middle, float radius) {
    a.at({middle, 14, 0, 76}, [&] {
      if (a.livery.winged) a.wings(a.fittings, {0, 0, -.02f}, .2f, .7f);
      a.badge({0, 0, .06f}, radius);
    });
  };
  switch (kind) {
    case Mount::Tripod:
      for (float angle : {-20.f, 100.f, 220.f}) a.rod(a.paint, {0, 0, -.25f}, onCircle(angle, .7f, -.95f), .06f);
      a.rod(a.iron, {0, 0, -.4f}, {}, .12f);
      break;
    case Mount::Wheels:
      for (float y : {-1.f, 1.f})
        wheel(a, {0, y * .62f, -.45f}), a.rod(a.paint, {0, y * .2f, -.35f}, {-1.05f, y * .5f, -.85f}, .09f);
      a.rod(a.iron, {0, -.6f, -.45f}, {0, .6f, -.45f}, .1f);
      a.at({{.22f, 0, 0}, 0, 16}, [&] { a.box(a.paint, {-.03f, -.5f, -.5f}, {.04f, .5f, .58f}); });
      break;
    case Mount::Pedestal:
      a.lathe(a.paint, {0, 0, -.95f}, kUp, {{0, .8f}, {.12f, .8f}, {.16f, .5f}, {.6f, .3f}, {.6f, 0}});
      a.hoop(a.fittings, {0, 0, -.84f}, kUp, .78f, .06f);
      for (float y : {-.45f, .35f}) a.box(a.paint, {-.32f, y, -.5f}, {.32f, y + .1f, .2f}, .06f);
      if (!a.isSuit())
        a.hoop(a.fittings, {0, -.52f, -.1f}, {0, 1, 0}, .22f, .05f), a.ball(a.fittings, {0, -.5f, -.1f}, .09f);
      flankBadge({0, -.54f, -.15f}, .38f);
      break;
    case Mount::Mantlet:
      a.rod(a.paint, {0, -.55f, 0}, {0, .55f, 0}, .52f);
      a.box(a.iron, {-.42f, -.72f, -.7f}, {-.2f, .72f, .7f}, .06f);
      a.at({{0, -.55f, 0}, 0, 0, 90}, [&] { a.cog(a.fittings, {}, .46f, 10); });
      break;
    case Mount::CastTurret:
    case Mount::WeldedTurret:
      a.rod(a.fittings, {-.35f, 0, -.62f}, {-.35f, 0, -.45f}, .86f);
      if (kind == Mount::CastTurret)
        a.skin(a.paint, 32, 12, [](float u, float v) {
          return V3{-.35f, 0, -.45f} + onCircle(u * 360, .86f * std::pow(1 - v * v * v * v, .35f), .8f * v);
        });
      else
        a.slab(a.paint, {{.5f, -.62f}, {.5f, .62f}, {0, .88f}, {-1.25f, .7f}, {-1.25f, -.7f}, {0, -.88f}}, -.45f, .38f,
               .22f);
      a.lathe(a.fittings, {-.55f, 0, .3f}, kUp, {{0, .3f}, {.14f, .3f}, {.18f, .24f}, {.18f, 0}});
      flankBadge({-.2f, -.9f, -.08f}, .36f);
      break;
  }
}

void gun(Armoury& a, const Gun& gun) {
  a.at({{0, 0, .7f}, -18}, [&] {
    a.at({{}, 0, 0, 0, gun.mount >= Mount::CastTurret ? .82f : 1}, [&] { mount(a, gun.mount); });
    a.at({{}, 0, gun.elevation, 0, 1.1f}, [&] {
      for (int i = 0; i < gun.barrels; ++i) barrel(a, gun, V3{0, .26f, .28f} * (i - (gun.barrels - 1) * .5f));
      const float half = gun.bore * 1.7f;
      if (gun.mount <= Mount::Pedestal)
        a.box(a.steel, {-.6f, -half * gun.barrels, -half}, {-.2f, half * gun.barrels, half}, .05f);
    });
  });
}

// ---------------------------------------------------------------- shells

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

void shell(Armoury& a, Nose nose, float r) {  // stands on the origin, 2 high
  const V3 up = kUp;
  const auto ogive = [&](int material, float from, float to, float radius, float blunt) {
    a.skin(material, 24, 12,
           [=](float u, float v) { return onCircle(u * 360, radius * std::pow(1 - v * v, blunt), mix(from, to, v)); });
  };
  if (nose == Nose::Finned) {
    a.lathe(a.fittings, {}, up, {{0, 0}, {0, r * .4f}, {.5f, r * .4f}, {1, r}});
    for (float yaw : {35.f, 125.f})
      a.at({{}, yaw, 0, 90}, [&] {
        a.slab(a.fittings, {{-r * 1.3f, 0}, {r * 1.3f, 0}, {r * 1.3f, .3f}, {0, .75f}, {-r * 1.3f, .3f}}, -.025f, .025f,
               0);
      });
    a.band(a.paint, {}, up, 1, .3f, r), ogive(a.paint, 1.3f, 2, r, .7f), ogive(a.fittings, 1.82f, 2.1f, r * .6f, 1);
    for (float z : {1.02f, 1.3f}) a.hoop(a.accent, up * z, up, r, .04f);
    return;
  }
  a.lathe(a.livery.fittings == kGold ? a.gold : a.brass, {}, up,
          {{0, 0}, {0, r * 1.14f}, {.07f, r * 1.14f}, {.07f, r * .9f}, {.12f, r}, {.95f, r}, {1.08f, r * .86f}});
  a.band(a.livery.glow ? a.accent : a.copper, {}, up, 1.06f, .12f, r * .92f);
  if (nose == Nose::Spike) {
    a.lathe(a.paint, {}, up, {{1.18f, r * .86f}, {1.34f, r * .6f}, {1.5f, r * .9f}, {1.54f, r * .4f}});
    a.lathe(a.silver, {}, up, {{1.5f, r * .42f}, {1.8f, r * .38f}, {2.25f, 0}});
  } else {
    ogive(a.paint, 1.18f, 1.95f, r * .88f, nose == Nose::Round ? .5f : .9f);
    if (nose == Nose::Pointed) ogive(a.fittings, 1.68f, 2.1f, r * .56f, 1);
  }
}

void shells(Armoury& a, const Shells& s) {
  if (a.livery.winged) a.at(facing({0, .4f, .5f}), [&] { a.wings(a.fittings, {}, .35f, 1.05f); });
  for (int i = 0; i < s.count; ++i) {
    const float place = i - (s.count - 1) * .5f, back = std::fabs(place) * .16f;
    Pose pose{{place * s.radius * 2.3f, back, 0}, 9, 0, 0, 1 - back * .7f};
    if (s.lot == Lot::Fan) pose.at.x *= .5f, pose.pitch = s.count == 1 ? -36 : -place * 54 / float(s.count);
    if (s.lot == Lot::Crossed) pose = {{place * 1.1f, place * .5f, 0}, 9, place * 68};
    if (s.lot == Lot::Clip) pose.at.y = pose.at.x * .16f, pose.size = 1;
    a.at(pose, [&] { shell(a, s.nose, s.radius); });
  }
  const float half = s.count * s.radius * 1.15f + .06f;
  if (s.lot == Lot::Clip)
    a.at({{}, 9}, [&] { a.box(a.paint, {-half, -s.radius - .08f, -.05f}, {half, s.radius + .08f, .45f}, .06f); });
  a.at(facing({.08f, -.62f, s.lot == Lot::Crossed ? .85f : .45f}), [&] { a.badge({}, .38f); });
}

// ---------------------------------------------------------------- armor

enum class Cut { Sheet, Glacis, Hexagon, Shield, Tower };
enum class Facing { Bare, Ribs, Bricks, Boss, Spikes };
struct Armor {
  Cut cut;
  Facing facing;
  int layers;
};
constexpr Armor kArmors[kGearSets] = {
    {Cut::Sheet, Facing::Bare, 1},    {Cut::Sheet, Facing::Ribs, 2},     {Cut::Glacis, Facing::Ribs, 2},
    {Cut::Hexagon, Facing::Bare, 2},  {Cut::Shield, Facing::Bare, 2},    {Cut::Hexagon, Facing::Boss, 3},
    {Cut::Glacis, Facing::Bricks, 3}, {Cut::Hexagon, Facing::Spikes, 2}, {Cut::Shield, Facing::Bricks, 3},
    {Cut::Tower, Facing::Ribs, 3},    {Cut::Shield, Facing::Spikes, 3},  {Cut::Tower, Facing::Spikes, 2},
    {Cut::Shield, Facing::Bare, 2},
};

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

void armor(Armoury& a, const Armor& armor) {
  const std::vector<V2> outline = outlineOf(armor.cut);
  a.at(facing({0, 0, .8f}, 0, a.livery.winged ? 0 : 24), [&] {
    if (a.livery.winged) a.wings(a.fittings, {0, .25f, -.25f}, .5f, 1.15f);
    for (int i = 1; i < armor.layers; ++i) a.slab(i % 2 ? a.iron : a.fittings, outline, -.2f * i, -.2f * i + .13f, 0);
    a.slab(a.fittings, outline, 0, .14f);
    if (a.livery.glow) a.slab(a.accent, scaled(outline, .8f), .1f, .16f, 0);
    a.slab(a.paint, scaled(outline, .76f), .12f, .22f, 1);
    for (size_t i = 0; i < outline.size(); ++i) {
      const V2 corner = outline[i], middle = (corner + outline[(i + 1) % outline.size()]) * .5f;
      for (V2 p : {corner, middle}) a.ball(a.fittings, {p.x * .85f, p.y * .85f, .14f}, .06f);
      const V3 out{corner.x, corner.y, .05f};
      if (armor.facing == Facing::Spikes) a.lathe(a.silver, out * .92f, out, {{0, .16f}, {.4f, 0}}, 12);
    }
    for (int row = -1; row <= 1; ++row) {
      const float y = row * .34f, half = .5f - .05f * row * row;
      if (armor.facing == Facing::Ribs) a.rod(a.fittings, {-half, y, .21f}, {half, y, .21f}, .075f);
      if (armor.facing == Facing::Bricks)
        for (int i = 0, n = row ? 2 : 3; i < n; ++i)
          a.at({{(i - (n - 1) * .5f) * .42f, y, .2f}}, [&] {
            a.slab(row ? a.steel : a.fittings, {{-.2f, -.16f}, {.2f, -.16f}, {.2f, .16f}, {-.2f, .16f}}, 0, .12f);
          });
    }
    if (armor.facing == Facing::Boss)
      a.ball(a.fittings, {0, 0, .05f}, .42f), a.hoop(a.fittings, {0, 0, .22f}, kUp, .44f, .05f);
    a.badge({0, 0, .3f}, .5f);
  });
}

// ---------------------------------------------------------------- engines

enum class Bank { Row, Vee, Star, Turbine };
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

void cylinder(Armoury& a, V3 from, V3 axis) {
  a.band(a.black, from, axis, 0, .55f, .15f);
  for (int i = 0; i < 4; ++i)
    a.band(i == 3 && a.livery.glow ? a.accent : a.steel, from, axis, .12f + .1f * i, .055f, .2f);
  a.lathe(a.paint, from, axis, {{.52f, 0}, {.52f, .21f}, {.66f, .2f}, {.72f, .12f}, {.72f, 0}});
  a.ball(a.fittings, from + axis * .72f, .07f);
}

void roundEngine(Armoury& a, const Engine& e) {
  const V3 z = kUp;
  a.at(facing({0, 0, .8f}, 0, e.bank == Bank::Star ? 20 : 48), [&] {
    if (e.bank == Bank::Turbine) {
      a.lathe(a.paint, {}, z, {{-1.5f, .45f}, {-1, .72f}, {-.3f, .82f}, {.1f, .76f}, {0, .7f}});
      a.rod(a.accent, z * -.1f, {}, .7f), a.hoop(a.fittings, z * .1f, z, .74f, .1f);
      for (float back : {-.4f, -.95f})
        a.hoop(back > -.5f ? a.accent : a.fittings, z * back, z, .82f + back * .08f, .05f);
      for (int i = 0; i < e.cylinders; ++i)
        a.at({z * .08f, 360.f * i / e.cylinders, 0, 30}, [&] {
          a.box(a.silver, {.2f, -.1f, 0}, {.68f, .1f, .02f}, 0);
        });
      return a.badge(z * .24f, .34f);
    }
    if (a.livery.winged) a.wings(a.fittings, {0, .3f, -.4f}, .6f, 1.1f);
    a.hoop(a.copper, z * -.2f, z, .86f, .08f);
    for (int i = 0; i < e.cylinders; ++i) {
      const V3 out = onCircle(90 + 360.f * i / e.cylinders);
      cylinder(a, out * .42f, out), a.rod(a.fittings, out * .4f + z * .26f, out * 1.02f + z * .22f, .03f);
    }
    a.lathe(a.fittings, {}, z, {{-.3f, .52f}, {.2f, .52f}, {.34f, .36f}, {.34f, 0}});
    a.isSuit() ? a.badge(z * .38f, .44f) : a.ball(a.brass, z * .3f, .22f);
  });
}

void blockEngine(Armoury& a, const Engine& e) {
  const float half = e.cylinders * .21f + .08f, splay = e.bank == Bank::Vee ? .62f : 0;
  if (a.livery.winged) a.at(facing({0, .8f, .9f}), [&] { a.wings(a.fittings, {}, .6f, 1.1f); });
  a.at({{}, -38}, [&] {
    a.box(a.paint, {-half, -.42f, .1f}, {half, .42f, .8f}, .12f), a.box(a.iron, {-half, -.52f, 0}, {half, .52f, .14f});
    for (int i = 0; i < e.cylinders; ++i) {
      const float x = (i - (e.cylinders - 1) * .5f) * .42f;
      cylinder(a, {x, -splay * .3f, .68f}, unit({0, -splay, 1}));
      if (splay > 0) cylinder(a, {x, splay * .3f, .68f}, unit({0, splay, 1}));
      a.pipe(e.intakes ? a.fittings : a.copper, {x, -.15f - splay * .5f, 1}, {x, -.9f, .9f}, {x - .1f, -.66f, .32f},
             .07f);
    }
    a.rod(e.intakes ? a.fittings : a.copper, {-half - .15f, -.66f, .3f}, {half - .3f, -.66f, .3f}, .1f);
    for (int i = 0; i < e.intakes; ++i) {
      const V3 foot{(i - (e.intakes - 1) * .5f) * .42f, splay > 0 ? 0 : .35f, .8f};
      a.lathe(a.fittings, foot, kUp, {{0, .1f}, {.8f, .11f}, {1, .21f}, {.96f, .15f}});
      a.band(a.livery.glow ? a.accent : a.black, foot, kUp, .94f, .03f, .15f);
    }
    a.at({{half, 0, .48f}, 90, 0, 90}, [&] {
      a.cog(a.fittings, {}, a.isSuit() ? .56f : .44f, 12), a.badge({0, 0, .2f}, .42f);
    });
  });
}
}  // namespace

Solid buildGear(Slot slot, int set) {
  const int i = set - 1;
  Armoury a(kLiveries[i]);
  switch (slot) {
    case Slot::Gun:
      gun(a, kGuns[i]);
      break;
    case Slot::Shell:
      shells(a, kShells[i]);
      break;
    case Slot::Armor:
      armor(a, kArmors[i]);
      break;
    case Slot::Engine:
      (kEngines[i].bank >= Bank::Star ? roundEngine : blockEngine)(a, kEngines[i]);
      break;
  }
  return std::move(a.solid);
}
