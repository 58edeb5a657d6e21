/*
 * Puts the battle's root view on the stack, if one is set, before entered() opens the doors.
 */
#include "ui/BattleScene.h"

#include "ui/SceneTransition.h"
#include "ui/ScenesManager.h"

BattleScene::BattleScene() {
  if (auto& battle = ScenesManager::roots().battleController) controllerStack.push(battle());
}

void BattleScene::entered() {
  BaseScene::entered();
  curtain.open();
}
