// Keeps what the player has scrolled in its place while views show themselves anew. A list that is built once more goes
// on where the former one stood:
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
  std::map<std::string, Point> places_;  // by the way to it through the family
};
