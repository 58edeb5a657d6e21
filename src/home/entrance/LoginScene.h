// The first scene of every run, and the one to which a change of server or a lapsed login leads back: the cover, then
// the login panels as soon as the first pictures are ready.
#pragma once
#include "ui/BaseScene.h"

namespace entrance {

class LoginScene : public BaseScene {
 public:
  LoginScene();
};

}  // namespace entrance
