// Motions: what a node does over time. Written as they are told:
//
//   toast.run(Sequence(ScaleTo(0.1, 1), Wait(1), MoveBy(0.5, {0, 80}), Remove()));
//
// They live on the stage: they pause while their node is off it and end with it. Moves of one node add up, so a tank
// can drift, recoil and dodge at once, and a position set by hand during a move holds. Times are seconds of the stage
// clock.
#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/Geometry.h"

class Node;

// How far a motion is, from 0 to 1, given how much of its time has passed.
using Ease = std::function<float(float)>;
float sineIn(float t);
float sineOut(float t);
float sineInOut(float t);
float exponentialIn(float t);
float exponentialOut(float t);
float exponentialInOut(float t);
float backIn(float t);
float backOut(float t);
float backInOut(float t);
Ease powerOut(float rate);

struct MotionStep;  // one kind of motion at work

class Motion {
 public:
  explicit Motion(std::shared_ptr<const MotionStep> step) : step_(std::move(step)) {}
  // The same motion with another course in time. Of several motions in a sequence or a group, each is eased.
  Motion eased(const Ease& ease) const;
  const MotionStep& step() const { return *step_; }

 private:
  std::shared_ptr<const MotionStep> step_;
};

Motion MoveTo(float seconds, Point to);
Motion MoveBy(float seconds, Point by);
Motion CurveTo(float seconds, Point control1, Point control2, Point to);
Motion ScaleTo(float seconds, float both);
Motion ScaleTo(float seconds, float x, float y);
Motion TurnTo(float seconds, float degrees);
Motion TurnBy(float seconds, float degrees);
Motion FadeTo(float seconds, int opacity);
Motion FadeIn(float seconds);
Motion FadeOut(float seconds);
// Calls `progress` with how far the time has run, from 0 to 1.
Motion Follow(float seconds, std::function<void(float)> progress);

Motion Place(Point at);
Motion Wait(float seconds);
Motion Call(std::function<void()> function);
Motion Remove();  // the node leaves for good

Motion InTurn(std::vector<Motion> motions);
Motion AtOnce(std::vector<Motion> motions);
template <class... Motions>
Motion Sequence(Motions... motions) {
  return InTurn({std::move(motions)...});
}
template <class... Motions>
Motion Together(Motions... motions) {
  return AtOnce({std::move(motions)...});
}
Motion Repeat(int times, Motion motion);
Motion Forever(Motion motion);

struct RunningMotion;

// Stops a running motion or tells whether it still runs. Dropping the handle changes nothing.
class MotionHandle {
 public:
  MotionHandle() = default;
  explicit MotionHandle(const std::shared_ptr<RunningMotion>& motion) : motion_(motion) {}
  void stop();
  bool isRunning() const;

 private:
  std::weak_ptr<RunningMotion> motion_;
};
