// A commander's tanks and his main formation. The tanks lie in commander["tank"], by their unique ids, each with
// `tank_id`, `level`, `exp`, `advance_level`, `reform_stage`, `is_train`, `train_pos` and `equip`. The formation lies
// in commander["formation"]: unique ids by "p_1" to "p_6".
//
// The commander's `fight_power` follows by itself when any of this changes, or what strengthens a tank. The computer's
// commanders have tanks in the same form. If a tank has a `monster_type`, its strength comes from the table that
// MonsterType::tableOf names for it.
#pragma once
#include <functional>

#include "rules/Formation.h"
#include "rules/Tank.h"
#include "standin/Game.h"

namespace tank {

// --- Strength

// This feature doesn't know the others that strengthen tanks. They tell what they add when they are installed:
//
//   tank::onBonus([](const Commander& owner, const Value& tank) { return bonusOfGear(owner, tank["equip"]); });
using Bonus = std::function<TankBonus(const Commander& owner, const Value& tank)>;
void onBonus(Bonus bonus);
void onFightBonus(Bonus bonus);  // for a bonus that counts in fights and isn't shown by the owner's client
void forgetBonuses();            // those that an earlier Game of this process has registered

const Value& rowOf(const Value& tank);                                   // the row of its kind
TankAttributes totalOf(const Commander& owner, const Value& tank);       // as it fights
TankAttributes shownTotalOf(const Commander& owner, const Value& tank);  // as its owner's client reckons it
TankAttributes totalOfMonster(const Value& row);                         // of any table of monsters
int64_t fightPower(const Commander& commander);                          // of the main formation

// --- As replies tell them

// A tank's record for its owner. His client adds talent and bonuses itself.
Value tankRecord(const Game& game, const Commander& owner, const Value& tank);
// A tank's record for other players, with its total strength and its `icon`.
Value shownTank(const Game& game, const Commander& owner, const Value& tank);

// A formation's six positions: kLocked, kEmpty or a tank's unique id. Modes keep their own formations under other
// fields.
Value formationOf(const Commander& commander, std::string_view field = "formation");
Value tankAt(const Commander& commander, int position);  // empty where none stands

// --- New tanks

// Puts a tank into the commander's garage without an award or a deed, refitted as often as its level requires. The
// result is its unique id.
int64_t addTank(Commander& commander, int64_t tankId, int64_t level = 1);
// Gives the commander the tanks and the formation that are usual at his level. Newcomers start with them, and enemies
// are measured by them.
void furnishGarage(Commander& commander);

}  // namespace tank
