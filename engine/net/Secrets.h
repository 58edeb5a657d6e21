#pragma once

#include <filesystem>
#include <string>
#include <string_view>

#include "base/Value.h"
#include "engine/net/FileWriter.h"

// The device's protected storage for passwords and tokens. On the disk they lie encrypted, under a key that only this
// user can read. They never appear in the log. What cannot be decrypted counts as never stored.
class Secrets {
 public:
  explicit Secrets(const std::filesystem::path& folder);

  std::string read(std::string_view key) const;  // "" for a key that was never written
  void write(std::string_view key, std::string_view secret);

 private:
  void save();

  std::string key_;
  Value entries_;
  FileWriter file_;
};
