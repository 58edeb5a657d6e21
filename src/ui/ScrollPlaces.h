// Keeps lists where the player has scrolled them while their views are built anew. The new list begins at the place of
// the former one:
//
//   const ScrollPlaces places(container);
//   container.removeChildren();
//   addViewTo<VsCell>(container);
#pragma once
#include <map>
#include <string>

#include "engine/Geometry.h"
#include "engine/Handle.h"

class Node;

class ScrollPlaces {
 public:
  explicit ScrollPlaces(Node& family);
  ~ScrollPlaces();

 private:
  Ref<> family_;
  std::map<std::string, Point> places_;  // offsets of the lists, by each list's path of names below `family`
};
