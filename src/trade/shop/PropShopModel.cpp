/*
 * Builds the item shop's list once from its table and finds goods by their own id or by the item
 * they sell. The searches return pointers into `list`, so a price written through one shows
 * everywhere, and adding or sorting later would spoil pointers still held.
 */
#include "shop/PropShopModel.h"

#include <algorithm>

#include "award/AwardItem.h"
#include "core/Config.h"
#include "rules/Usable.h"

namespace shop {

std::string ShopPropEntity::priceIcon() const { return award::getAwardIconByType(currency()); }

PropShopModel::PropShopModel() {
  for (const auto& [id, row] : config("shop_props").fields())
    if (isUsable(Shop::goodsOf(row, 1))) list.emplace_back(row);
  std::ranges::sort(list, {}, [](const ShopPropEntity& goods) { return goods.row["sort"].whole(); });
}

ShopPropEntity* PropShopModel::getShopPropsEntityById(const Value& id) {
  const auto goods = std::ranges::find(list, id.whole(), &ShopPropEntity::id);
  return goods == list.end() ? nullptr : &*goods;
}

// Gear with the same number is passed over. Of several matches, the first in shop order wins.
ShopPropEntity* PropShopModel::getShopPropsOfItem(const Value& itemId) {
  const auto goods =
      std::ranges::find_if(list, [&](const ShopPropEntity& goods) { return goods.sellsItem(itemId.whole()); });
  return goods == list.end() ? nullptr : &*goods;
}

void PropShopModel::updateAllConsume(const Value& prices) {
  for (const Value& some : prices.items())
    for (const auto& [id, price] : some.fields())
      if (auto* goods = getShopPropsEntityById(id)) goods->number = price.whole();
}

int PropShopModel::getAlloyChestIdx() const {
  const auto chest = std::ranges::find_if(list, [](const auto& goods) { return goods.sellsItem(Shop::kAlloyChest); });
  // Index 4 gives place 5; without a chest the first place is given.
  return chest == list.end() ? 1 : int(chest - list.begin()) + 1;
}

}  // namespace shop
