#include "app/App.h"

#include <cmath>
#include <stdexcept>

#include "app/Escape.h"
#include "app/features.h"
#include "base/Clock.h"
#include "base/Files.h"
#include "base/Log.h"
#include "core/Analytics.h"
#include "core/Config.h"
#include "core/Dnspod.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/InternationalUtil.h"
#include "core/Runtime.h"
#include "core/TextUtil.h"
#include "engine/Stage.h"
#include "engine/net/Storage.h"
#include "entrance/LoginService.h"
#include "ui/Alert.h"
#include "ui/Modules.h"
#include "ui/Renewal.h"
#include "ui/ScenesManager.h"

namespace {
constexpr TextId kFindingServer = 70046_text, kPressAgain = 70045_text;

// Ends the program if one of these tables is missing: without the first every feature would be open at any level, and
// without the guides' tables the beginner's guide would be over before it began.
void loadEssentialTables() {
  for (const auto& [table, file] : {std::pair{"function_open", "gongneng_open"},
                                    {"step_guide", "new_user_guide"},
                                    {"novice_guide", "novice_guide"}})
    if (!config(table).exists())
      throw std::runtime_error(fillIn("its file %s.json is missing or damaged. Please install it again", file));
}

// The first press of the phone's back key only shows a warning; a second one soon after leaves the game. The time
// between them is measured by a clock that no change of the phone's date disturbs.
void listenToBackKey() {
  Stage::current().listenToKeys(dru.life, [last = -10.0](Key key) mutable {
    if (key == Key::Escape) return closeWithEscape();
    if (key != Key::Back) return;
    const double now = std::floor(steadyTime());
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
  EventUtil::add(EventUtil::TO_BACKGROUND, dru.life, [](const Value&) { left = wallTime(); });
  EventUtil::add(EventUtil::TO_FOREGROUND, dru.life, [](const Value&) { logInfo("away for {} s", wallTime() - left); });
  EventUtil::add(EventUtil::SDK_EVENT, dru.life, [](const Value& said) { logInfo("SDKEvent {}", said); });
  Stage::current().onAway = [](bool isAway) {
    EventUtil::dispatch(isAway ? EventUtil::TO_BACKGROUND : EventUtil::TO_FOREGROUND);
  };
}

// Warns the player before he plays if the game can't save on this device, or if what it has saved there is damaged: a
// player without an account would lose his commander.
void tellOfStorage() {
  constexpr InternationalUtil::Words kNotice{"Notice", "提示"}, kUnderstood{"OK", "知道了"},
      kNoRoom{
          "The game can't save anything on this device. Please free some space first, or a visitor's commander is "
          "lost when you close the game.",
          "游戏无法在本设备上保存数据。请先清理存储空间，否则关闭游戏后，游客的指挥官将会丢失。"},
      kUnwritable{
          "The game can't write to its folder %s. Please allow that first, or a visitor's commander is lost when you "
          "close the game.",
          "游戏无法写入文件夹 %s。请先允许写入，否则关闭游戏后，游客的指挥官将会丢失。"},
      kDamaged{
          "The game data on this device is damaged. Log in with your account to get your commander back. Without an "
          "account you have to start over.",
          "本设备上的游戏数据已损坏。登录账号即可找回指挥官；未绑定账号的游客只能重新开始。"},
      kRestored{"A damaged file was repaired. Nothing is lost.", "已用备份修复损坏的文件，数据没有丢失。"};
  dru.storage->save(Stage::current().mailroom, dru.life, [=](bool isWritable) {
    if (isWritable && dru.storage->found() == Kept::OnlyInCopy) return hint(kRestored());
    if (isWritable && dru.storage->found() != Kept::Damaged) return;
    const std::string folder = dru.writablePath;
    const std::error_code fault = whyUnwritable(folder);
    const bool isForbidden = fault && fault != std::errc::no_space_on_device;
    alert().show({.title = {kNotice()},
                  .content = {isWritable    ? kDamaged()
                              : isForbidden ? fillIn(kUnwritable(), folder)
                                            : kNoRoom()},
                  .size = {600, 300},
                  .flags = {{kUnderstood()}}});
  });
}

void start() {
  listenToBackKey();
  listenToBackground();
  Runtime::start();
  Renewal::start();
  entrance::LoginService::getAnnounce();
  ScenesManager::showLoginScene();
  Stage::current().realClock.after(dru.life, 0, tellOfStorage);  // its warning is shown on the login scene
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
