// Follows the finger on the button that strengthens gear. A tap strengthens a piece once. While the finger stays down,
// the same piece is strengthened again and again, one request at a time and a moment after each reply.
#pragma once
#include <functional>

#include "engine/Timetable.h"
#include "equip/EquipEntity.h"

namespace equip {

class StrengthenHold {
 public:
  // Sends a request to strengthen the piece. If that isn't possible, it tells the player why and returns false.
  using Send = std::function<bool(const EquipPtr& gear)>;
  StrengthenHold(Timetable& clock, Send send) : clock_(clock), send_(std::move(send)) {}

  void press(const EquipPtr& gear);
  void release();  // call it, too, when another piece is chosen or the screen is left
  // Call it once for each request, even for a failed one. If it `goesOn`, a finger still down strengthens again.
  void answered(bool goesOn);

 private:
  void step();

  Timetable& clock_;
  const Send send_;
  EquipPtr held_;
  bool isMsgBack_ = true;
  Timetable::Handle blocked_, nextStep_;
  Life life_;
};

}  // namespace equip
