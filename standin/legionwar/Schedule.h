// The week of a clan war. Each stage takes two days, from Monday on: sign-up until the evening of the second, then a
// round a minute, then its ranking. Sunday is for rest. Moments are seconds since the week began.
#pragma once
#include "standin/Clock.h"
#include "standin/legionwar/Contest.h"

namespace legionwar {

enum Stage { kRest, kQualifiers, kSemiFinals, kFinal };
enum Action { kSignUp = 1, kRounds, kRanking, kWatch };

inline constexpr Stage kStages[] = {kQualifiers, kSemiFinals, kFinal};
inline constexpr int64_t kStageTime = 2 * kDay, kRoundTime = kMinute;
inline constexpr int64_t kWatchTime = kHour;  // for which the final's bracket is shown before its ranking
inline constexpr int64_t kRestBegins = kFinal * kStageTime;

constexpr int64_t roundsOf(Stage stage) { return stage == kFinal ? kFinalRounds : kKnockOutRounds; }
constexpr int64_t signUpEnds(Stage stage) { return stage * kStageTime - 4 * kHour; }
constexpr int64_t roundOpens(Stage stage, int64_t round) { return signUpEnds(stage) + round * kRoundTime; }
constexpr int64_t roundsEnd(Stage stage) { return roundOpens(stage, roundsOf(stage) + 1); }
constexpr int64_t rankingBegins(Stage stage) { return roundsEnd(stage) + (stage == kFinal ? kWatchTime : 0); }

struct Phase {
  Stage stage;
  Action action;
  int64_t round;  // how many have been fought
  int64_t until;  // the moment at which stage, action or round changes
};

constexpr Phase phaseAt(int64_t moment) {
  if (moment >= kRestBegins) return {kRest, kRanking, 0, kWeek};
  const Stage stage = kStages[moment / kStageTime];
  if (moment < signUpEnds(stage)) return {stage, kSignUp, 0, signUpEnds(stage)};
  if (moment >= rankingBegins(stage)) return {stage, kRanking, roundsOf(stage), stage * kStageTime};
  if (moment >= roundsEnd(stage)) return {stage, kWatch, roundsOf(stage), rankingBegins(stage)};
  const int64_t round = (moment - signUpEnds(stage)) / kRoundTime;
  return {stage, kRounds, round, roundOpens(stage, round + 1)};
}

}  // namespace legionwar
