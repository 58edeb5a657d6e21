/*
 * Keeps two registries by module type: doors, which open screens, and gates, which may refuse.
 * Openers come in three signatures, and each `onOpen` wraps its own into one that takes a
 * `DoorCall`, so either form of `viewRedirectByModuleType` can reach any door. Both forms end in
 * `open`.
 */
#include "core/MainCommand.h"

#include <string>

#include "core/Registry.h"

namespace {
// What a caller of viewRedirectByModuleType hands to the feature that opens the screen.
struct DoorCall {
  // An opener gets only the parts that its signature names; the others are dropped without notice.
  Value extendData, extendData2;
  MainCommand::Confirm confirm;
};

Registry<std::string, std::function<void(const DoorCall&)>> doors("door");
Registry<std::string, std::function<bool()>> gates("gate");

void addDoor(std::string_view moduleType, std::function<void(const DoorCall&)> opener) {
  doors.add(std::string(moduleType), std::move(opener));
}

// The gate is asked before the door is looked up, so a refusing gate can speak even where no door
// exists. A module type without a gate is open to everybody.
void open(std::string_view moduleType, const DoorCall& call) {
  if (const auto* letsIn = gates.find(moduleType); letsIn && !(*letsIn)()) return;
  if (const auto* opener = doors.find(moduleType)) (*opener)(call);
}
}  // namespace

// `confirm` is empty when the caller gave none, and calling an empty function throws, so an opener
// must test it first.
void MainCommand::onOpen(std::string_view moduleType, Opener opener) {
  addDoor(moduleType, [opener](const DoorCall& call) { opener(call.extendData, call.confirm); });
}
void MainCommand::onOpen(std::string_view moduleType, std::function<void(const Value&)> opener) {
  addDoor(moduleType, [opener](const DoorCall& call) { opener(call.extendData); });
}
void MainCommand::onOpen(std::string_view moduleType, std::function<void(const Value&, const Value&)> opener) {
  addDoor(moduleType, [opener](const DoorCall& call) { opener(call.extendData, call.extendData2); });
}
void MainCommand::onGate(std::string_view moduleType, std::function<bool()> letsIn) {
  gates.add(std::string(moduleType), std::move(letsIn));
}

void MainCommand::viewRedirectByModuleType(std::string_view moduleType, const Value& extendData, Confirm confirm) {
  open(moduleType, {.extendData = extendData, .confirm = std::move(confirm)});
}
void MainCommand::viewRedirectByModuleType(std::string_view moduleType, const Value& extendData,
                                           const Value& extendData2) {
  open(moduleType, {extendData, extendData2});
}
