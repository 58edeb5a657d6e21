// Mobilizations: a member of a clan starts one, with a goal such as 30 supplies, and others join. Once their deeds
// together have reached the goal, each of them collects silver. Mobilizations lie in the clan's record under
// `mobilizations`, by their unique ids. Each has the `id` of its row in legion_sport, the founder's `user_id`, the
// count `num` of deeds, and the `participants` who haven't collected yet.
#pragma once
#include "standin/legion/Clan.h"

namespace mobilize {
using legion::Clan;

inline constexpr char kAll[] = "mobilizations";

Value attainableRows();  // the rows of legion_sport that can be on offer
const Value& rowOf(const Value& mobilization);
bool isReached(const Value& mobilization);
bool hasJoined(const Value& mobilization, int64_t kid);
// The unique id of the running mobilization of that type in which the commander takes part; "" if there is none.
std::string engagementOf(const Clan& clan, int64_t kid, const Value& type);
bool isOutranked(const Clan& clan, const Value& row);

void found(Clan& clan, int64_t founder, const Value& row);
void enlist(Clan& clan, const std::string& uid, int64_t kid);
void advance(Clan& clan, const std::string& uid, int64_t count);
void installCounting(Game& game);  // of the members' deeds
int64_t silverFor(const Value& mobilization, const Commander& participant);
// Removes mobilizations in which no member is left who could still work for the goal, or collect.
void clearAway(Clan& clan);

// --- ComputersMembers.cpp

void spendHour(Clan& clan, int64_t hour);
// Lets the computer's members begin to mobilize, when a player first looks at his clan's mobilizations. He finds their
// work of the last hours there.
void awaken(Clan& clan);

}  // namespace mobilize
