// The campaign: checkpoints are won one after the other, and with the last of a scene or a chapter comes its chest. How
// far a commander has come lies in commander["campaign"].
#pragma once
#include <string_view>

#include "standin/Commander.h"

namespace campaign {

// Deeds, each with `checkpoint_id` and `is_elite`.
inline constexpr std::string_view kWonCheckpoint = "won at a checkpoint";  // in a fight; also `is_first`
inline constexpr std::string_view kRaided = "raided a checkpoint";         // `count` tells the runs

inline constexpr std::string_view kOpenedChest = "opened a campaign chest";  // a deed too; of a scene or a chapter

// Checkpoints are won in the order of their ids, so this is also the id of the last one.
inline int64_t checkpointsWon(const Commander& commander) { return commander["campaign"]["won"].whole(); }

}  // namespace campaign
