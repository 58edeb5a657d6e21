/*
 * Connects technology to the game: its bonuses to the tanks, its functions to the client's
 * methods, and its levels to the records. Newcomers get technologies only if the game's settings
 * say that they have invested, which is looked up when one arrives.
 */
#include "standin/tank/Tanks.h"
#include "standin/technology/Technology.h"

namespace technology {

void install(Game& game) {
  tank::onBonus(bonusOf);
  game.onNewcomer([&game](Commander& commander) {
    if (game.newcomers.hasInvested) furnishTechnology(commander);
  });
  game.onMethod("technology.getList", getList);
  game.onMethod("technology.activation", activate);
  game.onMethod("technology.upgrade", research);
  for (const char* name : {"main", "holdings"})
    game.onRecord(name, [](Commander& commander, Value& record) {
      // Set even when he has no technologies, so that the field is there, though empty.
      record["technology"] = Value::record();
      for (const auto& [id, technology] : commander["technology"].fields()) record["technology"][id] = technology;
    });
  game.onRecord("shown", [](Commander& commander, Value& shown) { shown["tech"] = levelsOf(commander); });
  game.onLever("technology ID LEVEL", "he has it at that level, as his client sees when it next asks for them",
               giveTechnology);
}

}  // namespace technology
