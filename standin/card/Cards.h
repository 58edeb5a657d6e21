// Card extraction: commanders draw cards that hold awards, on the left side for recruit orders, on the right one for
// diamonds. What it knows of a commander lies in commander["recruit"].
#pragma once
#include "rules/Draw.h"
#include "standin/Game.h"

namespace card {

Value stateOf(const Commander& commander);
Value drawCards(const Game& game, Commander& commander, Draw::Side side, int64_t type);
// Pays the prize of a milestone, which is a row of recruit_achievement.
Value claim(const Game& game, Commander& commander, const Value& milestone);

void keepOrders(Commander& commander, const Deed& deed);  // a used reinforcement order is a free draw
void tellDots(Commander& commander, Value& dots);

// A deed; its `count` is the number of cards, 1 or 10. `side` is 1 where recruit orders pay and 2 where diamonds do;
// `is_free` marks a free draw.
inline constexpr std::string_view kDrewCards = "drew cards";

}  // namespace card
