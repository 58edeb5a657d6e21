#include "standin/WorldFile.h"

#include <cstdio>
#include <stdexcept>

#include "base/Digest.h"
#include "base/Files.h"
#include "base/Log.h"

namespace fs = std::filesystem;

namespace {
// A free name beside the file, for what makes way for a new one: nothing that was put aside before is overwritten.
fs::path aside(const fs::path& file, const char* ending) {
  fs::path name = file.string() + ending;
  for (std::error_code error; fs::exists(name, error);) name += "+";
  return name;
}
}  // namespace

WorldFile::WorldFile(fs::path file) : file_(std::move(file)), copy_(file_.string() + ".copy") {}

void WorldFile::read(World& world, const Game& game) {
  std::error_code error;
  if (file_.empty()) return;
  if (fs::is_directory(file_, error)) {
    const fs::path folder = aside(file_, ".folder");
    logWarning("{} is a folder. It makes way for the world, and lies now in {}.", file_.string(), folder.string());
    fs::rename(file_, folder, error);
    fs::copy_file(copy_, file_, error);
  }
  if (!fs::exists(file_, error)) {
    const fs::path former = aside(file_, ".former");
    fs::rename(copy_, former, error);
    if (!error)
      logWarning("{} is gone, so a new world begins. The former one lies now in {}.", file_.string(), former.string());
    return;
  }
  // A damaged file is only read when neither the file nor its copy is whole: a world with a wrong digit is better than
  // none.
  for (const bool mustBeWhole : {true, false})
    for (const fs::path& file : {file_, copy_}) {
      const std::string text = readFile(file).value_or("");
      if ((mustBeWhole && !isWhole(text)) || !world.read(text, game)) continue;
      if (mustBeWhole && file == file_) return;
      const fs::path aside = file_.string() + ".damaged";
      fs::copy_file(file_, aside, fs::copy_options::overwrite_existing, error);
      logWarning("{} is damaged and lies now in {}, too. The world goes on {}.", file_.string(), aside.string(),
                 !mustBeWhole ? "as far as it can be read" : "from its copy, and nothing is lost");
      return;
    }
  throw std::runtime_error(file_.string() + " holds no world, nor does its copy. --fresh-world begins a new one.");
}

bool WorldFile::write(const World& world) {
  if (file_.empty()) return true;
  const std::string text = withDigest(world.json());
  if (!writeFile(file_, text, Readers::Owner)) return false;
  if (copying_.valid()) copying_.wait();
  copying_ = std::async(std::launch::async, [this, text] { writeFile(copy_, text, Readers::Owner); });
  return true;
}

void WorldFile::setDate(int64_t time) { ::setDate(file_, time); }
void WorldFile::remove() {
  if (!file_.empty()) std::remove(file_.c_str()), std::remove(copy_.c_str());
}
