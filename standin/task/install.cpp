// Tasks. There are none so far.
#include "standin/Game.h"

namespace task {

void install(Game& game) {
  game.onRecord("main", [](Commander&, Value& main) {
    const Value none = Value::list();
    main["task"] = Value::record(
        {{"action", "getlist"}, {"daily_task_list", none}, {"one_times_list", none}, {"rand_list", none}});
  });
}

}  // namespace task
