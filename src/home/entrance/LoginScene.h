// The game's first scene: the cover picture and, once the first pictures are loaded, the login panels. The game returns
// here when the player changes the server or his login has lapsed.
#pragma once
#include "ui/BaseScene.h"

namespace entrance {

class LoginScene : public BaseScene {
 public:
  LoginScene();
};

}  // namespace entrance
