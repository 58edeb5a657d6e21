// One channel of sound in the making. It begins as a tone, a noise or something struck, and every call that
// follows shapes it further: noise(.4f).low(900).decay(.2f) is a dull puff of air.
#pragma once
#include <cstddef>
#include <vector>

constexpr int kRate = 44100;  // samples a second

// A value that moves from one number to another while a wave lasts. With a bend below 1 it changes fastest at the
// start.
struct Glide {
  float from, to, bend;
  Glide(float steady) : Glide(steady, steady) {}
  Glide(float from, float to, float bend = 1) : from(from), to(to), bend(bend) {}
  float at(float part) const;
};

class Wave {
 public:
  explicit Wave(float seconds) : samples(size_t(seconds * kRate)) {}

  Wave& low(Glide hz, float sharpness = .7f);   // keeps what lies below
  Wave& high(Glide hz, float sharpness = .7f);  // keeps what lies above
  Wave& band(Glide hz, float sharpness = 1);    // keeps what lies around
  Wave& rise(float seconds);                    // fades in
  Wave& decay(float seconds);                   // dies away: by 60 dB in this time
  Wave& fade(float seconds);                    // fades out at its end
  Wave& gain(float factor);
  Wave& drive(float factor);  // overloads softly: denser, rougher, never beyond 1
  Wave& add(const Wave& other, float at = 0, float gain = 1);

  std::vector<float> samples;

 private:
  enum class Pass { Low, High, Band };
  Wave& filter(Pass pass, Glide hz, float sharpness);
};

// One of the ways in which a struck thing vibrates: its pitch, its share, and the time in which it dies away by 60 dB.
struct Mode {
  float hz, gain, seconds;
};

Wave tone(Glide hz, float seconds);                   // a pure tone
Wave hum(Glide hz, float seconds, float top);         // a buzzing tone with all its harmonics up to `top` hertz
Wave noise(float seconds);                            // hiss
Wave pressure(float seconds);                         // air that is pushed away so long, and comes back
Wave struck(const std::vector<Mode>& modes);          // something solid after a blow
Wave metal(float hz, float seconds, int modes = 12);  // a piece of metal that happens to ring from `hz` upwards
Wave crackle(float seconds, float perSecond);         // single grains at random moments

// Restarts the random numbers. Every sound does so first, so that it comes out the same each time it is made.
void shuffle(unsigned seed);
float chance(float from = 0, float to = 1);
