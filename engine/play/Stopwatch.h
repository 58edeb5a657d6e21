// Tells the lines of a drive that made the main thread work too long for one frame. It counts processor time, so a
// busy machine doesn't show, and all of drawing but the renderer's share, which a phone's graphics chip takes over.
#pragma once
#include <string>

class Node;

class Stopwatch {
 public:
  explicit Stopwatch(double limitMilliseconds) : limit_(limitMilliseconds) {}

  void startFrame();
  void endFrame(Node* scene);
  void endLine(const std::string& line);  // prints it if its longest frame was over the limit

  static void tellMemory(const std::string& moment);  // prints what the program holds now, and the most that it has

 private:
  const double limit_;
  double start_ = 0, longest_ = 0;
};
