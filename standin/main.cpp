// The local game server: plays the game's servers on this machine, for whoever has no network, and for tests.
// It writes the number of its port on a line of its own, and serves until it is ended.
#include <cstdio>

#include "base/Files.h"
#include "standin/Game.h"

int main(int count, char** words) {
  std::string language = "en", file;
  bool isFresh = false;
  for (int i = 1; i < count; ++i) {
    const std::string word = words[i];
    if (word == "--language" && i + 1 < count) {
      language = words[++i];
    } else if (word == "--world" && i + 1 < count) {
      file = words[++i];
    } else if (word == "--fresh-world") {
      isFresh = true;
    } else {
      std::fprintf(stderr, "%s [--language en|cn] [--world FILE] [--fresh-world]\n", words[0]);
      return 2;
    }
  }

  World world;
  if (isFresh) removeAll(file);
  if (const auto kept = readFile(file)) {
    const auto read = World::read(*kept);
    if (!read) {
      std::fprintf(stderr, "%s holds no world. --fresh-world begins a new one.\n", file.c_str());
      return 1;
    }
    world = *read;
  }
  Game game(language, std::move(world), file);
  std::printf("%d\n", game.server.port());
  std::fflush(stdout);
  game.server.run();
}
