/*
 * Counts frames with one timer, while a second one writes the sums each second and sets them back
 * to zero.
 */
#include "ui/FrameRate.h"

#include "base/Text.h"
#include "engine/Stage.h"

FrameRate::FrameRate() : Label("", {.size = 16, .outline = 1}) {
  setAnchor({0, 0});
  setPosition({5, 2});
}

void FrameRate::entered() {
  Stage& stage = Stage::current();
  // Both timers hang on the visit, so they end when the label leaves the stage and entering again
  // doesn't double them.
  stage.realClock.every(visit(), 0, [this, &stage](float) {
    ++frames_;
    drawn_ += stage.drewLastFrame();
  });
  stage.realClock.every(visit(), 1, [this](float) {
    setText(fillIn("%d fps, %d drawn", frames_, drawn_));
    frames_ = drawn_ = 0;
  });
}
