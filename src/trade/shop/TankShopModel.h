// The goods of the tank shop. Their prices stand in a table and never change.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/BaseModel.h"
#include "rules/Shop.h"
#include "tank/TankEntity.h"

namespace shop {

struct ShopTankEntity {
  explicit ShopTankEntity(const Value& row) : row(row), id(row["id"].whole()), number(row["number"].whole()) {}

  tank::TankEntity tank() const { return tank::TankEntity(row["tank_id"]); }
  int currency() const { return Shop::currencyOfTank(row); }
  std::string priceIcon() const;
  std::string bg() const;  // the background picture of its cell

  Value row;           // of the table shop_tank
  int64_t id, number;  // `id` names the offer in a purchase, `number` is its price in steel
};

class TankShopModel : public BaseModel {
 public:
  TankShopModel();
  // A tank's price; empty for a tank that isn't sold.
  std::optional<int64_t> getTankNeedMeterials(int64_t tankId) const;

  std::vector<ShopTankEntity> list;  // in the order in which the shop shows them
};

}  // namespace shop
