#include "Blasts.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <numbers>
#include <numeric>

namespace {
constexpr float kPi = std::numbers::pi_v<float>;
constexpr float kSpeed = 343;  // of sound, in meters a second

// How a wood, a slope and a house send back the echo of a bang. Trunks return only its high tones, a hillside the deep
// ones, and a wall nearly all of it, and at once.
struct Kind {
  int faces;                               // as many echoes, spread over `apart` seconds
  float apart, deepest, brightest, share;  // the echo's pitches in hertz, and its strength
};
constexpr Kind kWood = {12, .11f, 300, 5000, .6f}, kSlope = {18, .26f, 45, 1100, .55f},
               kHouse = {3, .016f, 110, 7000, .5f};

// A place from which a bang is heard. Over soft ground the direct sound and the one that the ground throws back cancel
// each other around one pitch, the `dip`.
struct Stand {
  float far, dip;      // meters; hertz
  const char* around;  // what sends back echoes, from near to far: h a house, w a wood, s a slope
};
constexpr Stand kStands[] = {{50, 600, "hwhswss"}, {75, 420, "wwswss"}, {30, 1200, "hhhwhss"}, {110, 230, "hwswsss"}};

const Stand& anywhere() { return kStands[size_t(chance(0, std::size(kStands) - .01f))]; }
// The highest pitch that can still be heard after so many meters of air.
float brightest(float way) { return 2000 / std::sqrt(way / kSpeed); }

void answer(Sound& sound, float at, const Wave& bang, float weight, const Stand& stand, Place from) {
  float late = chance(.04f, .055f), side = 1;
  for (const char* next = stand.around; *next; ++next, late *= chance(1.4f, 1.75f), side = -side) {
    const Kind& kind = *next == 'h' ? kHouse : *next == 'w' ? kWood : kSlope;
    const float way = stand.far + late * kSpeed;
    Wave wave(0);
    for (float i = .5f; i < kind.faces; ++i)
      wave.add(bang, kind.apart * (i + chance(-.5f, .5f)) / kind.faces,
               std::sin(kPi * i / kind.faces) * chance(.5f, 1));
    wave.high(kind.deepest).low(std::min(kind.brightest, brightest(way)), .6f);
    wave.gain(kind.share / std::sqrt(float(kind.faces)) * stand.far / way * std::exp(-late));
    sound.add(wave, at + late, {from.gain, std::clamp(from.pan + side * chance(.3f, .9f), -1.f, 1.f)});
  }
  float power = 0;
  for (float x : bang.samples) power += x * x;
  const float rest = .003f * std::sqrt(power * weight * stand.far);  // the strength of countless echoes from far away
  for (float pan : {-.8f, .8f})
    sound.add(noise(2.2f).low({1900 / weight, 150, .5f}).high(60).rise(.05f).decay(2.2f).fade(.8f), at + .02f,
              {from.gain * rest, pan});
}

Wave shellPasses(float seconds) {  // a shell's shock wave: pressure jumps up, sinks below the usual, and jumps back
  Wave wave(seconds);
  for (size_t i = 0; i < wave.samples.size(); ++i) wave.samples[i] = 1 - 2.f * i / wave.samples.size();
  return wave;
}

// A gun's bang. The shell's shock wave comes first, as two sharp edges, for the shell is faster than sound. Then the
// gas leaves the barrel: a blow of pressure, a jet that roars behind it, and the air that swings after.
Wave report(float weight, const Stand& stand) {
  const float big = std::sqrt(weight);
  Wave wave = pressure(.004f * weight).gain(1.4f);
  wave.add(noise(.5f).low(125 / big, .8f).high(32).rise(.004f).decay(.26f + .16f * weight), 0,
           7 + 4 * std::log2(weight));
  wave.add(
      noise(.45f).low({3600 / std::pow(weight, .8f), 330 / big, .4f}).high(110).rise(.001f).decay(.18f + .1f * weight),
      .001f, 2);
  wave.add(noise(.3f).band(2000 / std::pow(weight, .8f), .5f).rise(.001f).decay(.13f + .05f * weight), .001f, 2);
  Wave all = shellPasses(.0016f * big).gain(.9f);
  all.add(wave, .003f);
  const Wave dip = Wave(all).band(stand.dip, .9f);
  return all.add(dip, 0, -.6f).drive(1).low(brightest(stand.far)).fade(.05f);
}

// The ear adds up what comes within 50 ms: a step of 2.5 ms with 10 steps before it and 10 after it.
constexpr size_t kStep = kRate / 400, kAround = 10;

// Smooths a row of values: each becomes the mean of those around it.
std::vector<float> around(const std::vector<float>& values) {
  std::vector<float> means;
  for (size_t i = 0; i < values.size(); ++i) {
    const size_t from = std::max(i, kAround) - kAround, to = std::min(i + kAround + 1, values.size());
    means.push_back(std::accumulate(values.begin() + from, values.begin() + to, 1e-9f) / (to - from));
  }
  return means;
}

// Changes a bang so that it only grows quieter after its loudest moment. An echo that swells would sound like a second
// bang.
void dieAway(Sound& sound) {
  constexpr float kLoss = .985f;           // the largest part of a step's power that the next step may have
  for (int pass = 0; pass < 20; ++pass) {  // many passes, as each only brings the bang closer to this
    std::vector<float> power(sound.size() / kStep + 2), least, most;
    for (size_t i = 0; i < sound.size(); ++i)
      power[i / kStep] += sound.left[i] * sound.left[i] + sound.right[i] * sound.right[i];
    const std::vector<float> heard = around(power);
    const auto loudest = std::max_element(heard.begin(), heard.end());
    std::partial_sum(loudest, heard.end(), std::back_inserter(least),
                     [](float a, float b) { return std::min(a * kLoss, b); });
    std::partial_sum(heard.rbegin(), std::reverse_iterator(loudest), std::back_inserter(most),
                     [](float a, float b) { return std::max(a / kLoss, b); });
    std::vector<float> change(heard.size(), 1);
    for (size_t i = 0, k = loudest - heard.begin(); k < heard.size(); ++i, ++k)
      change[k] = std::sqrt(least[i] * most[most.size() - 1 - i]) / heard[k];
    change = around(change);
    for (auto* channel : {&sound.left, &sound.right})
      for (size_t i = 0; i < sound.size(); ++i)
        (*channel)[i] *= std::sqrt(std::lerp(change[i / kStep], change[i / kStep + 1], float(i % kStep) / kStep));
  }
}
}  // namespace

