// The requests for souls. The model has taken the reply's `soul` before `answer` is called.
#pragma once
#include <vector>

#include "core/Http.h"

namespace soul::SoulService {

void load(int64_t uniqueId, int64_t tankUid, const std::string& slot, const Answer& answer);
void unload(int64_t uniqueId, const Answer& answer);
void upgrade(int64_t uniqueId, const Answer& answer);
// Takes souls apart, and credits and shows the fragments. The caller then removes the souls from the model.
void apart(const std::vector<int64_t>& uniqueIds, const Answer& answer);

}  // namespace soul::SoulService
