/*
 * Turns a one-second timer into an event; `start` keeps the handle by which `stop` ends the timer.
 */
#include "core/Runtime.h"

#include "core/Dru.h"
#include "core/EventUtil.h"
#include "engine/Stage.h"

static Timetable::Handle beat;

void Runtime::start() {
  beat = Stage::current().realClock.every(dru.life, 1, [](float) { EventUtil::dispatch(TIMER_UPDATE); });
}
void Runtime::stop() { beat.stop(); }
