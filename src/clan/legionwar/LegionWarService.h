// The clan war's requests. The battle screen shows the fights of single commanders; the matches of clans in the final
// are played by the feature groupwar, through its door ModuleType::WAR_GROUP.
#pragma once
#include "core/Http.h"

namespace legionwar::LegionWarService {

// Under this key the device's storage keeps the time at which `get` was last called.
inline constexpr char kLastAsked[] = "legion_fight_main_time";

void get(bool showLoading, const Answer& answer);
void join(const Answer& answer);
void cancel_join(const Answer& answer);
void getCombatList(const Answer& answer);
void getRankList(const Answer& answer);
void getShopList(bool showLoading, const Answer& answer);
void shopBuy(int64_t id, const Answer& answer);

}  // namespace legionwar::LegionWarService
