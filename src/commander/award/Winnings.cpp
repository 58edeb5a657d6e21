/*
 * Queues news and checks on a repeating timer, which runs only while news waits, whether the
 * screens are gone.
 */
#include "award/Winnings.h"

#include <algorithm>
#include <utility>

#include "engine/Attempt.h"
#include "engine/Stage.h"

namespace award {

void Winnings::after(std::function<void()> news) {
  news_.push_back(std::move(news));
  if (!look_.isRunning()) look_ = Stage::current().realClock.every(life(), 0, [this](float) { tell(); });
}

bool Winnings::areSeen() const {
  return std::ranges::any_of(screens_, [](const Ref<>& screen) { return bool(screen); });
}

void Winnings::tell() {
  if (areSeen()) return;
  screens_.clear();
  look_.stop();
  // The list is emptied before the calls, so news that itself calls after() joins a fresh queue
  // and restarts the timer.
  for (const auto& news : std::exchange(news_, {})) attempt(news);
}

}  // namespace award
