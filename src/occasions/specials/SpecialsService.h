// What the special events ask of the server beside the claim that all events share.
#pragma once
#include "core/Http.h"

namespace specials::SpecialsService {

void getGroupPurchase(int64_t goodid, Answer answer);
void BuyDicountSale(int64_t id, Answer answer);
void refreshMarket(const std::string& pos, Answer answer);
void getTenCheers(Answer answer);
void pubAchieveReward(int64_t times, Answer answer);    // credits the award; showing it is the caller's
void setAchieveSharestatus(int64_t id, Answer answer);  // the answer is the reply's `list`

// Sends an act of the war aid. `id` is the direction. `type` 1 donates the `box` (1 to 4), `type` 2 opens `num` big
// gifts.
void doWarAidAction(const Value& param, Answer answer);

}  // namespace specials::SpecialsService
