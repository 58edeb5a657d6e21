// Opens the timed events and the combat modes, from anywhere, by the names under which the server lists them:
//
//   ActivitiesCommand::showActivity(ModuleType::ARENA);
//
// How each one opens is told by its feature, see onEvent in events/Event.h. For one without screens the player reads
// that it isn't there yet.
#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace ActivitiesCommand {

// `callBack1` runs once the server's data is there, just before the screen opens; `callBack2` once the player has
// claimed a gift there.
void showActivity(std::string_view name, std::function<void()> callBack1 = {}, std::function<void()> callBack2 = {});
bool canShow(std::string_view name);  // whether the event has screens

// How these functions reach the event hub, which fills this in: some of their callers stand below the hub and can't
// include it.
struct Dispatcher {
  std::function<void(const std::string& name, std::function<void()> callBack1, std::function<void()> callBack2)> show;
  std::function<bool(std::string_view name)> canShow;
};
inline Dispatcher dispatcher;

}  // namespace ActivitiesCommand
