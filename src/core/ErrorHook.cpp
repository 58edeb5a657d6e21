#include "core/ErrorHook.h"

#include "base/Log.h"
#include "core/Analytics.h"
#include "core/Dru.h"
#include "engine/Attempt.h"

void installErrorHook() {
  onUncaught = [](const std::exception_ptr& error) {
    const std::string message = wordsOf(error);
    logError("{}", message);
    if (dru.DEBUG && dru.debugger) dru.debugger->show("Error\n\t" + message);
    Analytics::onCrash(message);
  };
}
