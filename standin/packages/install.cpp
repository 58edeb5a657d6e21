// Serves the packages of downloadable modules: the folders in packages/, each with a manifest.json that tells its
// version.
#include <algorithm>
#include <filesystem>

#include "base/Digest.h"
#include "base/Files.h"
#include "standin/Game.h"

namespace packages {

namespace fs = std::filesystem;

namespace {
const fs::path kPackages = PACKAGES_FOLDER, kDrawn = DRAWN_FOLDER;

Served file(const std::string& path) {
  for (const fs::path& root : {kPackages, kDrawn})
    if (const auto place = pathInside(root, path))
      if (const auto text = readFile(*place)) return {*text};
  return {"there is no such file", 404};
}

// Lists the files of a module's newest package. A client fetches those that differ from its own.
Served manifest(const std::string& module) {
  const Value record = Value::parse(file(module + "/manifest.json").body).value_or(Value());
  if (!record.exists()) return {"there is no such package", 404};
  Value manifest = Value::record({{"assets", Value::record()}});
  int64_t newest = 0;  // the date of the latest change; a folder's tells when a file in it came or went
  const auto takeIn = [&](const fs::path& root, const fs::path& folder) {
    if (!fs::is_directory(root / folder)) return;
    newest = std::max(newest, dateOf(root / folder).value_or(0));
    for (const auto& entry : fs::recursive_directory_iterator(root / folder)) {
      newest = std::max(newest, dateOf(entry.path()).value_or(0));
      if (!entry.is_regular_file()) continue;
      manifest["assets"][entry.path().lexically_relative(root).string()] =
          Value::record({{"sha256", sha256OfFile(entry.path()).value_or("")}, {"size", entry.file_size()}});
    }
  };
  for (const fs::path language : {"", "en", "cn"}) {
    if (record["drawn"].flag()) takeIn(kDrawn, language / module);
    takeIn(kPackages, language / module);  // comes last, as file() prefers what lies there
  }
  manifest["version"] = record["version"].text() + "." + std::to_string(newest);
  return {manifest.json()};
}
}  // namespace

void install(Game& game) {
  // Answers below an address for modules. The address goes on with the module's name, and then the file's path:
  // quiz/quiz/ui/MainDialog.xml.
  const auto serve = [&game](const std::string& address, const std::string&) {
    const std::string module = address.substr(0, address.find('/'));
    const std::string path = address.substr(std::min(module.size() + 1, address.size()));
    if (path == "manifest.json" || path == "version.json")
      return game.answer(module, "", [&] { return manifest(module); });
    return game.answer(path, "", [&] { return file(path); });
  };
  for (const char* folder : {"/krol_modules/", "/vask/lumo_modules/", "/oversea_modules/", "/fernia_modules/",
                             "/hotupdate/modules/2/en/", "/hotupdate/modules/2/cn/"})
    game.server.onPath(folder, serve);
  game.server.onPath("/vms/vms.php?r=api/CheckModuleVersion&name=", [&game](const std::string& rest, auto&) {
    const std::string module = rest.substr(0, rest.find('&'));
    return game.answer(module, "", [&] { return manifest(module); });
  });
}

}  // namespace packages