Sound gun(float weight, int take) {
  const Stand& stand = kStands[take - 1];
  const Wave bang = report(weight, stand);
  Sound sound;
  sound.add(bang);
  answer(sound, 0, bang, weight, stand, {});
  dieAway(sound);
  return sound;
}

void fire(Sound& sound, float at, float weight, Place from) {
  const Stand& stand = anywhere();
  const Wave bang = report(weight * chance(.85f, 1.2f), stand);
  sound.add(bang, at, from);
  answer(sound, at, bang, weight, stand, from);
}

void burst(Sound& sound, float at, float weight, Place from) {
  const float big = std::sqrt(weight);
  Wave wave = pressure(.006f * weight).gain(1.5f);
  wave.add(noise(.7f).low(105 / big, .8f).high(32).rise(.004f).decay(.34f + .16f * weight), 0, 11 * big);
  wave.add(noise(.8f).low({3000 / big, 240 / big, .4f}).high(100).rise(.002f).decay(.3f + .25f * weight), .001f, 2.4f);
  wave.add(noise(.3f).band(1500 / big, .5f).rise(.001f).decay(.2f), .001f, 1.3f);
  wave.drive(1.1f).fade(.1f);
  sound.add(wave, at, from);
  for (int i = 0; i < 3; ++i)  // splinters
    sound.add(noise(.16f).band({chance(2400, 4200), chance(900, 1500)}, 6).rise(.04f).fade(.1f), at + chance(.03f, .3f),
              {from.gain * .3f, std::clamp(from.pan + chance(-.7f, .7f), -1.f, 1.f)});
  earth(sound, at + .1f, weight, from);
  answer(sound, at, wave, weight, anywhere(), from);
}

// Earth that a shell throws up. Heavy lumps come down first.
void earth(Sound& sound, float at, float weight, Place from) {
  for (float apart : {-.4f, .4f}) {
    const float pan = std::clamp(from.pan + apart, -1.f, 1.f);
    sound.add(crackle(.9f, 90).band({260, 700}, .8f).rise(.25f).decay(1.3f).fade(.3f), at + .1f,
              {from.gain * 7 * weight, pan});
    sound.add(crackle(1.3f, 300).band({1100, 2600}, .7f).rise(.35f).decay(1.9f).fade(.5f), at,
              {from.gain * 2.5f * weight, pan});
  }
}

void answer(Sound& sound, float at, const Wave& bang, Place from) { answer(sound, at, bang, 1, anywhere(), from); }
