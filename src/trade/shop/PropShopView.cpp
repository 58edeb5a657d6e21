/*
 * Draws the item shop and sends its purchases. The cells of the strip and the detailed part both
 * take their contents from lookOf(), and `goods_` refers to the model's own list, so refresh()
 * shows a price that a purchase has changed. A tap goes through select(), which moves the light
 * and renews the details. A purchase goes through the checks of askToBuy(), for some goods through
 * a dialog that asks for the number, and then to buy().
 */
#include "shop/PropShopView.h"

#include "award/Price.h"
#include "core/Config.h"
#include "core/DRUPlaySound.h"
#include "core/TextUtil.h"
#include "engine/Effect.h"
#include "engine/Stage.h"
#include "equip/EquipEntity.h"
#include "player/UserInfoModel.h"
#include "shop/PurchaseDialog.h"
#include "shop/ShopService.h"
#include "ui/Paging.h"
#include "ui/ViewStyle1.h"

namespace shop {
using equip::EquipEntity;
using player::commander;
using storage::PropsEntity;

namespace {
constexpr TextId kSpent = 31004_text, kIsLacking = 31005_text, kVipTooLow = 31006_text, kAboutItem = 31007_text,
                 kAboutGear = 31008_text, kLevel = 31009_text;
constexpr std::pair<std::string_view, TextId> kCurrencyNames[] = {
    {"diamond", 31001_text}, {"silver", 31002_text}, {"blue_iron", 31003_text}, {"purple_iron", 31014_text}};
constexpr Size kCell{115, 126};
constexpr float kSecondClick = 0.6f;
constexpr int kFlamingPosition = 5, kFlamingVip = 8;

std::string currencyName(std::string_view key) {
  for (const auto& [known, name] : kCurrencyNames)
    if (known == key) return text(name);
  return "";
}

// What the shop shows of an item or a piece of gear.
struct Look {
  std::string frame, icon, name;
  Color color;
  // Only gear fills `level` and `property`. They have defaults so that showDetailInfo() can set
  // all labels for items too, and nothing of the gear selected before remains.
  std::string heading, desc, level = {}, property = {};
};

Look lookOf(const ShopPropEntity& goods) {
  if (goods.isItem()) {
    const PropsEntity item(goods.shop_id());
    return {item.getIconBG(), item.getIcon(), item.name(), item.getTextColor(), text(kAboutItem), item.desc()};
  }
  const EquipEntity gear(goods.shop_id());
  return {gear.getIconBg(),
          gear.getIcon(),
          gear.getName(),
          gear.getTextColor(),
          text(kAboutGear),
          gear.desc(),
          text(kLevel) + std::to_string(gear.level),
          gear.getPropertyInfo()};
}

class PropShopCell : public BaseView {
 public:
  PropShopCell() : BaseView("view/shop/PropShopCell") { flame.play(); }

  void render(const ShopPropEntity& goods, int position) {
    const Look look = lookOf(goods);
    const int64_t vip = goods.vip_limit();
    InjectView<Sprite>("bg").setPicture(look.frame);
    InjectView<Sprite>("icon").setPicture(look.icon);
    InjectView<Sprite>("vipExclusive").setPicture(vip > 0 ? fillIn("Resources/shop/Vbuy_icon_%d.png", vip) : "");
    // Both conditions must hold: the fifth place, which is index 4, and a limit of exactly VIP 8.
    // Other goods in fifth place get no flame.
    flame.setVisible(position == kFlamingPosition && vip == kFlamingVip);
  }

  Node& light = InjectView("light");

