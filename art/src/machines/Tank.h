// Tanks built from a design: which hull, gear and turret, how large, how armed and how painted.
#pragma once
#include "drawing/Solid.h"

enum class TankKind { Light, Medium, Heavy, Destroyer, Artillery };
enum class HullShape { Sloped, Stepped, Cast, Rhomboid };        // Rhomboid: the tracks run round the whole side
enum class Gear { Large, Rollers, Bogies, Overlapping, Small };  // the wheels
enum class TopShape {                                            // what stands on the hull
  Plates,
  Dome,
  Wedge,
  Drum,
  Horseshoe,
  Flared,
  Egg,
  Tower,
  Can,
  Open,  // turrets
  Casemate,
  Fort,
  Mount,
  Rockets,
  Fortress
};
enum class Brake { None, Baffles, Sleeve, Swell };  // the muzzle
enum class Pattern { Plain, Blots, Stripes, Spots, Whitewash, Blocks };

struct TankDesign {
  TankKind kind = TankKind::Medium;
  int quality = 1;  // 1..6: from worn and bare to an ace's own tank
  uint32_t seed = 1;
  HullShape hull = HullShape::Sloped;
  Gear gear = Gear::Large;
  TopShape top = TopShape::Plates;
  float length = 6, width = 3;  // of the hull, in metres
  float turret = 1;             // size against the usual for such a hull
  float barrel = 3, calibre = .075f;
  int guns = 1;  // 2 side by side, in turrets only
  Brake brake = Brake::None;
  uint32_t paint[3] = {0x4b5130, 0x4b5130, 0x3c4228};
  Pattern pattern = Pattern::Plain;
  int sign = 0;  // a number on the turret, or from 1000 on a star, ringed star, chevrons, roundel
  bool wreck = false;
  bool fine = true;  // false leaves out what small pictures can't show
};
TankDesign someTank(TankKind kind, int quality, uint32_t seed);  // one of many, for those that only stand around

struct Tank {
  Solid solid;  // part 0 the body, part 1 the barrel
  V3 muzzle, gunDir, hit, rearTrack, exhaust;
  float length = 6, width = 3, height = 2.5f;
};

Tank buildTank(const TankDesign& design);
