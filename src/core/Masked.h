// A record as it may be written to the log: logins, tokens, passwords and the device's id, which is a visitor's only
// key, are left out.
#pragma once
#include "base/Value.h"

Value masked(const Value& record);
