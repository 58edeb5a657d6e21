#include "standin/recharge/Store.h"

#include <memory>
#include <optional>

#include "base/Digest.h"
#include "rules/ErrorCode.h"
#include "standin/Tables.h"
#include "standin/recharge/Ledger.h"

namespace recharge {
namespace {

Value refuseAsPending(const Game& game) {
  return game.refuse(ErrorCode::PAYMENT_NOT_CREDITED, "Payment not confirmed yet. No need to pay again.",
                     "应用商店尚未确认这笔付款，请勿重复支付。");
}

bool isOwed(const Value& order) { return order["paid"].flag() && !order["credited"].flag(); }

// Removes old orders. Each visit to the store leaves an order, even if the player cancels it. An order that is paid
// stays until it is credited.
void forgetOldOrders(Commander& commander) {
  for (const auto& [token, order] : commander["orders"].fields()) {
    if (!isOwed(order) && order["time"].whole(worldTime()) < worldTime() - kRemembered)
      commander["orders"].remove(token);
  }
}

// The terms of a purchase as they are now. The order keeps them, so they hold whichever client later asks for the
// confirmation. Nothing for what the commander's store doesn't sell.
Value termsOf(const Commander& commander, const std::string& product) {
  const Value& row = table("payment/" + paymentTableOf(commander))[product];
  if (!row.exists()) return {};
  return Value::record({{"product", product},
                        {"time", worldTime()},
                        {"gem", row["gem"]},
                        {"gemaward", row["gemaward"]},
                        {"month_card_id", row["month_card_id"]},
                        {"month_continue_day", row["month_continue_day"]}});
}

Value begin(const Game& game, Commander& commander, const std::string& product) {
  const Value terms = termsOf(commander, product);
  if (!terms.exists()) return game.refuse("This isn't for sale.", "该商品不存在。");
  forgetOldOrders(commander);
  const std::string token = randomToken();
  commander["orders"][token] = terms;
  return Value::record({{"token", token}});
}

// The number and the product of a store's receipt. Stores write their receipts in different ways, and clients pass them
// on as they came.
struct Receipt {
  std::string number, product;
};
std::optional<Receipt> receiptIn(const Value& data) {
  if (data.isText()) {
    const auto decoded = Value::parse(data.text());
    return decoded && !decoded->isText() ? receiptIn(*decoded) : std::nullopt;
  }
  if (!data.isRecord()) return {};
  if (data["data"].exists()) return receiptIn(data["data"]);
  const Receipt receipt{data["receipt"].text(), data["product"].text()};
  return receipt.number.empty() ? std::nullopt : std::optional(receipt);
}

void creditOrder(Commander& commander, const std::string& token, const Value& terms) {
  commander["orders"][token]["credited"] = true;
  const std::string id = terms["product"].text();
  credit(commander, {.diamonds = terms["gem"].whole(),
                     .bonus = hasBought(commander, id) ? 0 : terms["gemaward"].whole(),
                     .product = id,
                     .card = terms["month_card_id"].text(),
                     .cardDays = terms["month_continue_day"].whole(),
                     .time = terms["time"].whole(worldTime())});
}

// Credits what the commander has paid for, whether or not his device remembers the orders.
void creditOwed(Commander& commander) {
  const Value orders = commander["orders"];
  for (const auto& [token, order] : orders.fields())
    if (isOwed(order)) creditOrder(commander, token, order);
}

// Credits a receipt, once. It pays for the product that it names, even if it comes with another order.
Value takeReceipt(Game& game, Commander& commander, const std::string& token, const Value& data) {
  const Value order = commander["orders"][token];
  const auto receipt = receiptIn(data);
  Value paidFor;
  if (receipt) paidFor = receipt->product == order["product"].text() ? order : termsOf(commander, receipt->product);
  if (!paidFor.exists()) return game.refuse("This is no receipt for the order.", "该收据与订单不符。");
  if (!game.world.shared["receipts"][receipt->number].flag()) {
    game.world.shared["receipts"][receipt->number] = true;
    if (order["credited"].flag() && order["paid"].flag() && receipt->product == order["product"].text())
      commander["orders"][token]["paid"] = false;  // credited already, when the store told of the payment
    else
      creditOrder(commander, token, paidFor);
  } else if (!order["credited"].flag()) {
    return game.refuse("This receipt has already been used.", "该收据已被使用。");
  }
  return {};
}

// Confirms a payment. Some stores tell the server of it themselves; the others give the client a receipt, which comes
// as `data`.
Value confirm(Game& game, Commander& commander, const std::string& token, const Value& data) {
  const Value order = commander["orders"][token];
  if (!order.exists()) return game.refuse("There is no such order.", "订单不存在。");
  if (data.exists()) {
    if (const Value refusal = takeReceipt(game, commander, token, data); isRefusal(refusal)) return refusal;
  } else if (isOwed(order)) {
    creditOrder(commander, token, order);
  } else if (!order["credited"].flag()) {
    return refuseAsPending(game);
  }
  // A client that asks again gets the same reply, for the first one may have been lost.
  return Value::record({{"recharge", commander["recharge"]}});
}

// Takes a receipt from a client that is no longer logged in, since another device has taken over: nobody else has that
// receipt. The token tells whose order it is.
Value takeReceiptOfStranger(Game& game, const Value& p) {
  const std::string token = p["token"].text();
  for (auto& [id, commander] : game.world.commanders) {
    if (!p["data"].exists() || !commander["orders"][token].exists()) continue;
    const Value refusal = takeReceipt(game, commander, token, p["data"]);
    return isRefusal(refusal) ? refusal : Value::record();
  }
  return {};
}

bool notePayment(Game& game, const std::string& wanted) {
  bool isFound = false;
  for (auto& [id, commander] : game.world.commanders) {
    const Value orders = commander["orders"];
    for (const auto& [token, order] : orders.fields()) {
      if (!wanted.empty() && token != wanted) continue;
      isFound = true;
      if (!order["credited"].flag()) commander["orders"][token]["paid"] = true;
    }
  }
  return isFound;
}
}  // namespace

void installStore(Game& game) {
  game.onRecord("holdings", [](Commander& commander, Value& held) {
    held["paid orders"] = Value::record();
    for (const auto& [token, order] : commander["orders"].fields())
      if (isOwed(order)) held["paid orders"][token] = order["product"];
  });
  game.onMethod("Payment.begin", [&game](Commander& commander, const Value& p) {
    return begin(game, commander, p["product_id"].text());
  });

  game.onDeed(Deed::kLoggedIn, [](Commander& commander, const Deed&) { creditOwed(commander); });

  // How many confirmations are still to be refused, as tests have asked by the lever `pending`. The count isn't kept in
  // the world, for there each refusal would undo it.
  const auto putOff = std::make_shared<int64_t>();
  const auto confirms = [&](const char* method, bool takesReceipt) {
    game.onMethod(method, [&game, putOff, takesReceipt](Commander& commander, const Value& p) {
      if (*putOff > 0) return --*putOff, refuseAsPending(game);
      return confirm(game, commander, p["token"].text(), takesReceipt ? p["data"] : Value());
    });
    if (takesReceipt)
      game.onStranger(method, [&game](const Value& request) { return takeReceiptOfStranger(game, request["p"]); });
  };
  confirms("Payment.finish_payment", false);
  confirms("Payment.beginGooglePayCheck", true);
  confirms("payment.beginAppstorePayCheck", true);

  game.onLever("paid [TOKEN]", "the store tells that this order is paid, or that all are",
               [&game, putOff](const Game::Words& words) -> Game::Pulled {
                 game.calendar.catchUp();  // a day may have ended since the last call
                 const bool isFound = notePayment(game, words[0]);
                 if (*putOff == 0)
                   for (auto& [id, commander] : game.world.commanders) creditOwed(commander);
                 return {isFound, "orders are made by Payment.begin"};
               });
  game.onLever("pending COUNT",
               "so many confirmations of payments are put off, with code 1827, and the store's word with them",
               [putOff](const Game::Words& words) { return (*putOff = Value(words[0]).whole(-1)) >= 0; });
}

}  // namespace recharge
