#include "core/ActivitiesCommand.h"

#include <map>
#include <string>

#include "core/MainCommand.h"

namespace {
using Opener = std::function<void(const Value&)>;

std::map<std::string, Opener, std::less<>>& openers() {
  static std::map<std::string, Opener, std::less<>> all;
  return all;
}
}  // namespace

void ActivitiesCommand::onActivity(std::string_view name, Opener opener) {
  openers()[std::string(name)] = std::move(opener);
}

void ActivitiesCommand::showActivity(std::string_view name, const Value& extendData) {
  const auto found = openers().find(name);
  if (found == openers().end()) return MainCommand::sayNotOpenYet();
  const Opener opener = found->second;
  opener(extendData);
}
