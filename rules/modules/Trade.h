// What src/trade opens: see core/MainCommand.h.
#pragma once

namespace ModuleType {

inline constexpr char BUY_OR_USE[] = "buy_or_use";  // buying or using an item, the energy item unless another is given
inline constexpr char CD_KEY[] = "cd_key";          // gift-code exchange
inline constexpr char DIAMOND_NOT_ENOUGH[] = "diamond_not_enough";  // too few diamonds, with the way to recharge
inline constexpr char EXTRACTION_CARD[] = "extractionCard";         // card draws
inline constexpr char PROP_SHOP[] = "prop_shop";                    // the item shop
inline constexpr char RECHARGE[] = "recharge";                      // diamonds for money
inline constexpr char SHOP[] = "shop";                              // shop entrance with two tiles
inline constexpr char SUPPLY[] = "supply";                          // the supply of the main city
inline constexpr char TANK_SHOP[] = "tank_shop";                    // tanks on sale
inline constexpr char VIP[] = "vip";                                // the VIP privileges
inline constexpr char VIP_AWARD[] = "vip_award";                    // the VIP awards

}  // namespace ModuleType
