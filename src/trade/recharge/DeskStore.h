// Stands in for the phone platform's store on a computer. No money moves: the player chooses how the purchase ends.
#pragma once
#include <functional>

#include "base/Value.h"
#include "ui/BaseView.h"

namespace recharge {

struct DeskStore : BaseView {
  using Answer = std::function<void(const Value& answer)>;  // in the platform's form
  DeskStore(const std::string& product, Answer answer);

  // Over everything else, as another program's window would.
  static void open(const std::string& product, Answer answer);

  // A store that gives receipts takes a moment to answer, and keeps each receipt on the device until it has.
  static void sellForReceipt(const std::string& product, Answer answer);
  static void tellUnheard(const Answer& answer);
};

}  // namespace recharge
