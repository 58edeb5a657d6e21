// The scene of the game itself: the city at the bottom, and every screen opened from it.
#pragma once
#include "ui/BaseScene.h"

class MainScene : public BaseScene {
 public:
  MainScene();

 protected:
  void entered() override;
  void left() override;
};
