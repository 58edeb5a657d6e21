// The goods of the item shop and their present prices.
#pragma once
#include <string>
#include <vector>

#include "base/Value.h"
#include "core/BaseModel.h"
#include "rules/Shop.h"
#include "storage/PropsEntity.h"

namespace shop {

struct ShopPropEntity {
  explicit ShopPropEntity(const Value& row) : row(row), id(row["id"].whole()), number(row["number"].whole()) {}

  bool isItem() const { return row["shop_type"].whole() == Shop::kItem; }  // if not, it is gear
  int64_t shop_id() const { return row["shop_id"].whole(); }               // the item's id, or the gear's
  bool sellsItem(int64_t itemId) const { return isItem() && shop_id() == itemId; }
  int64_t vip_limit() const { return row["vip_limit"].whole(); }
  int currency() const { return Shop::currencyOfGoods(row); }
  std::string priceIcon() const;

  Value row;       // of the table shop_props
  int64_t id;      // names these goods in a purchase
  int64_t number;  // the price of one piece; for some goods it rises with each purchase
};

class PropShopModel : public BaseModel {
 public:
  PropShopModel();

  ShopPropEntity* getShopPropsEntityById(const Value& id);
  ShopPropEntity* getShopPropsOfItem(const Value& itemId);  // nothing for an item that isn't sold
  void updateAllConsume(const Value& prices);  // a list of records, such as {"9": 45}: the price by the goods' id

  // For the screens of modules: the alloy chest's place in the list, counted from 1, and any item by its id.
  int getAlloyChestIdx() const;
  static storage::PropsEntity createPropEntity(const Value& itemId) { return storage::PropsEntity(itemId); }

  std::vector<ShopPropEntity> list;  // in the order in which the shop shows them
};

}  // namespace shop
