#include "ui/MainScene.h"

#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "core/Http.h"
#include "core/Spinner.h"
#include "core/WebSocket.h"
#include "engine/Stage.h"
#include "ui/Alert.h"
#include "ui/SceneTransition.h"
#include "ui/ScenesManager.h"

namespace {
// Closes the push connection, and with it the chat, when the main scene is gone for good. A battle only covers it.
struct HangsUp : View {
  void onCleanup() override {
    if (dru.webSocket) dru.webSocket->close();
  }
};
}  // namespace

MainScene::MainScene() {
  settle(std::make_unique<HangsUp>());
  // When the last screen above the city has closed, the renewal (ui/Renewal.h) needn't repeat the requests of screens
  // any more. When the last dialog closes, it still must repeat them: a screen that has sent its request may be about
  // to open.
  controllerStack.uncovered = [this] {
    if (controllerStack.size() <= 1) Http::forgetQuestions();
  };
  if (auto& city = ScenesManager::roots().mainController) controllerStack.push(city());
}

void MainScene::entered() {
  BaseScene::entered();
  guideGate().start();
  EventUtil::add(EventUtil::SCENE_TRANSITION_SHOW, visit(), [this](const Value&) { curtain.close(); });
  EventUtil::add(EventUtil::SCENE_TRANSITION_HIDE, visit(), [this](const Value&) { curtain.hide(); });
}

void MainScene::left() {
  BaseScene::left();
  curtain.hide();
}

bool isPlayerFree() {
  const auto* scene = dynamic_cast<MainScene*>(Stage::current().scene());
  return scene && scene->controllerStack.size() == 1 && scene->dialogStack.size() == 0 &&
         !scene->alertSingle.isOpen() && !scene->curtain.node().visible() && !Spinner::isSeen() && !dru.isNoviceGuide &&
         !dru.isTriggerGuide;
}

void whenPlayerIsFree(const Life& life, std::function<void()> tell) {
  Stage::current().realClock.after(life, 1, [&life, tell] { isPlayerFree() ? tell() : whenPlayerIsFree(life, tell); });
}
