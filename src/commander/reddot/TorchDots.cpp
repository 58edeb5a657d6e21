/*
 * Keeps the answers of `reckon` for the seven days and shows them as marks. Answers are stored
 * until a day is asked anew, so showing them again costs no new reckoning.
 */
#include "reddot/TorchDots.h"

#include <algorithm>

#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"

namespace reddot {

constexpr int kDays = 7;

const std::vector<TorchDots::Day>& TorchDots::getTorchRedArr() {
  // Asks only for days still missing: all seven at first, none later.
  for (int day = int(days_.size()) + 1; day <= kDays; ++day) days_.push_back(reckon(day));
  return days_;
}

void TorchDots::updateTRedDotByDay(int day) {
  // The list must be full before one day can be replaced; day 1 is at index 0.
  getTorchRedArr();
  days_.at(day - 1) = reckon(day);
}

void TorchDots::updateTorchRedDot(int shownDay) {
  using namespace RedDotCommand;
  const std::vector<Day>& days = getTorchRedArr();
  for (int day = 1; day <= kDays; ++day) emitSignal(RedDotType::TORCH_D(day), mark(days[day - 1].isLit));
  int tab = 0;
  for (const bool isLit : days.at(shownDay - 1).tabs) emitSignal(RedDotType::TORCH_TAB(++tab), mark(isLit));
}

std::optional<bool> TorchDots::isTorchHasDot() const {
  if (days_.empty()) return {};
  return std::ranges::any_of(days_, [](const Day& day) { return day.isLit || std::ranges::count(day.tabs, true); });
}

}  // namespace reddot
