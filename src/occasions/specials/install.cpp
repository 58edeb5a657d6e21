#include "events/Event.h"
#include "rules/modules/Occasions.h"
#include "specials/Sections.h"

namespace specials {
namespace {
template <class Section>
auto by(void (Section::*prepare)(const Value&)) {
  return [prepare](const Value& info) { (model<Section>().*prepare)(info); };
}

// With that field of a claim's reply, or with all of it.
template <class Section>
auto updates(void (Section::*update)(const Value&), const char* field = nullptr) {
  return [update, field](const Value&, const Value& reply) {
    if (const Value& data = field ? reply[field] : reply; data.exists()) (model<Section>().*update)(data);
  };
}
}  // namespace

// The daily recharge and the treasury need no more than the hub does for any name: it keeps their records.
void install() {
  using namespace ModuleType;
  using events::onEvent, events::storeAnew;
  onEvent(BONUS, {.prepare = by(&Bonus::initBonus)});
  onEvent(RECHARGE_DOYEN,
          {.prepare = by(&RechargeDoyen::initRechargeDoyen), .claimed = updates(&RechargeDoyen::updateRechargeDoyen)});
  onEvent(ALL_RECHARGE, {.prepare = by(&AllRecharge::initAllRecharge),
                         .claimed = updates(&AllRecharge::updateAllRecharge, "all_recharge")});
  onEvent(GROUPPURCHASE, {.prepare = by(&GroupPurchase::initGroupPurchase),
                          .claimed = updates(&GroupPurchase::updateGroupPurchase, "grouppurchase")});
  onEvent(DISCOUNT_SALE, {.prepare = by(&DiscountSale::initDiscountData),
                          .claimed = updates(&DiscountSale::updateDiscountData, "goodlist")});
  onEvent(NEWYEAR_SUPPLY, {.prepare = by(&NewYearSupply::initNewYearSupply)});
  onEvent(MARKET, {.claimed = [](const Value&, const Value& reply) { Market::updateMarkData(reply["list"]); }});
  onEvent(PUB, {.prepare = by(&Pub::pubInit), .claimed = updates(&Pub::updatePub)});
  onEvent(IRON_MINE, {.prepare = by(&IronMine::initIronMine), .claimed = storeAnew});
  onEvent(LUCKY_CAT, {.prepare = by(&LuckyCat::initLuckyCat), .claimed = storeAnew});
  onEvent(HEAD_TREASURE,
          {.prepare = by(&HeadTreasure::initHeadTreasure), .claimed = updates(&HeadTreasure::updateHeadTreasure)});
  onEvent(EARTH_SOUL, {.prepare = by(&EarthSoul::initEarthSoul), .claimed = updates(&EarthSoul::updateEarthSoul)});
  onEvent(OUTSTANDING, {.prepare = by(&OutStanding::initOutStanding),
                        .claimed = updates(&OutStanding::updateOutStanding, "activity_info")});
  onEvent(SEARCH_TREASURE, {.prepare = by(&SearchTreasure::initSearchTreasure),
                            .claimed = updates(&SearchTreasure::updateSearchTreasure, "search_treasure")});
  onEvent(ACHIEVE_SHARE,
          {.prepare = by(&AchieveShare::initAchieveShare), .claimed = updates(&AchieveShare::updateTempData, "list")});
  onEvent(WAR_AID, {.prepare = by(&WarAid::initWarAidData)});
}

}  // namespace specials
