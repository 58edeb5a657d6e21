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

// When the client starts: writes down, for each known module that lacks it, where its package is to be asked for. What
// stands there is never changed, so a module stays with the servers of its first day.
void init();

// Opens a module's own screens whenever it is started and its package is there.
void onStart(const std::string& name, std::function<void(const Value& args)> open);
// The module gets the arguments of the door that led to it. `loaded` is called once the download dialog has gone, also
// when the newest version couldn't be learned; but not when no version is there, nor when the player gave up a failed
// download. A module that nobody knows does nothing.
void start(const std::string& name, std::function<void()> loaded = {}, const Value& args = {});
// The answer to the request with which a module's screen begins: starts the module, has the screen's large pictures
// read, and shows it. That takes a while, in which the player may tap again or go elsewhere: the screen opens only if
// he is still where he began.
Answer opening(const std::string& name, std::vector<std::string> pictures, std::function<void()> show);

void sayMissing();  // to the player: this version of the game doesn't have it
bool isInstalled(const std::string& name);
std::filesystem::path manifestOf(const std::string& name);  // tells where to ask for the package
std::filesystem::path packages();                           // a folder for each; what is deleted is fetched anew

}  // namespace Modules
