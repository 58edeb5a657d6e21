// What an award gives, by the code in its record {type, id, num}. Here stand only the few that half the game names; the
// others are in rules/FeatureAwards.h. Whatever else there is to know of a currency is its row in the table `currency`.
#pragma once

namespace AwardType {

inline constexpr int USER_EXP = -1;  // the client's own: commander experience among the awards of a fight

// Currencies; their id is 0, or 1 for so much with each level of the commander, where the row allows it (`by_level`).
inline constexpr int DIAMOND = 1;
inline constexpr int ENERGY = 2;
inline constexpr int SILVER = 3;
inline constexpr int EXP_CARD = 4;
inline constexpr int TECHNOLOGY_HAMMER = 5;  // technology books
inline constexpr int BLUE_IRON = 6;
inline constexpr int PURPLE_IRON = 7;
inline constexpr int ORANGE_IRON = 8;

// Goods; the id names the row of their table.
inline constexpr int TANK = 11;
inline constexpr int EQUIP = 12;
inline constexpr int STORAGE = 14;  // items

}  // namespace AwardType
