#include "Places.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "Loudness.h"
#include "Machines.h"

namespace {
double secondsOf(const Sound& sound) { return double(sound.size()) / kRate; }

// An empty sound for what lies beneath the music. If the music is a loop, this is a loop of the same length.
Sound beneath(const Sound& music) { return music.loops() ? Sound((music.size() + .5) / kRate) : Sound(); }

Sound join(Sound music, Sound place, float below) {
  const float gain = std::pow(10.f, (loudnessOf(music) - below - loudnessOf(place)) / 20);
  for (float pan : {-1.f, 1.f}) {
    Wave heard(0);
    heard.samples.swap(pan < 0 ? place.left : place.right);
    music.add(heard, 0, {gain, pan});
  }
  return music;
}

// Gusts that overlap. Each howls in its own way, and in some of them leaves rustle.
void wind(Sound& sound, double from, double to, float force) {
  std::vector<Wave> gusts;
  for (int i = 0; i < 6; ++i) {
    const float lasts = chance(4, 7);
    Wave wave = noise(lasts).band({chance(220, 800), chance(220, 800)}, .8f).low(1100);
    wave.add(noise(lasts).band(1900, .7f).low(3200), 0, chance(0, .08f));
    gusts.push_back(wave.rise(lasts / 2).fade(lasts / 2));
  }
  for (double at = from; at < to - 7; at += chance(1.5f, 3))
    sound.add(gusts[size_t(chance(0, 5.99f))], at, {force * chance(.35f, 1), chance(-.9f, .9f)});
}

Wave song() {  // of a bird: a call or two, and a trill
  Wave wave(0);
  float at = 0, hz = chance(2600, 4300);
  for (int part = int(chance(1, 2.99f)); part >= 0; --part) {
    const float lasts = part ? chance(.09f, .2f) : chance(.05f, .08f), bend = chance(.72f, 1.3f);
    for (int i = int(part ? chance(1, 3.99f) : chance(4, 10)); i > 0; --i, at += lasts * 1.25f)
      wave.add(tone({hz, hz * bend, chance(.6f, 1.6f)}, lasts).rise(lasts * .3f).fade(lasts * .5f), at, chance(.7f, 1));
    hz *= chance(.8f, 1.25f);
  }
  const Wave answer = Wave(wave).low(3500);  // the wood throws the song back
  for (float way : {.05f, .09f, .14f, .2f, .29f}) wave.add(answer, way, .45f - way);
  return wave;
}

// Many birds. Each has one song, and sings from one tree.
void birds(Sound& sound, double from, double to, int count, float force) {
  for (int bird = 0; bird < count; ++bird) {
    const Wave sung = song();
    const Place tree = {force * chance(.3f, 1), chance(-.9f, .9f)};
    for (double at = from + chance(0, 4); at < to - 1; at += chance(6, 20)) sound.add(sung, at, tree);
  }
}

void passBy(Sound& sound, double at, float gain) {  // a lorry, behind the houses
  const Wave lorry = engine({{0, 17, .7f, 0}, {3, 25, .8f, 0}, {3.4f, 18, .5f, 0}, {9, 27, .7f, 0}}, .7f).low(600);
  sound.add(Wave(lorry).rise(3).fade(6), at, {gain, -.8f}).add(Wave(lorry).rise(6).fade(3), at, {gain, .8f});
}

void hammer(Sound& sound, double at, float gain) {  // somebody works iron: two blows, a look at it, three more
  for (float later : {0.f, .55f, 1.9f, 2.45f, 3.f})
    sound.add(metal(chance(500, 540), .25f, 10).low(2600), at + later, {gain, .5f});
}

void farGuns(Sound& sound, double at, float force) {  // like thunder, as high tones don't carry so far
  for (int i = int(chance(3, 7)); i > 0; --i, at += chance(.15f, 1.1f))
    sound.add(noise(2.6f).low({420, 110, .4f}).high(50).rise(chance(.02f, .08f)).decay(2.4f).fade(.6f), at,
              {force * chance(1, 2.4f), chance(-.8f, .2f)});
}
}  // namespace

// The town works all the time beneath the music. It is heard alone around the end of the loop, where the music pauses.
Sound garrison(Sound music) {
  Sound sound = beneath(music);
  const double seconds = secondsOf(music);
  wind(sound, 0, seconds + 5, .3f);
  birds(sound, 0, seconds, 6, .12f);
  for (double at = seconds - 6; at > 9; at -= chance(22, 32)) passBy(sound, at, .6f);
  for (double at = seconds - 2.4; at > 5; at -= chance(17, 29)) hammer(sound, at, .3f);
  return join(std::move(music), std::move(sound), 8);
}

Sound front(Sound music) {
  Sound sound = beneath(music);
  const double seconds = secondsOf(music);
  wind(sound, 0, seconds + 5, .15f);
  wind(sound, seconds - 8, seconds + 8, .8f);
  birds(sound, 0, seconds, 3, .12f);
  for (double at = 8; at < seconds - 12; at += chance(9, 16)) farGuns(sound, at, .6f);
  farGuns(sound, seconds - 4.6, 1.5f);
  farGuns(sound, seconds - .4, 1);
  return join(std::move(music), std::move(sound), 14);
}

// Tanks that fight while they drive, each at its own pace, now pulling and now rolling. Of the one in the middle,
// farther behind, only the motor is heard.
Sound column(Sound music) {
  constexpr float kOver = 2;  // seconds in which one stretch of the way runs over into the next
  constexpr int kStretches = 3;
  Sound sound = beneath(music);
  const float seconds = float(secondsOf(music)) / kStretches;
  for (float pan : {-.75f, .1f, .7f}) {
    const float fast = chance(.85f, 1.1f);
    Ride ride = {{0, 27 * fast, .6f, 5.5f}};
    while (ride.back().at < seconds + kOver) {
      const float hurry = chance(.75f, 1.2f), next = std::min(seconds + kOver, ride.back().at + chance(1.2f, 4));
      ride.push_back({next, 27 * fast * hurry, chance(.05f, 1), 5.5f * hurry});
    }
    Wave tank = engine(ride, fast);
    if (std::abs(pan) > .5f) tank.add(tracks(ride), 0, .65f);
    tank.rise(kOver).fade(kOver);
    for (int i = 0; i < kStretches; ++i) sound.add(tank, i * seconds, {1, pan});
  }
  return join(std::move(music), std::move(sound), 10);
}

Sound campfire(Sound music, double from) {
  constexpr float kOver = 2, kStretch = 20;  // seconds
  Wave flames = noise(kStretch + kOver).low(420).high(90), flutter = noise(kStretch + kOver).low(7).low(7);
  for (size_t i = 0; i < flames.samples.size(); ++i) flames.samples[i] *= .5f + 60 * std::abs(flutter.samples[i]);
  flames.add(crackle(kStretch + kOver, 14).band(2400, .6f), 0, 5).rise(kOver).fade(kOver);
  Sound sound;
  const double ends = secondsOf(music);
  for (double at = from; at < ends - kStretch / 2; at += kStretch) sound.add(flames, at, {1, .25f});
  for (float pan : {-.8f, .7f}) {  // crickets: three strokes of a wing, twice or thrice a second
    const Wave stroke = tone(chance(4200, 4800), .017f).rise(.008f).fade(.008f);
    const float pause = chance(.34f, .48f);
    for (double at = from + chance(2, 5); at < ends - 4; at += pause * chance(.97f, 1.03f))
      for (int i = 0; i < 3; ++i) sound.add(stroke, at + .032f * i, {.05f, pan});
  }
  return join(std::move(music), std::move(sound), 13);
}
