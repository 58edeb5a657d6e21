// A fight over the main scene, behind the doors that have just closed there.
#pragma once
#include "ui/BaseScene.h"

class BattleScene : public BaseScene {
 public:
  BattleScene();

 protected:
  void entered() override;
};
