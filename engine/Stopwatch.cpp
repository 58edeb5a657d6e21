#include "engine/Stopwatch.h"

#include <algorithm>
#include <cstdio>
#include <ctime>

#include "engine/Node.h"
#include "engine/Painter.h"

namespace {
double workedMilliseconds() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
}

// Letters are made when they are first painted. A painter without a renderer has that done and fills no pixel.
void rehearse(Node& scene) {
  Painter painter(nullptr);
  painter.startFrame({}, 0, 0);
  scene.paint(painter);
}
}  // namespace

void Stopwatch::startFrame() { start_ = workedMilliseconds(); }

void Stopwatch::endFrame(Node* scene) {
  if (scene) rehearse(*scene);
  longest_ = std::max(longest_, workedMilliseconds() - start_);
}

void Stopwatch::endLine(const std::string& line) {
  if (longest_ > limit_) std::printf("%s: a frame of %.0f ms\n", line.c_str(), longest_);
  longest_ = 0;
}
