// What the table of tanks tells of a tank's looks.
#pragma once
#include <string>

#include "base/Value.h"

namespace tank {

const Value& tankRowOf(const Value& award);  // empty for a tank that doesn't exist
std::string tankCard(const Value& row);
std::string tankSeal(const Value& row);  // of its role

}  // namespace tank
