/*
 * Draws a recipe with its family and finds families by name. draw() has the picture drawn first
 * and only then checks that the recipe was read, since drawing is what reads it. findFamily()
 * answers from one table, built on its first call and kept until the program ends.
 */
#include "Family.h"

#include <map>
#include <stdexcept>

void Family::draw(const Recipe& recipe, Output& out) const {
  if (pictures) {
    pictures(recipe, out);
    recipe.checkAllRead();
  } else if (recipe.speaks()) {
    for (const char* language : {"en", "cn"}) {
      Recipe spoken = recipe.in(language);
      out.picture(std::string(language) + "/" + recipe.file, picture(spoken));
      spoken.checkAllRead();
    }
  } else {
    out.picture(recipe.file, picture(recipe));
    recipe.checkAllRead();
  }
}

// The pointer stays good, as the table never changes once built; an unknown name gives null.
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
