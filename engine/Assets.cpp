#include "engine/Assets.h"

#include <filesystem>

#include "base/Files.h"

namespace {
bool isFile(const std::filesystem::path& path) {
  std::error_code error;  // given an error code, is_regular_file() never throws
  return std::filesystem::is_regular_file(path, error);
}
}  // namespace

void Assets::addFolder(const std::string& folder, const std::string& within) {
  removeFolder(folder);
  folders_.insert(folders_.begin(), {folder, within});
}

void Assets::removeFolder(const std::string& folder) {
  std::erase_if(folders_, [&](const Folder& known) { return known.path == folder; });
}

std::string Assets::find(std::string_view name) const {
  for (const auto& [folder, within] : folders_) {
    if (!name.starts_with(within)) continue;
    // isFile() comes first because it is cheap, and most folders don't have the file: it asks the disk once,
    // pathInside() once for each step of the path.
    if (!isFile(std::filesystem::path(folder) / name)) continue;
    if (const auto path = pathInside(folder, name)) return *path;
  }
  return {};
}

std::set<std::string> Assets::namesIn(std::string_view folder) const {
  std::set<std::string> names;
  for (const auto& [home, within] : folders_)
    if (auto path = pathInside(home, folder); path && (std::string(folder) + '/').starts_with(within))
      for (const std::string& name : ::namesIn(*path))
        if (isFile(*path / name)) names.insert(name);
  return names;
}

std::vector<std::string> Assets::findAll(std::string_view ending) const {
  std::vector<std::string> paths;
  std::error_code missing;
  for (const auto& [home, within] : folders_)
    for (const auto& file :
         std::filesystem::recursive_directory_iterator(std::filesystem::path(home) / within, missing))
      if (file.path().native().ends_with(ending)) paths.push_back(file.path());
  return paths;
}

Assets& assets() {
  static Assets all;
  return all;
}
