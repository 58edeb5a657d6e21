// The file that keeps a world from one start to the next, and a copy beside it in case one of the two is damaged. Each
// begins with a digest of the rest, so that even a single changed digit shows.
//
// The file is plain JSON. It may be replaced without the copy; if it is missing, a new world begins and the copy is put
// aside. To edit it by hand, remove the digest: a file without one is taken as it is.
#pragma once
#include <filesystem>
#include <future>

#include "standin/World.h"

class WorldFile {
 public:
  explicit WorldFile(std::filesystem::path file);  // with an empty path, nothing is kept

  void read(World& world, const Game& game);  // throws when the file exists, but neither it nor its copy holds a world
  bool write(const World& world);             // true once it is on the disk; nobody waits for the copy
  void setDate(int64_t time);
  void remove();  // with its copy

 private:
  const std::filesystem::path file_, copy_;
  std::future<void> copying_;  // the latest writing of the copy; the next one waits until it has ended
};
