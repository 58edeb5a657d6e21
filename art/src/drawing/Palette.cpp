/*
 * Finds a colour by its exact name in a table built at the first call; an unknown name gives
 * nullopt.
 */
#include "drawing/Palette.h"

#include <map>

std::optional<uint32_t> tone::byName(const std::string& name) {
  // Names here can differ from the constants: "gold" is tone::brass, while "brass" and "khaki"
  // have values of their own.
  static const std::map<std::string, uint32_t> names = {
      {"green", green},          {"blue", steelBlue},       {"brass", 0x94682e},       {"red", 0x8e2a1c},
      {"khaki", 0x6e6848},       {"grey", fieldGrey},       {"gold", brass},           {"steel", 0xb8bcb4},
      {"cream", cream},          {"dark", 0x1a1e1f},        {"purple", 0x5c3a78},      {"quality1", kQuality[1]},
      {"quality2", kQuality[2]}, {"quality3", kQuality[3]}, {"quality4", kQuality[4]}, {"quality5", kQuality[5]},
      {"quality6", kQuality[6]}};
  auto i = names.find(name);
  return i == names.end() ? std::nullopt : std::optional(i->second);
}
