// The passengers that a commander owns, and their fragments.
#include "standin/Game.h"

namespace passenger {

void install(Game& game) {
  game.onGoods(AwardType::PASSENGER, countedGoods("passengers"));
  game.onGoods(AwardType::PASSENGER_FRAGMENT, countedGoods("passenger_fragments"));
}

}  // namespace passenger
