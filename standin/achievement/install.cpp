// Achievements. Nobody has any so far.
#include "standin/Game.h"

namespace achievement {

void install(Game& game) {
  game.onRecord("main", [](Commander&, Value& main) { main["achieve"] = Value::record(); });
}

}  // namespace achievement
