#include "core/Spinner.h"

#include "core/EventUtil.h"

namespace {
int count = 0;
}

Spinner::Spinner() {
  if (!count++) EventUtil::dispatch(EventUtil::SERVICE_LOADING_SHOW);
}

Spinner::~Spinner() {
  if (!--count) EventUtil::dispatch(EventUtil::SERVICE_LOADING_HIDE);
}

bool Spinner::isSeen() { return count > 0; }
