/*
 * Compares the server's clock with the moment in every frame, but calls `show_` just when the
 * seconds left have changed.
 */
#include "ui/Countdown.h"

#include <utility>

#include "core/ServerClock.h"
#include "engine/Label.h"
#include "engine/Stage.h"

Countdown::Countdown(Label& label, NumberUtil::TimeForm form)
    : Countdown([&label, form](int64_t left) { label.setText(NumberUtil::secondsToTimeStr(left, form)); }) {}

void Countdown::runUntil(int64_t moment, std::function<void()> reached) {
  stop();
  int64_t shown = secondsUntil(moment);
  show_(shown);
  if (shown == 0) return;
  running_ = Stage::current().realClock.every(life_, 0, [=, this](float) mutable {
    const int64_t left = secondsUntil(moment);
    if (std::exchange(shown, left) != left) show_(left);
    if (left > 0) return;
    // Stopped first, as `reached` may call runUntil() again, and a later stop would end that new
    // countdown.
    stop();
    if (reached) reached();
  });
}
