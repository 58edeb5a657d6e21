// Opens any screen from anywhere by its module type. Each feature tells, when it is installed, what its doors do: ask
// the server first, show a dialog or start a screen.
//
//   onOpen(ModuleType::SET, [](const Value&) { showDialog<SettingDialog>(); });
//   viewRedirectByModuleType(ModuleType::MAIL, Value::record({{"defaultIdx", 3}}));
//
// Buttons, tables and guides name a screen by the same values, which stand in rules/modules/: a file for each group of
// features. If a feature has a row in the table of opening levels, its value is that row's `e_name`. A value for which
// no feature has a door opens nothing.
#pragma once
#include <functional>
#include <string_view>

#include "base/Value.h"

namespace MainCommand {

// A door that comes back with something, such as the chosen server or a registered account, gives it to the caller's
// `confirm`.
using Confirm = std::function<void(const Value& chosen)>;
using Opener = std::function<void(const Value& extendData, const Confirm& confirm)>;

void onOpen(std::string_view moduleType, Opener opener);
void onOpen(std::string_view moduleType, std::function<void(const Value& extendData)> opener);
void onOpen(std::string_view moduleType, std::function<void(const Value& extendData, const Value& extendData2)> opener);
void viewRedirectByModuleType(std::string_view moduleType, const Value& extendData = {}, Confirm confirm = {});
void viewRedirectByModuleType(std::string_view moduleType, const Value& extendData, const Value& extendData2);

// Puts a gate before a door: `letsIn` is asked first, and when it keeps the player out, it also tells him why.
void onGate(std::string_view moduleType, std::function<bool()> letsIn);

}  // namespace MainCommand
