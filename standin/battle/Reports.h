// Fights that players have fought, and those that are kept to be watched again with user.show_combat.
#pragma once
#include "standin/Game.h"
#include "standin/battle/Fight.h"

namespace battle {

// Deeds, each with `fight_type`, `is_win`, `rounds` and the `enemy`'s name, and with what `engage` is told.
inline constexpr std::string_view kFought = "fought";
inline constexpr std::string_view kShared = "shared a fight";  // also `combat_id`; for the chat to tell

// The commander fights on the left side: the fight gets its seed from his lots, and becomes the one that he can share.
// The chat then also tells what stands in `told`: the `place`, which is a stage, a mine or a battle's name, the
// `silver` taken, or the `post` won.
Result engage(Commander& commander, Fight& fight, const Value& told = Value::record());

// Keeps a fight; the result is its `combat_id`. The oldest make room for new ones, so a list may offer a fight that is
// gone.
int64_t keep(Game& game, const Fight& fight, const Value& awards = {});
inline constexpr size_t kKeptFights = 100;
// The reply of user.show_combat: the record as `combat`, or a refusal.
Value showCombat(const Game& game, Commander& commander, const Value& combatId);

// What it takes to play a fight again, a tenth the size of its record: for modes that keep some for longer.
Value packed(const Fight& fight);
Fight unpacked(const Value& packed);
Value historyOf(const Value& packed);  // its record, marked as a stored one

void installReports(Game& game);

}  // namespace battle
