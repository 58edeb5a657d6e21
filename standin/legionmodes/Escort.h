// The clan's escort: a member's convoy pays him silver after its journey. He draws its goods until he settles for some,
// and takes a seat in a team of two; when both seats are taken, the convoys set out. For diamonds he goes alone.
// Members of other clans can rob a convoy on its way, twice at most.
#pragma once
#include "standin/legion/Clan.h"

namespace legionmodes {
void installEscort(Game& game);
}  // namespace legionmodes
