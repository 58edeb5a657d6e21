// Pictures of commanders by the head icon that their records name, such as "head_3". Other players' records may name
// anything: what isn't the plain name of a picture gives the first one.
#pragma once
#include <string>

namespace player {

std::string getRoleIconByHeadType(const std::string& headicon);
std::string getRoleImgByHeadType(const std::string& headicon);  // the large one

}  // namespace player
