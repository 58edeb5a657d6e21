// The greatest race: the stages through which it goes, and a commander's part in it.
#pragma once
#include <cstdint>

namespace Race {

inline constexpr char kName[] = "greatest_race";  // names the race's card in the battle room, and its package

enum Status : int64_t { STATUS_SIGN_UP = 1, STATUS_GROUP, STATUS_SUSPEND, STATUS_MATCH, STATUS_PROMOTION, STATUS_RANK };
enum Round : int64_t { STAGE_KNOCKOUT = 1, STAGE_FINAL };
enum Part : int64_t { ID_MATCH = 1, ID_SUPPORT };
// The phases of a match: pairing, sending formations, computing the battle, and the pause between the final's games.
enum Action : int64_t { ACTION_NONE, ACTION_GROUP, ACTION_READY, ACTION_CALC, ACTION_WAIT };

inline constexpr int64_t kComputingTime = 30;  // the last seconds before a battle, in which nothing can be changed
inline constexpr int64_t kMonthBefore = 1, kMonthAfter = 2;  // `dir` of the request for another month's winners

// The two finalists take turns in firing first.
constexpr bool isLeftFirst(int64_t gameOfFinal) { return gameOfFinal != 2; }

}  // namespace Race
