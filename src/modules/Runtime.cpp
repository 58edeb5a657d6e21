/*
 * Hands callbacks to the real clock with an interval of one second and remembers their handles, so
 * that removeAll can stop them together.
 */
#include "modules/Runtime.h"

#include <vector>

#include "engine/Stage.h"

namespace {
std::vector<Runtime::Beat>& sequence() {
  static std::vector<Runtime::Beat> sequence;
  return sequence;
}
}  // namespace

Runtime::Beat Runtime::add(const Life& owner, std::function<void(float)> callback) {
  // Drops the handles of beats that have ended, so the list doesn't grow with each call.
  std::erase_if(sequence(), [](const Beat& beat) { return !beat.isRunning(); });
  return sequence().emplace_back(Stage::current().realClock.every(owner, 1, std::move(callback)));
}

void Runtime::removeAll() {
  for (const Beat& beat : sequence()) remove(beat);
  sequence().clear();
}
