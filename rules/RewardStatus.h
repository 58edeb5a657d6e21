// The status of a reward that is first earned and then claimed: an event's row, a chest, a milestone.
#pragma once

enum class RewardStatus { Unreached, Claimable, Claimed, SoldOut };  // by the numbers in the events' records

inline RewardStatus rewardStatus(bool isReached, bool isClaimed) {
  return isClaimed ? RewardStatus::Claimed : isReached ? RewardStatus::Claimable : RewardStatus::Unreached;
}
