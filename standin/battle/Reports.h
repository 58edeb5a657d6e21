// Fights that players have fought, and those that are kept to be watched again with user.show_combat.
#pragma once
#include "standin/Game.h"
#include "standin/battle/Fight.h"

namespace battle {

// Deeds. Their details are `fight_type`, `is_win`, `rounds`, the `enemy`'s name, and what `engage` was given as `told`.
inline constexpr std::string_view kFought = "fought";
inline constexpr std::string_view kShared = "shared a fight";  // also with `combat_id`; the chat tells of it

// Plays a commander's fight, in which he is the left side. The fight's seed comes from his random numbers. Until his
// next fight he can share this one. `told` adds what the chat then says of it: the `place` (a stage, a mine or a
// battle's name), the `silver` at stake, or the `post` in the clan that he fought for.
Result engage(Commander& commander, Fight& fight, const Value& told = Value::record());

// Keeps a fight for user.show_combat; the result is its `combat_id`. Only the latest kKeptFights stay, so a list may
// offer a fight that is gone.
int64_t keep(Game& game, const Fight& fight, const Value& awards = {});
inline constexpr size_t kKeptFights = 100;
// The reply of user.show_combat: the record as `combat`, or a refusal.
Value showCombat(const Game& game, Commander& commander, const Value& combatId);

// A fight in a form to keep: all that it takes to play it again, a tenth the size of its combat record. Modes that need
// a fight for longer than `keep` keeps it store this themselves.
Value packed(const Fight& fight);
Fight unpacked(const Value& packed);
Value historyOf(const Value& packed);  // the combat record of a packed fight, marked as a stored one

void installReports(Game& game);

}  // namespace battle
