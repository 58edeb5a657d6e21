// Each reply tells the technologies that it concerns. The model has them, and the red dots have followed, before the
// caller hears of it.
#pragma once
#include "core/Http.h"

namespace technology::TechnologyService {

void getList(const Answer& answer = {});
void activate(int64_t id, const Answer& answer = {});
void upgrade(int64_t id, const Answer& answer = {});  // one research

}  // namespace technology::TechnologyService
