// Texts that colour their parts by quality: "&%s0#10& has bought #1&%s2#5". The parts stand between the &, and each
// ends with # and its quality. They come from tables, the chat and broadcasts. Fill players' names and other values
// into the parts that `read` returns, never into the markup: a & or # in a name would break it.
//
//   ColorMarkup::add(line, ColorMarkup::read(text), {.size = 20});
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "base/Value.h"
#include "engine/RichText.h"

namespace ColorMarkup {

struct Part {
  std::string text;
  Value quality;
};
std::vector<Part> read(std::string_view markup);

void add(RichText& target, const std::vector<Part>& parts, TextStyle style);

}  // namespace ColorMarkup
