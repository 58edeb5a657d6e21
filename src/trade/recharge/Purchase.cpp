#include "recharge/Purchase.h"

#include <memory>

#include "account/LoginModel.h"
#include "base/Digest.h"
#include "core/Http.h"
#include "core/SDK.h"
#include "core/ServerClock.h"
#include "core/Spinner.h"
#include "engine/Stage.h"
#include "engine/net/Storage.h"
#include "player/UserInfoModel.h"
#include "ui/BaseScene.h"
#include "ui/Hint.h"

namespace recharge {

namespace {
constexpr TextId kNotConfirmed = 120001_text;
constexpr char kOrdersKey[] = "open_orders";
constexpr int kAttempts = 3, kToastDepth = 1000, kNotYetCredited = 1827;
constexpr float kNextInquiry = 30;                  // seconds
constexpr int64_t kLongestPayment = 3 * 24 * 3600;  // seconds that a store may take to tell the server

// --- The orders on the device, by their tokens: `token`, `product`, `commander`, `channel`, `time`, and once the
// store has taken the money `paid` and its `answer`

Value keptOrders() { return Value::parse(dru.storage->read(kOrdersKey).text()).value_or(Value()); }

void save(const Value& orders) {
  dru.storage->write(kOrdersKey, orders.json());
  dru.storage->save();
}

void keep(const Value& order) {
  Value orders = keptOrders();
  orders[order["token"].text()] = order;
  save(orders);
}

void forget(const Value& order) {
  Value orders = keptOrders();
  orders.remove(order["token"].text());
  save(orders);
}

// A store may hand over again what the client had heard just before it was killed. That must not pay for another order.
std::string lastAnswerKey(const Value& order) { return "store_answer_" + order["product"].text(); }

// Each server counts its commanders by itself.
std::string presentCommander() {
  const auto* server = model<account::LoginModel>().getLastDistrictEntity();
  return fillIn("%s/%s", server ? server->index : "", player::commander().kid());
}

bool isOwnerHere(const Value& order) { return isLoggedIn() && order["commander"].text() == presentCommander(); }

// --- The game server

void check(const Value& order, Answer answer, Http::Options options = {}) {
  const std::string channel = order["channel"].text();
  const Value& proof = order["answer"];
  std::string method = "Payment.finish_payment";
  Value p = Value::record({{"token", order["token"]}});
  if (channel == "google") {
    method = "Payment.beginGooglePayCheck";
    const Value decoded = proof.isText() ? Value::parse(proof.text()).value_or(Value()) : proof;
    if (decoded.isRecord()) p["data"] = decoded;
  } else if (channel == "appstore") {
    method = "payment.beginAppstorePayCheck";
    if (proof.exists()) p["data"] = proof.text(proof.json());
  }
  Http::send(
      method, p, [order](const Value&) { forget(order); }, std::move(answer), std::move(options));
}

void thank(const Buyer& buyer) {
  if (buyer.onConfirmed) buyer.onConfirmed();
  hint(text(buyer.thanks));
}

void inquireLater(const Value& order, const Buyer& buyer);

// In silence: the player hears only of a success. Of an order that perhaps was never paid, one answer is enough until
// the next login.
void inquire(const Value& order, const Buyer& buyer = {}) {
  const auto refused = [=](const Value& refusal) {
    const bool isPaid = keptOrders()[order["token"].text()]["paid"].flag();
    if (!refusal.exists() || (isPaid && refusal["error_code"].whole() == kNotYetCredited))
      return inquireLater(order, buyer);
    if (!isPaid && serverTime() - order["time"].whole() > kLongestPayment) forget(order);
  };
  check(order, {login().life, [buyer](const Value&) { thank(buyer); }, refused, [=] { inquireLater(order, buyer); }},
        {.showLoading = false, .isSilent = true});
}

void inquireLater(const Value& order, const Buyer& buyer) {
  Stage::current().realClock.after(login().life, kNextInquiry, [=] { inquire(order, buyer); });
}

// Only the request or the pause that is under way holds it. So however it ends, also with the login, its toast goes.
class Confirmation : public std::enable_shared_from_this<Confirmation> {
 public:
  Confirmation(Value order, Buyer buyer)
      : order_(std::move(order)),
        buyer_(std::move(buyer)),
        toast_(runningScene().add(create<Toast>(text(buyer_.waiting)), kToastDepth)) {
    const Size window = Stage::current().size();
    toast_->setPosition({window.width / 2, window.height / 2});
  }
  ~Confirmation() { removeToast(); }

