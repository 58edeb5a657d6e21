/*
 * Connects a module's name with its manifest, its package and the function that opens its screens.
 * init() writes the manifests that ModuleLoader later hands to its fetcher, onStart() fills the
 * registry of openers, and start() shows the loader, which calls open() once a version can be
 * used. A package counts as installed when its own manifest.json is found among the assets and can
 * be parsed.
 */
#include "ui/Modules.h"

#include "base/Files.h"
#include "base/Log.h"
#include "core/BaseModel.h"
#include "core/Config.h"
#include "core/Dru.h"
#include "core/Registry.h"
#include "core/TextUtil.h"
#include "engine/Assets.h"
#include "ui/BaseScene.h"
#include "ui/LargePictures.h"
#include "ui/ModuleLoader.h"

namespace {
constexpr TextId kMissing = 50001_text;

Registry<std::string, std::function<void(const Value&)>> openers("module");

// The manifest of a module that was never installed. It has version 0, so whatever is published is newer.
Value firstManifest(const std::string& name) {
  // With an empty MODULE_PATH, the language "en" and the module "quiz", the package path ends in
  // "2/en/quiz" and the manifest is asked for at "2/en/quiz/manifest.json". Otherwise the check
  // address takes the manifest's place, and the version address stays empty.
  const bool isSold = !dru.MODULE_PATH.empty();
  const std::string path = isSold ? dru.MODULE_PATH : "/hotupdate/modules/2/" + dru.language + '/';
  const std::string package = dru.MODULE_HOST + path + name;
  const std::string question = dru.MODULE_CHECK_HOST + "/vms/vms.php?r=api/CheckModuleVersion&name=" + name + "&ver=0" +
                               (dru.DEBUG ? "&test=1" : "");
  return Value::record({{"version", "0"},
                        {"code", "0"},
                        {"packageUrl", package},
                        {"remoteManifestUrl", isSold ? question : package + "/manifest.json"},
                        {"remoteVersionUrl", isSold ? "" : package + "/version.json"}});
}

// What a module's package says of itself; nothing while the package isn't there.
Value packageRecord(const std::string& name) {
  return Value::parse(readFile(assets().find(name + "/manifest.json")).value_or("")).value_or(Value());
}

void open(const std::string& name, const Value& args) {
  const Value package = packageRecord(name);
  logInfo("module {}: {}, version {}", name, package["description"], package["version"]);
  // A module without an opener is no error: the loader still closes and calls `loaded`, which can
  // show the screen instead.
  if (const auto* opener = openers.find(name)) (*opener)(args);
}
}  // namespace

void Modules::init() {
  for (const auto& [name, record] : config("modules").fields()) {
    // An existing manifest is kept, unless it is damaged.
    const Value manifest = Value::parse(readFile(manifestOf(name)).value_or("")).value_or(Value());
    if (!manifest["remoteManifestUrl"].exists()) writeFile(manifestOf(name), firstManifest(name).indentedJson());
  }
}

void Modules::onStart(const std::string& name, std::function<void(const Value&)> open) {
  openers.add(name, std::move(open));
}

void Modules::start(const std::string& name, std::function<void()> loaded, const Value& args) {
  // A module that is no longer in the table still starts if its package is installed.
  if (!config("modules")[name].exists() && !isInstalled(name)) return logWarning("there is no module {}", name);
  showDialog<ModuleLoader>(
      name, [name, args] { open(name, args); }, std::move(loaded));
}

void Modules::sayMissing() { hint(text(kMissing)); }

bool Modules::isInstalled(const std::string& name) { return packageRecord(name).exists(); }

std::filesystem::path Modules::manifestOf(const std::string& name) {
  return dru.writablePath / "assets/manifests" / (name + ".json");
}
std::filesystem::path Modules::packages() { return dru.writablePath / "assets/modules"; }

Answer Modules::opening(const std::string& name, std::vector<std::string> pictures, std::function<void()> show) {
  // The guard is made now, while the player is still on the screen where he began. Made when the
  // reply comes, it would be tied to whatever screen is open by then.
  const std::function<void()> arrive = guarded(runningScene().controllerStack.currentView()->visit(), show);
  return {login().life, [=](const Value&) { start(name, [=] { afterPictures(pictures, arrive); }); }};
}
