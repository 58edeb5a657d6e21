// A mode's shop, where the player trades the mode's own currency for goods: two rows of cards that page sideways. The
// prices stand in a table; the server alone knows what is sold out.
//
//   exchange::addShop(ModuleType::ARENA_SHOP, kShop);
#pragma once
#include <map>
#include <optional>

#include "core/BaseModel.h"
#include "core/TextUtil.h"
#include "engine/Label.h"
#include "engine/TableView.h"
#include "ui/Alert.h"
#include "ui/BaseDialog.h"

namespace exchange {

struct Shop {
  const char* table;  // rows {id, cost, award, purchase_type}; the last is 2 for goods that run out
  const char *stockMethod, *exchangeMethod;
  int currency;  // an award type
  const char* titleUrl;
  // A line about the shop. Without it the layout's own line and coins stay, which are the expedition's.
  std::optional<TextId> tip = {};
  int lastPage;  // the arrow forward scrolls past this many columns at most
  TextId soldOut, tooPoor;
  TextId title, beforeCost, afterCost, cancel, confirm;  // texts of the question before a purchase
  bool isConfirmRed = false;
};

// Adds a mode's shop; call it in the mode's `install`. `door` is the module type that opens the shop (MainCommand.h),
// after the server has told the stock. Who opens it may hand over an award type as `sought`: then the list begins at
// the first goods of that type.
void addShop(const char* door, const Shop& shop);

// What is left of the goods in all exchange shops, as the server last told it.
class StockModel : public BaseModel {
 public:
  void updateGoodsList(const Shop& shop, const Value& reply);  // goods that the reply doesn't name keep their stock
  bool isSoldOut(const Shop& shop, int64_t id) const;
  Value stockOf(const std::string& table) const;  // the stock of one shop's goods, by their ids

 private:
  std::map<std::string, std::map<int64_t, int64_t>> remain_times_;  // the stock, by table and the goods' ids
};

class ExchangeItem : public BaseView {
 public:
  explicit ExchangeItem(const Shop& shop);
  void render(const Value& goods);  // without goods the card is hidden

 private:
  void refresh() override;  // shows whether the goods are sold out
  void ask();
  void buy(const Value& goods);

  const Shop shop_;
  Value goods_;
};

// A column of the shop: two cards. The upper cards have the first half of the goods, the lower cards the second half.
class ExchangeCell : public BaseView {
 public:
  explicit ExchangeCell(const Shop& shop);
  void render(int column);  // `column` counts from 1

 private:
  const Shop shop_;
  ExchangeItem &upper_, &lower_;
};

class ExchangeShopDialog : public BaseDialog {
 public:
  ExchangeShopDialog(const Shop& shop, int64_t sought);
  void onEnter() override;

 private:
  void refresh() override;
  void turnTo(int64_t sought);

  const Shop shop_;
  TableView& list = InjectView<TableView>("goodsList");
};

}  // namespace exchange
