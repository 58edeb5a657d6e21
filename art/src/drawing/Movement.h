// The moving parts of an effect, and the files NAME.effect and NAME.sheet that tell them to the game.
#pragma once
#include <string>
#include <vector>

#include "Output.h"

// How a part stands at the time `t`. All times here are seconds as the player sees them; `write` halves them, as the
// game plays effects at half speed.
struct Key {
  float t = 0;
  V2 at{};         // the part's middle, in pixels from the effect's middle; y up
  float turn = 0;  // degrees, clockwise
  V2 scale{1, 1};
  float opacity = 255;
  const char* ease = "linear";  // on the way to the next key
  float lean = 0;               // how far a point moves to the right for each pixel that it lies above the middle
};

constexpr float kAtOnce = .002f;  // seconds in which a part appears or vanishes at once

struct Part {
  std::vector<std::string> frames;
  std::vector<Key> keys;
  bool glows = false;   // adds its light, and hides only half of what lies beneath
  float every = 0;      // seconds for each frame, from the first key on; 0 spreads them over the rest of the movement
  bool lights = false;  // brightens what lies beneath, and can't be seen itself
};

struct Movement {
  float length = 1;
  bool loops = false;
  std::vector<Part> parts;  // from back to front
};

class EffectFile {
 public:
  explicit EffectFile(const std::string& name) : name_(name) {}
  // Adds a picture to the sheet; returns the frame's name.
  std::string frame(Canvas picture);
  // Adds only the visible part of a picture to the sheet; returns the frame's name, and the middle of that part in
  // pixels from the picture's upper left corner, y down.
  std::pair<std::string, V2> cutOut(const Canvas& picture);
  // Draws a picture for each moment of a movement, at 24 a second; returns the frames' names.
  std::vector<std::string> film(float length, const std::function<Canvas(float time)>& draw);
  EffectFile& add(Movement m) {
    movements_.push_back(std::move(m));
    return *this;
  }
  void write(Output& out, const std::string& language = "") const;  // `language` is for effects that show words

 private:
  std::string name_;
  std::vector<std::pair<std::string, Canvas>> frames_;
  std::vector<Movement> movements_;
};
