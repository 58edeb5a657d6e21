// A clan's boss, which comes each evening. Those who have attacked it are paid by their ranks.
#pragma once
#include "standin/legion/Clan.h"

namespace legionmodes {
void installBoss(Game& game);
}  // namespace legionmodes
