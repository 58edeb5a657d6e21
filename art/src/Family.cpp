#include "Family.h"

#include <map>
#include <stdexcept>

const KnownFamily* findFamily(const std::string& name) {
  static const std::map<std::string, KnownFamily> known = [] {
    std::map<std::string, KnownFamily> all;
    for (const auto& [families, digest] : familyGroups())
      for (const Family& f : families)
        if (!all.try_emplace(f.name, KnownFamily{f, digest}).second)
          throw std::logic_error("two families are called " + std::string(f.name));
    return all;
  }();
  auto i = known.find(name);
  return i == known.end() ? nullptr : &i->second;
}