  void attempt() {
    ++attempts_;
    const auto self = shared_from_this();
    check(order_,
          {login().life, [self](const Value&) { self->succeed(); },
           [self](const Value& reply) { self->pause(reply["error_msg"].text()); }, [self] { self->pause(""); }});
  }

 private:
  void pause(const std::string& why) {
    Stage::current().realClock.after(login().life, 2.f * attempts_, [self = shared_from_this(), why] {
      self->attempts_ < kAttempts ? self->attempt() : self->giveUp(why);
    });
  }

  void succeed() {
    removeToast();
    thank(buyer_);
  }

  void giveUp(const std::string& why) {
    removeToast();
    hint(why.empty() ? text(kNotConfirmed) : why, 3);
    inquireLater(order_, buyer_);
  }

  void removeToast() {
    if (toast_) toast_->remove();
  }

  const Value order_;
  const Buyer buyer_;
  Ref<> toast_;
  int attempts_ = 0;
};

void paymentFinish(const Value& order, const Buyer& buyer = {}) {
  std::make_shared<Confirmation>(order, buyer)->attempt();
}

// --- The store

Value payParameters(const PaymentRow& row, const std::string& channel, const std::string& token) {
  const Value &id = row["product_id"], &cash = row["cash"];
  if (channel == "google" || channel == "appstore") return Value::record({{"amount", id}, {"extra", cash}});
  if (channel == "overseauc")
    return Value::record(
        {{"amount", 1}, {"extra", "a"}, {"pid", id}, {"price", numberText(cash.number())}, {"token", token}});
  return Value::record({{"amount", channel == "overseahuawei" ? id : cash}, {"extra", token}});
}

// Also when the login is over by then: the store's answer may be the only proof of the payment.
void takePayment(Value order, const Value& answer, const Buyer& buyer = {}) {
  order["paid"] = true;
  order["answer"] = answer;
  dru.storage->write(lastAnswerKey(order), md5(answer.json()));
  keep(order);  // saves both
  if (isOwnerHere(order)) paymentFinish(order, buyer);
}

void resume(const Value& order) {
  if (order["paid"].flag()) return paymentFinish(order);
  if (!SDK::storeGivesReceipts()) return inquire(order);
  SDK::getUnheardPurchase(order["product"].text(), dru.life, [order](SDK::Outcome outcome, const Value& answer) {
    const bool isNew = md5(answer.json()) != dru.storage->read(lastAnswerKey(order)).text();
    if (outcome == SDK::Success && isNew) return takePayment(order, answer);
    if (isOwnerHere(order)) inquire(order);
  });
}

void openStore(const PaymentRow& row, const std::string& token, const Buyer& buyer) {
  const std::string channel = SDK::channel();
  const Value order = Value::record({{"token", token},
                                     {"product", row["product_id"]},
                                     {"commander", presentCommander()},
                                     {"channel", channel},
                                     {"time", serverTime()}});
  keep(order);

  const auto spinner = std::make_shared<std::optional<Spinner>>();
  if (channel == "palan") spinner->emplace();
  SDK::showPayView(payParameters(row, channel, token), dru.life, [=](SDK::Outcome outcome, const Value& answer) {
    spinner->reset();
    if (outcome == SDK::Success) takePayment(order, answer, buyer);
    if (outcome == SDK::Cancelled) forget(order);  // an answer that can't be read doesn't say that nothing was paid
  });
}
}  // namespace

void paymentBegin(const PaymentRow& row, Buyer buyer) {
  Http::send("Payment.begin", Value::record({{"product_id", row["product_id"]}}),
             [row, buyer](const Value& reply) { openStore(row, reply["token"].text(), buyer); }, {},
             {.essentials = {"token"}});
}

Value owedOrders() {
  Value owed = Value::record();
  const Value orders = keptOrders();
  for (const auto& [token, order] : orders.fields())
    if (isOwnerHere(order) && order["paid"].flag() && !SDK::storeGivesReceipts()) owed[token] = order["product"];
  return owed;
}

void resumePurchases() {
  const Value orders = keptOrders();
  for (const auto& [token, order] : orders.fields())
    if (isOwnerHere(order)) resume(order);
}

}  // namespace recharge
