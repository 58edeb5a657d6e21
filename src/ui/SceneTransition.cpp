/*
 * Moves two doors between closed and open, with `gap_` as the one measure of where they stand.
 * Closing slides first, then waits for the pictures, and only then calls back. While a callback is
 * waiting, hide() does nothing, so the curtain can't vanish beneath a pending change of scene.
 */
#include "ui/SceneTransition.h"

#include <cmath>

#include "engine/Motion.h"
#include "ui/LargePictures.h"

namespace {
constexpr float kSeconds = 0.4f;
}

SceneTransition::SceneTransition() : BaseView("view/common/SceneTransition") { node().setVisible(false); }

void SceneTransition::close(std::function<void()> closed, std::vector<std::string> pictures) {
  if (!closed && closed_) return;  // the doors are closing already, and a callback waits for them
  closed_ = std::move(closed);
  const auto tell = guarded(life(), [this] {
    // Emptied before the call, so that the callback itself may hide or close the curtain again.
    if (auto closed = std::exchange(closed_, nullptr)) closed();
  });
  slide(0, [=, pictures = std::move(pictures)] { afterPictures(pictures, tell); });
}

void SceneTransition::open() {
  gap_ = 0;
  slide(1, [this] { hide(); });
}

void SceneTransition::hide() {
  if (closed_) return;
  node().stopMotions();
  node().setVisible(false);
  gap_ = 1;
}

// Starts from where the doors stand and takes time in proportion: from 0.5 to 0 it needs 0.2 s.
// Stopping the motions also drops the former slide's `done`.
void SceneTransition::slide(float to, std::function<void()> done) {
  node().stopMotions();
  node().setVisible(true);
  stand(gap_);
  auto follow = [this, from = gap_, to](float t) { stand(from + (to - from) * t); };
  node().run(Sequence(Follow(kSeconds * std::abs(to - gap_), follow).eased(sineInOut), Call(std::move(done))));
}

void SceneTransition::stand(float gap) {
  gap_ = gap;
  door1.setPosition({door1.position().x, shut1_ + gap * door1.size().height});
  door2.setPosition({door2.position().x, shut2_ - gap * door2.size().height});
}
