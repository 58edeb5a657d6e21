// Goods: tanks, gear, alloys, souls, passengers and items.
#pragma once
#include "standin/Commander.h"

// Credits an award of goods. The result is a list of awards as a reply tells them: one for each new tank, piece of
// gear, alloy and soul, with its record. It is empty for an award of an unknown kind.
Value receiveGoods(Commander& commander, const Value& award);
