// The orders that this device keeps, of all its commanders: from before the store opens until the server has credited
// them or the store says that nothing was paid.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "base/Value.h"
#include "core/SDK.h"

namespace recharge {

// The fields of an order are `token`, `product`, `commander`, `channel` and `time`. Once the store has taken the money,
// also `paid` and the store's `answer`. If the server won't credit it all the same, also the `refusal` in the server's
// words, `isReported` once the player has reported that to support, and `isHidden` once he has removed the order from
// the list.
//
// An order `isStray` if the store has handed over a receipt for which this device knows no order. It belongs to whoever
// plays here next, and its `token` only tells it from others until `renew` brings it one of the server's.
using Order = Value;

namespace Orders {

inline constexpr char CHANGED[] = "ordersChanged";  // event: an order was paid, refused, hidden or forgotten

// Notes an order of the commander who is logged in. `goOn` runs once it is on the disk, if he is still logged in.
void begin(const std::string& token, const std::string& product, std::function<void(const Order& order)> goOn);
Order find(const std::string& token);  // an empty one if it is settled
bool isHis(const Order& order);        // whether it belongs to the commander who is logged in; stray orders do

// Notes that an order has been paid. When this returns, the receipt is on the disk, for the store may forget it then.
Order notePayment(Order order, const Value& answer);
void noteRefusal(Order order, const std::string& words);
void noteReport(Order order);  // the player has told support of the refusal
void hide(Order order);        // removes it from the list of the refused ones; its receipt stays
Order renew(Order stray, const std::string& token);
void forget(const Order& order);

std::vector<Order> all();      // of the commander who is logged in, the oldest first
std::vector<Order> open();     // those of all() that the server hasn't refused
std::vector<Order> refused();  // those of all() that the player is shown as refused

// Takes sales that the store made while the client wasn't running: each pays for the order that had led to it.
void takeUnheard(const std::vector<SDK::Sale>& sales);

}  // namespace Orders

}  // namespace recharge
