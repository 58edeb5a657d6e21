/*
 * Lays out the shop's goods from MilitaryModel in columns of two cells and sells them for tickets.
 * The list asks for columns, ShopItem gives each of its two cells an index, and a cell copies its
 * good and draws it. A tap on the button passes that copy to ShopDialog::buy(), which checks the
 * tickets before it sends anything. Both the answer and any change of the player's resources lead
 * to refresh().
 */
#include "rebate/ShopDialog.h"

#include "award/AwardItem.h"
#include "core/EventUtil.h"
#include "core/InternationalUtil.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "player/UserInfoModel.h"

namespace rebate {
using namespace award;
using namespace events;

namespace {
constexpr TextId kTooFewTickets = 90114_text, kTickets = 90115_text;
constexpr Size kColumn{196, 500}, kNameRoom{176, 48};
constexpr float kIconScale = 0.9f;

using Buy = std::function<void(const MilitarySupplyRow& good)>;

const std::vector<MilitarySupplyRow>& goods() { return model<MilitaryModel>().rows(MilitarySupply::Shop); }
// Rounds up, so an odd number of goods still gets a column for the last one. Seven goods make four
// columns: goods 0 to 3 fill the upper row and 4 to 6 the lower one, where the last cell stays
// hidden.
int columns() { return int(goods().size() + 1) / 2; }

class ShopCell : public BaseView {
 public:
  explicit ShopCell(Buy buy) {
    OnClickForBuilding(buyBtn, [this, buy] { buy(good_); }, {.afterDrag = false});
    OnClickForBuilding("click_btn", [this] { showTip(); }, {.afterDrag = false});
  }

  void render(size_t index) {
    node().setVisible(index < goods().size());
    // Keeps the empty lower cell of an odd count from reading past the end.
    if (index >= goods().size()) return;
    good_ = goods()[index];
    InjectView<Label>("title_txt").setText(good_.limitText());
    InjectView<Label>("num_txt").setText(std::to_string(good_.target()));

    ItemData icon = item();
    // The icon loses its own tap reaction, as click_btn handles taps here; showTip() gets the
    // callback from a fresh item.
    icon.bgScale = kIconScale, icon.size = kNameRoom, icon.callback = {};
    // Cells are reused while scrolling, so the former icon has to go first.
    place.removeChildren();
    place.add(createAwardView(icon));

    const bool isForSale = good_.status == RewardStatus::Claimable;
    buyBtn.setVisible(isForSale);
    stamp.setVisible(!isForSale);
    // Claimed occurs for goods with a common stock of which the player has bought his one while
    // others are left.
    stamp.setPicture(good_.status == RewardStatus::SoldOut ? "Resources/fight_japan/09.png"
                                                           : "Resources/common/img/D_12.png");
  }

 private:
  ItemData item() const { return getItemData(good_.config["award"][0]); }
  void showTip() const {
    if (const auto show = item().callback) show();
  }

  MilitarySupplyRow good_{};
  Node& place = InjectView("bg");
  Node& buyBtn = InjectView("btn");
  Sprite& stamp = InjectView<Sprite>("get_icon");
};

class ShopItem : public BaseView {
 public:
  explicit ShopItem(const Buy& buy)
      : BaseView("military_supply/ui/ShopItem"),
        upper(InjectCustomView<ShopCell>("cell_1", buy)),
        lower(InjectCustomView<ShopCell>("cell_2", buy)) {}

  void render(int column) {
    upper.render(column);
    lower.render(column + columns());
  }

 private:
  ShopCell& upper;
  ShopCell& lower;
};
}  // namespace

ShopDialog::ShopDialog() : BaseDialog("military_supply/ui/ShopDialog") {
  OnClose("closeBtn", {}, kUsualTap);
  list.show({.count = columns,
             .size = kColumn,
             .make = [this] { return create<ShopItem>([this](const MilitarySupplyRow& good) { buy(good); }); },
             .fill = [](Node& item, int column) { viewOf<ShopItem>(item).render(column); }});
}

// Tickets can change while the dialog is open, also through a purchase here, so the title and the
// goods follow each update.
void ShopDialog::onEnter() {
  listen(EventUtil::USER_RESOURCE_DATA_UPDATE, [this] { refresh(); });
  refresh();
}

void ShopDialog::refresh() {
  InjectView<Label>("title_txt")
      .setText(text(kTickets) + InternationalUtil::getResNumString(player::commander().ticket()));
  list.reload();
}

void ShopDialog::buy(const MilitarySupplyRow& good) {
  // Exactly enough will do: a good for 50 can be bought with 50 tickets. With fewer, the player
  // gets a hint and no request is sent.
  if (player::commander().ticket < good.target()) return hint(text(kTooFewTickets));
  MilitaryModel::doMilitaryAction(good, {life(), [this](const Value&) { refresh(); }});
}

}  // namespace rebate
