// Asks whether the player wants to buy a further challenge.
#pragma once
#include <functional>
#include <optional>

#include "ui/BaseDialog.h"

class BuyNumDialog : public BaseDialog {
 public:
  // The number of challenges that he has left, and what one costs where that is known: in diamonds.
  BuyNumDialog(int64_t count, std::function<void()> onConfirm, std::optional<int64_t> price = {});
};
