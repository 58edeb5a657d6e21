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

  bool isItem() const { return row["shop_type"].whole() == Shop::kItem; }  // or else gear
  int64_t shop_id() const { return row["shop_id"].whole(); }               // the item's id, or the gear's
  bool sellsItem(int64_t itemId) const { return isItem() && shop_id() == itemId; }
  int64_t vip_limit() const { return row["vip_limit"].whole(); }
  int currency() const { return Shop::currencyOfGoods(row); }
  std::string priceIcon() const;

  Value row;       // of the table shop_props
  int64_t id;      // names these goods in a purchase
  int64_t number;  // the price of one; with some goods it rises each time
};

class PropShopModel : public BaseModel {
 public:
  PropShopModel();

  ShopPropEntity* getShopPropsEntityById(const Value& id);
  ShopPropEntity* getShopPropsOfItem(const Value& itemId);  // nothing for an item that isn't sold
  void updateAllConsume(const Value& prices);               // a list of records: prices by their ids

  // For the screens of modules: where the alloy chest stands in the list, from 1, and what any item is called.
  int getAlloyChestIdx() const;
  static storage::PropsEntity createPropEntity(const Value& itemId) { return storage::PropsEntity(itemId); }

  std::vector<ShopPropEntity> list;  // as the shop shows them
};

}  // namespace shop
