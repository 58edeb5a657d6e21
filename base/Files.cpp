#include "base/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstring>
#include <fstream>

#include "base/Log.h"

namespace fs = std::filesystem;

std::optional<std::string> readFile(const fs::path& path) {
  std::error_code error;
  const auto size = fs::file_size(path, error);  // fails for a folder, which a stream would open
  if (error) return std::nullopt;
  std::string text(size, 0);
  if (!std::ifstream(path, std::ios::binary).read(text.data(), text.size())) return std::nullopt;
  return text;
}

namespace {
// Opens the temporary file for a file's next text, for one writer at a time: two programs must not mix their texts.
// What a killed program has left in it is written over.
int openAlone(const std::string& path, mode_t mode) {
  while (true) {
    const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, mode);
    struct stat opened, named;
    if (file < 0) return file;
    flock(file, LOCK_EX);
    fstat(file, &opened);
    if (stat(path.c_str(), &named) == 0 && named.st_ino == opened.st_ino) return file;
    close(file);  // the writer before us has moved it away
  }
}
}  // namespace

bool writeFile(const fs::path& path, std::string_view text, Readers readers) {
  makeFolder(path.parent_path());
  const std::string fresh = path.string() + ".unfinished";
  // A private file is private from the start, for whoever opened it while it wasn't could go on reading.
  const mode_t mode = readers == Readers::Owner ? 0600 : 0666;
  const int file = openAlone(fresh, mode);
  bool isWritten = file >= 0 && ftruncate(file, 0) == 0 && (readers == Readers::Anybody || fchmod(file, mode) == 0);
  while (isWritten && !text.empty()) {
    const ssize_t size = write(file, text.data(), text.size());
    if (size >= 0) text.remove_prefix(size);
    isWritten = size >= 0 || errno == EINTR;
  }
  // The new text must be on the disk before it replaces the old one, or a power cut could leave an empty file.
  isWritten = isWritten && fsync(file) == 0 && rename(fresh.c_str(), path.c_str()) == 0;
  if (!isWritten) logWarning("cannot write {}: {}", path.string(), std::strerror(errno));
  if (file >= 0 && !isWritten) unlink(fresh.c_str());
  if (file >= 0) close(file);
  return isWritten;
}

std::optional<fs::path> pathInside(const fs::path& folder, std::string_view name) {
  const fs::path relative(name);
  if (name.empty() || relative.is_absolute() || name.find('\0') != name.npos) return std::nullopt;
  std::error_code error;
  fs::path path = folder;
  for (const fs::path& step : relative) {
    if (step == "." || step == "..") return std::nullopt;
    path /= step;
    if (!fs::is_symlink(path, error)) continue;
    const fs::path home = fs::weakly_canonical(folder, error), target = fs::canonical(path, error);
    if (error || std::mismatch(home.begin(), home.end(), target.begin(), target.end()).first != home.end())
      return std::nullopt;
  }
  return path;
}

std::vector<std::string> namesIn(const fs::path& folder) {
  std::vector<std::string> names;
  std::error_code error;
  for (fs::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error))
    names.push_back(entry->path().filename().string());
  std::sort(names.begin(), names.end());
  return names;
}

bool makeFolder(const fs::path& folder) {
  std::error_code error;
  fs::create_directories(folder, error);
  return fs::is_directory(folder, error);
}

std::error_code whyUnwritable(const fs::path& folder) {
  std::error_code error;
  fs::create_directories(folder, error);
  if (error) return error;
  std::string name = folder / ".try-XXXXXX";
  const int file = mkostemp(name.data(), O_CLOEXEC);
  if (file < 0 || write(file, "", 1) < 0)
    error.assign(errno, std::generic_category());  // on a full disk only the write fails
  if (file >= 0) unlink(name.c_str()), close(file);
  return error;
}

bool removeAll(const fs::path& path) {
  std::error_code error;
  fs::remove_all(path, error);
  return !error;
}

std::optional<int64_t> dateOf(const fs::path& file) {
  std::error_code error;
  const auto date = fs::last_write_time(file, error);
  if (error) return std::nullopt;
  return std::chrono::floor<std::chrono::seconds>(std::chrono::file_clock::to_sys(date)).time_since_epoch().count();
}

void setDate(const fs::path& file, int64_t time) {
  std::error_code error;
  fs::last_write_time(file, std::chrono::file_clock::from_sys(std::chrono::sys_seconds(std::chrono::seconds(time))),
                      error);
}
