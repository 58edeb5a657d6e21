/*
 * Registers the six challenge modes with the game, one after another.
 */
#include "standin/challenge/Mode.h"

namespace challenge {

void install(Game& game) {
  addClassicBattles(game);
  addInvasion(game);
  addWorldBoss(game);
  addSingleHero(game);
  addSoldiersWar(game);
  addSoulRoad(game);
}

}  // namespace challenge
