// Arranging the formation in which a commander's tanks stand.
#include "standin/Game.h"

namespace garage {

void install(Game& game) {
  game.onRecord("main", [](Commander&, Value& main) { main["total_morale"] = 0; });
}

}  // namespace garage
