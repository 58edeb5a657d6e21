// The second step of building a tank: tracks, hull and what lies on it.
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
  void tracks(const std::vector<V2>& rims, float sag);
  void roadWheel(V3 centre, float radius, float wide, bool tyre);
  void sprocket(V3 centre, float radius, float wide);
  void bogie(float x, float track, float low);
  void copyInwards(size_t first, float apart);
  void copyToRight(size_t first);

  void hull();
  void slopedHull();
  void steppedHull();
  void castHull();
  void rhomboidHull();
  void narrowHull();
  void truck();
  void truckWheel(V3 centre, bool twin);
  void frontFittings();
  void deckFittings();
  void stowage();
  void skirts();

  float wheel_ = .4f;  // a road wheel's radius
  float link_ = .5f;   // one track's width
  float zBelly_ = .42f;
  const bool over_ = !narrow && design.hull != HullShape::Rhomboid;  // the hull's upper part stands over the tracks
};
