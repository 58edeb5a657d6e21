#pragma once
#include <stdexcept>
#include <string>

// Enters something under a name that only one feature may claim. `what` is for the complaint: "the method shop.buy".
template <class Map>
void registerOnce(Map& map, const typename Map::key_type& name, typename Map::mapped_type thing,
                  const std::string& what) {
  if (!map.emplace(name, std::move(thing)).second) throw std::logic_error(what + " is registered twice");
}
