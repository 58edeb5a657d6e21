// What the server says on its own, to every client that holds a push line.
#include <set>

#include "standin/Game.h"

void installPushes(Game& game) {
  const auto lines = std::make_shared<std::set<std::shared_ptr<PushLine>>>();
  game.server.onLine([lines](const std::shared_ptr<PushLine>& line) {
    lines->insert(line);
    line->closed = [lines, &line = *line] { lines->erase(line.shared_from_this()); };
  });
  game.onLever("push TEXT", [lines](const Game::Words& words) {
    for (const auto& line : *lines) line->send(words[0]);
    return !lines->empty();
  });
  game.onLever("hangup", [lines](const Game::Words&) {
    for (const auto& line : *lines) line->drop();
    return !lines->empty();
  });
}
