// Lives while a screen answers a tap. What it says then, such as a refusal, is about what was tapped there.
#pragma once

class TapAnswer {
 public:
  TapAnswer() { ++given_; }
  ~TapAnswer() { --given_; }
  TapAnswer(const TapAnswer&) = delete;
  static bool isGiven() { return given_ > 0; }

 private:
  static inline int given_ = 0;
};
