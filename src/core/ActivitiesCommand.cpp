/*
 * Passes calls on to the functions in `dispatcher`. While these are unset, showing does nothing
 * and canShow() answers false.
 */
#include "core/ActivitiesCommand.h"

void ActivitiesCommand::showActivity(std::string_view name, std::function<void()> callBack1,
                                     std::function<void()> callBack2) {
  if (dispatcher.show) dispatcher.show(std::string(name), std::move(callBack1), std::move(callBack2));
}

bool ActivitiesCommand::canShow(std::string_view name) { return dispatcher.canShow && dispatcher.canShow(name); }
