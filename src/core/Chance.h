// Random numbers for what is only seen or heard, such as who remarks what and how things fly apart:
//
//   say(kRemarks[chance() % std::size(kRemarks)]);
//
// They differ with each start of the game. Only a drive, which plays the game by a file, gets the same ones each time,
// so that its pictures stay the same.
#pragma once
#include <random>

inline std::mt19937 chance;
inline float chanceShare() { return float(chance() / 0x1p32); }  // from 0 up to 1
