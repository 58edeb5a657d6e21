// The storage: how many of each item the commander owns, and what he gets when he uses or sells them. The counts lie in
// commander["items"], by the items' ids.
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
