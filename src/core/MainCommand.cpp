#include "core/MainCommand.h"

#include <algorithm>
#include <map>
#include <string>

#include "core/TextUtil.h"

namespace {
constexpr int kNotOpenYet = 50001;

struct Door {
  MainCommand::Opener opener;
  std::function<bool()> letsIn;
};

std::map<std::string, Door, std::less<>>& doors() {
  static std::map<std::string, Door, std::less<>> all;
  return all;
}
}  // namespace

void MainCommand::onOpen(std::string_view moduleType, Opener opener) {
  doors()[std::string(moduleType)].opener = std::move(opener);
}
void MainCommand::onOpen(std::string_view moduleType, std::function<void(const Value&)> opener) {
  onOpen(moduleType, [opener = std::move(opener)](const Value& extendData, const Confirm&) { opener(extendData); });
}
void MainCommand::onGate(std::string_view moduleType, std::function<bool()> letsIn) {
  doors()[std::string(moduleType)].letsIn = std::move(letsIn);
}

void MainCommand::viewRedirectByModuleType(std::string_view moduleType, const Value& extendData, Confirm confirm) {
  const auto found = doors().find(moduleType);
  const Door door = found == doors().end() ? Door() : found->second;
  if (door.letsIn && !door.letsIn()) return;
  if (door.opener) return door.opener(extendData, confirm);
  const auto& known = ModuleType::kDoors;
  if (std::find(known.begin(), known.end(), moduleType) != known.end()) sayNotOpenYet();
}

void MainCommand::sayNotOpenYet() { hint(text(kNotOpenYet)); }
