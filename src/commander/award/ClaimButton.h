#pragma once
#include "engine/Button.h"
#include "rules/RewardStatus.h"

namespace award {

// Shows whether a reward can be claimed: the button is dim before, bright while it can be, and replaced by the stamp
// afterwards. A dim button still answers taps, so that a screen can tell what is lacking.
inline void showClaim(RewardStatus status, Button& button, Node& stamp) {
  stamp.setVisible(status == RewardStatus::Claimed);
  button.setVisible(status != RewardStatus::Claimed);
  button.setBright(status == RewardStatus::Claimable);
}

}  // namespace award
