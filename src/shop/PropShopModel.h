// What the item shop sells, and for how much just now.
#pragma once
#include <string>
#include <vector>

#include "base/Value.h"
#include "core/BaseModel.h"

namespace shop {

struct ShopPropEntity {
  explicit ShopPropEntity(const Value& row) : row(row), id(row["id"].whole()), number(row["number"].whole()) {}

  Value row;       // of the table shop_props
  int64_t id;      // by which it is bought
  int64_t number;  // the price of one; with some goods it rises each time
};

class PropShopModel : public BaseModel {
 public:
  PropShopModel();

  ShopPropEntity* getShopPropsEntityById(const Value& id);
  ShopPropEntity* getShopPropsOfItem(const Value& itemId);  // nothing for an item that isn't sold
  void updateAllConsume(const Value& prices);               // a list of records: prices by their ids

  std::vector<ShopPropEntity> list;  // as the shop shows them
};

}  // namespace shop
