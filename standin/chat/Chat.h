// What other features say in the chat. A commander hears the clan that his record names in `legion`: `legion_id` and
// `legion_name`.
#pragma once
#include "standin/Game.h"

namespace chat {

// Row `id` of the table broadcast, with the values in its places: in the system channel and on the city's banner.
void announce(Game& game, int64_t id, const std::vector<std::string>& values = {});
void tellLegion(Game& game, int64_t legionId, const std::string& markup);  // a line without a sender

}  // namespace chat
