#pragma once
#include "engine/Button.h"
#include "rules/RewardStatus.h"

namespace award {

// A reward's button is dim until it can be claimed, and gives way to the stamp afterwards. It answers taps when dim,
// too, so that a screen can tell what is lacking.
inline void showClaim(RewardStatus status, Button& button, Node& stamp) {
  stamp.setVisible(status == RewardStatus::Claimed);
  button.setVisible(status != RewardStatus::Claimed);
  button.setBright(status == RewardStatus::Claimable);
}

}  // namespace award
