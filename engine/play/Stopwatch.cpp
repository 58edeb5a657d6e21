/*
 * Measures each frame as the difference between two readings of two clocks, one that runs while
 * the calling thread computes and one that runs while it sleeps. The worst frame of each kind is
 * kept until endLine reports and clears it. Both clocks belong to the calling thread, so a frame
 * must start and end on the same one.
 */
#include "engine/play/Stopwatch.h"

#include <sys/resource.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <fstream>

#include "engine/Node.h"
#include "engine/Painter.h"

namespace {
double workedMilliseconds() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
}

// Elapsed time minus the thread's time on a processor and in the queue for one. If the kernel's
// file can't be read, both stay 0 and all elapsed time counts as rest.
double restedMilliseconds() {
  timespec time;
  clock_gettime(CLOCK_MONOTONIC, &time);
  double worked = 0, waitedForProcessor = 0;  // nanoseconds
  std::ifstream("/proc/thread-self/schedstat") >> worked >> waitedForProcessor;
  return time.tv_sec * 1e3 + (time.tv_nsec - worked - waitedForProcessor) / 1e6;
}

// Prepares the scene's letters, which are made when they are first painted. A painter without a renderer does that, and
// fills no pixel.
void rehearse(Node& scene) {
  Painter painter(nullptr);
  painter.startFrame({}, 0, 0);
  scene.paint(painter);
}
}  // namespace

void Stopwatch::startFrame() {
  restedBefore_ = restedMilliseconds();
  start_ = workedMilliseconds();
}

void Stopwatch::endFrame(Node* scene) {
  // Comes before the clocks are read, so that preparing letters counts as the frame's work.
  if (scene) rehearse(*scene);
  longest_ = std::max(longest_, workedMilliseconds() - start_);
  longestWait_ = std::max(longestWait_, restedMilliseconds() - restedBefore_);
}

void Stopwatch::leaveOut(bool isWaiting) {
  const double rested = restedMilliseconds();
  // Moves the frame's start forward by the wait: with a start at 100 and a wait from 130 to 180,
  // it becomes 150, and an end at 190 gives 40, not 90.
  isWaiting ? void(leftOutFrom_ = rested) : void(restedBefore_ += rested - leftOutFrom_);
}

void Stopwatch::endLine(const std::string& line) {
  if (longest_ > limit_) std::printf("%s: a frame of %.0f ms\n", line.c_str(), longest_);
  if (longestWait_ > limit_) std::printf("%s: a frame waited %.0f ms for storage\n", line.c_str(), longestWait_);
  longest_ = longestWait_ = 0;
}

void Stopwatch::tellMemory(const std::string& moment) {
  long all = 0, resident = 0;  // pages
  std::ifstream("/proc/self/statm") >> all >> resident;
  rusage usage{};
  getrusage(RUSAGE_SELF, &usage);
  // Linux gives the peak in kilobytes but the present size in pages: 51200 pages of 4096 bytes are
  // 200 MB.
  std::printf("%s: %ld MB, at most %ld MB\n", moment.c_str(), resident * getpagesize() >> 20, usage.ru_maxrss >> 10);
  std::fflush(stdout);
}
