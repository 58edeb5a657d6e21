#include "standin/rebate/Rebates.h"

namespace rebate {

void install(Game& game) {
  addGifts(game);
  addRebates(game);
  addFund(game);
  addMilitarySupply(game);
}

}  // namespace rebate
