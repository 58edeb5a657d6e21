// A commander's tanks, and the formation in which they stand.
#pragma once
#include "standin/Commander.h"

Value newTank(int64_t tankId);  // as a commander keeps it

// The first tank of its kind opens its picture in the picture book.
void openPicture(Commander& commander, int64_t tankId);

// As a reply tells it: with its owner, and with what all tanks of its kind have in common.
Value tankRecord(const Commander& owner, const Value& tank);
