/*
 * Computes waves sample by sample: free functions create a wave, and the methods of Wave then
 * change its samples in place and return the same object, so calls chain and take effect in the
 * order written. The three filters share one routine, and metal hands its random modes to struck.
 * Random numbers come from one generator per thread, so a sound repeats only if shuffle runs first
 * on the same thread and the draws keep their order.
 */
#include "Wave.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>

namespace {
constexpr float kTurn = 2 * std::numbers::pi_v<float>;
thread_local std::minstd_rand dice;
}  // namespace

void shuffle(unsigned seed) { dice.seed(seed); }
float chance(float from, float to) { return std::uniform_real_distribution<float>(from, to)(dice); }

// Moves by equal ratios, as pitch is heard: from 200 to 800 the middle is 400, not 500. Both ends
// must be above zero unless they are equal. A bend of .5 turns part .25 into .5.
float Glide::at(float part) const {
  return from == to ? from : from * std::pow(to / from, bend == 1 ? part : std::pow(part, bend));
}

Wave& Wave::low(Glide hz, float sharpness) { return filter(Pass::Low, hz, sharpness); }
Wave& Wave::high(Glide hz, float sharpness) { return filter(Pass::High, hz, sharpness); }
Wave& Wave::band(Glide hz, float sharpness) { return filter(Pass::Band, hz, sharpness); }

// A state-variable filter, which stays stable while its frequency changes.
Wave& Wave::filter(Pass pass, Glide hz, float sharpness) {
  float damping = 1 / sharpness, g = 0, a = 0, first = 0, second = 0;
  for (size_t i = 0; i < samples.size(); ++i) {
    if (i % 32 == 0) {
      // Renewed only every 32 samples, as the tangent is costly. The limit of 45 % of the sample
      // rate keeps clear of half the rate, where the tangent runs to infinity.
      g = std::tan(kTurn / 2 * std::min(hz.at(float(i) / samples.size()), .45f * kRate) / kRate);
      a = 1 / (1 + g * (g + damping));
    }
    float in = samples[i], high = (in - (g + damping) * first - second) * a;
    float band = g * high + first, low = g * band + second;
    first = g * high + band;
    second = g * band + low;
    // The bare band peaks at the sharpness; times damping, its centre has gain 1.
    samples[i] = pass == Pass::Low ? low : pass == Pass::High ? high : band * damping;
  }
  return *this;
}

Wave& Wave::rise(float seconds) {
  size_t n = std::min(samples.size(), size_t(seconds * kRate));
  for (size_t i = 0; i < n; ++i) samples[i] *= .5f - .5f * std::cos(kTurn / 2 * i / n);
  return *this;
}

Wave& Wave::decay(float seconds) {
  double level = 1, step = std::pow(.001, 1. / (seconds * kRate));
  for (float& s : samples) s *= float(level), level *= step;
  return *this;
}

Wave& Wave::fade(float seconds) {
  size_t n = std::min(samples.size(), size_t(seconds * kRate));
  for (size_t i = 0; i < n; ++i) samples[samples.size() - 1 - i] *= .5f - .5f * std::cos(kTurn / 2 * i / n);
  return *this;
}

Wave& Wave::gain(float factor) {
  for (float& s : samples) s *= factor;
  return *this;
}

Wave& Wave::drive(float factor) {
  for (float& s : samples) s = std::tanh(s * factor);
  return *this;
}

Wave& Wave::add(const Wave& other, float at, float gain) {
  size_t start = size_t(at * kRate);
  samples.resize(std::max(samples.size(), start + other.samples.size()));
  for (size_t i = 0; i < other.samples.size(); ++i) samples[start + i] += other.samples[i] * gain;
  return *this;
}

Wave tone(Glide hz, float seconds) {
  Wave wave(seconds);
  float phase = 0;
  for (size_t i = 0; i < wave.samples.size(); ++i) {
    wave.samples[i] = std::sin(kTurn * phase);
    // Adding up the phase, in turns, lets the pitch glide without jumps. Keeping only its fraction
    // preserves the precision of a float in long tones.
    phase += hz.at(float(i) / wave.samples.size()) / kRate;
    phase -= std::floor(phase);
  }
  return wave;
}

// A sum of equally strong harmonics, computed by its closed form. It ends below `top`, as higher ones would fold back
// as false tones.
Wave hum(Glide hz, float seconds, float top) {
  Wave wave(seconds);
  double phase = 0;
  // Counted for the highest pitch of the glide: with a top of 8000, a glide from 110 to 200 gets
  // 40 harmonics throughout. The fundamental stays even if it lies above top.
  int n = std::max(1, int(top / std::max(hz.from, hz.to)));
  for (size_t i = 0; i < wave.samples.size(); ++i) {
    phase += hz.at(float(i) / wave.samples.size()) / kRate;
    phase -= std::floor(phase);
    double half = std::numbers::pi * phase, below = std::sin(half);
    // At the start of a turn the quotient becomes 0 / 0, while the sum itself is 0. The root of n
    // keeps the power equal for any number of harmonics.
    wave.samples[i] =
        float(std::abs(below) < 1e-6 ? 0 : std::sin(n * half) * std::sin((n + 1) * half) / below) / std::sqrt(float(n));
  }
  return wave;
}

Wave noise(float seconds) {
  Wave wave(seconds);
  for (float& s : wave.samples) s = chance(-1, 1);
  return wave;
}

Wave pressure(float seconds) {
  // The curve crosses zero at part 1; at part 8 it is back to about -.001, so the end makes no
  // click.
  Wave wave(8 * seconds);
  for (size_t i = 0; i < wave.samples.size(); ++i) {
    const float part = float(i) / (seconds * kRate);
    wave.samples[i] = (1 - part) * std::exp(-1.1f * part);
  }
  return wave;
}

Wave struck(const std::vector<Mode>& modes) {
  float longest = 0;
  for (const Mode& m : modes) longest = std::max(longest, m.seconds);
  Wave wave(longest);
  for (const Mode& m : modes) {
    if (m.hz > .45f * kRate) continue;
    // A vibration that loses a little each time: y = 2 r cos(w) y' - r² y''.
    double r = std::pow(.001, 1. / (m.seconds * kRate)), turn = 2 * std::numbers::pi * m.hz / kRate;
    // The sample at 0 is silent, hence before = 0 and the loop from 1. From there two
    // multiplications replace a sine for each sample.
    double next = 2 * r * std::cos(turn), loss = r * r, before = 0, now = m.gain * std::sin(turn);
    size_t n = std::min(wave.samples.size(), size_t(m.seconds * kRate));
    for (size_t i = 1; i < n; ++i) {
      wave.samples[i] += float(now);
      double then = next * now - loss * before;
      before = now, now = then;
    }
  }
  return wave.fade(.005f);
}

Wave metal(float hz, float seconds, int modes) {
  std::vector<Mode> all;
  float pitch = hz;
  for (int i = 0; i < modes; ++i) {
    all.push_back({pitch, chance(.4f, 1) / (1 + .25f * i), seconds * chance(.5f, 1) / (1 + .12f * i)});
    pitch *= chance(1.12f, 1.55f);
  }
  return struck(all);
}

Wave crackle(float seconds, float perSecond) {
  Wave wave(seconds);
  for (float& s : wave.samples)
    if (chance() < perSecond / kRate) s = chance(-1, 1);
  return wave;
}
