// How fast the game runs, for its developers: the frames of the last second, and how many of them had to be drawn.
#pragma once
#include "engine/Label.h"

class FrameRate : public Label {
 public:
  FrameRate();

 protected:
  void entered() override;

 private:
  int frames_ = 0, drawn_ = 0;
};
