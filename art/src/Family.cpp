#include "Family.h"

#include <map>
#include <stdexcept>

std::string sourceDigest(const std::string& group);  // written by SourceDigests.cmake

const KnownFamily* findFamily(const std::string& name) {
  static const std::map<std::string, KnownFamily> known = [] {
    std::map<std::string, KnownFamily> all;
    auto add = [&](const char* group, const FamilyGroup& families) {
      for (const Family& f : families)
        if (!all.try_emplace(f.name, KnownFamily{f, sourceDigest(group)}).second)
          throw std::logic_error("two families are called " + std::string(f.name));
    };
    add("WordFamilies", wordFamilies());
    add("FlatFamilies", flatFamilies());
    add("PlateFamilies", plateFamilies());
    add("ThingFamilies", thingFamilies());
    add("EffectFamilies", effectFamilies());
    add("MovementFamilies", movementFamilies());
    add("FireFamilies", fireFamilies());
    add("ShowFamilies", showFamilies());
    add("MomentFamilies", momentFamilies());
    add("PeopleFamilies", peopleFamilies());
    add("PlaceFamilies", placeFamilies());
    add("CityFamilies", cityFamilies());
    add("TankFamilies", tankFamilies());
    add("CoverFamilies", coverFamilies());
    return all;
  }();
  auto i = known.find(name);
  return i == known.end() ? nullptr : &i->second;
}
