#pragma once

#include <condition_variable>
#include <filesystem>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>

// Writes a file again and again without keeping the main thread waiting, for the disk can take longer than a frame.
// Each text is also written to a copy beside the file, in case one of the two is damaged.
//
// If the program is killed, file and copy each hold one of the latest texts as a whole. Once the writer is destroyed,
// they hold the last text, unless the disk has refused it to the very end. Only the user who owns the files may read
// them.
class FileWriter {
 public:
  explicit FileWriter(std::filesystem::path file);

  void write(std::string text);
  bool wait();  // until the last text is on the disk; false when it couldn't be written so far
  void onceTried(std::function<void(bool isWritten)> done);  // `done` hears, on any thread, what wait() would return

 private:
  void run(std::stop_token stop);

  const std::filesystem::path file_;
  std::mutex mutex_;
  std::condition_variable_any isChanged_;
  std::string text_;                                         // the latest text
  int given_ = 0, tried_ = 0, written_ = 0;                  // the numbers of the latest text given, tried and written
  std::multimap<int, std::function<void(bool)>> listeners_;  // by the number of the text that they wait for
  std::jthread thread_;                                      // the last member, so that it ends before what it uses
};

std::filesystem::path copyOf(const std::filesystem::path& file);
// Functions that write and read the file and its copy at once, without a writer. If `take` refuses what the file holds,
// the file is put aside, and `take` is offered the copy.
bool writeKept(const std::filesystem::path& file, std::string_view text);
enum class Kept { Nothing, Whole, OnlyInCopy, Damaged };
Kept readKept(const std::filesystem::path& file, const std::function<bool(const std::string& text)>& take);
