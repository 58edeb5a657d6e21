// A whole sound: waves placed in a room, from left to right and from near to far, then brought to its loudness.
// A looping sound has a fixed length: whatever runs over its end, echoes included, goes on at its start, so
// nobody hears where it begins again.
#pragma once
#include <filesystem>
#include <vector>

#include "Wave.h"

struct Place {
  float gain = 1;
  float pan = 0;    // -1 left, 1 right
  float depth = 0;  // 0 close to the ear, 1 at the back of the room
};

class Sound {
 public:
  Sound() = default;
  explicit Sound(double loopSeconds) : loops_(true) { resize(size_t(loopSeconds * kRate)); }

  Sound& add(const Wave& wave, double at = 0, Place place = {});
  Sound& echo(float seconds);   // what was placed with depth comes back from a room that rings so long
  Sound& even();                // takes a third off the difference in loudness between quiet and loud passages
  Sound& loudness(float lufs);  // brings a long piece as a whole to this loudness, a short effect in its loudest moment
  Sound& trim();                // cuts off the end where nothing can be heard any more

  void save(const std::filesystem::path& file) const;  // as .ogg or .wav; whole or not at all
  static Sound load(const std::filesystem::path& file);

  bool loops() const { return loops_; }
  size_t size() const { return left.size(); }

  std::vector<float> left, right;

 private:
  void resize(size_t size) { left.resize(size), right.resize(size), farLeft_.resize(size), farRight_.resize(size); }

  bool loops_ = false;
  std::vector<float> farLeft_, farRight_;  // what was placed with depth: the echo is made of it
};
