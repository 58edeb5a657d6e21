// A purchase for money: the game server gives an order, the platform's store takes the money, and the game server
// confirms that and credits the product.
//
//   paymentBegin(row, {.onConfirmed = guarded(life(), [this] { refresh(); })});
//
// A purchase belongs to no screen. Its order is on the disk before the store opens, and stays there until the store
// says that nothing was paid or the server has credited it. An order that the server refuses for good goes, too, unless
// this device knows that it was paid (Orders.h). If the server can't confirm it yet, or its answer is lost, the client
// asks again in the background, also after the commander's next login. Asking twice does no harm: the server credits an
// order once. About a paid order that it refuses the client asks once more with each login, and the recharge screen
// tells of it.
#pragma once
#include <functional>

#include "core/TextUtil.h"
#include "recharge/RechargeModel.h"

namespace recharge {

struct Buyer {
  TextId waiting = 27001_text, thanks = 27002_text;  // while the server is asked, and once it has confirmed
  std::function<void()> onConfirmed = {};
};

// Begins a purchase. Until the store has opened for it, further calls do nothing, so a second tap buys nothing.
void paymentBegin(const PaymentRow& row, Buyer buyer = {});
// The paid orders that the server hasn't confirmed yet, by their tokens. Orders of stores that give receipts are left
// out: the server learns of such a payment only from the client.
Value owedOrders();
void resumePurchases();  // asks the server again about this commander's orders on this device

}  // namespace recharge
