// Pictures of commanders. A commander's record names his head icon, such as "head_3". Other players' records may hold
// anything: if it isn't the plain name of a picture, the first picture is shown.
#pragma once
#include <string>

namespace player {

std::string getRoleIconByHeadType(const std::string& headicon);
std::string getRoleImgByHeadType(const std::string& headicon);     // the large picture
std::string getRoleFigureByHeadType(const std::string& headicon);  // as he speaks in the guide; for Guide::kPortraits

}  // namespace player
