// Opens the timed events and the combat modes, from anywhere, by the names under which the server lists them:
//
//   ActivitiesCommand::showActivity(ModuleType::ARENA);
//
// How an event or a mode opens is told by its feature, see onEvent in events/Event.h. If it has no screens yet, the
// player is told so.
#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace ActivitiesCommand {

// `callBack1` runs just before the screen opens, when all that it needs is there. It never runs for events beneath
// which the caller's screen stays open (`keepsCaller` in events/Event.h). `callBack2` runs each time the player has
// claimed something on the event's screen.
void showActivity(std::string_view name, std::function<void()> callBack1 = {}, std::function<void()> callBack2 = {});
bool canShow(std::string_view name);  // whether the event or mode has screens

// The event hub (src/occasions/events/) puts its own functions in here, and the two functions above call them. So
// features that stand below the hub and can't include it open events, too.
struct Dispatcher {
  std::function<void(const std::string& name, std::function<void()> callBack1, std::function<void()> callBack2)> show;
  std::function<bool(std::string_view name)> canShow;
};
inline Dispatcher dispatcher;

}  // namespace ActivitiesCommand
