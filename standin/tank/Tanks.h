// A commander's tanks. They lie in commander["tank"], by their unique ids.
#pragma once
#include "standin/Commander.h"

namespace tank {

// As a reply tells it: with its owner, and with what all tanks of its kind have in common.
Value tankRecord(const Commander& owner, const Value& tank);

}  // namespace tank
