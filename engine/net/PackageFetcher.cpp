#include "engine/net/PackageFetcher.h"

#include <zip.h>

#include <algorithm>
#include <memory>
#include <optional>
#include <stop_token>
#include <utility>
#include <vector>

#include "base/Digest.h"
#include "base/Files.h"
#include "base/Text.h"

namespace fs = std::filesystem;

namespace {
constexpr int64_t mostBytes = 256 << 20;  // of one package, and of all that its archives hold; more is refused
constexpr size_t mostFiles = 5000;
constexpr double slowestNetwork = 16'000;  // bytes a second; a file's time limit allows for this

Value recordIn(const fs::path& file) { return Value::parse(readFile(file).value_or("")).value_or(Value()); }

double percentOf(double part, double whole) { return whole > 0 ? std::min(100.0, 100 * part / whole) : 0; }

std::string escaped(std::string_view path) {
  std::string text;
  for (const unsigned char letter : path) {
    if (std::isalnum(letter) || std::string_view("-._~/").find(letter) != std::string_view::npos)
      text += char(letter);
    else
      text += {'%', "0123456789ABCDEF"[letter >> 4], "0123456789ABCDEF"[letter & 15]};
  }
  return text;
}

// Where to write that file of a package. Whatever lies in its way is removed: a folder of its name, or a file in the
// place of one of the folders above it.
std::optional<fs::path> clearedPlace(const fs::path& folder, const fs::path& name) {
  const auto place = pathInside(folder, name.string());
  if (!place || !name.has_filename()) return std::nullopt;
  std::error_code error;
  for (fs::path above = *place; above.native().size() > folder.native().size();)
    if (fs::is_regular_file(above = above.parent_path(), error)) removeAll(above);
  if (fs::is_directory(*place, error)) removeAll(*place);
  return place;
}

// Unpacks an archive into the folder in which it would lie itself. `room` is how many bytes all archives of the package
// may still fill.
bool unpack(const fs::path& archive, const fs::path& folder, const fs::path& name, uint64_t& room,
            const std::stop_token& stop) {
  const std::unique_ptr<zip_t, decltype(&zip_discard)> zip(zip_open(archive.c_str(), ZIP_RDONLY, nullptr), zip_discard);
  for (zip_int64_t index = 0; zip && index < zip_get_num_entries(zip.get(), 0); ++index) {
    zip_stat_t entry;
    if (stop.stop_requested() || zip_stat_index(zip.get(), index, 0, &entry) != 0) return false;
    if (std::string_view(entry.name).ends_with('/')) continue;  // a folder; it is made for its files
    const auto place = clearedPlace(folder, fs::path(name).replace_filename(entry.name));
    if (!place || entry.size > room) return false;
    room -= entry.size;

    const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen_index(zip.get(), index, 0), zip_fclose);
    std::string text(entry.size, 0);
    char more;  // a file's checksum is compared when its very end is read
    const bool isWhole = file && zip_fread(file.get(), text.data(), text.size()) == zip_int64_t(text.size()) &&
                         zip_fread(file.get(), &more, 1) == 0;
    if (!isWhole || !writeFile(*place, text)) return false;
  }
  return bool(zip);
}

bool isHonest(const Value& manifest) {
  int64_t room = mostBytes;
  for (const auto& [path, entry] : manifest["assets"].fields()) {
    const int64_t size = entry["size"].whole();
    if (size < 0 || size > room) return false;
    room -= size;
  }
  return manifest["assets"].size() <= mostFiles;
}
}  // namespace

// One update. It runs on its own thread.
class PackageFetcher::Update {
 public:
  Update(PackageFetcher& package, std::stop_token stop, std::function<void(Event)> tell)
      : package_(package), stop_(std::move(stop)), tell_(std::move(tell)) {}

  void check() {
    package_.newest_ = {};
    const Value local = recordIn(package_.localManifest_);
    if (!local["remoteManifestUrl"].exists()) return tell_({Code::NoLocalManifest});
    const Value record = recordIn(installedManifest_);
    const std::string installed = record["version"].text(local["version"].text());
    bool isWhole = true;
    for (const auto& [path, entry] : record["assets"].fields()) isWhole = isWhole && isInstalled(path, entry, record);
    const auto fail = [&](Code code) { tell_({isWhole ? code : Code::UpdateFailed, manifestFile}); };

    // The version file is short. If it names no newer version, the manifest needn't be fetched.
    if (const std::string url = local["remoteVersionUrl"].text(); !url.empty()) {
      const Value latest = Value::parse(get(url, versionFile).body).value_or(Value())["version"];
      if (isWhole && latest.exists() && !isNewerVersion(latest.text(), installed))
        return tell_({Code::AlreadyUpToDate});
    }
    const WebAnswer answer = get(local["remoteManifestUrl"].text(), manifestFile);
    if (answer.status == 404) return fail(Code::NotPublished);
    if (answer.status != 200) return fail(Code::ManifestNotFetched);
    Value newest = Value::parse(answer.body).value_or(Value());
    if (!newest["version"].exists() || !isHonest(newest)) return fail(Code::ManifestNotReadable);
    if (isWhole && !isNewerVersion(newest["version"].text(), installed)) return tell_({Code::AlreadyUpToDate});

    if (!newest["packageUrl"].exists()) newest["packageUrl"] = local["packageUrl"];
    package_.newest_ = newest;
    tell_({Code::NewVersionFound});
    install();
  }

