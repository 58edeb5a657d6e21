#include "standin/WorldFile.h"

#include <stdexcept>

#include "base/Digest.h"
#include "base/Files.h"
#include "base/Log.h"

namespace fs = std::filesystem;

namespace {
constexpr std::string_view kBefore = R"({"digest":")", kAfter = R"(",)";

std::string withDigest(const std::string& json) {
  const std::string rest = json.substr(1);  // after its brace
  return std::string(kBefore) + sha256(rest) + std::string(kAfter) + rest;
}

bool isWhole(const std::string& text) {
  const size_t end = text.find(kAfter);
  return !text.starts_with(kBefore) ||
         (end != text.npos && text.substr(kBefore.size(), end - kBefore.size()) == sha256(text.substr(end + 2)));
}
}  // namespace

WorldFile::WorldFile(fs::path file) : file_(std::move(file)), copy_(file_.string() + ".copy") {}

void WorldFile::read(World& world, const Game& game) {
  std::error_code error;
  if (!fs::exists(file_, error)) return;
  for (const bool mustBeWhole : {true, false})  // a world with a wrong digit is better than none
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
