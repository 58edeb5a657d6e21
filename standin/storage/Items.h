// The storage: what the commander owns of each item, and what comes out of those that he uses or sells. His items are
// counted in commander["items"], by their ids.
#pragma once
#include "standin/Game.h"

namespace storage {

Value itemsOf(const Commander& commander);  // as replies tell them: by kind and id
Value getPropsList(Commander& commander, const Value& p);
Value use(const Game& game, Commander& commander, const Value& p);
Value sell(const Game& game, Commander& commander, const Value& p);

// Deeds: `count` of the item `id` were used or sold.
inline constexpr std::string_view kUsed = "used an item";
inline constexpr std::string_view kSold = "sold an item";

}  // namespace storage
