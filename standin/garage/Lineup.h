// Arranging the formations in which a commander's tanks stand.
#pragma once
#include "standin/Game.h"

namespace garage {

Value lineUp(const Game& game, Commander& commander, const Value& p);
bool serves(const Game& game, Commander& commander, const Value& tank);  // it stands in a formation, or trains

// A tank was put on a position of the main formation: `unique_id`, and `replaced`, the one that has left it, or 0.
// The reply tells both tanks as they are after this deed. Whoever moves gear adds `equip` to the commander's news.
inline constexpr std::string_view kPutTank = "put a tank into the formation";

// The record in which a mode tells formation.lineup of its own formation: `field`, under which the commander keeps it
// (unique ids by "p_1" to "p_6"), and `dead`, a list of the unique ids that cannot be put there.
//
//   game.onRecord(garage::formationOfType(2), [](Commander&, Value& kept) { kept["field"] = "expedition_formation"; });
inline std::string formationOfType(int64_t type) { return "formation of type " + std::to_string(type); }

}  // namespace garage
