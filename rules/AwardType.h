// What an award gives, by the `type` in its record {type, id, num}. Only the types that half the game uses stand here;
// the others are in rules/FeatureAwards.h. Everything else about a currency is in its row of the table `currency`.
#pragma once

namespace AwardType {

inline constexpr int USER_EXP = -1;  // the client's own: commander experience among the awards of a fight

// Currencies. The award's id is 0, or 1 if `num` is multiplied by the commander's level, where the currency's row
// allows it (`by_level`).
inline constexpr int DIAMOND = 1;
inline constexpr int ENERGY = 2;
inline constexpr int SILVER = 3;
inline constexpr int EXP_CARD = 4;
inline constexpr int TECHNOLOGY_HAMMER = 5;  // technology books
inline constexpr int BLUE_IRON = 6;
inline constexpr int PURPLE_IRON = 7;
inline constexpr int ORANGE_IRON = 8;

// Goods. The award's id names the row of their table.
inline constexpr int TANK = 11;
inline constexpr int EQUIP = 12;
inline constexpr int STORAGE = 14;  // items

}  // namespace AwardType
