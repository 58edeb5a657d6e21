/*
 * Plays a list of pictures on a sprite by turning the progress of a motion into the number of a
 * frame. `start` remembers the picture the sprite had, `show` changes it as the motion goes on,
 * and `stop` puts the remembered one back, whether it is called from outside or by the motion
 * itself after the last pass.
 */
#include "engine/FrameAnimation.h"

#include <algorithm>

#include "base/Text.h"

namespace {
std::vector<std::string> numbered(std::string_view pattern, int count) {
  std::vector<std::string> names;
  for (int number = 1; number <= count; ++number) names.push_back(replaceAll(pattern, "{}", std::to_string(number)));
  return names;
}
}  // namespace

FrameAnimation::FrameAnimation(std::vector<std::string> frames, float secondsEach, int passes)
    : frames_(std::move(frames)), secondsEach_(secondsEach), passes_(passes) {
  // An empty list gets one empty name, so that `frames_.size() - 1` in `show` can't wrap around.
  if (frames_.empty()) frames_.emplace_back();
}

FrameAnimation::FrameAnimation(std::string_view pattern, int count, float secondsEach, int passes)
    : FrameAnimation(numbered(pattern, count), secondsEach, passes) {}

void FrameAnimation::start() {
  // Stopping comes first: a film that still runs would otherwise leave one of its frames in
  // `rest_`.
  stop();
  rest_ = picture();
  // One past the last index equals no frame, so the first `show` sets a picture in any case.
  shown_ = frames_.size();
  Motion pass =
      Sequence(Follow(secondsEach_ * frames_.size(), [this](float progress) { show(progress); }), Call([this] {
                 // A copy, as the handler may remove the animation and `onPass` with it while it
                 // is still running.
                 auto hear = onPass;
                 if (hear) hear();
               }));
  running_ = run(passes_ > 0 ? Sequence(Repeat(passes_, pass), Call([this] { stop(); })) : Forever(pass));
}

void FrameAnimation::stop() {
  if (!isRunning()) return;
  running_.stop();
  setPicture(rest_);
}

void FrameAnimation::show(float progress) {
  constexpr float crumb = 1e-4f;  // against rounding: the third of three frames must begin at two thirds
  // With three frames a progress of 0.6666 gives 2.0001, so frame 2. At 1 the product is a little
  // over 3, and `min` holds it at 2.
  size_t frame = std::min(size_t((progress + crumb) * frames_.size()), frames_.size() - 1);
  if (frame != shown_) setPicture(frames_[frame]);
  shown_ = frame;
}
