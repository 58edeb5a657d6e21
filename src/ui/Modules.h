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
// package. An intact manifest is never changed, so a module keeps the server addresses with which it began.
void init();

// Tells how to open a module's own screens. `open` is called each time the module is started and its package is there.
void onStart(const std::string& name, std::function<void(const Value& args)> open);
// Starts a module and hands `args` to its screens. `loaded` is called once the download dialog has closed, even if the
// newest version couldn't be learned, but not if no version is there or the player has given up. For an unknown module
// nothing happens.
void start(const std::string& name, std::function<void()> loaded = {}, const Value& args = {});
// Makes the Answer for the request with which a module's screen begins. When the reply has come, it starts the module,
// has the screen's large pictures read, and calls `show`. Meanwhile the player may tap again or go elsewhere, so `show`
// is called only if he is still where he began.
Answer opening(const std::string& name, std::vector<std::string> pictures, std::function<void()> show);

void sayMissing();  // tells the player that this version of the game lacks a module
bool isInstalled(const std::string& name);
std::filesystem::path manifestOf(const std::string& name);  // the file that tells where to ask for the package
std::filesystem::path packages();  // has a folder for each module; a deleted one is fetched anew

}  // namespace Modules
