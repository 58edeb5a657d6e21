// What the special events ask of the server beside the plain claim of events/OperatingActivities.h.
#pragma once
#include "core/Http.h"

namespace specials::SpecialsService {

void getGroupPurchase(int64_t goodid, Answer answer);
void BuyDicountSale(int64_t id, Answer answer);
// `pos` tells which boxes on the black market's screen aren't ticked: "1-3" for the first and the third.
void refreshMarket(const std::string& pos, Answer answer);
void getTenCheers(Answer answer);
// Claims the tavern's award for so many cheers, as its draws are called, and credits it; the caller has to show it.
void pubAchieveReward(int64_t times, Answer answer);
// Tells the server that the player has shared a feat. `answer` gets only the reply's `list`.
void setAchieveSharestatus(int64_t id, Answer answer);

// Sends an act of the war aid, in one of its three directions. `id` is 1 for ground, 2 for coast, 3 for air. `type` 1
// donates an item there: `box`, from 1 to 4, is its place in WarAid::prop_id_list. `type` 2 opens `num` of the gifts
// that the player has earned by donating there, `type` 3 claims the prize for his rank there. What this brings is
// credited, but not shown.
void doWarAidAction(const Value& param, Answer answer);

}  // namespace specials::SpecialsService
