// Technology. Nobody has researched any so far.
#include "standin/Game.h"

namespace technology {

void install(Game& game) {
  game.onRecord("main", [](Commander&, Value& main) { main["technology"] = Value::record(); });
}

}  // namespace technology
