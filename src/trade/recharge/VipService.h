// Requests for the commander's VIP state and its awards. Each reply brings his whole record `recharge`.
#pragma once
#include "core/Http.h"

namespace recharge::VipService {

void get(Answer answer);
// Claims an award of a VIP level, credits it and shows it.
void drawGiftAward(int64_t level);
void drawDailyAward(int64_t level);

}  // namespace recharge::VipService
