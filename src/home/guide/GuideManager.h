// Runs both guides. The novice guide leads a new player through his first quarter of an hour. A trigger guide announces
// what a new level has opened and points the way there. The screens report through GuideGate what the player has done.
#pragma once
#include "guide/GuideModel.h"

namespace guide {

class GuideManager : public BaseModel {
 public:
  // --- The novice guide
  void start();  // once for each login
  void next();

  // --- A trigger guide
  bool startTiggerGuide(int64_t level);  // false if this level has no trigger guide
  void nextTiggerGuide();

  // Leaves out what can't be finished: a sub-step of a trigger guide, or the rest of the novice guide's big step. The
  // guide holds every touch, so the player couldn't get away by himself.
  void passOver();

 private:
  std::vector<std::string> orderPictures();
  void beginAt(int64_t step);
  void startFirstBattle();
  void play(std::optional<Position> position);
  void ended();

  GuideModel& state_ = model<GuideModel>();
  Life untilFirstBattle_;  // keeps the battle's pictures loaded until the battle itself keeps them
  bool hasStarted_ = false;
};

}  // namespace guide
