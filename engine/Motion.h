// Motions: what a node does over time. They are written in the order in which they happen:
//
//   toast.run(Sequence(ScaleTo(0.1, 1), Wait(1), MoveBy(0.5, {0, 80}), Remove()));
//
// A running motion pauses while its node is off the stage, and ends with the node. Moves of one node add up, so a tank
// can drift, recoil and dodge at once, and setPosition() during a move shifts the rest of it. Times are seconds of the
// stage clock.
#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/Geometry.h"

class Node;

// An Ease turns the share of a motion's time that has passed into how far the motion is; both go from 0 to 1.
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

struct MotionStep;  // what a motion does, see MotionStep.h

class Motion {
 public:
  explicit Motion(std::shared_ptr<const MotionStep> step) : step_(std::move(step)) {}
  // The same motion, but with its progress changed by `ease`. In a sequence or a group, this changes each motion by
  // itself.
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
// A motion that only calls `progress`, in each frame, with the share of its time that has passed: 0 to 1.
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

// Stops a motion, or tells whether it still runs. The motion goes on if the handle is dropped.
class MotionHandle {
 public:
  MotionHandle() = default;
  explicit MotionHandle(const std::shared_ptr<RunningMotion>& motion) : motion_(motion) {}
  void stop();
  bool isRunning() const;

 private:
  std::weak_ptr<RunningMotion> motion_;
};
