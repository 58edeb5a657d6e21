// Switches between the scenes: login, the main scene with the city, and a battle over it. A switch takes effect with
// the next frame.
#pragma once
#include <functional>

#include "ui/BaseScene.h"

namespace ScenesManager {

// What the scenes show at first. The features that own them give it when they are installed.
struct Roots {
  std::function<Own<Scene>()> loginScene;
  std::function<Own<Node>()> mainController, battleController;
};
Roots& roots();

void showLoginScene();  // in place of all other scenes
void showMainScene();
void showBattleScene();  // in place of the running scene: the guide's first battle
// Shows a battle over the running scene, once that scene's doors have closed and `pictures`, with which the battle
// begins, have been read.
void pushBattleScene(std::vector<std::string> pictures = {});
void popScene();  // the battle leaves, and the scene beneath comes back

}  // namespace ScenesManager
