/*
 * Cuts markup first at each & and then at #, so that "a#2&b" becomes a with quality 2 and b with
 * an empty quality, and adds such parts to a RichText.
 */
#include "core/ColorMarkup.h"

#include "base/Text.h"
#include "core/ColorMapUtil.h"

std::vector<ColorMarkup::Part> ColorMarkup::read(std::string_view markup) {
  std::vector<Part> parts;
  for (const std::string& part : split(markup, "&")) {
    const auto textAndQuality = split(part, "#");
    parts.push_back({textAndQuality[0], textAndQuality.size() > 1 ? Value(textAndQuality[1]) : Value()});
  }
  return parts;
}

// `style` is a copy: its colour is set anew for each part, while its other settings hold for all
// of them.
void ColorMarkup::add(RichText& target, const std::vector<Part>& parts, TextStyle style) {
  for (const Part& part : parts) {
    style.color = ColorMapUtil::qualityMapColor(part.quality);
    target.add(part.text, style);
  }
}
