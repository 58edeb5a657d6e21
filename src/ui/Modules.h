// Downloadable modules: features whose layouts, pictures and tables come when the player first opens them. Starting one
// brings its package up to date and shows how far that is; then its screens may open:
//
//   Modules::start("quiz", [] { showScreen<QuizView>(); });
//
// A package holds data alone: nothing that was downloaded is ever run.
#pragma once
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "core/Http.h"

namespace Modules {

// Call this when the client starts. It writes a manifest for each known module that has none: where to ask for its
// package. An existing manifest is never changed, so a module stays with the servers of its first day.
void init();

// Tells how to open a module's own screens. `open` is called each time the module is started and its package is there.
void onStart(const std::string& name, std::function<void(const Value& args)> open);
// Starts a module. Its screens get `args`, which come from the door that led to it. `loaded` is called once the
// download dialog has closed, even if the newest version couldn't be learned, but not if no version is there or the
// player has given up. For a module that nobody knows nothing happens.
void start(const std::string& name, std::function<void()> loaded = {}, const Value& args = {});
// The answer for the request with which a module's screen begins: it starts the module, has the screen's large pictures
// read, and calls `show`. Meanwhile the player may tap again or go elsewhere, so `show` is called only if he is still
// where he began.
Answer opening(const std::string& name, std::vector<std::string> pictures, std::function<void()> show);

void sayMissing();  // to the player: this version of the game doesn't have it
bool isInstalled(const std::string& name);
std::filesystem::path manifestOf(const std::string& name);  // tells where to ask for the package
std::filesystem::path packages();                           // a folder for each; what is deleted is fetched anew

}  // namespace Modules
