/*
 * Shows a window whose three buttons each end the purchase with a different answer, and keeps a
 * book of sales in the device's storage for selling by receipt. A sale enters the book before its
 * answer goes out and is marked as heard only afterwards. If the client stops in between,
 * tellUnheard still finds the sale.
 */
#include "recharge/DeskStore.h"

#include "base/Digest.h"
#include "core/Dru.h"
#include "engine/Label.h"
#include "engine/Stage.h"
#include "engine/net/Storage.h"
#include "recharge/RechargeModel.h"
#include "ui/BaseScene.h"

namespace recharge {

namespace {
constexpr int kOverAll = 2000;
constexpr float kMoment = 0.3f;

// --- The store's record of what it has sold for receipts, by order number: the `product`, the store's `answer`, and
// `isHeard` once the client has got that answer.

constexpr char kBookKey[] = "desk_store";
constexpr size_t kLongestBook = 100;

// A missing or unreadable book counts as an empty one.
Value book() { return Value::parse(dru.storage->read(kBookKey).text()).value_or(Value::record()); }

void write(Value sales) {
  while (sales.size() > kLongestBook) sales.remove(std::string((*sales.fields().begin()).first));
  dru.storage->write(kBookKey, sales.json());
}

// Marks sales as heard once their answer has reached the client. The answer goes through the mailroom, and this mark is
// posted after it.
void markOnceHeard(const Value& told) {
  Stage::current().mailroom.begin().post(guarded(dru.life, [told] {
    // The book is read afresh, since it may have changed between the call and this post.
    Value sales = book();
    for (const auto& [number, sale] : told.fields()) sales[number]["isHeard"] = true;
    write(sales);
  }));
}
}  // namespace

DeskStore::DeskStore(const std::string& product, Answer answer) : BaseView("view/recharge/DeskStore") {
  const auto& catalogue = model<RechargeModel>();
  const PaymentRow row = catalogue.data[product];
  InjectView<Label>("goods").setText(catalogue.nameOf(row) + "\n" + catalogue.priceOf(row));
  const auto end = [=, this](const Value& result) {
    return [=, this] {
      dismiss();
      answer(result);
    };
  };
  // The random token keeps two purchases of one product apart, because Orders recognises a
  // repeated receipt by the digest of its answer.
  const std::string receipt = Value::record({{"receipt", randomToken()}, {"product", product}}).json();
  OnClick("payBtn", end(Value::record({{"status", true}, {"data", receipt}})));
  OnClick("failBtn", end(Value::record({{"status", false}, {"data", "declined"}})));
  // Only the lack of `data` tells a cancelled purchase from a declined one.
  OnClose("cancelBtn", end(Value::record({{"status", false}})), kUsualTap);
}

void DeskStore::open(const std::string& product, Answer answer) {
  runningScene().add(create<DeskStore>(product, std::move(answer)), kOverAll);
}

void DeskStore::sellForReceipt(const std::string& product, Answer answer) {
  open(product, [=](const Value& result) {
    // A purchase that fails leaves nothing in the book.
    if (!result["status"].flag()) return answer(result);
    Value sales = book();
    const std::string number = randomToken();
    sales[number] = Value::record({{"product", product}, {"answer", result}});
    write(sales);
    // The save and the pause hang on dru.life, not on the login, so a logout doesn't stop the
    // answer.
    dru.storage->save(Stage::current().mailroom, dru.life, [=](bool) {
      Stage::current().realClock.after(dru.life, kMoment, [=] {
        answer(result);
        markOnceHeard(Value::record({{number, true}}));
      });
    });
  });
}

void DeskStore::tellUnheard(const Answer& answer) {
  Value unheard = Value::list(), numbers = Value::record();
  const Value sales = book();
  for (const auto& [number, sale] : sales.fields()) {
    // A new sale has no `isHeard` yet and so counts as unheard: of three sales with one marked,
    // two are told.
    if (sale["isHeard"].flag()) continue;
    unheard.add(sale);
    numbers[number] = true;
  }
  answer(Value::record({{"status", true}, {"sales", unheard}}));
  markOnceHeard(numbers);
}

}  // namespace recharge
