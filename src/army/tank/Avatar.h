// The names of the pictures that show a tank in fights. They are frames of one sheet. `id` is the `icon` in the row of
// the tank's kind.
#pragma once
#include <string>

namespace tank {

struct Avatar {
  int64_t id;
  bool isOfLeftSide = true;  // the attacker's side is the left one

  std::string name() const { return "t" + std::to_string(id); }
  std::string sheet() const { return "tank/avatar/" + name(); }

  std::string body() const { return frame(""); }
  std::string barrel() const { return frame("_1"); }   // the barrel at rest
  std::string recoil() const { return frame("_{}"); }  // the barrel's frames, for a FrameAnimation
  std::string wreck() const { return frame("_die"); }

 private:
  std::string frame(const char* ending) const { return name() + (isOfLeftSide ? "_a" : "_b") + ending + ".png"; }
};

}  // namespace tank
