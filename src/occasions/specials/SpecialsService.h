// What the special events ask of the server beside the claim that all events share.
#pragma once
#include "core/Http.h"

namespace specials::SpecialsService {

void getGroupPurchase(int64_t goodid, Answer answer);
void BuyDicountSale(int64_t id, Answer answer);
void refreshMarket(const std::string& pos, Answer answer);
void getTenCheers(Answer answer);
void pubAchieveReward(int64_t times, Answer answer);    // credits the award; the caller has to show it
void setAchieveSharestatus(int64_t id, Answer answer);  // `answer` gets only the reply's `list`

// Sends an act of the war aid. `id` is the direction: 1 ground, 2 coast, 3 air. `type` 1 donates the `box` (1 to 4),
// `type` 2 opens `num` big gifts, `type` 3 claims the prize for the player's rank.
void doWarAidAction(const Value& param, Answer answer);

}  // namespace specials::SpecialsService
