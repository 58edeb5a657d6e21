// The clan war's requests. The battle screen shows its fights, and ModuleType::WAR_GROUP the matches of its final.
#pragma once
#include "core/Http.h"

namespace legionwar::LegionWarService {

inline constexpr char kLastAsked[] = "legion_fight_main_time";  // on the device: when `get` was last called

void get(bool showLoading, const Answer& answer);
void join(const Answer& answer);
void cancel_join(const Answer& answer);
void getCombatList(const Answer& answer);
void getRankList(const Answer& answer);
void getShopList(bool showLoading, const Answer& answer);
void shopBuy(int64_t id, const Answer& answer);

}  // namespace legionwar::LegionWarService