  void install() {
    if (!package_.newest_.exists()) return check();                 // the update failed before it knew what to fetch
    clearedPlace(package_.folder_, installedManifest_.filename());  // makes way for the package's folder, too
    const Value installed = recordIn(installedManifest_);
    std::vector<Asset> changed;
    for (const auto& [path, entry] : package_.newest_["assets"].fields()) {
      if (isInstalled(path, entry, installed)) continue;
      const Asset asset{path, entry["sha256"].text(), entry["size"].whole(), entry["compressed"].flag()};
      changed.push_back(asset);
      bytes_ += asset.size;
    }
    files_ = changed.size();

    bool isComplete = true;
    for (const Asset& asset : changed) isComplete = accept(asset) && isComplete;
    if (!isComplete) return tell_({Code::UpdateFailed});
    for (const Asset& asset : changed)
      if (!place(asset)) return tell_({asset.isArchive ? Code::UnpackingFailed : Code::UpdateFailed, asset.path});
    if (!writeFile(installedManifest_, package_.newest_.json())) return tell_({Code::UpdateFailed});
    removeAll(incoming_);
    tell_({Code::UpdateFinished, "", 100, 100});
  }

 private:
  struct Asset {
    std::string path, sha256;
    int64_t size;
    bool isArchive;
  };

  // Whether that asset is installed and unharmed. An archive is gone once it is unpacked, so for one only the
  // manifests' entries are compared.
  bool isInstalled(std::string_view path, const Value& entry, const Value& installed) const {
    if (entry["compressed"].flag()) return installed["assets"][path] == entry;
    const auto place = pathInside(package_.folder_, path);
    return place && sha256OfFile(*place) == entry["sha256"].text();
  }

  WebAnswer get(const std::string& url, const std::string& file, std::optional<int64_t> size = {}) {
    WebRequest request{.url = url};
    if (size) {
      request.sizeLimit = *size;
      request.timeLimit += *size / slowestNetwork;
    }
    return package_.fetcher_.fetch(request, stop_,
                                   [this, file](size_t received) { report(Code::Progress, file, received); });
  }

  void report(Code code, const std::string& file, size_t received = 0) {
    tell_({code, file, percentOf(bytesDone_ + received, bytes_), percentOf(filesDone_, files_)});
  }

  // Fetches a file to the folder beside the package, unless it is there already. True if it is now there, unharmed.
  bool accept(const Asset& asset) {
    const auto place = clearedPlace(incoming_, asset.path);
    bool isReady = place && sha256OfFile(*place) == asset.sha256;
    if (place && !isReady) {
      const std::string url = package_.newest_["packageUrl"].text() + '/' + escaped(asset.path);
      const WebAnswer answer = get(url, asset.path, asset.size);
      isReady = answer.status == 200 && sha256(answer.body) == asset.sha256 && writeFile(*place, answer.body);
    }
    if (isReady) {
      bytesDone_ += asset.size;
      ++filesDone_;
      report(Code::Progress, asset.path);
    }
    report(isReady ? Code::FileUpdated : Code::FileFailed, asset.path);
    return isReady;
  }

  bool place(const Asset& asset) {
    if (asset.isArchive) return unpack(incoming_ / asset.path, package_.folder_, asset.path, room_, stop_);
    const auto place = clearedPlace(package_.folder_, asset.path);
    if (!place || !makeFolder(place->parent_path())) return false;
    std::error_code error;
    fs::rename(incoming_ / asset.path, *place, error);
    return !error;
  }

  PackageFetcher& package_;
  const std::stop_token stop_;
  const std::function<void(Event)> tell_;
  const fs::path installedManifest_ = package_.folder_ / ".installed.json";
  const fs::path incoming_ = package_.folder_ / ".incoming";
  uint64_t room_ = mostBytes;
  int64_t bytes_ = 0, bytesDone_ = 0;
  size_t files_ = 0, filesDone_ = 0;
};

PackageFetcher::PackageFetcher(Fetcher& fetcher, Mailroom& mailroom, fs::path localManifest, fs::path folder,
                               std::function<void(const Event&)> hear)
    : fetcher_(fetcher),
      mailroom_(mailroom),
      localManifest_(std::move(localManifest)),
      folder_(std::move(folder)),
      hear_(std::move(hear)) {}

void PackageFetcher::update() { begin(&Update::check); }
void PackageFetcher::retryFailed() { begin(&Update::install); }

void PackageFetcher::begin(void (Update::*task)()) {
  const std::function<void(const Event&)> hear = guarded(life_, [this](const Event& event) {
    const auto hear = hear_;  // a copy, as the listener may destroy this object
    hear(event);
  });
  const auto tell = [errand = mailroom_.begin(), hear](Event event) { errand.post([hear, event] { hear(event); }); };
  thread_ = {};  // an update that still runs ends first
  thread_ = std::jthread([this, task, tell](std::stop_token stop) {
    try {
      (Update(*this, std::move(stop), tell).*task)();
    } catch (const std::exception&) {  // unpacking may need more memory than there is
      tell({Code::UpdateFailed});
    }
  });
}

bool isNewerVersion(std::string_view version, std::string_view other) {
  const auto parts = split(version, "."), others = split(other, ".");
  const auto number = [](const auto& parts, size_t index) {
    return index < parts.size() ? Value(parts[index]).whole() : 0;
  };
  for (size_t index = 0; index < std::max(parts.size(), others.size()); ++index)
    if (number(parts, index) != number(others, index)) return number(parts, index) > number(others, index);
  return false;
}
