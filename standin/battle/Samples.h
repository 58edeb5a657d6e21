// Fights that belong to no player.
#pragma once
#include "standin/Game.h"
#include "standin/battle/Fight.h"

namespace battle {

// The first battle: a lone tank is relieved by three others.
Fight guideFight(const Game& game);
// A giant overruns the left side, three aces come to its aid, and the giant withdraws.
void stageRescue(const Game& game, Fight& fight);

// A fight of that type as its mode would stage it, for tests and the gallery. The seed chooses everything else: levels,
// tanks, ground, and of a classic battle the play type, which is 1 + seed % 5.
Fight sampleFight(const Game& game, int64_t type, int64_t seed);

}  // namespace battle
