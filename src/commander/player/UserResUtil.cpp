/*
 * Builds picture paths from a commander's head icon name, with one check and one fallback shared
 * by all three kinds.
 */
#include "player/UserResUtil.h"

#include "engine/Assets.h"

namespace player {
namespace {
std::string pictureOf(const std::string& start, const std::string& headicon) {
  // Dots, slashes and capitals fail this test, so a name can't lead to another folder: "head_3"
  // gives "Resources/user/icon_head_3.png", while "../x" ends at the icon of head_1.
  const bool isPlain = headicon.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789_") == std::string::npos;
  const std::string picture = start + headicon + ".png";
  return isPlain && !assets().find(picture).empty() ? picture : start + "head_1.png";
}
}  // namespace

std::string getRoleIconByHeadType(const std::string& headicon) { return pictureOf("Resources/user/icon_", headicon); }
std::string getRoleImgByHeadType(const std::string& headicon) { return pictureOf("Resources/user/img_", headicon); }
std::string getRoleFigureByHeadType(const std::string& headicon) {
  return pictureOf("Resources/guide/role/", headicon);
}

}  // namespace player
