#pragma once
#include <optional>

#include "ui/Attribute.h"

namespace player {

// Shows a commander's battle rating, the player's own or another's.
class FightPower : public BaseView {
 public:
  FightPower();
  void update(std::optional<int64_t> value = {});  // shows `value`, or without it the rating of the player's commander
  float middle() const;  // x of this view's middle; its picture ends and its digits begin at x = 0

 private:
  Attribute& number_;
};

}  // namespace player
