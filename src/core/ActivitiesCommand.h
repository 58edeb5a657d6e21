// Opens the timed events and the combat modes, from anywhere, by the names under which the server lists them:
//
//   ActivitiesCommand::showActivity(ModuleType::ARENA);
//
// Their features tell how in events/Event.h. One that has no screens says so to the player.
#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace ActivitiesCommand {

// `callBack1` runs when all is fetched, just before it opens; `callBack2` once the player has claimed a gift there.
void showActivity(std::string_view name, std::function<void()> callBack1 = {}, std::function<void()> callBack2 = {});
bool canShow(std::string_view name);  // whether it has screens

// Filled in by the event hub. Some callers stand below it, and so can't include it.
struct Dispatcher {
  std::function<void(const std::string& name, std::function<void()> callBack1, std::function<void()> callBack2)> show;
  std::function<bool(std::string_view name)> canShow;
};
inline Dispatcher dispatcher;

}  // namespace ActivitiesCommand
