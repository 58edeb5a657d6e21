#include "recharge/Orders.h"

#include <algorithm>

#include "account/LoginModel.h"
#include "base/Digest.h"
#include "base/Text.h"
#include "core/BaseModel.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/ServerClock.h"
#include "engine/Stage.h"
#include "engine/net/Storage.h"
#include "player/UserInfoModel.h"

namespace recharge {

namespace {
constexpr char kOrdersKey[] = "open_orders", kHeardKey[] = "heard_sales";
constexpr size_t kHeardKept = 50;

Value kept() { return Value::parse(dru.storage->read(kOrdersKey).text()).value_or(Value()); }

Order keep(const Order& order) {
  Value orders = kept();
  orders[order["token"].text()] = order;
  dru.storage->write(kOrdersKey, orders.json());
  return order;
}

// Receipts that the client has already got. If the client then crashes or the phone ends it, the store may hand over a
// receipt once more, which must not pay for another order.
Value heardSales() { return Value::parse(dru.storage->read(kHeardKey).text()).value_or(Value::list()); }

bool wasHeard(const Value& answer) { return std::ranges::count(heardSales().items(), Value(md5(answer.json()))) > 0; }

void noteHeard(const Value& answer) {
  const Value former = heardSales();
  Value heard = Value::list({md5(answer.json())});
  for (const Value& one : former.items())
    if (heard.size() < kHeardKept) heard.add(one);
  dru.storage->write(kHeardKey, heard.json());
}

// The commander who is logged in, with his server: commanders of two servers may have the same number.
std::string presentCommander() {
  const auto* server = model<account::LoginModel>().getLastDistrictEntity();
  return fillIn("%s/%s", server ? server->index.text() : "", player::commander().kid());
}

Order strayOrder(const SDK::Sale& sale) {
  return Value::record({{"token", md5(sale.answer.json())},
                        {"product", sale.product},
                        {"channel", SDK::channel()},
                        {"time", serverTime()},
                        {"isStray", true}});
}

template <class Fits>
std::vector<Order> ordersThat(Fits fits) {
  std::vector<Order> orders;
  const Value all = kept();
  for (const auto& [token, order] : all.fields())
    if (fits(order)) orders.push_back(order);
  std::ranges::stable_sort(orders, {}, [](const Order& order) { return order["time"].whole(); });
  return orders;
}
}  // namespace

void Orders::begin(const std::string& token, const std::string& product, std::function<void(const Order& order)> goOn) {
  const Order order = keep(Value::record({{"token", token},
                                          {"product", product},
                                          {"commander", presentCommander()},
                                          {"channel", SDK::channel()},
                                          {"time", serverTime()}}));
  dru.storage->save(Stage::current().mailroom, login().life, [=](bool) { goOn(order); });
}

Order Orders::find(const std::string& token) { return kept()[token]; }

bool Orders::isHis(const Order& order) {
  return isLoggedIn() && (order["isStray"].flag() || order["commander"].text() == presentCommander());
}

Order Orders::notePayment(Order order, const Value& answer) {
  order["paid"] = true;
  order["answer"] = answer;
  keep(order);
  if (SDK::storeGivesReceipts()) {
    noteHeard(answer);
    dru.storage->save();
  }
  EventUtil::dispatch(CHANGED);
  return order;
}

void Orders::noteRefusal(Order order, const std::string& words) {
  order["refusal"] = words;
  keep(order);
  EventUtil::dispatch(CHANGED);
}

void Orders::noteReport(Order order) {
  order["isReported"] = true;
  keep(order);
}

void Orders::hide(Order order) {
  order["isHidden"] = true;
  keep(order);
  EventUtil::dispatch(CHANGED);
}

// Gives a stray order the token of an order that the server has made for it. The token is saved before the client asks
// for the goods under it: if the program ended meanwhile, the next start would make a second order for one payment.
Order Orders::renew(Order stray, const std::string& token) {
  forget(stray);
  for (const char* former : {"isStray", "refusal"}) stray.remove(former);
  stray["token"] = token;
  stray["commander"] = presentCommander();
  keep(stray);
  dru.storage->save();
  return stray;
}

void Orders::forget(const Order& order) {
  Value orders = kept();
  orders.remove(order["token"].text());
  dru.storage->write(kOrdersKey, orders.json());
  EventUtil::dispatch(CHANGED);
}

std::vector<Order> Orders::all() { return ordersThat(isHis); }

std::vector<Order> Orders::open() {
  return ordersThat([](const Order& order) { return isHis(order) && !order["refusal"].exists(); });
}

std::vector<Order> Orders::refused() {
  return ordersThat([](const Order& order) {  // a stray order may be another commander's
    return isHis(order) && !order["isStray"].flag() && order["refusal"].exists() && !order["isHidden"].flag();
  });
}

// A sale pays for the latest unpaid order of its product. That is the right one, because no purchase begins before the
// earlier sales are known.
void Orders::takeUnheard(const std::vector<SDK::Sale>& sales) {
  for (const SDK::Sale& sale : sales) {
    if (wasHeard(sale.answer)) continue;
    const auto unpaid = ordersThat(
        [&](const Order& order) { return order["product"].text() == sale.product && !order["paid"].flag(); });
    notePayment(unpaid.empty() ? strayOrder(sale) : unpaid.back(), sale.answer);
  }
}

}  // namespace recharge
