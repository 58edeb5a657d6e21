// Chance for what is only seen or heard, such as who remarks what and how things fly apart:
//
//   say(kRemarks[chance() % std::size(kRemarks)]);
//
// It runs differently with each start, but not in a drive, which takes the same pictures each time.
#pragma once
#include <random>

inline std::mt19937 chance;
inline float chanceShare() { return float(chance() / 0x1p32); }  // from 0 up to 1
