// What the rows of shop_props and shop_tank sell, and for which currency.
#pragma once
#include <algorithm>

#include "base/Value.h"
#include "rules/AwardType.h"

namespace Shop {

inline constexpr int kItem = 1;  // the `shop_type` of items; all other goods are gear
inline constexpr int kEnergyItem = 1, kExpCardItem = 11, kAlloyChest = 19;

inline constexpr int kCurrencies[] = {AwardType::DIAMOND, AwardType::SILVER, AwardType::BLUE_IRON,
                                      AwardType::PURPLE_IRON, AwardType::ORANGE_IRON};

inline int currencyOfGoods(const Value& row) {
  return kCurrencies[std::clamp<int64_t>(row["currency_type"].whole(), 1, 4) - 1];
}
inline int currencyOfTank(const Value& row) { return kCurrencies[std::clamp<int64_t>(row["type"].whole(), 1, 3) + 1]; }

// The goods that a row sells, as an award. Experience cards are sold as an item, but held as a currency.
inline Value goodsOf(const Value& row, int64_t count) {
  const bool isItem = row["shop_type"].whole() == kItem;
  if (isItem && row["shop_id"].whole() == kExpCardItem)
    return Value::record({{"type", AwardType::EXP_CARD}, {"id", 0}, {"num", count}});
  return Value::record(
      {{"type", isItem ? AwardType::STORAGE : AwardType::EQUIP}, {"id", row["shop_id"]}, {"num", count}});
}

}  // namespace Shop
