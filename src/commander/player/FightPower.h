#pragma once
#include <optional>

#include "ui/Attribute.h"

namespace player {

// Shows a commander's battle rating, the player's own or another's.
class FightPower : public BaseView {
 public:
  FightPower();
  void update(std::optional<int64_t> value = {});  // the commander's own, unless told
  float middle() const;                            // x of the middle of sign and digits; the two meet at x = 0

 private:
  Attribute& number_;
};

}  // namespace player
