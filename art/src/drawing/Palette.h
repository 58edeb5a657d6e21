// The colours that all pictures share, as 0xRRGGBB on the screen.
#pragma once
#include <cstdint>
#include <optional>
#include <string>

namespace tone {
constexpr uint32_t fieldGrey = 0x565c50, deep = 0x15181a, khaki = 0xa39468, brass = 0xc49a48, cream = 0xf6e8bf,
                   alarm = 0xc8412c, green = 0x5a6e3c, steelBlue = 0x4a6474;
std::optional<uint32_t> byName(const std::string& name);  // as recipes call them
}  // namespace tone

// The colours of the qualities: 0 none, 1 white, 2 green, 3 blue, 4 purple, 5 orange, 6 red
constexpr uint32_t kQuality[7] = {0x8a8a86, 0xc9cbc4, 0x6aa84a, 0x4a8ac4, 0x9a62c0, 0xdb8a30, 0xc23a30};
