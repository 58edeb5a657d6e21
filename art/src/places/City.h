// The main city and a clan's base: one large picture of each, its buildings once more as they light up under a finger,
// and what stirs in the city (CityLife.cpp).
#pragma once
#include <optional>

#include "drawing/Canvas.h"
#include "drawing/Lighting.h"
#include "places/CityBuildings.h"

class Output;

class City {
 public:
  // The camera of all these pictures. `middle` is where the origin of the ground appears, in pixels from the picture's
  // upper left corner, y down.
  static Camera camera(V2 middle);
  static V3 ground(V2 fromMiddle);  // the place that a pixel shows, counted from the picture's middle, y up
  static DrawOptions daylight();

  enum Plan { Home, ClanBase };  // the commander's own city, or his clan's base
  City(int w, int h, uint32_t seed, Plan plan = Home);
  Canvas picture() const;

  static constexpr float kWidth = 1400, kHeight = 900;
  // The lorries' way from the right side to the depot's gate, in pixels from the picture's lower left corner, y up.
  static constexpr V2 kDelivery[] = {{1480, 645}, {1130, 640}, {960, 604}, {835, 535}, {800, 585}, {776, 634}};
  // The tops of the factory's chimneys and of the command centre's flagpole, in metres from the middle of the
  // building's floor.
  static constexpr V3 kChimneys[] = {{-13, 6, 24}, {-8.5f, 7, 21}, {12.5f, 6.5f, 23}}, kFlagpole{0, 0, 16.9f};
  using Building = void (CityBuilder::*)();  // each is known by what builds it
  static Pose place(Building building);      // in the commander's city

  // A building alone, bright, with a rim of light: that part of the picture whose lower left corner lies at `corner`.
  Canvas lit(Building building, V2 corner, int w, int h) const;

  struct Plot {
    const char* name;
    Building build;
    V2 at;  // in pixels, as kDelivery
  };
  static constexpr Plot kClanBuildings[] = {
      {"club", &CityBuilder::club, {220, 450}},
      {"hall", &CityBuilder::clanHall, {600, 450}},
      {"mobilize", &CityBuilder::musterGround, {980, 480}},
      {"force", &CityBuilder::barracks, {1380, 480}},
      {"escort", &CityBuilder::convoyYard, {210, 150}},
      {"war", &CityBuilder::warRoom, {600, 130}},
      {"boss", &CityBuilder::bossPen, {980, 170}},
      {"siege", &CityBuilder::fortress, {1380, 160}},
  };

 private:
  const int w_, h_;
  const uint32_t seed_;
  const Camera camera_;
  std::vector<Building> buildings_;
  Solid solid_;  // its parts are `buildings_`, counted from 1
  const DrawOptions options_ = daylight();
  std::optional<Lighting> lighting_;
};

// What moves in the city: smoke, a flag, a turret, a lorry now and then, and the shadows of clouds.
void drawCityLife(const std::string& name, Output& out);

// A soldier on guard who walks to and fro. `way` runs from 0 to 1 while he goes there and comes back.
Canvas walker(int w, int h, float way);
