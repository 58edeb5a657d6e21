// The requests for technologies. Before `answer` is called, the model and the red dots are up to date.
#pragma once
#include "core/Http.h"

namespace technology::TechnologyService {

void getList(const Answer& answer = {});
void activate(int64_t id, const Answer& answer = {});
void upgrade(int64_t id, const Answer& answer = {});  // researches the technology once more, for books

}  // namespace technology::TechnologyService
