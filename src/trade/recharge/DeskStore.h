// Stands in for the phone platform's store on a computer. No money moves: the player chooses how the purchase ends.
#pragma once
#include <functional>

#include "base/Value.h"
#include "ui/BaseView.h"

namespace recharge {

struct DeskStore : BaseView {
  using Answer = std::function<void(const Value& answer)>;  // `answer` has the form in which a phone's store answers
  DeskStore(const std::string& product, Answer answer);

  // Opens the store over everything else, as another program's window would.
  static void open(const std::string& product, Answer answer);

  // Sells a product as stores do that give receipts: the answer takes a moment, and the device keeps the receipt until
  // then.
  static void sellForReceipt(const std::string& product, Answer answer);
  static void tellUnheard(const Answer& answer);  // tells the sales whose receipts the client has never got
};

}  // namespace recharge
