// Tanks built from a design: which hull, gear and turret, how large, how armed and how painted.
#pragma once
#include <array>
#include <optional>

#include "drawing/Solid.h"

enum class TankKind { Light, Medium, Heavy, Destroyer, Artillery };
enum class HullShape {
  Sloped,    // leaning walls over the tracks
  Stepped,   // upright walls over the tracks, behind an upright front
  Cast,      // a round nose and soft corners
  Rhomboid,  // the tracks run round the whole side
  Narrow,    // upright between the tracks, which lie under open mudguards
  Prow,      // upright between the tracks, with one long slope in front
  Truck
};
enum class Gear { Large, Rollers, Bogies, Overlapping, Small, Pairs };  // the wheels
enum class TopShape {                                                   // what stands on the hull
  Plates,
  Dome,
  Wedge,
  Drum,
  Horseshoe,
  Flared,
  Egg,
  Tower,
  Can,
  Open,  // a turret without a roof
  Casemate,
  Fort,
  Mount,
  Rockets,
  Rails,
  Canopy,  // what a lorry carries lies under canvas
  Fortress
};
enum class Mantlet { Usual, Block, Cone, Roll };
enum class Skirts { None, Plates, Walls };          // plates beside the tracks
enum class Brake { None, Baffles, Sleeve, Swell };  // at the gun's muzzle
enum class Pattern { Plain, Blots, Stripes, Spots, Whitewash, Blocks };

struct SmallTurret {
  float x = 0, y = 0;  // where it stands on the deck; behind the middle, where x < 0, it looks back
  float calibre = 0;   // 0: there is none
};

struct TankDesign {
  enum Sign { Star = 1000, RingedStar, Chevrons, Roundel };  // any smaller sign is a number

  TankKind kind = TankKind::Medium;
  int quality = 1;  // 1..6: from worn and bare to an ace's own tank
  uint32_t seed = 1;
  HullShape hull = HullShape::Sloped;
  Gear gear = Gear::Large;
  TopShape top = TopShape::Plates;
  Mantlet mantlet = Mantlet::Usual;
  Skirts skirts = Skirts::None;
  float length = 6, width = 3;  // of the hull, in metres
  int wheels = 0;               // on a side; 0: as many as fit
  float wheel = 0;              // a wheel's radius; 0: the usual
  int tracks = 1;               // on a side
  bool rearDrive = false;       // the toothed wheel is behind
  bool trailing = false;        // the hindmost wheel runs on the ground
  float turret = 1;             // size against the usual for such a hull
  std::optional<float> at{};    // how far ahead of the middle the turret stands, as a share of the length
  float raised = 0;             // how high the turret stands over the deck
  float aside = 0;              // how far a casemate's gun stands to the right of the middle
  float hullGun = 0;            // calibre of a second gun in the front plate
  std::array<SmallTurret, 4> others{};
  bool apron = false;        // thin plates around the turret
  bool frameAerial = false;  // a rail around the turret
  bool pulpit = false;       // a stand for a machine gunner beside a mounted gun
  float barrel = 3, calibre = .075f;
  int guns = 1;  // 2 stand side by side, which only turrets can have
  Brake brake = Brake::None;
  uint32_t paint[3] = {0x4b5130, 0x4b5130, 0x3c4228};
  Pattern pattern = Pattern::Plain;
  int sign = 0;  // painted on both sides: a number, or a Sign; 0 for none
  bool wreck = false;
  bool fine = true;   // false leaves out what small pictures can't show
  float aerials = 1;  // their length against the usual
};
TankDesign someTank(TankKind kind, int quality, uint32_t seed);  // chosen by chance, for tanks that no recipe describes

struct Tank {
  Solid solid;  // part 0 the body, part 1 the barrel
  V3 muzzle, gunDir, hit, rearTrack, exhaust;
  float length = 6, width = 3, height = 2.5f;
};

Tank buildTank(const TankDesign& design);
