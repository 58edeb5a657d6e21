/*
 * Makes MainView the main root screen and keeps the boss times that come with the login reply.
 */
#include "city/install.h"

#include "city/BossNotice.h"
#include "city/MainView.h"
#include "core/LoginSteps.h"
#include "ui/ScenesManager.h"

void city::install() {
  ScenesManager::roots().mainController = [] { return create<MainView>(); };
  onLogin(LoginStep::BossTimes, [](const Value& reply) { model<BossTimes>().main = reply["main"]; });
}
