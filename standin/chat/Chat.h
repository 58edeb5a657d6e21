// The chat. Each room keeps its latest lines, numbered. A login tells the lines of all rooms that the commander hears.
// Rooms are "world", "report", "system", "legion 7", and "private 10001" for what the player 10001 said and was told.
#pragma once
#include "standin/Game.h"

namespace chat {

// --- What other features say. A commander hears the room of the clan that his record names in `legion`, by `legion_id`
// and `legion_name`.

// Announces row `id` of the table broadcast, filled in with the values, in the system channel and on the city's banner.
void announce(Game& game, int64_t id, const std::vector<std::string>& values = {});
void tellLegion(Game& game, int64_t legionId, const std::string& markup);  // a line without a sender

// --- What players say. `logIn` and `speak` answer frames from a player's push line (Pushes.h)

Value logIn(Game& game, int64_t& speaker, const Value& p);
Value speak(Game& game, const Commander* speaker, const Value& p);
void tellChannels(Commander& commander, Value& channels);
void report(Game& game, Commander& commander, const Deed& shared);
Value fightFriend(Game& game, Commander& commander, const Value& p);

// --- What the computer's commanders say

bool isTimeToTalk(const Game& game);
void makeSmallTalk(Game& game);

}  // namespace chat
