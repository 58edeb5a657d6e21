#include "standin/specials/Special.h"

namespace specials {

void install(Game& game) {
  addOffers(game);
  addDraws(game);
  addSharing(game);
  addWarAid(game);
}

}  // namespace specials
