// The main city: one large picture, its buildings once more as they light up under a finger, and what stirs in it.
#pragma once
#include <optional>

#include "drawing/Canvas.h"
#include "drawing/Solid.h"

class City {
 public:
  enum Plan { Home, ClanBase };  // a clan's base is built of the same stone
  City(int w, int h, uint32_t seed, Plan plan = Home);
  Canvas picture() const;

  enum Building { CommandCentre, TrainingGround, SupplyDepot, Laboratory, Factory, Mine };
  // A cut of the picture, of which `corner` is the lower left one: the building alone, bright, with a rim of light.
  Canvas lit(int building, V2 corner, int w, int h) const;

  struct Plot {
    const char* name;
    V2 at;  // in the picture, y up
  };
  static constexpr Plot kClanBuildings[] = {{"club", {220, 450}},   {"hall", {600, 450}},   {"mobilize", {980, 480}},
                                            {"force", {1380, 480}}, {"escort", {210, 150}}, {"war", {600, 130}},
                                            {"boss", {980, 170}},   {"siege", {1380, 160}}};

 private:
  const int w_, h_;
  const uint32_t seed_;
  const Plan plan_;
  const Camera camera_;
  Solid solid_;  // its parts are the buildings, counted from 1
  DrawOptions options_;
  std::optional<Lighting> lighting_;
};

// Steam or dust that hangs in the air.
Canvas haze(int w, int h, uint32_t rgb, int wisps, uint32_t seed);

// A soldier on guard who walks to and fro; `way` runs from 0 to 1 for both ways.
Canvas walker(int w, int h, float way);
