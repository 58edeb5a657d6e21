/*
 * Lists the refused orders and leads each through two stages: the player first reports it, then
 * may remove it. The cells change the state in Orders and call back into the dialog, which fetches
 * the list anew and closes once it is empty. The dialog's orders_ is only a copy for drawing, so a
 * change must go through Orders to last.
 */
#include "recharge/RefusedDialog.h"

#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "engine/Label.h"
#include "recharge/RechargeModel.h"
#include "ui/DialogStyle.h"
#include "ui/Hint.h"

namespace recharge {

namespace {
constexpr TextId kOrder = 120011_text, kReported = 120012_text;
constexpr Size kRow{700, 122};

class RefusedCell : public BaseView {
 public:
  explicit RefusedCell(std::function<void()> onChange) : BaseView("view/recharge/RefusedCell") {
    // The handlers copy onChange, because the constructor's parameter is gone by the time of a
    // tap. order_ is reached through `this`, as render() sets it later.
    OnClick("reportBtn", [=, this] {
      // The order is marked as reported only when the answer to the letter arrives; until then it
      // keeps its report button.
      tellSupport(describe(), {life(), [=, this](const Value&) {
                                 Orders::noteReport(order_);
                                 hint(text(kReported));
                                 onChange();
                               }});
    });
    OnClick("removeBtn", [=, this] {
      Orders::hide(order_);
      onChange();
    });
  }

  void render(const Order& order) {
    order_ = order;
    InjectView<Label>("goods").setText(goods());
    InjectView<Label>("order").setText(number());
    InjectView<Label>("refusal").setText(order["refusal"].text());
    // Just one of the two buttons shows, so an order can't be removed from the list before it has
    // been reported.
    InjectView("reportBtn").setVisible(!order["isReported"].flag());
    InjectView("removeBtn").setVisible(order["isReported"].flag());
  }

 private:
  std::string goods() const {
    const auto& catalogue = model<RechargeModel>();
    const PaymentRow row = catalogue.data[order_["product"].text()];
    // The product of an order may be absent from this build's table; its bare id is shown then.
    return row.exists() ? catalogue.nameOf(row) + "  " + catalogue.priceOf(row) : order_["product"].text();
  }
  std::string number() const {
    return text(kOrder, localTime(order_["time"].whole(), "%Y-%m-%d %H:%M"), order_["token"]);
  }
  // The letter carries the same three texts that the row shows, so player and support speak of the
  // same order.
  std::string describe() const { return goods() + "\n" + number() + "\n" + order_["refusal"].text(); }

  Order order_;
};
}  // namespace

RefusedDialog::RefusedDialog() : BaseDialog("view/recharge/RefusedDialog") {
  addView<DialogStyle1>({.size = {760, 540}, .onClose = [this] { dismiss(); }}).title_bg.setVisible(false);
  // The list reads its count and its rows from orders_, so this must be filled before show(), and
  // again before reload().
  orders_ = Orders::refused();
  list.show({.count = [this] { return int(orders_.size()); },
             .size = kRow,
             .make = [this] { return create<RefusedCell>([this] { refresh(); }); },
             .fill = [this](Node& row, int index) { viewOf<RefusedCell>(row).render(orders_[index]); }});
}

void RefusedDialog::refresh() {
  orders_ = Orders::refused();
  if (orders_.empty()) return dismiss();
  list.reload();
}

}  // namespace recharge
