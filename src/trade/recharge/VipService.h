// The commander's VIP state and its awards. Each reply brings his whole record `recharge`.
#pragma once
#include "core/Http.h"

namespace recharge::VipService {

void get(Answer answer);
// These credit the award and show it.
void drawGiftAward(int64_t level);
void drawDailyAward(int64_t level);

}  // namespace recharge::VipService
