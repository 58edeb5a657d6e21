/*
 * Runs exchange shops that differ only in their Shop description: table, currency, texts and
 * server methods. Opening a shop first fetches its stock into StockModel, then shows a dialog with
 * a sideways list whose columns hold two goods each. A tap on a card asks for confirmation and
 * then buys; the reply updates the stock and credits the award before the card shows either. Goods
 * come from the configuration and stock from the server, joined by the goods' id within a table.
 */
#include "exchange/ExchangeShop.h"

#include <algorithm>
#include <vector>

#include "award/AwardCommand.h"
#include "award/AwardView.h"
#include "award/Price.h"
#include "core/Config.h"
#include "core/EventUtil.h"
#include "core/Holdings.h"
#include "core/Http.h"
#include "core/MainCommand.h"
#include "engine/RichText.h"
#include "rules/Usable.h"
#include "ui/DialogStyle.h"
#include "ui/Paging.h"

namespace exchange {
using namespace award;

namespace {
constexpr Size kColumn{290, 430}, kQuestion{500, 120};
constexpr int kLimited = 2;
constexpr float kIconScale = 0.82f, kCoinScale = 0.6f;
constexpr Color kYellow{255, 255, 0};

// The shop's goods, in the order of their ids.
std::vector<Value> goodsOf(const Shop& shop) {
  std::vector<Value> goods;
  // Goods whose first award isn't usable are left out here, so positions and column counts refer
  // to the filtered list.
  for (const auto& [id, row] : config(shop.table).fields())
    if (isUsable(row["award"][0])) goods.push_back(row);
  std::ranges::sort(goods, {}, [](const Value& row) { return row["id"].whole(); });
  return goods;
}
// An odd number is rounded up: 5 goods need 3 columns, and 6 need 3 as well.
int columnsOf(const Shop& shop) { return int(goodsOf(shop).size() + 1) / 2; }

void showCurrency(Sprite& coin, const Shop& shop) {
  // A shop without a tip keeps the coin picture of the layout.
  if (!shop.tip) return;
  coin.setPicture(getAwardIconByType(shop.currency));
  coin.setScale(kCoinScale);
}

Own<Node> questionFor(const Shop& shop, const Value& goods) {
  const ItemData item = getItemData(goods["award"][0]);
  auto words = make<RichText>();
  words->name = "question";
  words->setSize(kQuestion);
  words->setAlignment({0.5f, 0.5f});
  words->add(text(shop.beforeCost), {.size = 24});
  words->add(goods["cost"].text(), {.size = 24, .color = kYellow});
  words->add(text(shop.afterCost), {.size = 24});
  words->add(item.name, {.size = 24, .color = item.nameTextColor});
  if (item.num > 1) words->add(fillIn("x%d", item.num), {.size = 24, .color = kYellow});
  return words;
}
}  // namespace

void addShop(const char* door, const Shop& shop) {
  MainCommand::onOpen(door, [shop](const Value& extendData) {
    const int64_t sought = extendData["sought"].whole();
    // The stock is stored before the dialog is created, so the cards can show at once what is sold
    // out.
    Http::ask(shop.stockMethod, Value::record(),
              [shop](const Value& reply) { model<StockModel>().updateGoodsList(shop, reply); },
              {login().life, [shop, sought](const Value&) { showDialog<ExchangeShopDialog>(shop, sought); }});
  });
  // The stock is registered under the name of the table, so each shop needs a table of its own.
  onHoldings(fillIn("stock of %s", shop.table), shop.stockMethod,
             [table = shop.table] { return model<StockModel>().stockOf(table); });
}

void StockModel::updateGoodsList(const Shop& shop, const Value& reply) {
  auto& remaining = remain_times_[shop.table];
  // Entries are merged: goods that the reply doesn't name keep their old number. An entry without
  // `remain_times` is stored as 1 and so isn't sold out.
  for (const Value& goods : reply["shopInfo"].items()) remaining[goods["id"].whole()] = goods["remain_times"].whole(1);
}

bool StockModel::isSoldOut(const Shop& shop, int64_t id) const {
  // Goods count as sold out only if a stored number is exactly 0. An unknown table or id means
  // they can still be bought.
  const auto stock = remain_times_.find(shop.table);
  return stock != remain_times_.end() && stock->second.contains(id) && stock->second.at(id) == 0;
}

Value StockModel::stockOf(const std::string& table) const {
  Value stock = Value::record();
  if (const auto shop = remain_times_.find(table); shop != remain_times_.end())
    for (const auto& [id, left] : shop->second) stock[std::to_string(id)] = left;
  return stock;
}

ExchangeItem::ExchangeItem(const Shop& shop) : shop_(shop) {
  showCurrency(InjectView<Sprite>("coinIcon"), shop);
  OnClickForBuilding("bg", [this] { ask(); }, {.afterDrag = false});
}

void ExchangeItem::render(const Value& goods) {
  // This is set even for an empty place, so the card doesn't hold on to the goods it showed
  // before.
  goods_ = goods;
  node().setVisible(goods.exists());
  // The lower place of the last column is empty when the number of goods is odd. The card is then
  // hidden, and no field of the goods is read.
  if (!goods.exists()) return;
  ItemData item = getItemData(goods["award"][0]);
  // The icon gives up its own tap action here; the question in ask offers it instead.
  item.callback = nullptr;
  item.bgScale = kIconScale;
  item.size = {};
  Node& holder = InjectView("itemNode");
  holder.removeChildren();
  auto& icon = viewOf<AwardView>(holder.add(createAwardView(item)));
  icon.fatherSprite.setTouchable(false);  // the whole card is the button
  icon.node().setPosition({0, item.type == AwardType::TANK ? -6.f : -17.f});
  icon.showTitle(false);
  InjectView<Label>("goodsName").setText(icon.getTitle());
  InjectView<Label>("goodsName").setColor(icon.getColor());
  InjectView("limited").setVisible(goods["purchase_type"].whole() == kLimited);
  InjectView<Label>("valueTxt").setText(goods["cost"].text());
  refresh();
}

void ExchangeItem::refresh() {
  InjectView("soldOut").setVisible(model<StockModel>().isSoldOut(shop_, goods_["id"].whole()));
}

void ExchangeItem::ask() {
  // Sold-out goods end with a hint, before any question is built.
  if (model<StockModel>().isSoldOut(shop_, goods_["id"].whole())) return hint(text(shop_.soldOut));
  Own<Node> question = questionFor(shop_, goods_);
  OnClick(*question, getItemData(goods_["award"][0]).callback, {.isScale = false});
  // The question keeps its own copy of the goods: the list may still glide on and give this card other ones.
  const auto answered = [card = Ref<>(node()), goods = goods_](int button) {
    // Button 1 is the second of the flags below, the confirming one. The card may be gone by the
    // time of the answer, so the reference is checked before use.
    if (button == 1 && card) viewOf<ExchangeItem>(*card).buy(goods);
  };
  alert().showWithNode(std::move(question), {.title = text(shop_.title),
                                             .size = {560, 250},
                                             .flags = {{text(shop_.cancel)}, {text(shop_.confirm)}},
                                             .isLastRed = shop_.isConfirmRed,
                                             .btnClickFunc = answered,
                                             .contentAt = Point{0, 15}});
}

void ExchangeItem::buy(const Value& goods) {
  // The balance is checked after the confirmation, so it is the one the player has at that moment.
  if (!affords(shop_.currency, goods["cost"].whole(), text(shop_.tooPoor))) return;
  // This handler holds a copy of the shop and not the card, so it can book stock and award without
  // the card. The one below uses `this` and is therefore bound to the card's life.
  const auto take = [shop = shop_](const Value& reply) {
    model<StockModel>().updateGoodsList(shop, reply);
    AwardCommand::add(reply["award"]);
  };
  const auto present = [this](const Value& reply) {
    refresh();
    AwardCommand::show(reply["award"]);
  };
  Http::send(shop_.exchangeMethod, Value::record({{"id", goods["id"]}}), take, {life(), present});
}

ExchangeCell::ExchangeCell(const Shop& shop)
    : BaseView("view/fightJapan/ExchangeCell"),
      shop_(shop),
      upper_(InjectCustomView<ExchangeItem>("item_1", shop)),
      lower_(InjectCustomView<ExchangeItem>("item_2", shop)) {}

void ExchangeCell::render(int column) {
  const std::vector<Value> goods = goodsOf(shop_);
  // Columns count from 1 and goods from 0. With 5 goods in 3 columns, column 1 shows goods 0 and
  // 3, and column 3 shows goods 2 and, as 5 is past the end, an empty card.
  const size_t upper = column - 1, lower = upper + columnsOf(shop_);
  upper_.render(goods[upper]);
  lower_.render(lower < goods.size() ? goods[lower] : Value());
}

ExchangeShopDialog::ExchangeShopDialog(const Shop& shop, int64_t sought)
    : BaseDialog("view/fightJapan/ExchangeDialog"), shop_(shop) {
  addView<DialogStyle2>(
      {.size = {920, 540}, .offset = {4, 0}, .titleUrl = shop.titleUrl, .onClose = [this] { dismiss(); }});
  showCurrency(InjectView<Sprite>("coinIcon"), shop);
  if (shop.tip) InjectView<Label>("tipLabel").setText(text(*shop.tip));
  OnClick("toLeft", [this] { pageBack(list, kColumn.width); });
  // Paging forward stops at the shop's last page or at the list's right edge, whichever comes
  // first.
  OnClick("toRight",
          [this] { pageForward(list, kColumn.width, std::min(shop_.lastPage * kColumn.width, list.rightEdge().x)); });
  list.show({.count = [this] { return columnsOf(shop_); },
             .size = kColumn,
             .make = [this] { return create<ExchangeCell>(shop_); },
             .fill = [](Node& cell, int index) { viewOf<ExchangeCell>(cell).render(index + 1); }});
  // This comes after show, as it scrolls the list that show has set up.
  turnTo(sought);
}

void ExchangeShopDialog::turnTo(int64_t sought) {
  const std::vector<Value> goods = goodsOf(shop_);
  // The sought number is the type of an award, not the id of the goods; the first match counts.
  // Without one the list stays where it is.
  const auto found = std::ranges::find(goods, sought, [](const Value& row) { return row["award"][0]["type"].whole(); });
  if (found == goods.end()) return;
  // The remainder turns a place in the lower row into its column. With 5 goods in 3 columns, index
  // 4 gives column 1, counted from 0, and so an offset of 290.
  const auto column = int(found - goods.begin()) % columnsOf(shop_);
  list.scrollTo({std::min(float(column) * kColumn.width, list.rightEdge().x), 0});
}

void ExchangeShopDialog::onEnter() {
  // The coins shown follow each change of the player's resources, such as the price of a purchase
  // made here.
  listen(EventUtil::USER_RESOURCE_DATA_UPDATE, [this] { refresh(); });
  refresh();
}

void ExchangeShopDialog::refresh() { InjectView<Label>("coinTxt").setText(std::to_string(balanceOf(shop_.currency))); }

}  // namespace exchange
