// Pictures of commanders by the head icon that their records name, such as "head_3".
#pragma once
#include <string>

namespace player {

inline std::string getRoleIconByHeadType(const std::string& headicon) {
  return "Resources/user/icon_" + (headicon.empty() ? "head_1" : headicon) + ".png";
}
// The large one.
inline std::string getRoleImgByHeadType(const std::string& headicon) {
  return "Resources/user/img_" + (headicon.empty() ? "head_1" : headicon) + ".png";
}

}  // namespace player
