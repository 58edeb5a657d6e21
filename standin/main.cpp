// The local game server: plays the game's servers on this machine, for whoever has no network, and for tests.
// It writes the number of its port on a line of its own, and serves until it is ended.
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <optional>

#include "base/Clock.h"
#include "base/Files.h"
#include "standin/Game.h"

namespace {
// Two of them would write over each other's accounts. The lock ends with the process, however that ends.
// The result is the locked file, which is empty; below 0 when another has it.
int lockWorld(const std::filesystem::path& world) {
  makeFolder(world.parent_path());
  const int lock = open((world.string() + ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0666);
  return lock >= 0 && flock(lock, LOCK_EX | LOCK_NB) == 0 && ftruncate(lock, 0) == 0 ? lock : -1;
}
}  // namespace

int main(int count, char** words) {
  std::string language = "en", file;
  bool isFresh = false, tellsLevers = false;
  std::optional<HandClock> clock;  // or the calendar would catch up with the real date before a drive tells its own
  for (int i = 1; i < count; ++i) {
    const std::string word = words[i];
    if (word == "--language" && i + 1 < count) {
      language = words[++i];
    } else if (word == "--world" && i + 1 < count) {
      file = words[++i];
    } else if (word == "--fresh-world") {
      isFresh = true;
    } else if (word == "--scripted" && !clock) {
      clock.emplace();
    } else if (word == "--levers") {
      tellsLevers = true;
    } else {
      std::fprintf(stderr, "%s [--language en|cn] [--world FILE] [--fresh-world] [--scripted] [--levers]\n", words[0]);
      return 2;
    }
  }

  const int lock = file.empty() ? -1 : lockWorld(file);
  if (!file.empty() && lock < 0) {
    std::fprintf(stderr, "%s cannot be locked. Does another server play in this world?\n", file.c_str());
    return 1;
  }
  if (isFresh) std::remove(file.c_str());
  try {
    Game game(language, file);
    if (tellsLevers) return std::fputs(game.leverHelp().c_str(), stdout) < 0;
    if (lock >= 0) dprintf(lock, "%d\n", game.server.port());  // for further clients
    std::printf("%d\n", game.server.port());
    std::fflush(stdout);
    game.server.run();
  } catch (const std::exception& fault) {
    std::fprintf(stderr, "%s\n", fault.what());
    return 1;
  }
}
