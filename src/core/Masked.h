// A record as it may be written to the log. "..." stands for whatever would let somebody in: tokens, passwords, account
// ids, what identifies the login, and the device's id, the only key of a player without an account.
#pragma once
#include "base/Value.h"

Value masked(const Value& record);
