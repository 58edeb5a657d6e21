#pragma once
#include "core/Http.h"

namespace dismantle::ResolveService {

// Dismantles what is selected in the ResolveModel. The reply's `award` is credited; the caller shows it.
void resolve(const Answer& answer = {});

}  // namespace dismantle::ResolveService
