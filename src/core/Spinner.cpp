#include "core/Spinner.h"

#include "core/EventUtil.h"

namespace {
int count = 0;
}

Spinner::Spinner() {
  ++count;
  EventUtil::dispatch(EventUtil::SERVICE_LOADING_SHOW);  // each time, as a screen may have hidden it meanwhile
}

Spinner::~Spinner() {
  if (!--count) EventUtil::dispatch(EventUtil::SERVICE_LOADING_HIDE);
}

bool Spinner::isSeen() { return count > 0; }
