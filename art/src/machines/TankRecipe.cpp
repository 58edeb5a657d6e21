/*
 * Turns one recipe into the TankDesign from which a tank is built. Words become enum values by
 * their place in a list, and missing numbers mostly fall back on a default. Lists written in one
 * text, such as paints and small turrets, are split here.
 */
#include "machines/TankRecipe.h"

#include <sstream>

namespace {
const std::map<std::string, uint32_t> kPaints = {
    {"olive", 0x4d5330}, {"green", 0x47562f},   {"pine", 0x2f3d2c},   {"bronze", 0x3a4436}, {"grey", 0x566064},
    {"iron", 0x3c4448},  {"sand", 0xa08c58},    {"desert", 0xb89f6c}, {"earth", 0x6a4e32},  {"rust", 0x6e3c26},
    {"khaki", 0x7c6e44}, {"clay", 0x8a6a46},    {"white", 0xa6a89e},  {"black", 0x1f2224},  {"navy", 0x33475a},
    {"slate", 0x6c7c84}, {"crimson", 0x5a1a18}, {"moss", 0x6b7440}};
}  // namespace

TankDesign designOf(const Recipe& r) {
  TankDesign d;
  // The cast takes the word's place in its list as the enum's value, so here and below the list
  // and the enum must keep the same order.
  d.kind = TankKind(r.choice("kind", {"light", "medium", "heavy", "destroyer", "artillery"}));
  d.quality = std::clamp(r.whole("quality", 1), 1, 6);
  d.seed = r.seed();
  d.hull = HullShape(r.choice("hull", {"sloped", "stepped", "cast", "rhomboid", "narrow", "prow", "truck"}));
  d.gear = Gear(r.choice("gear", {"large", "rollers", "bogies", "overlapping", "small", "pairs"}));
  d.top = TopShape(r.choice("top", {"plates", "dome", "wedge", "drum", "horseshoe", "flared", "egg", "tower", "can",
                                    "open", "casemate", "fort", "mount", "rockets", "rails", "canopy", "fortress"}));
  d.length = r.number("long", d.length), d.width = r.number("wide", d.width), d.turret = r.number("turret", 1);
  // calibre is given in thousandths: the default 75 becomes .075.
  d.barrel = r.number("barrel", d.barrel), d.calibre = r.number("calibre", 75) / 1000;
  d.guns = r.whole("guns", 1);
  d.mantlet = Mantlet(r.choice("mantlet", {"usual", "block", "cone", "roll"}));
  d.skirts = Skirts(r.choice("skirts", {"none", "plates", "walls"}));
  d.wheels = r.whole("wheels"), d.wheel = r.number("wheel"), d.tracks = r.whole("tracks", 1);
  d.rearDrive = r.choice("drive", {"front", "rear"}), d.trailing = r.whole("trailing");
  // Without this entry `at` stays empty, and turret() then uses .04 of the length.
  if (r.has("at")) d.at = r.number("at");
  d.raised = r.number("raised"), d.aside = r.number("aside"), d.hullGun = r.number("hullgun") / 1000;
  d.apron = r.whole("apron"), d.frameAerial = r.whole("frame"), d.pulpit = r.whole("pulpit");
  std::istringstream others(r.text("others"));  // "x,y,calibre" for each small turret
  char comma;
  // After the first failed read the stream stays failed, so the remaining turrets keep their
  // defaults. smallTurrets() skips those whose calibre isn't above zero.
  for (SmallTurret& small : d.others)
    if (others >> small.x >> comma >> small.y >> comma >> small.calibre) small.calibre /= 1000;
  d.brake = Brake(r.choice("brake", {"none", "baffles", "sleeve", "swell"}));
  d.pattern = Pattern(r.choice("pattern", {"plain", "blots", "stripes", "spots", "whitewash", "blocks"}));
  std::istringstream paints(r.text("paint", "olive"));
  std::string name;
  // When the text has run out, getline leaves name as it was, so the last paint fills the places
  // left: "sand,green" gives sand, green, green.
  for (int i = 0; i < 3; ++i) {
    if (std::getline(paints, name, ',') && !kPaints.count(name)) r.fault("no paint is called " + name);
    d.paint[i] = kPaints.at(name);
  }
  std::string sign = r.text("sign");
  const std::map<std::string, int> signs = {{"", 0},
                                            {"star", TankDesign::Star},
                                            {"ring", TankDesign::RingedStar},
                                            {"chevrons", TankDesign::Chevrons},
                                            {"roundel", TankDesign::Roundel}};
  // Text that is no known sign is read as a whole number.
  d.sign = signs.count(sign) ? signs.at(sign) : r.whole("sign");
  return d;
}
