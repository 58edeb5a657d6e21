/*
 * Offers three buttons in place of a payment: one answers with a receipt, one with a refusal, one
 * with a cancellation.
 */
#include "recharge/DeskStore.h"

#include "base/Digest.h"
#include "ui/BaseScene.h"

namespace recharge {

namespace {
constexpr int kOverAll = 2000;
}

DeskStore::DeskStore(Answer answer) : BaseView("view/recharge/DeskStore") {
  const auto endsWith = [&](const char* button, const Value& result) {
    // Holds copies of the answer and the result, as the constructor's own are gone when a button
    // is pressed.
    OnClick(button, [=, this] {
      dismiss();
      answer(result);
    });
  };
  const std::string receipt = Value::record({{"receipt", randomToken()}}).json();
  endsWith("payBtn", Value::record({{"status", true}, {"data", receipt}}));
  endsWith("failBtn", Value::record({{"status", false}, {"data", "declined"}}));
  // Has no "data", which tells it from the refusal.
  endsWith("cancelBtn", Value::record({{"status", false}}));
}

void DeskStore::open(Answer answer) { runningScene().add(create<DeskStore>(std::move(answer)), kOverAll); }

}  // namespace recharge
