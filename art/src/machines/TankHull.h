// The second step of building a tank: tracks, hull and what lies on it. A lorry is built in TankTruck.cpp instead.
#pragma once
#include "machines/TankParts.h"

class TankHull : protected TankParts {
 protected:
  explicit TankHull(const TankDesign& design) : TankParts(design) {}
  void chassis();

  const bool narrow = design.hull == HullShape::Narrow || design.hull == HullShape::Prow;  // stands between the tracks

 private:
  void runningGear();
  std::vector<float> roadWheels() const;
  void tracks(const std::vector<V2>& loop, float sag);
  void roadWheel(V3 centre, float radius, float wide, bool tyre);
  void sprocket(V3 centre, float radius, float wide);
  void bogie(float x, float y, float low);
  void copyInwards(size_t first, float apart);
  void copyToRight(size_t first);

  void hull();
  void slopedHull(), steppedHull(), castHull(), rhomboidHull(), narrowHull();
  void truck(), truckFront(float half, float hood), truckCab(float half, float hood);
  void truckWheel(V3 centre, bool twin);
  void frontFittings(), deckFittings(), stowage();
  void hullGun(float right), glacisFittings(float inner), uprightFront(float inner), headLamp(float y);
  void tools(float side, float z);
  void fuelDrums(float y, float top), log(float y, float top), cans(float y, float top);
  void spareWheel(float y, float top), tarpaulin(float y, float top), helmets(float y, float top);
  void sideWalls(), sidePlates();

  float wheel_ = .4f;  // a road wheel's radius
  float link_ = .5f;   // one track's width
  float zBelly_ = .42f;
  const bool over_ = !narrow && design.hull != HullShape::Rhomboid;  // the hull's upper part stands over the tracks
};
