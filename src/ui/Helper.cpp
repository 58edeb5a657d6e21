/*
 * Keeps track of downloadable modules and opens them. init() writes a first manifest for each
 * configured module, onModule() registers what opens one, and start() shows the Loader, which is
 * given open() to call. Registration and loading meet in open(): the registered function runs
 * there if the module's package can be read.
 */
#include "ui/Helper.h"

#include <map>

#include "base/Files.h"
#include "base/Log.h"
#include "core/Config.h"
#include "core/Dru.h"
#include "engine/Assets.h"
#include "ui/Loader.h"

namespace {
// Where the editions that are sold have their packages; all others ask the developers' host.
constexpr std::pair<const char*, const char*> kPackages[] = {{"release", "/krol_modules/"},
                                                             {"lumo", "/vask/lumo_modules/"},
                                                             {"oversea", "/oversea_modules/"},
                                                             {"oversea-test", "/oversea_modules/"},
                                                             {"fernia", "/fernia_modules/"}};

// Created at the first call, so the map is ready however early a module registers itself.
std::map<std::string, std::function<void()>>& openers() {
  static std::map<std::string, std::function<void()>> all;
  return all;
}

// Version 0: whatever is published is newer.
Value firstManifest(const std::string& name) {
  // The product decides where the addresses point. One that is listed in `kPackages` asks the
  // check service and has no separate version address; any other finds both manifest and version
  // file in the package's folder, which depends on the language.
  Value manifest = Value::record({{"version", "0"}, {"code", "0"}});
  for (const auto& [product, path] : kPackages) {
    if (dru.product != product) continue;
    manifest["packageUrl"] = dru.MODULE_HOST + path + name;
    manifest["remoteManifestUrl"] = dru.MODULE_CHECK_HOST + "/vms/vms.php?r=api/CheckModuleVersion&name=" + name +
                                    "&ver=0" + (dru.DEBUG ? "&test=1" : "");
    manifest["remoteVersionUrl"] = "";
    return manifest;
  }
  const std::string package = dru.MODULE_HOST + "/hotupdate/modules/2/" + dru.language + '/' + name;
  manifest["packageUrl"] = package;
  manifest["remoteManifestUrl"] = package + "/manifest.json";
  manifest["remoteVersionUrl"] = package + "/version.json";
  return manifest;
}

// What the package says of itself; nothing while it isn't there.
Value packageRecord(const std::string& name) {
  // A manifest that can't be parsed gives an empty value, just like one that is missing.
  return Value::parse(readFile(assets().find(name + "/manifest.json")).value_or("")).value_or(Value());
}

void open(const std::string& name) {
  // Read anew here rather than handed over from start(), because the package may have arrived in
  // between. If there is none, the record from the config serves the log line alone, and nothing
  // is opened.
  const Value package = packageRecord(name);
  const Value& record = package.exists() ? package : config("modules")[name];
  logInfo("module {}: {}, version {}", name, record["description"], record["version"]);
  const auto opener = openers().find(name);
  if (package.exists() && opener != openers().end()) opener->second();
}
}  // namespace

void Helper::init() {
  // A manifest that exists is left alone. A change to firstManifest() therefore doesn't reach
  // devices that already have the file.
  for (const auto& [name, record] : config("modules").fields())
    if (!std::filesystem::exists(manifestOf(name))) writeFile(manifestOf(name), firstManifest(name).indentedJson());
}

// A second registration under the same name replaces the first.
void Helper::onModule(const std::string& name, std::function<void()> open) { openers()[name] = std::move(open); }

void Helper::start(const std::string& name, std::function<void()> loaded) {
  // Either source is enough: a module that the config doesn't list can still start if its package
  // is there.
  if (!config("modules")[name].exists() && !packageRecord(name).exists())
    return logWarning("there is no module {}", name);
  // Holds a copy of `name`, since the dialog stays open after this call and the caller's string
  // may be gone by then.
  showDialog<Loader>(
      name, [name] { open(name); }, std::move(loaded));
}

std::filesystem::path Helper::manifestOf(const std::string& name) {
  return dru.writablePath / "assets/manifests" / (name + ".json");
}
std::filesystem::path Helper::packages() { return dru.writablePath / "assets/modules"; }