 private:
  Effect& flame = InjectView("flame").add(make<Effect>("fx/ui/Flame"));
};
}  // namespace

// `goods_` and `list` are declared before `step_` and `selected_`, which need them here. The
// position is clamped before it becomes an index: of 12 goods, 0 gives index 0 and 20 gives index
// 11.
PropShopView::PropShopView(int64_t idx)
    : BaseView("view/shop/PropShopView"),
      step_(spreadCells(list, kCell.width)),
      selected_(int(std::clamp<int64_t>(idx, 1, std::ssize(goods_))) - 1) {
  addView<ViewStyle1>(
      {.titleUrl = "Resources/common/title/props_shop.png", .onExit = [this] { dismiss(); }, .showHome = true});
  OnClick("leftArrow", [this] { pageBack(list, step_); });
  OnClick("rightArrow", [this] { pageForward(list, step_, list.rightEdge().x); });
  OnClick(buyBtn, [this] { askToBuy(); });
  createList();
}

// --- What the player sees

void PropShopView::createList() {
  // The light is set here as well as in select(), because select() reaches only cells that exist
  // at that moment.
  const auto fill = [this](Node& row, int index) {
    viewOf<PropShopCell>(row).render(goods_[index], index + 1);
    viewOf<PropShopCell>(row).light.setVisible(index == selected_);
  };
  list.show({.count = [this] { return int(goods_.size()); },
             .size = {step_, kCell.height},
             .make = [] { return create<PropShopCell>(); },
             .fill = fill,
             .tap = [this](int index) { select(index); }});
  // Scrolls just far enough to bring the selected cell's right edge into the list. With a step of
  // 120 and a list 600 wide, index 7 gives 8 * 120 - 600 = 360; index 2 gives a negative number
  // and so 0.
  list.scrollTo({std::max((selected_ + 1) * step_ - list.size().width, 0.f), 0});
}

void PropShopView::select(int index) {
  DRUPlaySound::playEffect(SoundType::COMMON_CLICK);
  // std::exchange stores the new selection and yields the former one, so the loop darkens the old
  // cell and then lights the new one. If the same cell is tapped again, both are equal and it
  // stays lit.
  for (const int changed : {std::exchange(selected_, index), index})
    if (Node* row = list.row(changed)) viewOf<PropShopCell>(*row).light.setVisible(changed == index);
  refresh();
}

void PropShopView::refresh() {
  InjectView<Label>("blueIron").setText(std::to_string(commander().blueIron));
  InjectView<Label>("purpleIron").setText(std::to_string(commander().purpleIron));
  InjectView<Label>("diamond").setText(std::to_string(commander().diamond));
  showDetailInfo(goods_[selected_]);
}

void PropShopView::showDetailInfo(const ShopPropEntity& goods) {
  const Look look = lookOf(goods);
  InjectView<Sprite>("propBG").setPicture(look.frame);
  InjectView<Sprite>("propIcon").setPicture(look.icon);
  InjectView<Label>("propName").setText(look.name);
  InjectView<Label>("propName").setColor(look.color);
  InjectView<Label>("propDescTitle").setText(look.heading);
  InjectView<Label>("propDesc").setText(look.desc);
  InjectView<Label>("equipLevel").setText(look.level);
  InjectView<Label>("equipProperty").setText(look.property);
  InjectView<Label>("price").setText(std::to_string(goods.number));
  InjectView<Sprite>("priceIcon").setPicture(goods.priceIcon());
}

// --- Buying

void PropShopView::askToBuy() {
  const ShopPropEntity& goods = goods_[selected_];
  if (commander().vipLevel < goods.vip_limit()) return hint(text(kVipTooLow));
  const std::string tooPoor = currencyName(config("currency")[goods.currency()]["key"].text()) + text(kIsLacking);
  // One piece must be affordable before the number is even asked for.
  if (!award::affords(goods.currency(), goods.number, tooPoor)) return;
  // These goods are bought one at a time. PurchaseDialog couldn't take them: it reads shop_id() as
  // an item's id, which is wrong for gear, and multiplies one fixed price.
  if (!goods.isItem() || goods.sellsItem(Shop::kEnergyItem)) return buy(goods.id, 1);
  // The dialog calls back later, so the callback keeps a copy of the id and is guarded by the life
  // of this view.
  showDialog<PurchaseDialog>(goods, guarded(life(), [this, id = goods.id](int64_t num) { buy(id, num); }));
}

void PropShopView::buy(int64_t id, int64_t num) {
  buyBtn.setTouchable(false);  // a double click buys once
  // The button returns by the clock and not with the answer, so a purchase that fails doesn't
  // leave it dead.
  Stage::current().realClock.after(life(), kSecondClick, [this] { buyBtn.setTouchable(true); });
  const auto thank = [this](const Value& reply) {
    // For 300 silver, the hint joins the text for spending, the name of silver and "x300".
    if (const Value& paid = reply["consume"]; paid.exists())
      hint(text(kSpent) + currencyName(paid["type"].text()) + "x" + paid["num"].text());
    refresh();
  };
  ShopService::buyProp(id, num, {life(), thank});
}

}  // namespace shop
