// A commander's tanks and his main formation. The tanks lie in commander["tank"], by their unique ids; there each has
// `tank_id`, `level`, `exp`, `advance_level`, `reform_stage`, `is_train`, `train_pos` and `equip`. The formation lies
// in commander["formation"]: unique ids by "p_1" to "p_6".
//
// Code that changes any of it, or what it adds to a tank, has nothing else to do: the commander's `fight_power`
// follows. All of this holds for the computer's commanders, too. A tank of theirs that has a `monster_type` is a row of
// that table, which tells its strength at its level.
#pragma once
#include <functional>

#include "rules/Formation.h"
#include "rules/Tank.h"
#include "standin/Game.h"

namespace tank {

// --- Strength

// A tank knows nothing of what makes it stronger. Each such feature tells, when it is installed, what it adds:
//
//   tank::onBonus([](const Commander& owner, const Value& tank) { return bonusOfGear(owner, tank["equip"]); });
using Bonus = std::function<TankBonus(const Commander& owner, const Value& tank)>;
void onBonus(Bonus bonus);
void onFightBonus(Bonus bonus);  // for a bonus that counts in fights and isn't shown by the owner's client
void forgetBonuses();            // of a former game

const Value& rowOf(const Value& tank);                                   // of its kind
TankAttributes totalOf(const Commander& owner, const Value& tank);       // as it fights
TankAttributes shownTotalOf(const Commander& owner, const Value& tank);  // as its owner's client reckons it
TankAttributes totalOfMonster(const Value& row);                         // of any table of monsters
int64_t fightPower(const Commander& commander);                          // of the main formation

// --- As replies tell them

// A tank's record for its owner, whose client adds talent and bonuses itself.
Value tankRecord(const Game& game, const Commander& owner, const Value& tank);
// A tank's record for anybody else, and in a combat record: with its totals and its `icon`.
Value shownTank(const Game& game, const Commander& owner, const Value& tank);

// All six positions: kLocked, kEmpty or a unique id. A mode keeps a formation of its own under another field.
Value formationOf(const Commander& commander, std::string_view field = "formation");
Value tankAt(const Commander& commander, int position);  // empty where none stands

// --- New tanks

// Puts a tank into the commander's garage without an award or a deed, refitted as often as its level takes. The result
// is its unique id.
int64_t addTank(Commander& commander, int64_t tankId, int64_t level = 1);
// The tanks and the formation that a commander usually has at his level: a newcomer's, and the measure for enemies.
void furnishGarage(Commander& commander);

}  // namespace tank
