// Times the frames while the game is played by a file (see Hand.h), and tells in which of its lines a single frame made
// the main thread work too long, or wait for the disk. Waiting for a processor doesn't count, so a busy machine makes
// no difference. Of drawing, the renderer's share is left out, which a phone's graphics chip takes over.
#pragma once
#include <string>

class Node;

class Stopwatch {
 public:
  explicit Stopwatch(double limitMilliseconds) : limit_(limitMilliseconds) {}

  void startFrame();
  void endFrame(Node* scene);
  void endLine(const std::string& line);  // prints the line if one of its frames worked or waited too long
  void leaveOut(bool isWaiting);          // when a wait for servers or other threads begins and ends: it doesn't count

  static void tellMemory(const std::string& moment);  // prints how much the program holds now, and the most so far

 private:
  const double limit_;
  double start_ = 0, longest_ = 0;
  double restedBefore_ = 0, leftOutFrom_ = 0, longestWait_ = 0;
};
