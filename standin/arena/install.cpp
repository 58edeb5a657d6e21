/*
 * Sets up the nightly arena and the weekly war together.
 */
#include "standin/arena/Arena.h"

namespace arena {

void install(Game& game) {
  installArena(game);
  installWar(game);
}

}  // namespace arena
