/*
 * Turns a quality into its colour by looking up its text in a fixed table; the stricter variant
 * checks the range first and then uses the same table.
 */
#include "core/ColorMapUtil.h"

#include <map>
#include <string>

Color ColorMapUtil::qualityMapColor(const Value& quality) {
  static const std::map<std::string, Color> colors = {{"0", {164, 164, 164}},  // grey
                                                      {"2", {46, 190, 83}},    // green
                                                      {"3", {36, 174, 242}},   // blue
                                                      {"4", {172, 54, 249}},   // purple
                                                      {"5", {255, 153, 0}},    // orange
                                                      {"6", {251, 48, 0}},     // red
                                                      {"10", {216, 197, 157}}};
  const auto color = colors.find(quality.text());
  return color == colors.end() ? Color() : color->second;
}

std::optional<Color> ColorMapUtil::qualityMapColorFor3b(const Value& quality) {
  const std::string digit = quality.text();
  // Comparing texts works like comparing digits only because the length is 1: "10" has a colour in
  // the table but is refused here. "1" passes, though it has no row, and so gets the default
  // colour.
  if (digit.size() != 1 || digit < "1" || digit > "6") return std::nullopt;
  return qualityMapColor(quality);
}
