// The client tells what players tap on, and how far they follow the guide. Nothing depends on it.
#include "standin/Game.h"

namespace clicks {

void install(Game& game) {
  for (const char* method : {"stat.click", "stat.guide"})
    game.onMethod(method, [](const Value&) { return Value::record(); });
}

}  // namespace clicks
