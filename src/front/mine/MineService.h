// The mines' requests. Before `answer` is called, the model is up to date and awards are credited. The comments
// behind the functions name the fields of the reply that the caller reads.
#pragma once
#include <optional>

#include "core/Http.h"
#include "mine/MineModel.h"

namespace mine::MineService {

void getMineInfo(Answer answer);
void harvest(Answer answer);  // `outSilverNum`
void toWork(Answer answer);   // `award_silver`
void upgradeProduct(Answer answer);

void getPlunderList(Answer answer);
void refresh(Answer answer);
void upgradePlunder(Answer answer);
void plunder(const PlunderTarget& target, Answer answer);  // `fight_result`, `is_win`, `award`
void getPlunderLog(Answer answer);

void getRareMineList(std::optional<int> page, Answer answer);  // without a page the server chooses
void occupation(int64_t mineId, Answer answer);
// The reply has `silver`, `award` and `is_full`, and for a full mine also `event_id` and `silver_coefficient`.
void harvestRareMine(int64_t mineId, Answer answer);
// The reply has `fight_result` and `is_win`, and after a victory also the fields of harvestRareMine's reply.
void plunderRareMine(const RareMine& mine, Answer answer);

inline bool isWin(const Value& reply) { return reply["is_win"].whole() == 1; }

}  // namespace mine::MineService
