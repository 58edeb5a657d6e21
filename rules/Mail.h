// How long what a player writes into a mail may be, in bytes of UTF-8.
#pragma once
#include <cstddef>

inline constexpr size_t kLongestReceiver = 14 * 3, kLongestMail = 230 * 3;
