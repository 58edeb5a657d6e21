// The local game server: plays the game's servers on this machine, for whoever has no network, and for tests.
// It writes the number of its port on a line of its own, and serves until it is ended or its last player has gone.
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <optional>
#include <thread>

#include "base/Clock.h"
#include "base/Files.h"
#include "standin/Game.h"

namespace fs = std::filesystem;

namespace {
// Locks end with the process, however that ends.
int openLock(const std::string& file) {
  makeFolder(fs::path(file).parent_path());
  return open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0666);
}

// Unlike flock(), fcntl() can turn the writer's lock into a reader's without leaving the file free for a moment.
bool lockWorld(int lock, short kind, int how) {
  struct flock whole = {.l_type = kind};
  return fcntl(lock, how, &whole) == 0;
}

// Ends the server when its last player has gone. Each player holds a lock on the file `players`, so this thread gets it
// after the last one. A player who comes just then waits for `players` until this process is over, and will need the
// world: so its lock is released first.
void endWithLastPlayer(const std::string& players, int world) {
  std::signal(SIGPIPE, SIG_IGN);  // errors are written to the first player's terminal, which may be gone
  std::thread([lock = openLock(players), world] {
    flock(lock, LOCK_EX);
    close(world);
    std::_Exit(0);
  }).detach();
}
}  // namespace

int main(int count, char** words) {
  std::string file, players;
  bool isFresh = false, isScripted = false, tellsLevers = false;
  for (int i = 1; i < count; ++i) {
    const std::string word = words[i];
    if (word == "--world" && i + 1 < count) {
      file = words[++i];
    } else if (word == "--players" && i + 1 < count) {
      players = words[++i];
    } else if (word == "--fresh-world") {
      isFresh = true;
    } else if (word == "--scripted") {
      isScripted = true;
    } else if (word == "--levers") {
      tellsLevers = true;
    } else {
      std::fprintf(stderr, "%s [--world FILE] [--players FILE] [--fresh-world] [--scripted] [--levers]\n", words[0]);
      return 2;
    }
  }

  if (!file.empty()) {
    const fs::path folder = fs::absolute(file).parent_path();
    if (const std::error_code fault = whyUnwritable(folder)) {
      std::fprintf(stderr, "The world cannot be kept: nothing can be written in %s (%s).\n", folder.c_str(),
                   fault.message().c_str());
      return 1;
    }
  }

  // Only one server may use a world, or two would write over each other's accounts. The first server locks the world's
  // lock file, and writes its port there. A second one just prints that port and ends; a drive's server waits until it
  // has the world for itself.
  const int world = file.empty() ? -1 : openLock(file + ".lock");
  if (!players.empty()) endWithLastPlayer(players, world);
  const bool isOurs = lockWorld(world, F_WRLCK, isScripted ? F_OFD_SETLKW : F_OFD_SETLK) && ftruncate(world, 0) == 0;
  if (!file.empty() && !isOurs) {
    lockWorld(world, F_RDLCK, F_OFD_SETLKW);
    const std::string port = readFile(file + ".lock").value_or("");
    if (!port.empty() && !isFresh) return std::fputs(port.c_str(), stdout) < 0;
    std::fprintf(stderr, "%s cannot be locked. Does another server play in this world?\n", file.c_str());
    return 1;
  }
  if (isFresh) WorldFile(file).remove();
  // A scripted server's clock stands still from the start. Otherwise the calendar would catch up with the real date
  // before the drive could set its own.
  std::optional<HandClock> clock;
  if (isScripted) clock.emplace(dateOf(file).value_or(HandClock::kBeginning));
  try {
    Game game("", file);
    if (tellsLevers) return std::fputs(game.leverHelp().c_str(), stdout) < 0;
    if (world >= 0) {
      dprintf(world, "%d\n", game.server.port());
      lockWorld(world, F_RDLCK, F_OFD_SETLK);
    }
    std::printf("%d\n", game.server.port());
    std::fflush(stdout);
    if (!isScripted) game.server.ownersPath = "/lever";  // drives pull so many that the check would slow them down
    game.server.run();
  } catch (const std::exception& fault) {
    std::fprintf(stderr, "%s\n", fault.what());
    return 1;
  }
}
