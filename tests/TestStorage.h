// The storage of a new device. Its file goes with it.
#pragma once
#include <unistd.h>

#include <filesystem>
#include <string>

#include "base/Files.h"
#include "engine/net/Storage.h"

struct StorageFile {
  const std::filesystem::path file = std::filesystem::temp_directory_path() / ("device" + std::to_string(getpid()));
  ~StorageFile() { removeAll(file), removeAll(file.string() + ".copy"); }
};

// The file is a base, and so outlives the storage, which writes to its end.
struct TestStorage : private StorageFile, Storage {
  TestStorage() : Storage(file) {}
};
