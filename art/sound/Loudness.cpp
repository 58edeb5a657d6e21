/*
 * Both measures feed a sound in steps of 10 ms to a fresh libebur128 state, whose mode decides
 * what can be read from it: loudness after each step or over the whole, or the peak at the end.
 */
#include "Loudness.h"

#include <ebur128.h>

#include <algorithm>
#include <cmath>
#include <memory>

namespace {
constexpr float kShort = 5;  // seconds up to which a sound counts as an effect
constexpr size_t kStep = kRate / 100;

using Ear = std::unique_ptr<ebur128_state, void (*)(ebur128_state*)>;

// Listens to a sound from its start to a little silence after its end.
template <class Heard>
Ear listen(const Sound& sound, int mode, Heard heard) {
  Ear ear(ebur128_init(2, kRate, mode), [](ebur128_state* e) { ebur128_destroy(&e); });
  std::vector<float> step(2 * kStep);
  // Half a second of silence lets the last samples pass the filters and fill the 400 ms blocks
  // that loudness is measured in.
  for (size_t at = 0; at < sound.size() + kRate / 2; at += kStep) {
    for (size_t i = 0; i < kStep; ++i) {
      step[2 * i] = at + i < sound.size() ? sound.left[at + i] : 0;
      step[2 * i + 1] = at + i < sound.size() ? sound.right[at + i] : 0;
    }
    ebur128_add_frames_float(ear.get(), step.data(), kStep);
    heard(ear.get());
  }
  return ear;
}
}  // namespace

float loudnessOf(const Sound& sound) {
  // Silence stays at minus infinity.
  double loudness = -HUGE_VAL;
  if (sound.size() < kShort * kRate)
    listen(sound, EBUR128_MODE_M, [&](ebur128_state* ear) {
      double moment;
      ebur128_loudness_momentary(ear, &moment);
      // Each value covers the last 400 ms, so a bang's quiet tail can't lower the result.
      loudness = std::max(loudness, moment);
    });
  else
    ebur128_loudness_global(listen(sound, EBUR128_MODE_I, [](ebur128_state*) {}).get(), &loudness);
  return float(loudness);
}

float peakOf(const Sound& sound) {
  Ear ear = listen(sound, EBUR128_MODE_TRUE_PEAK, [](ebur128_state*) {});
  double left = 0, right = 0;
  ebur128_true_peak(ear.get(), 0, &left);
  ebur128_true_peak(ear.get(), 1, &right);
  // A peak of .5 gives about -6 dB.
  return 20 * std::log10(float(std::max(left, right)));
}
