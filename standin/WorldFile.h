// Where a world is kept from one start to the next: in a file, and in a copy beside it for the day on which one of the
// two is damaged. Each begins with a digest of the rest, so that even a single changed digit shows.
//
// The file is plain JSON and stands for itself: it may be copied or replaced without the copy, and where it is gone a
// new world begins, and the copy is put aside. One without a digest is taken as it is. So whoever edits a world removes
// the digest.
#pragma once
#include <filesystem>
#include <future>

#include "standin/World.h"

class WorldFile {
 public:
  explicit WorldFile(std::filesystem::path file);  // the empty path keeps nothing

  void read(World& world, const Game& game);  // throws when there is a file and neither of the two holds a world
  bool write(const World& world);             // true once it is on the disk; nobody waits for the copy
  void setDate(int64_t time);

 private:
  const std::filesystem::path file_, copy_;
  std::future<void> copying_;  // each waits for the one before, so copies never overtake each other
};
