/*
 * Registers the gift events with a game, one function for each.
 */
#include "standin/gifts/Gifts.h"

namespace gifts {

void install(Game& game) {
  addLoginGift(game);
  addOpenServerGift(game);
  addSpringGift(game);
  addRacing(game);
  addGenerals(game);
  addParcels(game);
}

}  // namespace gifts
