#pragma once
#include "core/Http.h"

namespace dismantle::ResolveService {

// Dismantles what is selected. The reply's `award` is credited; showing it is the caller's.
void resolve(const Answer& answer = {});

}  // namespace dismantle::ResolveService
