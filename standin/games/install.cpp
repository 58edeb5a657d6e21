/*
 * Registers each of the small games, with its event and methods, on the game that is passed in.
 */
#include "standin/games/Games.h"

namespace games {

void install(Game& game) {
  addGunnerTrain(game);
  addAssembly(game);
  addArmyAssault(game);
  addInspection(game);
  addPot(game);
  addQuiz(game);
}

}  // namespace games
