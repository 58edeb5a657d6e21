/*
 * Keeps one request under way at a time: isMsgBack_ is false from step until answered, and
 * blocked_ also turns away new presses for 0.2 seconds after a request.
 */
#include "equip/StrengthenHold.h"

namespace equip {
namespace {
constexpr float kPause = 0.2f;
}

void StrengthenHold::press(const EquipPtr& gear) {
  if (blocked_.isRunning() || !isMsgBack_) return;
  release();
  held_ = gear;
  step();
}

void StrengthenHold::release() {
  held_ = nullptr;
  nextStep_.stop();
}

void StrengthenHold::answered(bool goesOn) {
  isMsgBack_ = true;
  // release empties held_, so a reply that comes after the finger is up starts no further step.
  if (held_ && goesOn) nextStep_ = clock_.after(life_, kPause, [this] { step(); });
}

void StrengthenHold::step() {
  // Cleared before the call, so that an answer given during send_ isn't overwritten.
  isMsgBack_ = false;
  if (send_(held_))
    blocked_ = clock_.after(life_, kPause, [] {});
  else
    isMsgBack_ = true;
}

}  // namespace equip
