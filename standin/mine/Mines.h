// A commander's own silver mine, the rare mines that all commanders share, and the fights for both. What is his lies in
// commander["mine"] from his first visit on; before that nobody attacks him.
#pragma once
#include "rules/Mine.h"
#include "standin/Game.h"
#include "standin/battle/Fight.h"

namespace mine {

// Deeds, each with the `kind` of the mine, a Mine::Kind.
inline constexpr std::string_view kHarvested = "harvested a mine";
inline constexpr std::string_view kPlundered = "went plundering";  // also with `is_win`

// --- A commander's own mine: SilverMine.cpp

inline bool hasMine(const Commander& commander) { return commander["mine"].exists(); }
inline bool isIdle(const Commander& commander) { return commander["mine"]["is_idle"].flag(); }
int64_t storedBy(const Commander& commander);
int64_t capacityOf(const Commander& commander);
void rob(Commander& victim, int64_t silver);  // his mine also stops working
// Registers a method for commanders whose level has opened the mines; all others are refused.
void onMineMethod(Game& game, const std::string& name, Value (*order)(Game&, Commander&, const Value& p));
void installSilverMine(Game& game);

// --- What both kinds of plunder share: Plunder.cpp

Value withOil(const Commander& commander, Value reply);
bool burnOil(Commander& commander);  // false when he has none
Value refuseForOil(const Game& game);
Value ownerRow(const Commander& owner);
Value revengeListOf(const Commander& commander);

battle::Side defenceOf(const Game& game, int64_t ownerId);

// Fights an attack on somebody's mine, for so much silver. The fight goes into the logs of both commanders. A player
// who was attacked gets a message, and if he has lost, he may take revenge. Moving the silver is left to the caller.
battle::Result attack(Game& game, Commander& attacker, int64_t defenderId, const battle::Side& defence, Mine::Kind kind,
                      int64_t silver);
// One of the computer's commanders, of about the victim's level and not of his clan.
Commander raiderOf(Game& game, Commander& victim);
void installPlunder(Game& game);

// --- RareMines.cpp

void installRareMines(Game& game);

}  // namespace mine
