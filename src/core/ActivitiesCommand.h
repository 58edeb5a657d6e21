// Opens the timed events and the combat modes by the names under which the server lists them: in the battle room,
// behind the events button, and as icons of the main city. Their features tell how:
//
//   onActivity(ModuleType::ARENA, [](const Value&) { ArenaService::getList({...}); });
//   showActivity(ModuleType::ARENA);
//
// One whose feature isn't there yet says so to the player. Who has asked the server for the event's state already hands
// the reply over as `extendData`.
#pragma once
#include <functional>
#include <string_view>

#include "base/Value.h"
#include "rules/ModuleType.h"

namespace ActivitiesCommand {

void onActivity(std::string_view name, std::function<void(const Value& extendData)> opener);
bool canShow(std::string_view name);  // to be asked before showing one that the player hasn't asked for
void showActivity(std::string_view name, const Value& extendData = {});

}  // namespace ActivitiesCommand
