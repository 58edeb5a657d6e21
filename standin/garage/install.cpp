/*
 * Connects the garage's methods to the game and tells formation.lineup where the main formation
 * lies.
 */
#include "rules/Formation.h"
#include "standin/garage/Lineup.h"

namespace garage {

void install(Game& game) {
  // Without this record the field's name would be empty and each change to the main formation
  // would be refused.
  game.onRecord(formationOfType(kMainFormation), [](Commander&, Value& kept) { kept["field"] = "formation"; });
  game.onMethod("user.main", [&game](Commander& commander, const Value&) {
    commander.tellAllAgain();
    return game.record("main", commander);
  });
  game.onMethod("formation.lineup", lineUp);
}

}  // namespace garage
