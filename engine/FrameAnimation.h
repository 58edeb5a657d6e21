// A picture that changes like a film. While it isn't playing, it shows the picture it was given, or nothing.
#pragma once
#include <string>
#include <vector>

#include "engine/Motion.h"
#include "engine/Sprite.h"

class FrameAnimation : public Sprite {
 public:
  // `passes` is how often the film plays; with 0 it runs until it is stopped.
  FrameAnimation(std::vector<std::string> frames, float secondsEach, int passes = 0);
  // `pattern` stands for `count` pictures, numbered from 1: "tank/track_{}.png".
  FrameAnimation(std::string_view pattern, int count, float secondsEach, int passes = 0);

  void start();  // from the first frame
  void stop();
  bool isRunning() const { return running_.isRunning(); }

  std::function<void()> onPass;  // after every pass; it may start, stop or remove the animation

 private:
  void show(float progress);

  std::vector<std::string> frames_;
  float secondsEach_;
  int passes_;
  MotionHandle running_;
  Picture rest_;
  size_t shown_ = 0;
};
