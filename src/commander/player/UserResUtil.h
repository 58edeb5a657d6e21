// Pictures of commanders. A commander's record names his head icon, such as "head_3". Other players' records may hold
// anything: if it isn't the plain name of a picture, the first picture is shown.
#pragma once
#include <string>

namespace player {

std::string getRoleIconByHeadType(const std::string& headicon);
std::string getRoleImgByHeadType(const std::string& headicon);  // the large picture
// The commander as he speaks in the guide. Only the faces that new players choose from have such a picture.
std::string getRoleFigureByHeadType(const std::string& headicon);

}  // namespace player
