#include "standin/Clock.h"

#include <algorithm>
#include <optional>

#include "base/Clock.h"
#include "standin/Game.h"

namespace {
std::optional<int64_t> told;  // by a drive
int64_t movedBy = 0;
}  // namespace

int64_t worldTime() { return told.value_or(int64_t(wallTime())) + movedBy; }

Stock grown(Stock stock, int64_t period, int64_t limit) {
  const int64_t periods = std::max<int64_t>(0, worldTime() - stock.since) / period;
  if (stock.count + periods >= limit) return {std::max(stock.count, limit), worldTime()};
  return {stock.count + periods, stock.since + periods * period};  // a period that has begun goes on counting
}

void installClock(Game& game) {
  game.onLever("pass SECONDS", [](const Game::Words& words) {
    movedBy += Value(words[0]).whole();
    return true;
  });
  game.onLever("clock SECONDS", [](const Game::Words& words) {
    told = Value(words[0]).whole();
    return true;
  });
}
