#include "engine/net/FileWriter.h"

#include <utility>

#include "base/Files.h"

FileWriter::FileWriter(std::filesystem::path file)
    : file_(std::move(file)), thread_([this](std::stop_token stop) { run(std::move(stop)); }) {}

void FileWriter::write(std::string text) {
  {
    std::lock_guard lock(mutex_);
    next_ = std::move(text);
  }
  isChanged_.notify_all();
}

void FileWriter::wait() {
  std::unique_lock lock(mutex_);
  isChanged_.wait(lock, [this] { return !next_ && !isWriting_; });
}

void FileWriter::run(std::stop_token stop) {
  std::unique_lock lock(mutex_);
  while (isChanged_.wait(lock, stop, [this] { return next_.has_value(); })) {
    const std::string text = *std::exchange(next_, std::nullopt);
    isWriting_ = true;
    lock.unlock();
    writeFile(file_, text, Readers::Owner);
    lock.lock();
    isWriting_ = false;
    isChanged_.notify_all();
  }
}
