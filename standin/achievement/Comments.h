// What players say about the kinds of tank: world.shared["comments"], by kind and then by the comment's id.
#pragma once
#include "standin/Game.h"

namespace achievement {
void installComments(Game& game);
}  // namespace achievement
