// The scene of the game itself: the city at the bottom, and every screen opened from it.
#pragma once
#include <functional>

#include "base/Life.h"
#include "ui/BaseScene.h"

class MainScene : public BaseScene {
 public:
  MainScene();

 protected:
  void entered() override;
  void left() override;
};

// Whether the player is free to hear news that he hasn't asked for: at home in the city, with nothing open or about to
// open, and no guide leading him.
bool isPlayerFree();
// Calls `tell` as soon as isPlayerFree(), but not within the first second.
void whenPlayerIsFree(const Life& life, std::function<void()> tell);
