#include "core/ActivitiesCommand.h"

#include "core/MainCommand.h"

void ActivitiesCommand::showActivity(std::string_view name, std::function<void()> callBack1) {
  dispatcher.show ? dispatcher.show(std::string(name), std::move(callBack1)) : MainCommand::sayNotOpenYet();
}

bool ActivitiesCommand::canShow(std::string_view name) { return dispatcher.canShow && dispatcher.canShow(name); }
