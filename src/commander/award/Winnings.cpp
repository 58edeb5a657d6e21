#include "award/Winnings.h"

#include <utility>

#include "engine/Stage.h"

namespace award {

void Winnings::after(std::function<void()> news) {
  news_.push_back(std::move(news));
  if (!look_.isRunning()) look_ = Stage::current().realClock.every(life(), 0, [this](float) { tell(); });
}

void Winnings::tell() {
  std::erase_if(screens_, [](const Ref<>& screen) { return !screen; });
  if (!screens_.empty()) return;
  look_.stop();
  for (const auto& news : std::exchange(news_, {})) news();
}

}  // namespace award
