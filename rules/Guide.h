// What client and server agree on while a new player is guided.
#pragma once
#include <cstddef>

namespace Guide {

inline constexpr int kFirstBattle = 1;            // the first big step, which ends with the player's choice of a name
inline constexpr int kOver = -1;                  // follows the last big step
inline constexpr int kPortraits = 4;              // "head_1" and on; the odd ones are men
inline constexpr size_t kNameWidth = 14;          // how wide a name may be, as displayWidth() measures it
inline constexpr char kBlanks[] = " \t\n\v\f\r";  // characters that no name may contain

}  // namespace Guide
