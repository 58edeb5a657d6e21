#include "standin/Clock.h"
#include "standin/events/Event.h"
#include "standin/race/Race.h"

namespace race {

void install(Game& game) {
  installVisits(game);
  events::onEvent(game, Race::kName, {.list = events::List::BattleRoom});
  // currentRace brings the race up to date, so that prizes are paid whether any player watches or not.
  game.calendar.every(kHour, [&game] {
    if (game.world.shared["race"].exists()) currentRace(game);
  });
  game.onLever(
      "race STEPS SECONDS",
      "moves the world's time past so many steps of the greatest race, to SECONDS before the next ends",
      [&game](const Game::Words& words) {
        for (int64_t steps = Value(words[0]).whole(); steps > 0; --steps)
          moveWorldTime(endOfStep(currentRace(game)) - worldTime());
        moveWorldTime(std::max<int64_t>(endOfStep(currentRace(game)) - worldTime() - Value(words[1]).whole(), 0));
        return true;
      });
}

}  // namespace race
