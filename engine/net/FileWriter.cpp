/*
 * Keeps the latest text on the disk with a thread of its own. write() only replaces the text and
 * raises its number; run() writes it and notes which number it has tried and which it has written,
 * and wait() and onceTried() compare these numbers. The mutex guards all of them, but is released
 * during disk work and while listeners run.
 */
#include "engine/net/FileWriter.h"

#include <chrono>
#include <utility>

#include "base/Files.h"
#include "base/Log.h"

namespace fs = std::filesystem;

namespace {
constexpr std::chrono::seconds kBetweenTries(5);
}  // namespace

FileWriter::FileWriter(fs::path file)
    : file_(std::move(file)), thread_([this](std::stop_token stop) { run(std::move(stop)); }) {}

void FileWriter::write(std::string text) {
  {
    std::lock_guard lock(mutex_);
    text_ = std::move(text);
    ++given_;
  }
  isChanged_.notify_all();
}

bool FileWriter::wait() {
  std::unique_lock lock(mutex_);
  // Remembers the number at the time of the call, so that later texts don't prolong the wait.
  isChanged_.wait(lock, [this, last = given_] { return tried_ >= last; });
  return written_ == given_;
}

void FileWriter::onceTried(std::function<void(bool isWritten)> done) {
  std::unique_lock lock(mutex_);
  if (tried_ < given_) return void(listeners_.emplace(given_, std::move(done)));
  const bool isWritten = written_ == given_;
  lock.unlock();
  done(isWritten);
}

void FileWriter::run(std::stop_token stop) {
  std::unique_lock lock(mutex_);
  for (bool isLast = false; !isLast;) {
    const auto isNew = [this] { return tried_ < given_; };
    // With everything written, it sleeps until a new text comes. After a failure it also wakes by
    // itself to try the same text again.
    written_ == given_ ? isChanged_.wait(lock, stop, isNew) : isChanged_.wait_for(lock, stop, kBetweenTries, isNew);
    // Read before the work, so that a stop still leaves one last try for an unwritten text.
    isLast = stop.stop_requested();
    if (written_ == given_) continue;
    const std::string text = text_;
    const int number = given_;
    lock.unlock();
    const bool isWritten = writeKept(file_, text);
    lock.lock();
    // Not given_, which may have grown meanwhile. If texts 2 to 4 come while 1 is being written,
    // the next round writes only 4.
    tried_ = number;
    if (isWritten) written_ = number;
    isChanged_.notify_all();
    // Listeners of skipped texts are served, too. Each is taken out before the lock is released,
    // so it is told once and may itself call write().
    while (!listeners_.empty() && listeners_.begin()->first <= number) {
      const auto tell = listeners_.extract(listeners_.begin());
      lock.unlock();
      tell.mapped()(isWritten);
      lock.lock();
    }
  }
}

fs::path copyOf(const fs::path& file) { return file.string() + ".copy"; }

bool writeKept(const fs::path& file, std::string_view text) {
  return writeFile(file, text, Readers::Owner) && writeFile(copyOf(file), text, Readers::Owner);
}

// `take` may be called twice, so a refusal must leave it ready for the copy.
Kept readKept(const fs::path& file, const std::function<bool(const std::string& text)>& take) {
  const auto first = readFile(file), second = readFile(copyOf(file));
  if (first && take(*first)) {
    if (!second) writeFile(copyOf(file), *first, Readers::Owner);  // the copy is missing: make it anew
    return Kept::Whole;
  }
  std::error_code error;
  const bool isDamaged = fs::exists(file, error);
  if (isDamaged) {
    const fs::path aside = file.string() + ".damaged";
    fs::rename(file, aside, error);
    logWarning("{} is damaged and lies now in {}", file.string(), aside.string());
  }
  if (second && take(*second)) return Kept::OnlyInCopy;
  return isDamaged || second ? Kept::Damaged : Kept::Nothing;
}
