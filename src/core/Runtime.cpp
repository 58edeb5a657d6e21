#include "core/Runtime.h"

#include "core/Dru.h"
#include "core/EventUtil.h"
#include "engine/Stage.h"

void Runtime::start() {
  Stage::current().realClock.every(dru.life, 1, [](float) { EventUtil::dispatch(TIMER_UPDATE); });
}
