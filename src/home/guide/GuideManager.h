// Runs both guides. The novice guide leads a new player through his first quarter of an hour; a trigger guide announces
// what a level has opened and points the way there. Neither sees what he does: the screens tell, through GuideGate.
#pragma once
#include "guide/GuideModel.h"

namespace guide {

inline constexpr char GUIDE_CHANGED[] = "guideChanged";  // a trigger guide has begun, or either guide ended

class GuideManager : public BaseModel {
 public:
  // --- The novice guide
  void start();  // once for each login
  void next();

  // --- A trigger guide
  bool startTiggerGuide(int64_t level);  // false when that level has none
  void nextTiggerGuide();

  // The present sub-step cannot be finished. The guide holds every touch, so it has to find the way out itself.
  void passOver();

 private:
  std::vector<std::string> orderPictures();
  void beginAt(int64_t step);
  void startFirstBattle();
  void play(std::optional<Position> position);
  void ended();

  GuideModel& state_ = model<GuideModel>();
  Life untilFirstBattle_;  // keeps its pictures, until the battle does so itself
  bool hasStarted_ = false;
};

}  // namespace guide
