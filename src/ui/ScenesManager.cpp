/*
 * Hands each change of scene to the stage. Only pushBattleScene() delays it, until the running
 * scene's curtain is closed.
 */
#include "ui/ScenesManager.h"

#include "core/Dru.h"
#include "engine/Stage.h"
#include "ui/BattleScene.h"
#include "ui/MainScene.h"
#include "ui/SceneTransition.h"

ScenesManager::Roots& ScenesManager::roots() {
  // Built at the first call, so features can fill it in whatever order they are installed.
  static Roots roots;
  return roots;
}

void ScenesManager::showLoginScene() {
  dru.isNoviceGuide = dru.isTriggerGuide = false;  // or the guide would hold the login's touches
  // `loginScene` must have been set by now, as calling an empty std::function throws.
  Stage::current().replaceAllScenes(roots().loginScene());
}

void ScenesManager::showMainScene() { Stage::current().replaceScene(make<MainScene>()); }
void ScenesManager::showBattleScene() { Stage::current().replaceScene(make<BattleScene>()); }

// The battle is built within the callback, thus not before the pictures are there.
void ScenesManager::pushBattleScene(std::vector<std::string> pictures) {
  runningScene().curtain.close([] { Stage::current().pushScene(make<BattleScene>()); }, std::move(pictures));
}

void ScenesManager::popScene() { Stage::current().popScene(); }
