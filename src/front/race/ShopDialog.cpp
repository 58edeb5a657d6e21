/*
 * Shows the goods of the shop's config in rows of four, with the details of the chosen one beside
 * them, and buys it. The choice is a number kept in the model as `shopSelectIndex`: cells read it
 * to draw the highlight, and the dialog reads it for the details and the purchase. A tap runs from
 * a ShopCell through choose(), which reloads the grid and then the details.
 */
#include "race/ShopDialog.h"

#include "award/AwardCommand.h"
#include "award/AwardView.h"
#include "award/Price.h"
#include "base/Text.h"
#include "core/Config.h"
#include "race/GreatestRaceModel.h"
#include "rules/AwardType.h"
#include "rules/FeatureAwards.h"
#include "ui/DialogStyle.h"

namespace race {
using namespace award;

namespace {
constexpr int kSlots = 4, kShownAwards = 5;

const Value& allGoods() { return config("greatest_race_shop"); }
const Value& chosenGoods() { return allGoods()[model<GreatestRaceModel>().shopSelectIndex]; }
ItemData itemOf(const Value& goods) {
  return getItemData(Value::record({{"type", AwardType::STORAGE}, {"id", goods["propid"]}, {"num", 0}}));
}
}  // namespace

// The handlers are set once, but `row_` is read at the tap, so they stay right when render() gives
// the cell another row. Goods count from 1: slot 3 of row 2 is number 11.
ShopCell::ShopCell(std::function<void(int)> choose) : BaseView("greatest_race/ui/ShopCell") {
  for (int slot = 1; slot <= kSlots; ++slot)
    OnClickForBuilding(fillIn("btn_%d", slot), [=, this] { choose(kSlots * row_ + slot); }, {.afterDrag = false});
}

void ShopCell::render(int row) {
  row_ = row;
  Node& icons = InjectView("list_node");
  // The cell may have shown another row before, whose icons must go.
  icons.removeChildren();
  for (int slot = 1; slot <= kSlots; ++slot) {
    const int number = kSlots * row + slot;
    Sprite& button = InjectView<Sprite>(fillIn("btn_%d", slot));
    button.setPicture(number == model<GreatestRaceModel>().shopSelectIndex ? "greatest_race/res/select_light.png"
                                                                           : "Resources/common/bg/c_12.png");
    // The last row may be incomplete: with 9 goods, slots 2 to 4 of row 2 can't be tapped and get
    // no icon.
    button.setTouchable(allGoods()[number].exists());
    if (!button.touchable()) continue;
    ItemData item = itemOf(allGoods()[number]);
    item.bgScale = 0.8f;
    auto& icon = viewOf<AwardView>(icons.add(createAwardView(item)));
    icon.node().setPosition(button.position());
    icon.showTitle(false);
    // The icon lies at the button's place and would otherwise take the taps meant for it.
    icon.fatherSprite.setTouchable(false);
  }
}

ShopDialog::ShopDialog() : BaseDialog("greatest_race/ui/ShopDialog") {
  addView<DialogStyle4>(
      {.size = {920, 560}, .titleUrl = "greatest_race/res/shop_title.png", .onClose = [this] { dismiss(); }});
  OnClick("btn", [this] { buy(); });
  // Rounds up, so that a partly filled row counts: 8 goods give 2 rows, 9 give 3, none give 0.
  grid.show({.count = [] { return int(allGoods().size() + kSlots - 1) / kSlots; },
             .size = {512, 120},
             .make = [this] { return create<ShopCell>([this](int number) { choose(number); }); },
             .fill = [](Node& row, int index) { viewOf<ShopCell>(row).render(index); }});
  selectChest();
  refresh();
}

void ShopDialog::choose(int number) {
  model<GreatestRaceModel>().shopSelectIndex = number;
  // Both the old and the new cell have to change their pictures.
  grid.reload();
  selectChest();
}

void ShopDialog::selectChest() {
  const Value& goods = chosenGoods();
  InjectView("chosen").setVisible(goods.exists());
  if (!goods.exists()) return;
  const ItemData item = itemOf(goods);
  InjectView<Label>("name").setText(item.name);
  InjectView<Label>("des").setText(item.intro);
  InjectView<Label>("cost").setText(goods["arena_coin"].text());
  // Places count from 1, the awards from 0. Places without an award are cleared, since the item
  // chosen before may have filled them.
  for (int place = 1; place <= kShownAwards; ++place) {
    const Value& award = goods["award"][place - 1];
    InjectView<Sprite>(fillIn("icon_%d", place))
        .setPicture(award.exists() ? getAwardIconByType(int(award["type"].whole()), award["id"]) : "");
    InjectView<Label>(fillIn("num_%d", place)).setText(award.exists() ? "x " + award["num"].text() : "");
  }
}

void ShopDialog::buy() {
  const auto present = [this](const Value& reply) {
    refresh();
    AwardCommand::show(reply["award"]);
  };
  // The server is told the `id` of the goods, not the `propid` by which itemOf() finds the name
  // and picture.
  GreatestRaceService::buy(chosenGoods()["id"], {life(), present});
}

void ShopDialog::refresh() { InjectView<Label>("score").setText(fillIn("x%d", balanceOf(AwardType::ARENA_COIN))); }

}  // namespace race
