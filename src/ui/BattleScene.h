// The scene of a fight. It begins behind the closed doors of the curtain (SceneTransition.h), which then open.
#pragma once
#include "ui/BaseScene.h"

class BattleScene : public BaseScene {
 public:
  BattleScene();

 protected:
  void entered() override;
};
