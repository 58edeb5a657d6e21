/*
 * Turns the events' records from the server, together with the config tables, into the fields and
 * lists of the sections. An init method takes a whole record and usually builds lists from a
 * table; where there is an update method, it takes over what a later reply changes, and several
 * init methods call it first. The statuses of steps and supplies are worked out here from what the
 * player has reached, bought or claimed. The black market has no section: its functions read its
 * record in OperatingActivitiesModel and merge changes back into it.
 */
#include "specials/Sections.h"

#include <algorithm>

#include "base/Text.h"
#include "core/Config.h"
#include "core/Dru.h"
#include "core/NumberUtil.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "engine/net/Storage.h"
#include "events/OperatingActivities.h"
#include "player/UserInfoModel.h"
#include "rules/AwardType.h"
#include "rules/modules/Occasions.h"
#include "storage/StorageModel.h"

namespace specials {
namespace {
constexpr TextId kUnranked = 62006_text;
constexpr TextId kClaimsAreOver = 121901_text;

// The items of a list, or the rows of a table, sorted by a column.
Rows sortedBy(std::string_view column, const Value& rows) {
  Rows sorted(rows.items().begin(), rows.items().end());
  for (const auto& [id, row] : rows.fields()) sorted.push_back(row);
  // Sorts by the column as a whole number, so 10 comes after 9. Rows with equal values keep the
  // order they were read in.
  std::ranges::stable_sort(sorted, {}, [&](const Value& row) { return row[column].whole(); });
  return sorted;
}

// Compares the two as text, so that an id matches whether the server sends it as a number or as a
// string.
bool holds(const Value& list, const Value& id) {
  return std::ranges::any_of(list.items(), [&](const Value& item) { return item.text() == id.text(); });
}

// Places count from 1, and any place outside the list gives null. The pointer goes into the list
// itself, so it must not be kept once the list is built anew.
template <class T>
const T* atPlace(const std::vector<T>& list, int64_t place) {
  return place >= 1 && place <= std::ssize(list) ? &list[place - 1] : nullptr;
}

Value rowAt(const Rows& rows, int64_t place) { return atPlace(rows, place) ? rows[place - 1] : Value(); }

std::optional<int64_t> placeWhere(const auto& list, const auto& fits) {
  const auto found = std::ranges::find_if(list, fits);
  return found == list.end() ? std::nullopt : std::optional<int64_t>(found - list.begin() + 1);
}

// Negative when `end` has passed. Times below 0 count as 0.
int64_t secondsBetween(int64_t now, int64_t end) {
  constexpr int64_t kLatest = int64_t(1) << 60;  // limits the server's times, so that their difference can't overflow
  return std::clamp<int64_t>(end, 0, kLatest) - std::clamp<int64_t>(now, 0, kLatest);
}

// Gives nothing once `end` is reached, so callers can choose what to show instead.
std::optional<std::string> timeUntil(int64_t end) {
  const int64_t left = secondsBetween(serverTime(), end);
  return left > 0 ? std::optional(NumberUtil::secondsToTimeStr(left, NumberUtil::DaysClock)) : std::nullopt;
}

Value marketRecord() { return model<events::OperatingActivitiesModel>().record(ModuleType::MARKET); }

void setInMarket(std::string_view field, const Value& content) {
  model<events::OperatingActivitiesModel>().merge(ModuleType::MARKET, Value::record({{field, content}}));
}
}  // namespace

// --- Sales, and rewards for recharging

void Bonus::initBonus(const Value& info) {
  constexpr int64_t kDays = 7;
  bonusBeginTime = info["start_time"].whole();
  bonusEndTime = info["end_time"].whole();
  bonusDay = info["day"].whole();
  bonusBuyList = info["buy_list"];
  bonusList.clear();
  for (const auto& [id, row] : config("recharge_bonus").fields()) {
    const int64_t day = row["day"].whole();
    // A bought deal moves back by 7: the deal of day 2 has idx 2 before the purchase and 9 after
    // it.
    bonusList.push_back({day, row["old_price"].whole(), row["price"].whole(), row["award"],
                         holds(bonusBuyList, day) ? day + kDays : day});
  }
  // Day 7 sorts as 0 even when it is bought and its idx is 14. With days 1, 2 and 7 on offer and
  // day 1 bought, the keys are 8, 2 and 0, which gives the order 7, 2, 1.
  std::ranges::sort(bonusList, {}, [](const auto& offer) { return offer.day == kDays ? 0 : offer.idx; });
}

void RechargeDoyen::initRechargeDoyen(const Value& info) {
  updateRechargeDoyen(info);
  rechargeDoyenList.clear();
  for (const Value& row : sortedBy("rank", config("recharge_doyen")))
    rechargeDoyenList.push_back({row["amount"].number(), row["rank"].whole(), row["award"]});
}

// Serves both the full record and later data. The table's rows in rechargeDoyenList stay as the
// init built them.
void RechargeDoyen::updateRechargeDoyen(const Value& data) {
  recahrgeDoyenBeginTime = data["start_time"].whole();
  rechargeDoyenEndTime = data["end_time"].whole();
  rechargeDoyenAwardBeginTime = data["award_start_time"].whole();
  rechargeDoyenAwardEndTime = data["award_end_time"].whole();
  rechargeDoyenAmount = data["amount"].number();
  rechargeMyRank = data["my_rank"].whole();
  rechargeDoyendDrawAward = data["is_draw_award"].flag();
  rechargeDoyenRankList = sortedBy("rank", data["rank_list"]);
}

void AllRecharge::initAllRecharge(const Value& info) {
  updateAllRecharge(info);
  AllRechargeBeginTime = info["start_time"].whole();
  AllRechargeEndTime = info["end_time"].whole();
  nums = info["num"].whole();
  realNum = info["realNum"];
  allRechargeList = sortedBy("id", config("all_recharge"));
}

// Changes just the claimed steps and the amount; the period, the counts and the table's rows stay
// as they were set by the init.
void AllRecharge::updateAllRecharge(const Value& data) {
  model<ClaimedSteps>().award_list = data["award_list"];
  amount = data["amount"].number();
}

void GroupPurchase::initGroupPurchase(const Value& info) {
  updateGroupPurchase(info);
  groupPurchaseList = sortedBy("id", config("grouppurchase"));
}

void GroupPurchase::updateGroupPurchase(const Value& data) {
  grouppurchaseEndTime = data["endtime"].whole();
  goodlist = data["goodlist"];
}

void DiscountSale::initDiscountData(const Value& info) {
  discountData = info["goodlist"];
  discountcfg = config("discount");
  Endtime = info["end_time"].whole();
}

void NewYearSupply::initNewYearSupply(const Value& info) {
  using enum NewYearSupplyEntity::Status;
  newYearSupplyEndTime = info["end_time"].whole();
  newYearSupplyRecharge = info["recharge_list"];
  newYearSupplyAwardList = info["award_list"];
  newYearSupplyList.clear();
  for (const Value& row : sortedBy("idx", config("spring_festival"))) {
    const Value& product = row["product_id"];
    // Being in the award list counts only for a product that is also in the recharge list. One
    // that is in the award list alone stays NotBought.
    const auto onceBought = holds(newYearSupplyAwardList, product) ? Drawn : Bought;
    newYearSupplyList.push_back({row, holds(newYearSupplyRecharge, product) ? onceBought : NotBought});
  }
}

Value NewYearSupply::getNewYearSupplyStaticData(const Value& key) { return config("spring_festival")[key.text()]; }

const NewYearSupplyEntity* NewYearSupply::atNewYearSupply(int64_t place) const {
  return atPlace(newYearSupplyList, place);
}

// Looks for the first supply that is bought but not yet drawn, then for the first not bought. With
// the statuses Drawn, NotBought, Bought it gives 3. If all are drawn, or the list is empty, it
// gives 1, so atNewYearSupply can still return null for it.
int64_t NewYearSupply::getNewYearSupplyIdx() const {
  for (const auto status : {NewYearSupplyEntity::Bought, NewYearSupplyEntity::NotBought})
    if (const auto place = placeWhere(newYearSupplyList, [&](const auto& supply) { return supply.status == status; }))
      return *place;
  return 1;
}

// --- The black market

Value Market::getCellInfoByIndex(int64_t slot) {
  const Value record = marketRecord();
  return record["list"][std::to_string(slot)];
}

// Lays the new goods over the list in the record and hands the whole list back, so that slots
// missing from `list` keep their goods. Without a list in the reply, nothing changes.
void Market::updateMarkData(const Value& list) {
  if (!list.exists()) return;
  Value record = marketRecord();
  for (const auto& [slot, goods] : list.fields()) record["list"][slot] = goods;
  setInMarket("list", record["list"]);
}

int64_t Market::getFreeRefreshTimes() { return marketRecord()["ftimes"].whole(); }

void Market::updateFreeRefreshTimes(const Value& reply) { setInMarket("ftimes", reply["ftimes"].whole()); }

std::array<std::optional<bool>, 3> Market::getTickVisible() {
  std::array<std::optional<bool>, 3> ticks;
  for (size_t i = 0; i < ticks.size(); ++i) {
    // The key holds the player's kid, so players who share a device have ticks of their own. It
    // must keep this spelling, or ticks stored under it are no longer found.
    const std::string key = std::to_string(player::commander().kid()) + "_maket_t_" + std::to_string(i + 1);
    // Anything but "0" or "1" counts as not remembered and leaves the box without a value.
    if (const std::string stored = dru.storage->read(key).text(); stored == "0" || stored == "1")
      ticks[i] = stored == "1";
  }
  if (ticks[0].has_value()) return ticks;

  const Value record = marketRecord();
  if (!record["position"].exists()) return {false, false, false};
  // The server names the boxes that are not ticked. For "1-3" the pieces are "1" and "3", so the
  // result is false, true, false.
  const auto off = split(record["position"].text(), "-");
  for (size_t i = 0; i < ticks.size(); ++i)
    ticks[i] = std::ranges::count(off, "") > 0 || std::ranges::count(off, std::to_string(i + 1)) == 0;
  return ticks;
}

std::string Market::getMarketPayRemainTime() {
  return timeUntil(marketRecord()["uptime"].whole()).value_or("00:00:00");
}

// The factors are matched exactly: 0.8 gives quality 3, while 0.82 or 0.9 falls through to quality
// 1. A discount that comes out of a calculation can miss its factor by a rounding error and end up
// there too.
Color Market::getColorByDis(double discount) {
  for (const auto& [factor, quality] : {std::pair{0.85, 2}, {0.8, 3}, {0.75, 4}, {0.7, 5}})
    if (discount == factor) return ColorMapUtil::qualityMapColor(quality);
  return ColorMapUtil::qualityMapColor(1);
}

// --- The tavern

void Pub::pubInit(const Value& info) {
  // The values of Pool are those of the table's `type` column, so each pool keeps just its own
  // prizes, sorted by id.
  for (auto& [pool, prizes] : pubAwardList) {
    prizes = sortedBy("id", config("pub"));
    std::erase_if(prizes, [type = pool](const Value& prize) { return prize["type"].whole() != type; });
  }
  pubAchieveList.clear();
  for (const Value& row : sortedBy("times", config("pub_achieve")))
    pubAchieveList.push_back({row["times"].whole(), row["award"]});
  pubAchieveGetList.clear();
  // The claimed steps are the names of the fields, kept as text; their values are not looked at.
  for (const auto& [times, mark] : info["extends_data"].fields()) pubAchieveGetList.push_back(times);
  pubUpTime = info["uptime"].whole();
  // Has to come last: it needs pubUpTime for the time left, and both achievement lists to rate the
  // steps.
  takeCounts(info);
}

void Pub::updatePub(const Value& reply) {
  // Must be saved before takeCounts sets pubType for the next draw. If this reply brings
  // special_times down to 0, pubType becomes Supreme, yet the prize just won is still looked up in
  // the Ordinary pool.
  oldPubType = pubType;
  pubKey = reply["key"];
  pubAward = reply["award"];
  takeCounts(reply);
}

// Rates the steps again at once, so that the claimed one no longer counts for
// testPubAwardRedPoint. Marking a step twice does no harm.
void Pub::markClaimed(int64_t times) {
  pubAchieveGetList.push_back(std::to_string(times));
  rateAchievements();
}

void Pub::takeCounts(const Value& data) {
  pubSpecialTimes = data["special_times"].whole();
  // A reply without special_times must not pass for one with 0, so it selects the Ordinary pool.
  pubType = data["special_times"].exists() && pubSpecialTimes == 0 ? Supreme : Ordinary;
  pubFreeTimes = data["free_times"].whole();
  pubTotalTimes = data["total_times"].whole();
  pubRank = data["rank"];
  pubServerTime = data["server_time"].whole();
  // Measured from the server time in the data, not from the running clock, so it stands still
  // between replies. It is negative once pubUpTime has passed.
  pubLevelTime = secondsBetween(pubServerTime, pubUpTime);
  rateAchievements();
}

void Pub::rateAchievements() {
  for (PubAchieveEntity& step : pubAchieveList) {
    // Steps are compared as text because pubAchieveGetList holds field names. With 25 cheers in
    // total and "10" in that list, step 10 is reached and claimed, step 20 is reached but not
    // claimed, and step 30 is not reached.
    const bool isClaimed = std::ranges::count(pubAchieveGetList, std::to_string(step.times)) > 0;
    step.status = rewardStatus(step.times <= pubTotalTimes, isClaimed);
  }
}

Value Pub::pubAtType(int64_t place) const { return rowAt(pubAwardList.at(pubType), place); }

Value Pub::pubAtById(const Value& id) { return config("pub")[id.text()]; }

// Gives nothing if the pool has no prize with the id in pubKey.
std::optional<int64_t> Pub::pubGetIdx() const {
  return placeWhere(pubAwardList.at(oldPubType),
                    [&](const Value& prize) { return prize["id"].whole() == pubKey.whole(); });
}

// The rank is the row's place in the list, so it relies on the server's order. A player who isn't
// listed gets nothing.
std::optional<int64_t> Pub::getMyRank() const {
  const int64_t kid = player::commander().kid();
  return placeWhere(pubRank.items(), [&](const Value& row) { return row["kid"].whole() == kid; });
}

const PubAchieveEntity* Pub::pubAtAchieveId(int64_t index) const { return atPlace(pubAchieveList, index + 1); }

bool Pub::testPubAwardRedPoint() const {
  return std::ranges::count(pubAchieveList, RewardStatus::Claimable, &PubAchieveEntity::status) > 0;
}

// --- Draws and treasures

void IronMine::initIronMine(const Value& info) {
  // Keeps the former count beside the new one: after records with 3 and then 4, the old count is
  // 3. After the first record it is still empty.
  oldIronMineTimes = std::exchange(ironMineTimes, info["times"].whole());
  ironMineType = info["type"].whole();
  ironMineNum = info["num"].whole();
  ironMineStatus = info["status"].whole();
  ironMinePrice = info["price"].whole();
  ironMineSuccess = info["is_success"].flag();
  // A record without an end time leaves the former one in place.
  ironMineEndtime = info["end_time"].whole(ironMineEndtime);
  ironMineData = info;
}

void LuckyCat::initLuckyCat(const Value& info) {
  luckyStartTime = info["start_time"].whole();
  luckyEndTime = info["end_time"].whole();
  vipLevel = info["vip_level"].whole();
  luckyCatTimes = info["times"].whole();
  luckyCatLog = info["log"];
}

void HeadTreasure::initHeadTreasure(const Value& info) {
  updateHeadTreasure(info);
  headTreasureList.clear();
  // The rows of a type keep the table's order. The map was cleared above, so a repeated init
  // doesn't double them.
  for (const auto& [id, row] : config("head_treasure").fields()) headTreasureList[row["type"].whole()].push_back(row);
}

void HeadTreasure::updateHeadTreasure(const Value& data) {
  headTreasureEndTime = data["end_time"].whole();
  headTreasureTimes = data["left_times"].whole();
  headTreasureDiamond = data["diamond"].whole();
}

void EarthSoul::initEarthSoul(const Value& info) {
  updateEarthSoul(info);
  // Comes after the update, which would overwrite the words with the record's own value.
  if (!earthSoulMyRank.exists()) earthSoulMyRank = text(kUnranked);
}

void EarthSoul::updateEarthSoul(const Value& data) {
  earthSoulStartTime = data["start_time"].whole();
  earthSoulEndTime = data["end_time"].whole();
  earthSoulLeftTimes = data["left_free_times"].whole();
  earthSoulTotalTimes = data["total_times"].whole();
  earthSoulRanklist = sortedBy("rank", data["rank"]["rank_list"]);
  earthSoulMyRank = data["rank"]["my_rank"];
  earthSoulAchieveAward = data["achieve_award"];
}

void OutStanding::initOutStanding(const Value& info) {
  using enum OutStandingEntity::Index;
  outStandingData = info;
  outStandingList.clear();
  for (const Value& row : sortedBy("id", config("mid_autumn"))) {
    const int64_t times = row["times"].whole();
    // The claim is checked first, since a claimed step has also been reached.
    const auto index = holds(info["award_list"], row["id"]) ? Claimed
                       : times <= info["times"].whole()     ? Claimable
                                                            : Ahead;
    outStandingList.push_back({row["id"].whole(), times, row["award"], index});
  }
  // Puts the claimable steps first and the claimed ones last, each group still by id. With 5
  // draws, the steps 3 (claimed), 5 and 10 end up as 5, 10, 3.
  std::ranges::stable_sort(outStandingList, {}, &OutStandingEntity::index);
}

void SearchTreasure::initSearchTreasure(const Value& info) {
  updateSearchTreasure(info);
  beginTime = info["start_time"].whole();
  endTime = info["end_time"].whole();
  rankAwardList = sortedBy("rank", config("search_treasure_rank"));
  timesAwardList = sortedBy("ID", config("search_treasure_times"));
  treasureAwardList = sortedBy("id", config("search_treasure"));
}

// Takes the parts that change as the player draws. The period and the three award tables are set
// by the init alone.
void SearchTreasure::updateSearchTreasure(const Value& data) {
  model<ClaimedSteps>().award_list = data["award_list"];
  diamond = data["diamond"].whole();
  isRankAward = data["rank_award"].flag();
  rank_award_get = data["rank_award_get"].flag();
  myrank = data["myrank"].whole();
  free_times = data["free_times"].whole();
  times = data["times"].whole();
  searchTreasureCost = data["cost"].whole();
  searchRankList = data["rank_list"];
}

// --- Sharing and war aid

void AchieveShare::initAchieveShare(const Value& info) {
  shareData = info["list"];
  sharecfg = config("achieve_share");
  // Drops the feat picked with setShareAwardByIndex, which may belong to the former record.
  tempcfg = {};
  updateTempData(shareData);
}

// Goes through the list once for each status, so feats of equal status keep their order. The
// statuses 0, 3, 2, 1 come out as 2, 1, 0, 3. A feat with no status reads as -1 and is left out,
// as is one with any other number.
std::vector<Value> AchieveShare::sortForAchieveShare(const Value& list) {
  enum { kAhead, kAchieved, kShared, kClaimed };
  std::vector<Value> sorted;
  for (const int status : {kShared, kAchieved, kAhead, kClaimed})
    for (const Value& feat : list.items())
      if (feat["status"].whole(-1) == status) sorted.push_back(feat);
  return sorted;
}

Value AchieveShare::getShareAwardByIndex(int64_t place) const { return rowAt(achieve_shareData, place); }

void WarAid::initWarAidData(const Value& info) {
  record_ = info;
  war_aid_end = false;
  aid_action_list = kFirstOrder;
  war_aid_end_time = info["end_time"].whole();
  endt_war_aid_award = info["award_end_time"].whole();
}

Value WarAid::getAidRankData(std::string_view action, int64_t rank) {
  // The table holds the directions one after the other, 20 ranks apart: rank 3 is row 3 for
  // ground, 23 for coast and 43 for air. Any other action is read as ground, and a rank above 20
  // would run into the next direction's rows.
  const int64_t before = action == COAST_AID_ACTION ? 20 : action == AIR_AID_ACTION ? 40 : 0;
  return config("war_aid_rank")[before + rank]["award"][0];
}

Value WarAid::getAidData() {
  Value boxes;
  for (const int64_t id : prop_id_list) boxes.add(Value::record({{"type", AwardType::STORAGE}, {"id", id}}));
  return boxes;
}

std::array<int64_t, 4> WarAid::getPropNumArr() {
  // Starts as a copy of the item ids, and the loop then replaces each id with the number in
  // storage. The counts therefore stand in the order of prop_id_list.
  auto counts = prop_id_list;
  for (int64_t& entry : counts) entry = model<storage::StorageModel>().getPropNumByID(entry);
  return counts;
}

// From the first order air, ground, coast, the call with 2, 3, 1 makes it ground, coast, air, and
// getCurAid then gives coast. A place outside 1 to 3 makes `at` throw.
void WarAid::updateAidList(int first, int second, int third) {
  const auto former = aid_action_list;
  aid_action_list = {former.at(first - 1), former.at(second - 1), former.at(third - 1)};
}

std::string WarAid::getAidEndTime() {
  if (const auto left = timeUntil(war_aid_end_time)) return *left;
  // The flag is set nowhere else, so isEndOfWarAid turns true only when this method is called
  // after the donations have ended. A new record resets it.
  war_aid_end = true;
  return timeUntil(endt_war_aid_award).value_or(text(kClaimsAreOver));
}

}  // namespace specials
