#include "recharge/DeskStore.h"

#include "base/Digest.h"
#include "core/Dru.h"
#include "engine/Stage.h"
#include "engine/net/Storage.h"
#include "ui/BaseScene.h"

namespace recharge {

namespace {
constexpr int kOverAll = 2000;
constexpr float kMoment = 0.3f;

std::string keyOf(const std::string& product) { return "desk_store_" + product; }

// The answer arrives between two frames, and the receipt is held until then.
void tell(const std::string& product, const Value& result, const DeskStore::Answer& answer) {
  answer(result);
  Stage::current().realClock.after(dru.life, 0.05f, [=] {
    if (dru.storage->read(keyOf(product)).text() != result.json()) return;
    dru.storage->remove(keyOf(product));
    dru.storage->save();
  });
}
}  // namespace

DeskStore::DeskStore(Answer answer) : BaseView("view/recharge/DeskStore") {
  const auto endsWith = [&](const char* button, const Value& result) {
    OnClick(button, [=, this] {
      dismiss();
      answer(result);
    });
  };
  const std::string receipt = Value::record({{"receipt", randomToken()}}).json();
  endsWith("payBtn", Value::record({{"status", true}, {"data", receipt}}));
  endsWith("failBtn", Value::record({{"status", false}, {"data", "declined"}}));
  endsWith("cancelBtn", Value::record({{"status", false}}));
}

void DeskStore::open(Answer answer) { runningScene().add(create<DeskStore>(std::move(answer)), kOverAll); }

void DeskStore::sellForReceipt(const std::string& product, Answer answer) {
  open([=](const Value& result) {
    if (!result["status"].flag()) return answer(result);
    dru.storage->write(keyOf(product), result.json());
    dru.storage->save();
    Stage::current().realClock.after(dru.life, kMoment, [=] { tell(product, result, answer); });
  });
}

void DeskStore::handOver(const std::string& product, const Answer& answer) {
  const auto held = Value::parse(dru.storage->read(keyOf(product)).text());
  held ? tell(product, *held, answer) : answer(Value::record({{"status", false}}));
}

}  // namespace recharge
