// A picture over everything while the player enters the game. It leaves with its scene, or at the event
// SCENE_LOAD_HIDE, when the entry has failed.
#pragma once
#include "ui/BaseDialog.h"

class Loading : public BaseDialog {
 public:
  Loading();
  void onEnter() override;
};
