// What the clan war tells its members, and what they may ask of it.
#pragma once
#include <algorithm>

#include "standin/legionwar/War.h"

namespace legionwar {

Value present(War& war, const legion::Clan& clan, Commander& member, const Value& p);
bool awaits(War& war, const Commander& commander);  // the commander can sign up, and hasn't
Value setSignUp(War& war, const legion::Clan& clan, Commander& member, bool signsUp);
Value formerResults(War& war, const legion::Clan& clan, Commander& member, const Value& p);
Value finalRound(War& war, const std::string& key);
Value rankings(War& war, const legion::Clan& clan, Commander& member, const Value& p);

// --- Parts of these replies

// What replies call the whole war, and then each stage.
inline constexpr const char* kSections[] = {"sum", "one", "two", "three"};

inline bool has(const std::vector<int64_t>& kids, int64_t kid) { return std::ranges::count(kids, kid) > 0; }
bool takesPart(War& war, Stage stage, const legion::Clan& clan);
Value memberRow(const legion::Clan& clan, int64_t kid, bool isEntered);
Value memberList(const legion::Clan& clan, const std::vector<int64_t>& entrants);
void tellFinal(War& war, Value& reply);
void tellRankings(const Ranking& clans, const Ranking& commanders, size_t length, const Commander& member,
                  Value& reply);

}  // namespace legionwar
