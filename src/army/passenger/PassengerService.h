// The requests for passengers. Every reply lists all of the player's passengers; the model has them before `answer` is
// called.
#pragma once
#include <vector>

#include "core/Http.h"

namespace passenger::PassengerService {

void getPassengerlist(const Answer& answer);
// Draws a passenger from the recruiting pool of this type; the reply's `award` tells who came.
void extract(int pool, const Answer& answer);
// Puts a passenger on a tank, or takes him off. A passenger who had that seat before is free again.
void joinformation(bool mounts, int64_t tankUid, int64_t uniqueId, const Answer& answer);
void uplevel(int64_t uniqueId, const std::vector<int64_t>& material, const Answer& answer);

}  // namespace passenger::PassengerService
