#include "core/ErrorHook.h"

#include <new>

#include "base/Log.h"
#include "core/Analytics.h"
#include "core/Dru.h"
#include "core/GnuLinux.h"
#include "engine/Attempt.h"
#include "engine/Stage.h"

namespace {
void showToDevelopers(const std::string& heading, const std::string& message) {
  if (dru.DEBUG && dru.debugger) dru.debugger->show(heading + "\n\t" + message);
}

bool isForWantOfMemory(const std::exception_ptr& error) try {
  std::rethrow_exception(error);
} catch (const std::bad_alloc&) {
  return true;
} catch (...) {
  return false;
}
}  // namespace

void installErrorHook() {
  onUncaught = [](const std::exception_ptr& error) {
    if (isForWantOfMemory(error)) Stage::current().pictures->giveBack();  // first, as reporting needs memory, too
    const std::string message = wordsOf(error) + traceOf(error);
    logError("{}", message);
    showToDevelopers("Error", message);
    Analytics::onCrash(message);
  };
}

void showFaultsOnDebugPanel() {
  // The debug panel shows the fault with the next frame: the fault may lie in a scene that is still being built.
  setFaultListener(
      [](const std::string& fault) { Stage::current().mailroom.post([fault] { showToDevelopers("Fault", fault); }); });
}
