/*
 * Builds the tank shop's offers once from their table, sorted by `sort`, and tells a tank's price
 * and the pictures of an offer.
 */
#include "shop/TankShopModel.h"

#include "award/AwardItem.h"
#include "core/Config.h"

namespace shop {

std::string ShopTankEntity::priceIcon() const { return award::getAwardIconByType(currency()); }

std::string ShopTankEntity::bg() const {
  const int64_t quality = tank().quality();
  // Qualities above 5 share its picture, and those below 4 share the last.
  return quality >= 5   ? "Resources/shop/zcgc_0005.png"
         : quality == 4 ? "Resources/shop/zcgc_0006.png"
                        : "Resources/shop/zcgc_0007.png";
}

TankShopModel::TankShopModel() {
  for (const auto& [id, row] : config("shop_tank").fields()) list.emplace_back(row);
  std::ranges::sort(list, {}, [](const ShopTankEntity& offer) { return offer.row["sort"].whole(); });
}

std::optional<int64_t> TankShopModel::getTankNeedMeterials(int64_t tankId) const {
  // Should two offers sell the tank, the first in shop order counts.
  for (const ShopTankEntity& offer : list)
    if (offer.row["tank_id"].whole() == tankId) return offer.number;
  return {};
}

}  // namespace shop
