// A commander's souls, which strengthen the tanks on which they are mounted. They lie in commander["soul"], by their
// unique ids, each with `soul_id` and `level`. A mounted soul also has the `tank_unique_id`, and its slot as `pos`.
#pragma once
#include "rules/Soul.h"
#include "standin/Game.h"

namespace soul {

// Deeds, with the fields of their details
inline constexpr std::string_view kMounted = "mounted a soul";       // `soul_id`
inline constexpr std::string_view kUpgraded = "upgraded a soul";     // `soul_id`, and the `level` that it has now
inline constexpr std::string_view kDismantled = "dismantled souls";  // `count` tells how many

Value soulsOn(const Commander& owner, int64_t tankUid);  // the souls' records, by the slots "p_1" to "p_8"
Soul::Sums sumsOf(const Commander& owner, int64_t tankUid);

// --- Mounting, upgrading and dismantling. A soul is worth as many fragments as its level says: an upgrade costs the
// difference, dismantling returns them all. A tank's slots open with its stars.

Value load(const Game& game, Commander& commander, const Value& soul, const Value& p);
Value unload(const Game& game, Commander& commander, const Value& soul, const Value& p);
Value upgrade(const Game& game, Commander& commander, const Value& soul, const Value& p);
Value dismantle(const Game& game, Commander& commander, const Value& ids);
Value refuseUnknown(const Game& game);

void freeStranded(Commander& commander, Value& reply);              // takes souls off tanks that have left the garage
bool mountNewSoul(Commander& commander, const Game::Words& words);  // for the lever `soul`, a test command

}  // namespace soul
