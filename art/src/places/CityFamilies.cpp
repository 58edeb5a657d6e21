#include <algorithm>

#include "Family.h"
#include "places/City.h"

namespace {
struct Light {
  const char* name;
  City::Building building;
  V2 corner;
  int w, h;
};
constexpr Light kLights[] = {
    {"command_light", &CityBuilder::commandCentre, {299, 624}, 292, 250},
    {"extraction_card_light", &CityBuilder::supplyDepot, {567, 576}, 400, 290},
    {"factory_light", &CityBuilder::factory, {401, 48}, 455, 510},
    {"mine_light", &CityBuilder::mine, {938, 649}, 370, 215},
    {"tech_light", &CityBuilder::laboratory, {40, 375}, 498, 287},
    {"train_light", &CityBuilder::trainingGround, {852, 338}, 547, 368},
};

// Draws the city under the recipe's own name, and beside it each building as it lights up under a finger.
void drawCity(const Recipe& r, Output& out) {
  const City city(r.w, r.h, r.seed());
  out.picture(r.file, city.picture());
  const std::string folder = r.file.substr(0, r.file.rfind('/') + 1);
  for (const Light& light : kLights)
    out.picture(folder + light.name + ".png", city.lit(light.building, light.corner, light.w, light.h));
}

void drawClanBase(const Recipe& r, Output& out) {
  const City base(r.w, r.h, r.seed(), City::ClanBase);
  out.picture(r.file, base.picture());
  const std::string folder = r.file.substr(0, r.file.rfind('/') + 1);
  for (const auto& [name, building, at] : City::kClanBuildings)
    out.picture(folder + "b_" + name + ".png", base.lit(building, {at.x - 200, at.y - 120}, 400, 320));
}
}  // namespace

FamilyGroup cityFamilies() {
  return {
      {"city", nullptr, drawCity},
      {"clanbase", nullptr, drawClanBase},
      {"citylife", nullptr, [](const Recipe& r, Output& out) { drawCityLife(r.file, out); }},
      {"haze",
       [](const Recipe& r) { return haze(r.w, r.h, r.colour("colour", "cream"), r.whole("wisps", 4), r.seed()); }},
      {"walker", [](const Recipe& r) { return walker(r.w, r.h, (r.number("frame") - 1) / r.number("frames")); }},
  };
}
