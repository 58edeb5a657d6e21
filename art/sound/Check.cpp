#include "Check.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "Loudness.h"

namespace {
float rms(const Sound& sound, size_t from, size_t count) {
  float power = 0;
  for (size_t i = from; i < from + count; ++i) {
    float left = sound.left[i % sound.size()], right = sound.right[i % sound.size()];
    power += left * left + right * right;
  }
  return std::sqrt(power / (2 * count));
}

// How sharply the sound bends where a loop begins again, compared with the sharpest bend close by. A high value is
// heard as a crack.
float crack(const Sound& sound) {
  constexpr size_t kAround = kRate / 10;
  float worst = 0;
  for (const auto* channel : {&sound.left, &sound.right}) {
    auto bend = [&](size_t i) {
      auto at = [&](size_t k) { return (*channel)[k % sound.size()]; };
      return std::abs(at(i - 1) - 2 * at(i) + at(i + 1));
    };
    float usual = 1e-4f, seam = std::max(bend(sound.size() - 1), bend(sound.size()));
    for (size_t i = 2; i < kAround; ++i) usual = std::max({usual, bend(sound.size() - i), bend(sound.size() - 1 + i)});
    worst = std::max(worst, seam / usual);
  }
  return worst;
}

// How quiet the sound gets where a loop begins again, compared with the sound around.
float gap(const Sound& sound) {
  constexpr size_t kMoment = kRate / 400, kAround = kRate / 20;
  float quietest = 1;
  for (size_t i = sound.size() - kAround; i < sound.size() + kAround; i += kMoment / 2)
    quietest = std::min(quietest, rms(sound, i, kMoment));
  return quietest / rms(sound, sound.size() - 4 * kAround, 8 * kAround);
}

// How much of a sound is lost on the small speaker of a phone, which plays no basses.
float lostOnPhone(const Sound& sound) {
  Sound heard = sound;
  for (auto* channel : {&heard.left, &heard.right}) {
    Wave wave(0);
    wave.samples.swap(*channel);
    *channel = wave.high(450).high(450).samples;
  }
  return loudnessOf(sound) - loudnessOf(heard);
}
}  // namespace

std::string faultsOf(const Sound& sound, float loudness) {
  std::string faults;
  auto expect = [&](bool fine, const char* what, float value) {
    char text[100];
    std::snprintf(text, sizeof text, "%s%s: %.2f", faults.empty() ? "" : "; ", what, value);
    if (!fine) faults += text;
  };
  if (sound.size() < kRate / 100) return "hardly a sound";
  float heard = loudnessOf(sound), peak = peakOf(sound);
  expect(std::abs(heard - loudness) < 1, "its loudness in LUFS is not the one asked for", heard);
  expect(peak < -1, "it is overloaded, peak in dB", peak);
  expect(lostOnPhone(sound) < 7, "a phone hardly plays it, so many dB are lost", lostOnPhone(sound));
  if (sound.loops()) {
    expect(crack(sound) < 1.5f, "it cracks where it begins again, by the factor", crack(sound));
    expect(gap(sound) > .01f, "it falls silent where it begins again, to the part", gap(sound));
  } else {
    constexpr size_t kEnd = kRate / 1000;
    float end = rms(sound, sound.size() - kEnd, kEnd);
    expect(end < .002f, "it breaks off, at the level", end);
  }
  return faults;
}
