// Arranging the formations in which a commander's tanks stand.
#pragma once
#include "standin/Game.h"

namespace garage {

Value lineUp(const Game& game, Commander& commander, const Value& p);
bool serves(const Game& game, Commander& commander, const Value& tank);  // the tank is in a formation, or trains

// A deed: a tank was put on a position of the main formation. The details are its `unique_id`, and `replaced`, the tank
// that has left the position, or 0. The reply tells both tanks as the deed's listeners have left them. A listener that
// moves gear adds the changed pieces to commander.news["equip"], which joins the reply.
inline constexpr std::string_view kPutTank = "put a tank into the formation";

// The name of a record in which a mode tells formation.lineup of the formation that it keeps: `field`, where it lies in
// the commander's record (unique ids by "p_1" to "p_6"), and `dead`, a list of the tanks that cannot be put there.
//
//   game.onRecord(garage::formationOfType(2), [](Commander&, Value& kept) { kept["field"] = "expedition_formation"; });
inline std::string formationOfType(int64_t type) { return "formation of type " + std::to_string(type); }

}  // namespace garage
