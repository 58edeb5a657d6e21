#pragma once
#include <stdexcept>
#include <string>

// Adds a thing to the map under a name that only one feature may claim; a second claim throws. `what` names the thing
// in the error: "the method shop.buy".
template <class Map>
void registerOnce(Map& map, const typename Map::key_type& name, typename Map::mapped_type thing,
                  const std::string& what) {
  if (!map.emplace(name, std::move(thing)).second) throw std::logic_error(what + " is registered twice");
}
