/*
 * Installs three parts of the mines into the game: the silver mine, plundering and the rare mines.
 */
#include "standin/mine/Mines.h"

namespace mine {

void install(Game& game) {
  installSilverMine(game);
  installPlunder(game);
  installRareMines(game);
}

}  // namespace mine
