#pragma once

#include <condition_variable>
#include <filesystem>
#include <mutex>
#include <optional>
#include <string>
#include <thread>

// Writes a file again and again without holding anybody up: waiting for the disk would cost the main thread a frame.
//
// Whenever the program is killed, the file holds one of the latest texts as a whole. Once the writer is destroyed, it
// holds the last one. Only the file's owner may read it.
class FileWriter {
 public:
  explicit FileWriter(std::filesystem::path file);

  void write(std::string text);
  void wait();  // until the last text is on the disk

 private:
  void run(std::stop_token stop);

  const std::filesystem::path file_;
  std::mutex mutex_;
  std::condition_variable_any isChanged_;
  std::optional<std::string> next_;
  bool isWriting_ = false;
  std::jthread thread_;  // last: it ends before what it uses
};
