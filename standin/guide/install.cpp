// Whether a commander is guided, and the big step at which he goes on.
#include "standin/Game.h"

namespace guide {

void install(Game& game) {
  game.onNewcomer([&game](Commander& commander) { commander["guide"]["on"] = game.newcomers.isGuided; });
  game.onRecord("main", [](Commander& commander, Value& main) {
    const Value guide = commander["guide"];
    main["guide"] = Value::record({{"on", guide["on"].flag()}, {"step", guide["step"].whole()}});
  });
}

}  // namespace guide
