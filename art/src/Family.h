// A family draws one kind of picture: buttons, words, tanks. Families stand in groups, one file NameFamilies.cpp for
// each, which holds `FamilyGroup nameFamilies()`; the build finds it there. A group's pictures are drawn anew when that
// file, or anything it includes, has changed.
#pragma once
#include <functional>

#include "Output.h"
#include "Recipe.h"
#include "drawing/Canvas.h"

struct Family {
  const char* name;
  std::function<Canvas(const Recipe&)> picture;                    // one picture under the recipe's name ...
  std::function<void(const Recipe&, Output&)> pictures = nullptr;  // ... or as many as it likes
  void draw(const Recipe& recipe, Output& out) const;
};
using FamilyGroup = std::vector<Family>;

struct KnownFamily {
  Family family;
  std::string program;  // digest of the sources that draw it
};
std::vector<std::pair<FamilyGroup, std::string>> familyGroups();  // with their digests; see SourceDigests.cmake
const KnownFamily* findFamily(const std::string& name);
