// A record as it may be written to the log. "..." stands for whatever would let somebody in: tokens, passwords, account
// ids, what identifies the login, and the device's id, which is a visitor's only key.
#pragma once
#include "base/Value.h"

Value masked(const Value& record);
