// The campaign. Checkpoints are won one after the other; after the last one of a scene or a chapter, the commander may
// open its chest.
// How far a commander has come is kept in commander["campaign"].
#pragma once
#include <string_view>

#include "standin/Commander.h"

namespace campaign {

// Deeds, each with `checkpoint_id` and `is_elite`.
inline constexpr std::string_view kWonCheckpoint = "won at a checkpoint";  // in a fight; also with `is_first`
inline constexpr std::string_view kRaided = "raided a checkpoint";         // `count` is the number of runs

// A deed: the commander has opened the chest of a scene or of a chapter.
inline constexpr std::string_view kOpenedChest = "opened a campaign chest";

// How many checkpoints the commander has won. They are won in the order of their ids, so this is also the id of the
// last one.
inline int64_t checkpointsWon(const Commander& commander) { return commander["campaign"]["won"].whole(); }

}  // namespace campaign
