// Helpers for the reward rows of all events: whether a row is reached or claimed, and how long the event still runs.
#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "base/Value.h"
#include "core/NumberUtil.h"
#include "core/TextUtil.h"
#include "rules/RewardStatus.h"

namespace events {

// The status of a row whose event sends a list of claimed ids. A row that isn't reached isn't claimed, whatever that
// list says.
inline RewardStatus statusOf(bool isReached, const Value& claimed, const Value& id) {
  const auto isIt = [&](const Value& one) { return one.number(-1) == id.number(); };
  return rewardStatus(isReached, isReached && std::ranges::any_of(claimed.items(), isIt));
}

// Moves claimed rows to the end; otherwise the rows keep their order.
template <class Row>
void putClaimedLast(std::vector<Row>& rows) {
  std::stable_partition(rows.begin(), rows.end(), [](const Row& row) { return row.status != RewardStatus::Claimed; });
}

// The ids of the claimed rows, as an event's `taken` tells them when client and server are compared (Event.h). `id` is
// the member that holds a row's id.
template <class Row, class Id>
Value claimedOf(const std::vector<Row>& rows, Id Row::*id) {
  Value claimed = Value::record();
  for (const Row& row : rows)
    if (row.status == RewardStatus::Claimed) claimed[Value(row.*id).text()] = 1;
  return claimed;
}

// The remaining time, such as "1d 02:03:04", or the words that the event is over.
inline std::string timeLeftText(int64_t seconds) {
  constexpr TextId kOver = 63035_text;
  return seconds > 0 ? NumberUtil::secondsToTimeStr(seconds, NumberUtil::DaysClock) : text(kOver);
}

}  // namespace events
