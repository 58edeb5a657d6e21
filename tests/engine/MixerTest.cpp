/*
 * Feeds computed sine tones through a Mixer and measures what comes out. The helpers make stereo
 * samples, let the mixer work on a buffer of music in place and pick out one ear, whose peak and
 * power are then compared. The mixer keeps its state from one hear to the next, so the seconds
 * asked for are also the clock of a test, and the order of the calls matters.
 */
#include "engine/Mixer.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>
#include <vector>

namespace {
using Samples = std::vector<int16_t>;

Samples tone(float hz, double seconds, float level) {
  Samples samples;
  // Left and right lie side by side, so each step adds the same value twice and one second holds 2
  // * kRate samples.
  for (int i = 0; i < seconds * Mixer::kRate; ++i)
    samples.insert(samples.end(), 2, int16_t(32767 * level * std::sin(2 * std::numbers::pi * hz * i / Mixer::kRate)));
  return samples;
}

// Lets the mixer play for these seconds, over music of this loudness, and returns what one ear hears.
Samples hear(Mixer& mixer, double seconds, int ear = 0, float music = 0) {
  Samples heard = tone(150, seconds, music), one;
  mixer.mix(heard);
  for (size_t i = ear; i < heard.size(); i += 2) one.push_back(heard[i]);
  return one;
}
float peak(const Samples& samples) {
  int most = 0;
  for (int sample : samples) most = std::max(most, std::abs(sample));
  return float(most) / 32767;
}
float power(const Samples& samples) {
  double sum = 0;
  for (double sample : samples) sum += sample * sample / (32767. * 32767);
  return float(sum / samples.size());
}

TEST(Mixer, TurnsASalvoDownInsteadOfClippingIt) {
  Mixer mixer;
  const Samples bang = tone(100, 1, 1), knock = tone(100, 0.1, 0.5f);
  for (int gun = 1; gun <= 8; ++gun) mixer.play(gun, bang, false, 0);
  // Eight bangs of full level, all in step, would add up to eight times what a sample can hold.
  EXPECT_LT(peak(hear(mixer, 0.5)), 0.9f);
  const Samples later = hear(mixer, 0.2);
  // A sine of peak p has the power p * p / 2, so 0.32 for a peak of 0.8. Clipping would flatten
  // the wave and lift its power above that.
  EXPECT_NEAR(power(later), peak(later) * peak(later) / 2, 0.01f) << "it is a pure tone still";
  hear(mixer, 2);
  mixer.play(9, knock, false, 0);
  EXPECT_NEAR(peak(hear(mixer, 0.1)), 0.5f, 0.01f) << "and the next one is as loud as ever";
}

TEST(Mixer, BreaksNothingOff) {
  Mixer mixer;
  const Samples deep = tone(50, 1, 0.8f);
  const auto steepest = [](const Samples& samples) {
    int most = 0;
    for (size_t i = 1; i < samples.size(); ++i) most = std::max(most, std::abs(samples[i] - samples[i - 1]));
    return most;
  };
  mixer.play(1, deep, false, 0);
  // At 50 Hz a wave takes 0.02 seconds, so 0.105 seconds are five waves and a quarter. Cut off
  // there, the sound would drop from about 26000 to 0 within one sample.
  hear(mixer, 0.105);  // up to a peak of the sound's wave
  mixer.stop(1);
  EXPECT_LT(steepest(hear(mixer, 0.1)), 300);
  EXPECT_EQ(peak(hear(mixer, 15)), 0);

  mixer.fadeMusic(1);
  EXPECT_NEAR(peak(hear(mixer, 0.5, 0, 0.5f)), 0.5f, 0.01f);
  mixer.fadeMusic(0);
  EXPECT_GT(peak(hear(mixer, 0.1, 0, 0.5f)), 0.4f);
  EXPECT_FALSE(mixer.isMusicSilent());
  hear(mixer, 0.3, 0, 0.5f);
  EXPECT_TRUE(mixer.isMusicSilent());
}

TEST(Mixer, PlacesEffects) {
  Mixer mixer;
  const Samples shot = tone(800, 0.5, 0.5f);
  mixer.play(1, shot, false, -1);
  EXPECT_EQ(peak(hear(mixer, 1, 1)), 0);
  mixer.play(2, shot, false, -0.5f);
  // The shot's power is 0.125. The near ear should get 0.2 and the far one 0.05, which is four to
  // one with a mean of 0.125.
  const float far = power(hear(mixer, 0.2, 1)), near = power(hear(mixer, 0.2, 0));
  EXPECT_NEAR(near / far, 4, 0.1f);
  EXPECT_NEAR((near + far) / 2, power(shot), 0.005f) << "a shot from the side is as loud as one from the middle";
  mixer.stop(2);
  hear(mixer, 0.2);
  Samples left = shot;
  // Empties the right ear. The last argument of play has to swap the ears, so that only the right
  // one hears the shot.
  for (size_t i = 1; i < left.size(); i += 2) left[i] = 0;
  mixer.play(3, left, false, 0, true);
  EXPECT_EQ(peak(hear(mixer, 0.2, 0)), 0);
  EXPECT_GT(peak(hear(mixer, 0.2, 1)), 0.4f);
}

TEST(Mixer, MakesRoomForGunsButNotForTaps) {
  Mixer mixer;
  const Samples tap = tone(1500, 0.02, 0.1f), gun = tone(800, 0.5, 0.3f);
  mixer.fadeMusic(1);
  hear(mixer, 1);
  const float before = power(hear(mixer, 0.2, 1, 0.3f));
  // The effects lie wholly in ear 0, so ear 1 hears the music alone and this is its change in
  // decibels: -4 leaves about 0.4 of the power. Each call also plays 0.1 seconds more, which hold
  // 15 whole waves of the 150 Hz music.
  const auto change = [&] { return 10 * std::log10(power(hear(mixer, 0.1, 1, 0.3f)) / before); };
  mixer.play(1, tap, false, -1);
  EXPECT_NEAR(change(), 0, 0.1);
  mixer.play(2, gun, false, -1);
  hear(mixer, 0.3, 1, 0.3f);
  EXPECT_NEAR(change(), -4, 0.5);
  hear(mixer, 1, 1, 0.3f);
  EXPECT_LT(change(), -2) << "it doesn't surge between two shots";
  hear(mixer, 15, 1, 0.3f);
  EXPECT_NEAR(change(), 0, 0.1);
}
}  // namespace
