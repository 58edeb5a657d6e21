// The orders that this device keeps, of all its commanders: from before the store opens until the server has credited
// them or the store says that nothing was paid.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "base/Value.h"
#include "core/SDK.h"

namespace recharge {

// `token`, `product`, `commander`, `channel`, `time`; once the store has taken the money `paid` and its `answer`, and
// once the server won't credit it all the same the `refusal`, in its words, whether that `isReported`, and whether he
// has removed it from the list since (`isHidden`).
//
// A receipt whose order this device has forgotten `isStray`: it belongs to whoever plays here next, and its `token`
// only tells it from others until `renew` brings it one of the server's.
using Order = Value;

namespace Orders {

inline constexpr char CHANGED[] = "ordersChanged";  // event: others are paid or refused than before

// By the commander who is logged in. `goOn` runs once it is on the disk, if he still is.
void begin(const std::string& token, const std::string& product, std::function<void(const Order& order)> goOn);
Order find(const std::string& token);  // an empty one if it is settled
bool isHis(const Order& order);        // of the commander who is logged in

// A receipt is on the disk when this returns, for the store may forget it then.
Order notePayment(Order order, const Value& answer);
void noteRefusal(Order order, const std::string& words);
void noteReport(Order order);  // of the refusal, to support
void hide(Order order);        // from the refused ones; its receipt stays
Order renew(Order stray, const std::string& token);
void forget(const Order& order);

std::vector<Order> all();      // his, the oldest first
std::vector<Order> open();     // of these, those that nobody has refused
std::vector<Order> refused();  // and those that he shall see

// What the store sold while nobody heard of it pays for the orders that had led there.
void takeUnheard(const std::vector<SDK::Sale>& sales);

}  // namespace Orders

}  // namespace recharge
