// Who belongs to which clan, and at which post.
#pragma once
#include "standin/legion/Clan.h"

namespace legion {

inline constexpr int64_t kAnswerTime = 20;  // seconds until the computer's commanders apply, or answer an applicant

// --- Joining.cpp

Value clanList(Game& game, const Commander& commander, const Value& p);
Value create(Game& game, Commander& founder, const std::string& name);
void installApplications(Game& game);

// --- Posts.cpp

Value memberList(const Clan& clan, const Commander& asker);
void installPosts(Game& game);
Value forbidden(const Game& game);  // the refusal for a member whose post doesn't allow an act

}  // namespace legion
