#include "core/ActivitiesCommand.h"

#include <string>

#include "core/MainCommand.h"
#include "core/Registry.h"

namespace {
using Opener = std::function<void(const Value&)>;

Registry<std::string, Opener> openers("activity");
}  // namespace

void ActivitiesCommand::onActivity(std::string_view name, Opener opener) {
  openers.add(std::string(name), std::move(opener));
}

bool ActivitiesCommand::canShow(std::string_view name) { return openers.find(name); }

void ActivitiesCommand::showActivity(std::string_view name, const Value& extendData) {
  const Opener* open = openers.find(name);
  open ? (*open)(extendData) : MainCommand::sayNotOpenYet();
}
