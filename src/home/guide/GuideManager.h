// Runs both guides. The novice guide leads a new player through his first quarter of an hour. A trigger guide announces
// what a new level has opened and points the way there.
//
// A tap is done when it has opened or closed a screen or a dialog. Where a tap changes only what a screen shows, that
// screen tells through GuideGate when it is done. So neither guide goes on if the server has refused what was asked.
#pragma once
#include "core/Dru.h"
#include "engine/Timetable.h"
#include "guide/GuideModel.h"

namespace guide {

class GuideManager : public BaseModel {
 public:
  // --- The novice guide
  void start();                        // once for each login
  void next();                         // screens of downloaded modules will call it, and nextTiggerGuide
  void done(const std::string& what);  // goes on if the present sub-step waits for just that

  // --- A trigger guide
  bool startTiggerGuide(int64_t level);  // false if this level has no trigger guide
  void nextTiggerGuide();

  // --- The guide that runs, whichever it is
  void goOn() { dru.isNoviceGuide ? next() : nextTiggerGuide(); }
  void awaitChange();  // goes on as soon as another screen or dialog lies on top than now
  // If the present target has gone and that of a later tap is there, goes on with that tap. After a lost answer a
  // screen may have closed by itself, or never have opened.
  void catchUp();
  // Leaves out what can't be finished: a sub-step of a trigger guide, or the rest of the novice guide's big step. The
  // guide holds every touch, so the player couldn't get away by himself.
  void passOver();

 private:
  std::vector<std::string> orderPictures();
  void beginAt(Position position);
  void startFirstBattle();
  void play(std::optional<Position> position);
  void ended();

  GuideModel& state_ = model<GuideModel>();
  Life untilFirstBattle_;  // keeps the battle's pictures loaded until the battle itself keeps them
  bool hasStarted_ = false;
  Timetable::Handle awaiting_;
};

}  // namespace guide
