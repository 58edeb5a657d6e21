// Staged fights: the guide's, a rescue, and samples of all modes.
#pragma once
#include "standin/Game.h"
#include "standin/battle/Fight.h"

namespace battle {

// The fight that opens the guide: a lone tank is relieved by three others.
Fight guideFight(const Game& game);
// Turns a fight into a rescue: a giant overruns the left side, three strong tanks come to help, and the giant leaves.
void stageRescue(const Game& game, Fight& fight);

// A fight as the mode of that type would stage it, for tests. The seed chooses everything else: levels, tanks, ground,
// and the play type of a classic battle, which is 1 + seed % 5.
Fight sampleFight(const Game& game, int64_t type, int64_t seed);

}  // namespace battle
