#include "recharge/Purchase.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "core/BaseModel.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/Http.h"
#include "core/SDK.h"
#include "core/Spinner.h"
#include "engine/Stage.h"
#include "recharge/BindingPrompt.h"
#include "recharge/Orders.h"
#include "rules/ErrorCode.h"
#include "ui/BaseScene.h"
#include "ui/Hint.h"

namespace recharge {

namespace {
constexpr TextId kNotConfirmed = 120001_text, kRefused = 120009_text;
constexpr int kAttempts = 3, kToastDepth = 1000;
// Seconds between inquiries in the background: the pause before the first one, and the longest pause.
constexpr float kFirstInquiry = 30, kLongestPause = 900;
constexpr float kStoreOpens = 1, kStorePatience = 5;  // seconds for the store to open, and to report old sales

// --- The game server

void begin(const std::string& product, Answer answer, Http::Options options = {}) {
  options.essentials = {"token"};
  Http::send("Payment.begin", Value::record({{"product_id", product}}), {}, std::move(answer), std::move(options));
}

void check(const Order& order, Answer answer, Http::Options options = {}) {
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
      method, p, [order](const Value&) { Orders::forget(order); }, std::move(answer), std::move(options));
}

// Whether the server's refusal is final, so that asking again would change nothing.
bool isFinal(const Value& refusal) {
  return refusal["error_code"].exists() && refusal["error_code"].whole() != ErrorCode::PAYMENT_NOT_CREDITED;
}

void thank(const Buyer& buyer) {
  if (buyer.onConfirmed) buyer.onConfirmed();
  // A receipt counts also after the login has lapsed, but then the reply tells nothing of the player.
  EventUtil::dispatch(Http::DOUBT, int(Http::Outdated));
  const Size window = Stage::current().size();  // the thanks stand high in the window, above the goods
  hint().show(TextToast{.text = text(buyer.thanks)}, 1, Point{window.width / 2, window.height * 0.8f});
  offerBinding();
}

void inquireLater(const Order& order, const Buyer& buyer, float pause = kFirstInquiry);

// Asks the server in the background: the player hears only of a success. About an order that was perhaps never paid,
// the client doesn't ask again before the next login once the server has answered.
void inquire(const Order& order, const Buyer& buyer = {}, float pause = kFirstInquiry) {
  const auto again = [=] { inquireLater(order, buyer, std::min(2 * pause, kLongestPause)); };
  const auto refused = [=](const Value& refusal) {
    const bool isPaid = Orders::find(order["token"].text())["paid"].flag();
    if (isFinal(refusal))
      return isPaid ? Orders::noteRefusal(order, refusal["error_msg"].text()) : Orders::forget(order);
    if (isPaid || !refusal.exists()) again();
  };
  check(order, {login().life, [buyer](const Value&) { thank(buyer); }, refused, again},
        {.showLoading = false, .isSilent = true});
}

void inquireLater(const Order& order, const Buyer& buyer, float pause) {
  Stage::current().realClock.after(login().life, pause, [=] { inquire(order, buyer, pause); });
}

// Shows a toast while the server is asked to confirm a payment. Only the request or the pause under way holds this
// object, so the toast goes however they end, also with a logout.
class Confirmation : public std::enable_shared_from_this<Confirmation> {
 public:
  Confirmation(Order order, Buyer buyer)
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
    check(order_, {login().life, [self](const Value&) { self->succeed(); },
                   [self](const Value& refusal) { self->pause(refusal); }, [self] { self->pause({}); }});
  }

 private:
  void pause(const Value& refusal) {
    hasLostAnswer_ |= !refusal.exists();
    Stage::current().realClock.after(login().life, 2.f * attempts_, [self = shared_from_this(), refusal] {
      self->attempts_ < kAttempts ? self->attempt() : self->giveUp(refusal);
    });
  }

  void succeed() {
    removeToast();
    thank(buyer_);
  }

  void giveUp(const Value& refusal) {
    removeToast();
    const std::string why = refusal["error_msg"].text(text(kNotConfirmed));
    if (!isFinal(refusal)) {
      hint(why, 3);
      return inquireLater(order_, buyer_);
    }
    Orders::noteRefusal(order_, why);
    // A lost answer may have credited the payment, after which a server can refuse to confirm it once more.
    hint((hasLostAnswer_ ? text(kNotConfirmed) : why) + "\n" + text(kRefused), 5);
  }

  void removeToast() {
    if (toast_) toast_->remove();
  }

  const Order order_;
  const Buyer buyer_;
  Ref<> toast_;
  int attempts_ = 0;
  bool hasLostAnswer_ = false;
};

void paymentFinish(const Order& order, const Buyer& buyer = {}) {
  std::make_shared<Confirmation>(order, buyer)->attempt();
}

