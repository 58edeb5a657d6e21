/*
 * Answers the client's two requests to take things apart.
 */
#include "standin/dismantle/Dismantling.h"

namespace dismantle {

void install(Game& game) {
  game.onMethod("tank.apart", dismantleTanks);
  game.onMethod("equip.apart", dismantleGear);
}

}  // namespace dismantle
