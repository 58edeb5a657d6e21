#pragma once

#include <filesystem>
#include <string_view>

#include "base/Value.h"
#include "engine/net/FileWriter.h"
#include "engine/net/Mailroom.h"

// What the device remembers from one start to the next: texts, whole numbers and flags under their keys.
//
//   if (storage.read("local_SoundOn").flag(true)) playMusic();
//   storage.write("local_SoundOn", false);
//
// Writing is cheap: the main loop flushes once a frame, and nobody waits for the disk. If the program is killed, the
// file holds the state of one of the latest frames. It is JSON with a digest, see base/Digest.h.
class Storage {
 public:
  explicit Storage(const std::filesystem::path& file);
  ~Storage() { flush(); }
  Storage(const Storage&) = delete;
  Storage& operator=(const Storage&) = delete;

  Value read(std::string_view key) const;  // an empty one for a key that was never written
  void write(std::string_view key, const Value& value);
  void remove(std::string_view key);
  void clear();  // as on a new device

  void flush();
  // Saves what must be on the disk before anybody else learns of it. `done` is called once it is there, or with false
  // when the device can't write; then the storage goes on trying until the game ends.
  void save(Mailroom& mailroom, const Life& owner, std::function<void(bool isSaved)> done);
  bool save();  // waits for the disk; false when the device can't write

  Kept found() const { return found_; }  // what the file held when the game started

 private:
  Value entries_ = Value::record();
  bool changed_ = false;
  Kept found_;
  FileWriter file_;
};
