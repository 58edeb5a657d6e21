// The arena and the contests between servers. They have left no gifts so far.
#include "standin/Game.h"

namespace arena {

void install(Game& game) {
  game.onRecord("main", [](Commander&, Value& main) { main["welfalelist"] = Value::record({{"list", ""}}); });
}

}  // namespace arena
