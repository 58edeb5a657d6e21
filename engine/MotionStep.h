// How motions work inside. Only Motion.cpp and Node.cpp need this.
#pragma once
#include "engine/Motion.h"

// One motion of one node while it runs.
struct RunningMotion {
  Node* node = nullptr;
  std::unique_ptr<MotionStep> step;
  bool stopped = false;

  bool mayGoOn() const;  // false once a callback stopped it or took its node off the stage
};

struct MotionStep {
  virtual ~MotionStep() = default;
  virtual std::unique_ptr<MotionStep> copy() const = 0;  // a new step that does the same, ready to start
  virtual void start(RunningMotion&) {}
  // Moves the node on by so many seconds. The result is negative while the motion goes on; when it has ended, the
  // result is how many of the seconds are left over.
  virtual float advance(RunningMotion&, float seconds) = 0;
  virtual void ease(const Ease&) {}
};
