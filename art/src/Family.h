// A family draws one kind of picture: buttons, words, tanks. Families stand in groups, one file NameFamilies.cpp for
// each; a group's pictures are drawn anew when that file, or anything it includes, has changed.
#pragma once
#include <functional>

#include "Canvas.h"
#include "Output.h"
#include "Recipe.h"

struct Family {
  const char* name;
  std::function<Canvas(const Recipe&)> picture;                    // one picture under the recipe's name ...
  std::function<void(const Recipe&, Output&)> pictures = nullptr;  // ... or as many as it likes
};
using FamilyGroup = std::vector<Family>;

FamilyGroup wordFamilies();      // captions, titles, numbers
FamilyGroup flatFamilies();      // panels, bars, lights, stamps
FamilyGroup plateFamilies();     // buttons, frames, badges: all that is metal
FamilyGroup thingFamilies();     // items and emblems
FamilyGroup effectFamilies();    // still pictures of smoke and light
FamilyGroup movementFamilies();  // effects that move
FamilyGroup fireFamilies();      // shots, hits, and what burns
FamilyGroup showFamilies();      // little films across the whole screen
FamilyGroup momentFamilies();    // effects that tell of one thing that happens
FamilyGroup peopleFamilies();
FamilyGroup placeFamilies();
FamilyGroup cityFamilies();
FamilyGroup tankFamilies();
FamilyGroup coverFamilies();  // what is seen before the game begins

struct KnownFamily {
  Family family;
  std::string program;  // digest of the sources that draw it
};
const KnownFamily* findFamily(const std::string& name);
