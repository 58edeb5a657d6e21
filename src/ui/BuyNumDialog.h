// For the arena: asks whether the player wants to buy a further challenge, that is, one more fight.
#pragma once
#include <functional>
#include <optional>

#include "ui/BaseDialog.h"

class BuyNumDialog : public BaseDialog {
 public:
  // `count` is the number of challenges that the player has left, `price` what one costs in diamonds, where that is
  // known.
  BuyNumDialog(int64_t count, std::function<void()> onConfirm, std::optional<int64_t> price = {});
};
