/*
 * A tile keeps the product it was given in row_ and draws it in two steps. render() sets what
 * depends on the product alone, then calls refresh() for what changes with purchases, so that an
 * event can bring the second step by itself. A tap gives row_ to paymentBegin() without a
 * callback: the tile learns of progress through the two events that onEnter() listens to.
 */
#include "recharge/RechargeItem.h"

#include <algorithm>
#include <cmath>

#include "core/Dru.h"
#include "core/EventUtil.h"
#include "recharge/Orders.h"
#include "recharge/Purchase.h"

namespace recharge {

namespace {
// Whether the store has taken the money for this product and the server hasn't credited it yet.
bool isPaid(const std::string& product) {
  return std::ranges::any_of(
      Orders::open(), [&](const Order& order) { return order["paid"].flag() && order["product"].text() == product; });
}
}  // namespace

RechargeItem::RechargeItem()
    : BaseView("view/recharge/RechargeItem"), gems_(addViewTo<Attribute>(bg, {.numType = 17, .value = 0})) {
  // row_ is read at the tap, not when the tile is built, so a tile that has been given another
  // product buys the one it shows.
  OnClickForBuilding(bg, [this] { paymentBegin(row_); }, {.afterDrag = false});
}

void RechargeItem::onEnter() {
  for (const char* event : {EventUtil::USER_RECHARGE_DATA_UPDATE, Orders::CHANGED})
    listen(event, [this] { refresh(); });
  refresh();
}

void RechargeItem::render(const PaymentRow& row) {
  row_ = row;
  node().setVisible(row.exists());
  if (!row.exists()) return;

  const std::string ribbon = tableText(row, "right_txt");
  InjectView("right_corner").setVisible(!ribbon.empty() && !dru.isAudit);
  InjectView<Label>("tips").setText(ribbon);
  InjectView<Sprite>("diamond_icon").setPicture("Resources/recharge/diamond_" + row["icon"].text() + ".png");
  // The picture's heap of diamonds grows with the product's worth, even where two products share a picture.
  constexpr double kSmallest = 0.3, kGrowth = 0.22, kLargest = 0.95;
  const double gems = std::max(1.0, row["gem"].number());
  // 300 diamonds give 0.3 + 0.22 * 2.48, about 0.85, and from about 900 on the scale stays at
  // 0.95. The floor of 1 above keeps a row without diamonds at 0.3, as the logarithm of 0 would be
  // minus infinity.
  InjectView("diamond_icon").setScale(float(std::min(kSmallest + kGrowth * std::log10(gems), kLargest)));
  constexpr double kPlain = 300, kBrighter = 110;  // the more diamonds, the brighter is the light behind them
  // Up to 300 diamonds there is no light, 3000 give 110 and 30000 give 220.
  InjectView("light").setOpacity(int(kBrighter * std::max(0.0, std::log10(gems / kPlain))));
  auto& price = InjectView<Label>("price");
  price.setText(model<RechargeModel>().priceOf(row));
  price.setVisible(!RechargeModel::hasStoreCurrency());
  refresh();
  updateDiamond();
}

void RechargeItem::refresh() {
  if (!row_.exists()) return;
  const std::string id = row_["product_id"].text();
  // The model knows only the purchases in the server's record. A paid order that isn't credited
  // yet must count as well, or the first-purchase offer would still show after the player has
  // paid.
  const bool isFirst = model<RechargeModel>().isFirstPayment(id) && !isPaid(id), isCard = row_["type"].text() == "2";
  const int64_t mark = row_["left_icon"].whole();
  auto& corner = InjectView<Sprite>("left_corner");
  // Rows of type "2" keep their mark after a purchase; others lose it with the first one.
  corner.setVisible(mark > 0 && (isFirst || isCard));
  if (mark > 0) corner.setPicture(fillIn("Resources/recharge/corner_%d.png", mark));

  auto& offer = InjectView<Label>("desTxt");
  offer.setText(tableText(row_, "desc"));
  offer.setVisible(isFirst && !(dru.isAudit && (id == "yk25" || id == "yk68")));
}

void RechargeItem::updateDiamond() {
  gems_.update(row_["gem"].whole());
  Node& unit = InjectView("diamond_txt");
  const float width = gems_.valueLabel.size().width, y = unit.position().y;
  // Number and unit are centred as a pair. With a background 200 wide, a unit of 40 and a number
  // of 60, the number starts at 50 and the unit at 110. The width must be read after
  // gems_.update(), since it depends on the new number.
  const float left = (bg.size().width - unit.size().width - width) / 2;
  gems_.node().setPosition({left, y});
  unit.setPosition({left + width, y});
}

}  // namespace recharge
