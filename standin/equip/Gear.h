// A commander's gear, also that of the computer's commanders. The pieces lie in commander["equip"] and the alloys in
// commander["alloy"], by their unique ids. A piece's `tank_unique_id` and the tank's `equip` mirror each other, and so
// do a piece's `alloy` and the alloy's `equip_unique_id`: change them only through these functions.
#pragma once
#include <string_view>

#include "rules/Gear.h"
#include "standin/Commander.h"

namespace equip {

// Deeds, each with the piece's `unique_id`, `equip_id` and `level`.
inline constexpr std::string_view kLoaded = "put gear on a tank";
inline constexpr std::string_view kStrengthened = "strengthened gear";

const Value& constant();  // the factors of prices and growth, as the login tells them
const Value& rowOf(const Value& piece);
TankBonus bonusOf(const Commander& owner, const Value& loadout);  // `loadout` is a tank's `equip`

// --- New gear and alloys, without an award or a deed. newGear and newAlloy only make a record; the others add a piece
// to the commander and return its unique id

Value newGear(int64_t equipId);
Value newAlloy(int kind, int64_t level);
int64_t addGear(Commander& commander, int64_t equipId, int64_t level = 1);
int64_t addAlloy(Commander& commander, int kind, int64_t level);

// Gives the tanks of a commander's formation the gear that is usual at his level. Newcomers start with it, and enemies
// are measured by it.
void furnishGear(Commander& commander);

// --- Moving gear and alloys

void wear(Commander& commander, int64_t tankUid, int64_t gearUid);  // whatever was in its way is free now
void takeOff(Commander& commander, int64_t gearUid);
void embed(Commander& commander, int64_t gearUid, int64_t alloyUid);  // into a socket that is empty
void removeGear(Commander& commander, int64_t gearUid);               // for good; its alloys are free now

// The pieces of gear that differ from `before`, an earlier commander["equip"], in the form of replies: {"gun": [...],
// ...}.
Value changedGear(const Commander& commander, const Value& before);

}  // namespace equip
