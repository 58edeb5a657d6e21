/*
 * Lets the player take a supply and shows what the latest one has brought. A tap sends the request
 * through SupplyModel, and its reply goes to showResult, which looks up the event in the tables,
 * shows its picture and story and hands the reply to the award cell. The count, the price and the
 * red dot take another way: refresh reads them from the model, when the dialog is built, after a
 * reply and whenever the model announces new numbers.
 */
#include "supply/SupplyDialog.h"

#include "award/AwardItem.h"
#include "base/Text.h"
#include "core/Config.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "core/InternationalUtil.h"
#include "core/TextUtil.h"
#include "engine/Motion.h"
#include "supply/SupplyModel.h"
#include "ui/DialogStyle.h"

namespace supply {
using namespace award;

namespace {
constexpr int kSpecialEvent = 2, kItems = 2;
constexpr float kItemScale = 0.82f, kItemWidth = 135, kBetweenNames = 8;
constexpr float kSealFrom = 5, kSealTime = 0.2f, kSealRate = 0.2f;  // the seal shrinks from five times its size

std::string gain(const Value& number) { return "+ " + std::to_string(number.whole()); }
}  // namespace

void SupplyAwardCell::render(const Value& reply, bool isSpecial) {
  normal.setVisible(!isSpecial);
  special.setVisible(isSpecial);
  // The cell is rendered again for each supply, so the former items have to go first, or the new
  // ones would lie upon them.
  items.removeChildren();
  if (isSpecial) {
    // Shows two items at most, and fewer if the award is shorter.
    for (int i = 0; i < kItems && i < int(reply["award"].size()); ++i) {
      ItemData item = getItemData(reply["award"][i]);
      item.bgScale = kItemScale;
      // The items stand 135 apart but are 127 wide, which leaves 8 between the names of
      // neighbours.
      item.size.width = kItemWidth - kBetweenNames;
      items.add(createAwardView(item)).setPosition({i * kItemWidth, 0});
    }
    return showSealAnim();
  }
  expNum.setText(gain(reply["user_exp"]["add_exp"]));
  // An ordinary supply shows the number of its first award as the silver.
  silverNum.setText(gain(reply["award"][0]["num"]));
  earningsTxt.setText(reply["earnings"].text());
  // Needs the new text in silverNum, since the earnings are placed by its width.
  earningsTxt.setPosition(silverNum.position() + Point{silverNum.size().width, 0});
}

void SupplyAwardCell::showSealAnim() {
  // A further supply may come within the 0.2 seconds of the last motion. Without this, two motions
  // would scale the seal at once.
  sealSprite.stopMotions();
  sealSprite.setScale(kSealFrom);
  sealSprite.run(ScaleTo(kSealTime, 1).eased(powerOut(kSealRate)));
}

SupplyDialog::SupplyDialog()
    : BaseDialog("view/supply/SupplyDialog"), result(addViewTo<SupplyAwardCell>(InjectView("awardInfo"))) {
  auto& targets = guideGate().targets;
  auto& frame = addView<DialogStyle1>(
      {.size = {776, 480}, .titleUrl = "Resources/common/title/supply_title.png", .onClose = [this] { dismiss(); }});
  // supply() reports the same name to the guide when the reply is there, so change both together.
  targets["take a supply"] = InjectView("supplyBtn");
  targets["close the supplies"] = frame.closeBtn;
  OnClick("supplyBtn", [this] { supply(); });
  // Must come before showResult, which makes the cell visible again if the model still holds a
  // reply. So a dialog that is opened anew shows the latest supply.
  result.node().setVisible(false);
  showResult(model<SupplyModel>().latest());
  describe.setFont("", InternationalUtil::getSupplyInfoCellFontSize());
  refresh();
}

void SupplyDialog::onEnter() {
  listen(EventUtil::SUPPLY_NUM_UPDATE, [this] { refresh(); });  // a free supply may come while the player looks on
}

void SupplyDialog::refresh() {
  const auto& supplies = model<SupplyModel>();
  const bool isFree = supplies.getRemainSupplyNum() > 0;
  freeTip.setVisible(isFree);
  priceTip.setVisible(!isFree);
  redDot.setVisible(isFree);
  // With 3 of 10 free, the button costs 0 and freeNum reads "3/10". With none free, the button
  // bears the next price, and priceNum shows it too.
  supplyBtn.setPrice(isFree ? 0 : supplies.getStrongSupplyConsume());
  InjectView<Label>(isFree ? "freeNum" : "priceNum").setText(supplies.getSupplyTxt());
}

void SupplyDialog::supply() {
  const auto show = [this](const Value& reply) {
    showResult(reply);
    refresh();
    // The guide's step is done when the reply has come, not at the tap.
    guideGate().done("take a supply");
  };
  SupplyModel::supplyOperation({life(), show});
}

void SupplyDialog::showResult(const Value& reply) {
  // Until a supply was taken, latest() holds nothing. Then the cell stays hidden and the picture
  // and texts stay as they are.
  if (!reply.exists()) return;
  const Value& event = config("supply")[reply["id"].text()];
  showEvent(event);
  result.node().setVisible(true);
  // Event type 2 brings items under a seal; any other type is shown as experience and silver.
  result.render(reply, event["event_type"].whole() == kSpecialEvent);
}

// Shows the event that came with a supply. If the tables don't know its tank, the picture shows crates.
void SupplyDialog::showEvent(const Value& event) {
  const Value& tank = config("tank")[event["event_img"].text()];
  tankIcon.setPicture(tank.exists() ? fillIn("tank/icon/icon_t%d.png", tank["icon"]) : "Resources/supply/crates.png");
  tankName.setText(tableText(tank, "name"));
  plate.setVisible(tank.exists());
  describe.setText(tableText(event, "describe"));
}

}  // namespace supply
