/*
 * Tells the events hub how each special event gets its data, with one `onEvent` call for each
 * module type. Nothing is requested or changed here: the entries hold callbacks, and a section's
 * model is looked up only when one of them runs. An entry's data comes from the info given to
 * `prepare` or `init`, or from a `fetch` request, and many entries also name a `claimed` that
 * passes a claim's reply to the section. The helpers below build these callbacks from the
 * sections' member functions and services.
 */
#include "events/Event.h"
#include "events/OperatingActivities.h"
#include "rules/modules/Occasions.h"
#include "specials/ModuleStates.h"
#include "specials/Sections.h"

namespace specials {
namespace {
template <class Section>
auto by(void (Section::*prepare)(const Value&)) {
  // Only the member pointer is captured. The model is found anew at each call, so registering an
  // event does not touch its section.
  return [prepare](const Value& info) { (model<Section>().*prepare)(info); };
}

// A `claimed` for onEvent: gives the event's section one field of the reply, or all of it.
template <class Section>
auto updates(void (Section::*update)(const Value&), const char* field = nullptr) {
  // `field` is kept as a bare pointer, so its text must outlive the registration. The string
  // literals used below do.
  return [update, field](const Value&, const Value& reply) {
    // A reply without the field leaves the section as it was. With "goodlist", for example, a
    // reply that lacks it never reaches `updateDiscountData`.
    if (const Value& data = field ? reply[field] : reply; data.exists()) (model<Section>().*update)(data);
  };
}

// A `fetch` for onEvent: asks for the event's record first, and then for what the server holds for the event's module.
auto withState(const char* name, void (*get)(Answer)) {
  return [name, get](const Answer& answer) {
    // The copy keeps everything else that the caller's answer carries, such as its error handler,
    // so a failed first request is reported to the caller and `get` is not run.
    Answer first = answer;
    // The untouched original goes to the second request, so the caller's success handler runs
    // once, after both replies. It is captured by value because the reply comes after this
    // function has returned.
    first.onSuccess = [get, answer](const Value&) { get(answer); };
    events::OperatingActivitiesService::getInfo(name, first);
  };
}
}  // namespace

void install() {
  using namespace ModuleType;
  using events::onEvent, events::storeAnew;
  // Designated initializers must follow the order in which the fields are declared, so keep that
  // order in new entries.
  onEvent(BONUS, {.prepare = by(&Bonus::initBonus), .module = "bonus"});
  onEvent(RECHARGE_DOYEN, {.prepare = by(&RechargeDoyen::initRechargeDoyen),
                           .module = "recharge_doyen",
                           .claimed = updates(&RechargeDoyen::updateRechargeDoyen)});
  onEvent(ALL_RECHARGE, {.prepare = by(&AllRecharge::initAllRecharge),
                         .module = "allrecharge",
                         .claimed = updates(&AllRecharge::updateAllRecharge, "all_recharge")});
  onEvent(GROUPPURCHASE, {.prepare = by(&GroupPurchase::initGroupPurchase),
                          .module = "grouppurchase",
                          .claimed = updates(&GroupPurchase::updateGroupPurchase, "grouppurchase")});
  onEvent(DISCOUNT_SALE, {.prepare = by(&DiscountSale::initDiscountData),
                          .module = "discount_sale",
                          .claimed = updates(&DiscountSale::updateDiscountData, "goodlist")});
  onEvent(NEWYEAR_SUPPLY, {.prepare = by(&NewYearSupply::initNewYearSupply), .module = "newyear_supply"});
  // `updateMarkData` is called without a model object, so `updates` does not fit here. The list is
  // passed on without a check that it exists.
  onEvent(MARKET, {.module = "market",
                   .claimed = [](const Value&, const Value& reply) { Market::updateMarkData(reply["list"]); }});
  onEvent(PUB, {.prepare = by(&Pub::pubInit), .module = "pub", .claimed = updates(&Pub::updatePub)});
  onEvent(IRON_MINE, {.prepare = by(&IronMine::initIronMine), .module = "iron_mine", .claimed = storeAnew});
  onEvent(LUCKY_CAT, {.prepare = by(&LuckyCat::initLuckyCat), .module = "lucky_cat", .claimed = storeAnew});
  onEvent(HEAD_TREASURE, {.prepare = by(&HeadTreasure::initHeadTreasure),
                          .module = "head_treasure",
                          .claimed = updates(&HeadTreasure::updateHeadTreasure)});
  onEvent(EARTH_SOUL, {.prepare = by(&EarthSoul::initEarthSoul),
                       .module = "earth_soul",
                       .claimed = updates(&EarthSoul::updateEarthSoul)});
  onEvent(OUTSTANDING, {.prepare = by(&OutStanding::initOutStanding),
                        .module = "outstanding",
                        .claimed = updates(&OutStanding::updateOutStanding, "activity_info")});
  // The module name and the reply's field are spelled differently, so neither can be derived from
  // the other.
  onEvent(SEARCH_TREASURE, {.prepare = by(&SearchTreasure::initSearchTreasure),
                            .module = "searchTreasure",
                            .claimed = updates(&SearchTreasure::updateSearchTreasure, "search_treasure")});
  onEvent(ACHIEVE_SHARE, {.prepare = by(&AchieveShare::initAchieveShare),
                          .module = "share",
                          .claimed = updates(&AchieveShare::updateTempData, "list")});
  onEvent(LOGIN_COMBAT, {.module = "login_total"});  // this module reads the record that the events hub keeps
  // The module type appears twice: as the event's key and as the name for which `withState` asks
  // the record. Both must be the same.
  onEvent(PAY_EVERYDAY, {.fetch = withState(PAY_EVERYDAY, PayEveryDayService::get), .module = "pay_everyday"});
  onEvent(KELUBO_TREASURY,
          {.fetch = withState(KELUBO_TREASURY, KeluboTreasuryService::get), .module = "kelubo_treasury"});
  onEvent(BEAT_ENEMY, {.fetch = withState(BEAT_ENEMY, BeatEnemyService::get), .module = "beat_enemy"});
  onEvent(MATCH_FIGHT_POWER, {.init = by(&MatchFightPowerModel::init), .module = "match_fight_power"});
  onEvent(OLYMPIC, {.init = by(&OlympicModel::init), .module = "olympic"});
  // These services are the `fetch` themselves, so unlike with `withState` no request for the
  // event's record goes before them.
  onEvent(FAME, {.fetch = FameService::getList, .module = "fame", .keepsCaller = true});
  onEvent(OFFER_A_REWARD, {.fetch = OfferARewardService::get, .module = "offer_a_reward", .keepsCaller = true});
  onEvent(WAR_PICTURE, {.fetch = WarPictureService::get, .module = "war_picture", .keepsCaller = true});
  onEvent(WAR_AID, {.prepare = by(&WarAid::initWarAidData), .module = "war_aid"});
}

}  // namespace specials
