// A purchase for money: the game server gives an order, the platform's store takes the money, and the game server
// confirms that and credits the product.
//
//   paymentBegin(row, {.onConfirmed = guarded(life(), [this] { refresh(); })});
//
// A purchase belongs to no screen. Its order is on the disk before the store opens, and stays there until the store
// says that nothing was paid or the server has credited it (Orders.h). What the server can't confirm yet, or what no
// answer came to, is asked again in silence, and goes on after the commander's next login, whatever has ended the last
// one. Asking twice does no harm: the server credits an order once. What it refuses for good is asked once more
// with each login; the recharge screen tells of it.
#pragma once
#include <functional>

#include "core/TextUtil.h"
#include "recharge/RechargeModel.h"

namespace recharge {

struct Buyer {
  TextId waiting = 27001_text, thanks = 27002_text;  // while the server is asked, and once it has confirmed
  std::function<void()> onConfirmed = {};
};

inline constexpr char CREDITED[] = "purchaseCredited";  // event: rewards for recharging may wait now

// One at a time until the store has opened: a second tap on the way there means the same.
void paymentBegin(const PaymentRow& row, Buyer buyer = {});
// By their tokens, those that are paid and not yet confirmed. Of a payment for a receipt only the client knows.
Value owedOrders();
void resumePurchases();  // those that the commander who is logged in has left on this device

}  // namespace recharge