// --- The store

// Lets one purchase at a time through to the store. The first purchase after a login waits until the client knows what
// the store has sold while the client wasn't running: such a receipt would otherwise pay for the new order.
class Counter : public BaseModel {
 public:
  void open() {
    isOpen_ = true;
    if (const auto first = std::exchange(first_, nullptr)) first();
  }
  void serve(std::function<void()> order) {
    if (isBusy_) return;
    isBusy_ = true;
    isOpen_ ? order() : void(first_ = std::move(order));
  }
  void finish() { isBusy_ = false; }

 private:
  bool isOpen_ = false, isBusy_ = false;
  std::function<void()> first_;
};

void nextPlease() { model<Counter>().finish(); }

Value payParameters(const PaymentRow& row, const std::string& channel, const std::string& token) {
  const Value &id = row["product_id"], &cash = row["cash"];
  if (channel == "google" || channel == "appstore") return Value::record({{"amount", id}, {"extra", cash}});
  if (channel == "overseauc")
    return Value::record(
        {{"amount", 1}, {"extra", "a"}, {"pid", id}, {"price", numberText(cash.number())}, {"token", token}});
  return Value::record({{"amount", channel == "overseahuawei" ? id : cash}, {"extra", token}});
}

void openStore(const PaymentRow& row, const Order& order, const Buyer& buyer) {
  const std::string channel = SDK::channel(), token = order["token"].text();
  const auto spinner = std::make_shared<std::optional<Spinner>>();
  if (channel == "palan") spinner->emplace();
  Stage::current().realClock.after(dru.life, kStoreOpens, [spinner] { spinner->reset(); });  // it may never answer
  Stage::current().realClock.after(login().life, kStoreOpens, nextPlease);
  // The store is heard even if the login is over by then: its answer may be the only proof of the payment.
  SDK::showPayView(payParameters(row, channel, token), dru.life, [=](SDK::Outcome outcome, const Value& answer) {
    spinner->reset();
    nextPlease();
    // Only a cancelled order is forgotten: an answer that can't be read doesn't prove that nothing was paid.
    if (outcome == SDK::Cancelled) Orders::forget(order);
    if (outcome != SDK::Success) return;
    const Order paid = Orders::notePayment(order, answer);
    if (Orders::isHis(paid)) return paymentFinish(paid, buyer);
    // The player may have gone on to play on another device, but only this device has the receipt.
    if (!isLoggedIn() && SDK::storeGivesReceipts())
      check(paid, {dru.life, [](const Value&) {}}, {.showLoading = false, .isSilent = true});
  });
}

void orderAnew(const Order& stray) {
  const auto go = [=](const Value& reply) {
    if (Orders::find(stray["token"].text()).exists()) paymentFinish(Orders::renew(stray, reply["token"].text()));
  };
  const auto again = [=] { Stage::current().realClock.after(login().life, kFirstInquiry, [=] { orderAnew(stray); }); };
  const auto refused = [=](const Value& refusal) {
    isFinal(refusal) ? Orders::noteRefusal(stray, refusal["error_msg"].text()) : again();
  };
  begin(stray["product"].text(), {login().life, go, refused, again}, {.showLoading = false, .isSilent = true});
}

void takeUpOrders() {
  for (const Order& order : Orders::all()) {
    const bool isAwaited = order["paid"].flag() && !order["refusal"].exists();
    if (order["isStray"].flag())
      orderAnew(order);
    else
      // Orders that seem unpaid or were refused are asked about without a toast: the server may know better by now.
      isAwaited ? paymentFinish(order) : inquire(order);
  }
  model<Counter>().open();
}
}  // namespace

void paymentBegin(const PaymentRow& row, Buyer buyer) {
  model<Counter>().serve([row, buyer] {
    const std::string product = row["product_id"].text();
    const auto go = [=](const Value& reply) {
      Orders::begin(reply["token"].text(), product, [=](const Order& order) { openStore(row, order, buyer); });
    };
    begin(product, {login().life, go, [](const Value&) { nextPlease(); }, nextPlease});
  });
}

Value owedOrders() {
  Value owed = Value::record();
  for (const Order& order : Orders::open())
    if (order["paid"].flag() && !SDK::storeGivesReceipts()) owed[order["token"].text()] = order["product"];
  return owed;
}

void resumePurchases() {
  if (!SDK::storeGivesReceipts()) return takeUpOrders();
  // The store reports each sale only once, so its answer is heard even after a logout.
  SDK::getUnheardSales(dru.life, [](const std::vector<SDK::Sale>& sales) {
    Orders::takeUnheard(sales);
    if (isLoggedIn()) takeUpOrders();
  });
  Stage::current().realClock.after(login().life, kStorePatience, [] { model<Counter>().open(); });
}

}  // namespace recharge
