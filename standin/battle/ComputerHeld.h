// The commanders whom the computer holds: for campaign reports, arena, mines, clans and chat. Game::lookUp gives each
// as a whole Commander, with name, face, garage, formation, gear, technology and crews, all derived from his id.
//
// Their ids count from 1, and rise with the level. Their tanks are ordinary ones, from the table tank. Clients may
// look these up in arena_monster, which has each kind under the same id.
#pragma once
#include "standin/Game.h"

namespace battle {

inline constexpr int64_t kComputerHeldOfEachLevel = 60;

// The id of one of the computer's commanders of a level, or of the level whose fight power is nearest to `fightPower`.
// Each `number` gives another commander, up to kComputerHeldOfEachLevel; beyond that they repeat.
int64_t computerHeldOfLevel(int64_t level, int64_t number);
int64_t computerHeldOfPower(const Game& game, int64_t fightPower, int64_t number);

// The id of the commander, a player's or the computer's, whom a typed name means; 0 for nobody. Capitals count only
// between names that differ in nothing else.
int64_t commanderNamed(const Game& game, const std::string& name);

std::optional<Commander> computerHeld(const Game& game, int64_t id);

}  // namespace battle
