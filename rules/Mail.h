// The longest receiver's name and the longest text of a player's mail, in bytes of UTF-8.
#pragma once
#include <cstddef>

inline constexpr size_t kLongestReceiver = 14 * 3, kLongestMail = 230 * 3;
