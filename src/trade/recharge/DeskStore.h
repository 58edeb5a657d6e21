// Where no phone is, this plays the platform's store. No money moves: the player chooses how the purchase ends.
#pragma once
#include <functional>

#include "base/Value.h"
#include "ui/BaseView.h"

namespace recharge {

struct DeskStore : BaseView {
  using Answer = std::function<void(const Value& answer)>;  // in the platform's form
  explicit DeskStore(Answer answer);

  static void open(Answer answer);  // over everything else, as another program's window would

  // A store that gives receipts takes a moment to answer, and holds the receipt on the device until it has.
  static void sellForReceipt(const std::string& product, Answer answer);
  static void handOver(const std::string& product, const Answer& answer);  // the receipt that it holds, if any
};

}  // namespace recharge
