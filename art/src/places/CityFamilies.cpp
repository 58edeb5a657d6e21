/*
 * Offers the pictures of the city as recipe families. A recipe for the city or the clan's base
 * writes several files: the whole picture under its own name, and each building lit up beside it
 * in the same folder. Moving things, haze and the guard are separate families that draw without a
 * `City`.
 */
#include "Family.h"
#include "drawing/Brush.h"
#include "places/City.h"

namespace {
struct LitBuilding {
  const char* name;
  City::Building building;
  V2 corner;
  int w, h;
};
// Cut-outs in pixels from the lower left corner, y up. They fit a picture of `City::kWidth` by
// `City::kHeight`: the training ground ends at x = 1399.
constexpr LitBuilding kLights[] = {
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
  // Without a slash, rfind gives npos, and npos + 1 wraps to 0, so the folder is empty.
  const std::string folder = r.file.substr(0, r.file.rfind('/') + 1);
  for (const auto& [name, building, corner, w, h] : kLights)
    out.picture(folder + name + ".png", city.lit(building, corner, w, h));
}

void drawClanBase(const Recipe& r, Output& out) {
  const City base(r.w, r.h, r.seed(), City::ClanBase);
  out.picture(r.file, base.picture());
  const std::string folder = r.file.substr(0, r.file.rfind('/') + 1);
  // Each cut-out shows 120 pixels below the building's place and 200 above it, as roofs need the
  // room. The rightmost ones reach x = 1580, so the base needs a picture wider than
  // `City::kWidth`.
  for (const auto& [name, building, at] : City::kClanBuildings)
    out.picture(folder + "b_" + name + ".png", base.lit(building, {at.x - 200, at.y - 120}, 400, 320));
}

Canvas haze(const Recipe& r) {  // wisps of steam or dust that hang in the air
  const uint32_t colour = r.colour("colour", "cream");
  Canvas c(r.w, r.h);
  Rng rng(r.seed());
  for (int i = 0; i < r.whole("wisps", 4); ++i) {
    const float x = rng(.2f, .7f) * r.w, y = rng(.45f, .85f) * r.h, drift = rng(.12f, .22f) * r.w,
                rise = rng(.25f, .4f) * r.h;
    // A wisp is a chain of discs that drift right and up, grow and fade; the blur afterwards melts
    // them together.
    for (int k = 0; k < 24; ++k) {
      const float t = k / 24.f;
      cairo_arc(c, x + drift * t + rng(-4, 4), y - rise * t, 4 + t * r.h * .09f, 0, 2 * kPi);
      fill(c, colour, .13 * (1 - t));
    }
  }
  c.blur(4);
  return c;
}
}  // namespace

// A family has either a function that returns one picture or one that writes its files itself.
// Frames of the walker count from 1, so `way` starts at 0 and stops short of 1, where the first
// frame comes again.
FamilyGroup cityFamilies() {
  return {
      {"city", nullptr, drawCity},
      {"clanbase", nullptr, drawClanBase},
      {"citylife", nullptr, [](const Recipe& r, Output& out) { drawCityLife(r.file, out); }},
      {"haze", haze},
      {"walker", [](const Recipe& r) { return walker(r.w, r.h, (r.number("frame") - 1) / r.number("frames")); }},
  };
}
