// Mobilizations by the computer's members of a clan: each hour, chance decides which of them starts one, joins one, or
// works for its goal.
#include "standin/mobilize/Mobilizations.h"

namespace mobilize {

using namespace legion;

namespace {
// A member's whims are random numbers from 0 to 999, new ones each hour. He starts a mobilization, or joins one, if his
// whim for it is below these.
constexpr int64_t kFoundingWhim = 30, kRespondingWhim = 100;
constexpr int64_t kMostDeedsAnHour = 2, kHoursOfPast = 8;
constexpr int kEnoughRunning = 3;
}  // namespace

void spendHour(Clan& clan, int64_t hour) {
  const Value rows = attainableRows();
  for (const int64_t kid : clan.members()) {
    if (!isComputerHeld(kid)) continue;
    int running = 0;
    for (const auto& [uid, mobilization] : clan[kAll].fields()) {
      if (isReached(mobilization)) continue;
      ++running;
      const int64_t whim = whimOf(kid * Value(uid).whole() + 1, hour);
      if (hasJoined(mobilization, kid)) {
        advance(clan, uid, whim % (kMostDeedsAnHour + 1));
      } else if (whim < kRespondingWhim && engagementOf(clan, kid, rowOf(mobilization)["type"]).empty()) {
        enlist(clan, uid, kid);
      }
    }
    if (running >= kEnoughRunning || whimOf(kid, hour) >= kFoundingWhim) continue;
    const Value& row = rows[whimOf(hour, kid) % int64_t(rows.size())];
    if (!isOutranked(clan, row) && engagementOf(clan, kid, row["type"]).empty()) found(clan, kid, row);
  }
  clearAway(clan);
}

void awaken(Clan& clan) {
  if (clan[kAll].exists()) return;
  clan[kAll] = Value::record();
  for (int64_t ago = kHoursOfPast; ago-- > 0;) spendHour(clan, worldTime() / kHour - ago);
}

}  // namespace mobilize
