#include "app/App.h"

#include <cmath>
#include <stdexcept>

#include "app/features.h"
#include "base/Clock.h"
#include "base/Log.h"
#include "core/Analytics.h"
#include "core/Config.h"
#include "core/Dnspod.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/Runtime.h"
#include "core/TextUtil.h"
#include "engine/Stage.h"
#include "entrance/LoginService.h"
#include "ui/Modules.h"
#include "ui/Renewal.h"
#include "ui/ScenesManager.h"

namespace {
constexpr TextId kFindingServer = 70046_text, kPressAgain = 70045_text;
constexpr char kToBackground[] = "event_come_to_background1", kToForeground[] = "event_come_to_foreground1";

// Without them every gate would stand open, and the guide would end before it began.
void loadEssentialTables() {
  for (const auto& [table, file] : {std::pair{"function_open", "gongneng_open"},
                                    {"step_guide", "new_user_guide"},
                                    {"novice_guide", "novice_guide"}})
    if (!config(table).exists())
      throw std::runtime_error(fillIn("its file %s.json is missing or damaged. Please install it again", file));
}

// A first press of the phone's back key only warns; a second one soon after leaves the game.
void listenToBackKey() {
  Stage::current().listenToKeys(dru.life, [last = -10.0](Key key) mutable {
    if (key != Key::Back) return;
    double now = std::floor(wallTime());
    if (now - last > 1.5) {
      last = now;
      hint(text(kPressAgain));
    } else {
      Analytics::doAction("onExitGame");
      Stage::current().quit();
    }
  });
}

void listenToBackground() {
  static double left = 0;
  EventUtil::add(kToBackground, dru.life, [](const Value&) { left = wallTime(); });
  EventUtil::add(kToForeground, dru.life, [](const Value&) { logInfo("away for {} s", wallTime() - left); });
  Stage::current().onAway = [](bool isAway) { EventUtil::dispatch(isAway ? kToBackground : kToForeground); };
}

void start() {
  listenToBackKey();
  listenToBackground();
  Runtime::start();
  Renewal::start();
  entrance::LoginService::getAnnounce();
  ScenesManager::showLoginScene();
}
}  // namespace

void App::run() {
  loadEssentialTables();
  Modules::init();
  installFeatures();
  EventUtil::dispatch(EventUtil::ERROR_MESSAGE, text(kFindingServer));
  if (dru.httpDns.host.empty()) return start();
  Dnspod::query(dru.SERVER_DOMAIN, dru.life, [](const auto& address) {
    if (address) dru.SERVER_IP = *address;
    start();
  });
}
