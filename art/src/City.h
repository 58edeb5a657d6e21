// The main city: one large picture, its buildings once more as they light up under a finger, and what stirs in it.
#pragma once
#include <optional>

#include "Canvas.h"
#include "Solid.h"

class City {
 public:
  City(int w, int h, uint32_t seed);
  Canvas picture() const;

  enum Building { CommandCentre, TrainingGround, SupplyDepot, Laboratory, Factory, Mine };
  // A cut of the picture, of which `corner` is the lower left one: the building alone, bright, with a rim of light.
  Canvas lit(Building building, V2 corner, int w, int h) const;

 private:
  const int w_, h_;
  const uint32_t seed_;
  const Camera camera_;
  Solid solid_;  // its parts are the buildings, counted from 1
  DrawOptions options_;
  std::optional<Lighting> lighting_;
};

// Steam or dust that hangs in the air.
Canvas haze(int w, int h, uint32_t rgb, int wisps, uint32_t seed);

// A soldier on guard who walks to and fro; `way` runs from 0 to 1 for both ways.
Canvas walker(int w, int h, float way);
