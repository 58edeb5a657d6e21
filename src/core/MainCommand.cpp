#include "core/MainCommand.h"

#include <algorithm>
#include <map>
#include <string>

#include "core/TextUtil.h"

namespace {
constexpr int kNotOpenYet = 50001;

// What a caller brings to a door.
struct Call {
  Value extendData, extendData2;
  MainCommand::Confirm confirm;
};

struct Door {
  std::function<void(const Call&)> opener;
  std::function<bool()> letsIn;
};

std::map<std::string, Door, std::less<>>& doors() {
  static std::map<std::string, Door, std::less<>> all;
  return all;
}

void addDoor(std::string_view moduleType, std::function<void(const Call&)> opener) {
  doors()[std::string(moduleType)].opener = std::move(opener);
}

void open(std::string_view moduleType, const Call& call) {
  const auto found = doors().find(moduleType);
  const Door door = found == doors().end() ? Door() : found->second;
  if (door.letsIn && !door.letsIn()) return;
  if (door.opener) return door.opener(call);
  const auto& known = ModuleType::kDoors;
  if (std::find(known.begin(), known.end(), moduleType) != known.end()) MainCommand::sayNotOpenYet();
}
}  // namespace

void MainCommand::onOpen(std::string_view moduleType, Opener opener) {
  addDoor(moduleType, [opener](const Call& call) { opener(call.extendData, call.confirm); });
}
void MainCommand::onOpen(std::string_view moduleType, std::function<void(const Value&)> opener) {
  addDoor(moduleType, [opener](const Call& call) { opener(call.extendData); });
}
void MainCommand::onOpen(std::string_view moduleType, std::function<void(const Value&, const Value&)> opener) {
  addDoor(moduleType, [opener](const Call& call) { opener(call.extendData, call.extendData2); });
}
void MainCommand::onGate(std::string_view moduleType, std::function<bool()> letsIn) {
  doors()[std::string(moduleType)].letsIn = std::move(letsIn);
}

void MainCommand::viewRedirectByModuleType(std::string_view moduleType, const Value& extendData, Confirm confirm) {
  open(moduleType, {.extendData = extendData, .confirm = std::move(confirm)});
}
void MainCommand::viewRedirectByModuleType(std::string_view moduleType, const Value& extendData,
                                           const Value& extendData2) {
  open(moduleType, {extendData, extendData2});
}

void MainCommand::sayNotOpenYet() { hint(text(kNotOpenYet)); }
