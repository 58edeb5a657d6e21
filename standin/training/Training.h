// The training grounds. A slot lies in commander["train"] once it has been used, by its position, in the form of
// replies.
#pragma once
#include "standin/Game.h"

namespace training {

Value groundsOf(const Commander& commander);
void installSlots(Game& game);  // the methods for a slot
Value reform(const Game& game, Commander& commander, const Value& p);
bool isAnyDone(const Commander& commander);

// Deeds. Each tells the tank's `unique_id`.
inline constexpr std::string_view kBeganTraining = "began a training";
inline constexpr std::string_view kRushedTraining = "rushed a training";  // with diamonds
inline constexpr std::string_view kFedCards = "fed experience cards";     // `count` tells how many
inline constexpr std::string_view kRaisedTank = "raised a tank";          // by `count` levels, to its `level`
inline constexpr std::string_view kRefitted = "refitted a tank";

}  // namespace training
