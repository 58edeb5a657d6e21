// The special events have no screens in this client. What such screens would read is kept all the same: a section for
// each event, built anew whenever its record arrives. The replies to claims update most sections, too.
//
//   const auto& offers = model<Bonus>().bonusList;
//
// Lists of the type Rows hold rows of the event's tables.
#pragma once
#include <array>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "base/Value.h"
#include "core/BaseModel.h"
#include "core/ColorMapUtil.h"
#include "rules/RewardStatus.h"

namespace specials {

using Rows = std::vector<Value>;

// Which steps the player has claimed in AllRecharge or in SearchTreasure, whichever of the two the server told of last.
struct ClaimedSteps : BaseModel {
  Value award_list;
};

// --- Sales, and rewards for recharging

struct RechargeBonusEntity {
  int64_t day, old_price, price;
  Value award;
  int64_t idx;  // for sorting: the deal's day, plus 7 once the deal is bought
};

struct Bonus : BaseModel {
  void initBonus(const Value& info);

  int64_t bonusBeginTime = 0, bonusEndTime = 0, bonusDay = 0;
  Value bonusBuyList;
  std::vector<RechargeBonusEntity> bonusList;  // sorted: the deal of day 7, then those not bought, then those bought
};

struct RechargeDoyenEntity {
  double amount;
  int64_t rank;
  Value award;
  int status = 1;
};

struct RechargeDoyen : BaseModel {
  void initRechargeDoyen(const Value& info);
  void updateRechargeDoyen(const Value& data);

  int64_t recahrgeDoyenBeginTime = 0, rechargeDoyenEndTime = 0;
  int64_t rechargeDoyenAwardBeginTime = 0, rechargeDoyenAwardEndTime = 0;
  double rechargeDoyenAmount = 0;
  int64_t rechargeMyRank = 0;
  bool rechargeDoyendDrawAward = false;
  std::vector<Value> rechargeDoyenRankList;
  std::vector<RechargeDoyenEntity> rechargeDoyenList;
};

struct AllRecharge : BaseModel {
  void initAllRecharge(const Value& info);
  void updateAllRecharge(const Value& data);

  int64_t AllRechargeBeginTime = 0, AllRechargeEndTime = 0, nums = 0;
  double amount = 0;
  Value realNum;
  Rows allRechargeList;
};

struct GroupPurchase : BaseModel {
  void initGroupPurchase(const Value& info);
  void updateGroupPurchase(const Value& data);

  int64_t grouppurchaseEndTime = 0;
  Value goodlist;
  Rows groupPurchaseList;
};

struct DiscountSale : BaseModel {
  void initDiscountData(const Value& info);
  void updateDiscountData(const Value& goodlist) { discountData = goodlist; }
  Value getDiscountByIndex(int64_t number) const { return discountData[std::to_string(number)]; }
  size_t getDiscountNum() const { return discountData.size(); }

  Value discountData, discountcfg;
  int64_t Endtime = 0;
};

struct NewYearSupplyEntity {
  enum Status { NotBought = 1, Bought, Drawn };
  Value row;
  Status status;
};

struct NewYearSupply : BaseModel {
  void initNewYearSupply(const Value& info);
  static Value getNewYearSupplyStaticData(const Value& key);
  const NewYearSupplyEntity* atNewYearSupply(int64_t place) const;  // `place` counts from 1
  int64_t getNewYearSupplyIdx() const;                              // the place of the supply to show first

  int64_t newYearSupplyEndTime = 0;
  Value newYearSupplyRecharge, newYearSupplyAwardList;
  std::vector<NewYearSupplyEntity> newYearSupplyList;
};

// --- The black market. Its state is its record in the events hub

namespace Market {
Value getCellInfoByIndex(int64_t slot);
void updateMarkData(const Value& list);  // changes only the slots in `list`
int64_t getFreeRefreshTimes();
void updateFreeRefreshTimes(const Value& reply);
// Which of the three boxes on the market's screen are ticked, as the device remembers it; nothing for a box that it
// doesn't remember. If that is the first box, all three are as the server says.
std::array<std::optional<bool>, 3> getTickVisible();
std::string getMarketPayRemainTime();
Color getColorByDis(double discount);
}  // namespace Market

// --- The tavern

struct PubAchieveEntity {
  int64_t times;
  Value award;
  RewardStatus status = RewardStatus::Unreached;
};

struct Pub : BaseModel {
  enum Pool { Ordinary = 1, Supreme };
  struct Slot {
    int x, y;
  };
  // Where the prizes stand on the tavern's board, clockwise from the top left.
  static constexpr std::array<Slot, 12> pubListPosition = {{{-84, 225},
                                                            {27, 225},
                                                            {138, 225},
                                                            {249, 225},
                                                            {249, 113},
                                                            {249, 1},
                                                            {249, -111},
                                                            {138, -111},
                                                            {27, -111},
                                                            {-84, -111},
                                                            {-84, 1},
                                                            {-84, 113}}};

  void pubInit(const Value& info);
  void updatePub(const Value& reply);
  void markClaimed(int64_t times);

  Value pubAtType(int64_t place) const;  // the prize at a place, counted from 1, of the pool in use
  static Value pubAtById(const Value& id);
  std::optional<int64_t> pubGetIdx() const;  // the place of the prize just won, in the pool that it came from
  const Value& getRank() const { return pubRank; }
  std::optional<int64_t> getMyRank() const;
  const PubAchieveEntity* pubAtAchieveId(int64_t index) const;  // `index` counts from 0
  bool testPubAwardRedPoint() const;

  std::map<Pool, Rows> pubAwardList = {{Ordinary, {}}, {Supreme, {}}};
  Pool pubType = Ordinary, oldPubType = Ordinary;
  int64_t pubSpecialTimes = 0, pubFreeTimes = 0, pubTotalTimes = 0;
  int64_t pubServerTime = 0, pubUpTime = 0, pubLevelTime = 0;
  Value pubRank, pubKey, pubAward;
  std::vector<std::string> pubAchieveGetList;
  std::vector<PubAchieveEntity> pubAchieveList;

 private:
  void takeCounts(const Value& data);
  void rateAchievements();
};

// --- Draws and treasures

struct IronMine : BaseModel {
  void initIronMine(const Value& info);

  int64_t ironMineType = 0, ironMineNum = 0, ironMineStatus = 0, ironMinePrice = 0, ironMineEndtime = 0;
  std::optional<int64_t> ironMineTimes, oldIronMineTimes;
  bool ironMineSuccess = false;
  Value ironMineData;
};

struct LuckyCat : BaseModel {
  void initLuckyCat(const Value& info);

  int64_t luckyStartTime = 0, luckyEndTime = 0, vipLevel = 0, luckyCatTimes = 0;
  Value luckyCatLog;
};

struct HeadTreasure : BaseModel {
  void initHeadTreasure(const Value& info);
  void updateHeadTreasure(const Value& data);

  int64_t headTreasureEndTime = 0, headTreasureTimes = 0, headTreasureDiamond = 0;
  std::map<int64_t, Rows> headTreasureList;  // the rows of the table `head_treasure`, by type
};

struct EarthSoul : BaseModel {
  void initEarthSoul(const Value& info);
  void updateEarthSoul(const Value& data);

  int64_t earthSoulStartTime = 0, earthSoulEndTime = 0, earthSoulLeftTimes = 0, earthSoulTotalTimes = 0;
  std::vector<Value> earthSoulRanklist;
  Value earthSoulMyRank;  // the player's rank: a number, or the words for having none
  Value earthSoulAchieveAward;
};

struct OutStandingEntity {
  enum Index { Claimable = 1, Ahead, Claimed };
  int64_t id, times;
  Value award;
  Index index;
};

struct OutStanding : BaseModel {
  void initOutStanding(const Value& info);
  void updateOutStanding(const Value& info) { outStandingData = info; }

  Value outStandingData;
  std::vector<OutStandingEntity> outStandingList;
};

struct SearchTreasure : BaseModel {
  void initSearchTreasure(const Value& info);
  void updateSearchTreasure(const Value& data);

  Rows rankAwardList, timesAwardList, treasureAwardList;
  int64_t beginTime = 0, endTime = 0, diamond = 0, myrank = 0, free_times = 0, times = 0, searchTreasureCost = 0;
  bool isRankAward = false, rank_award_get = false;
  Value searchRankList;
};

// --- Sharing and war aid

struct AchieveShare : BaseModel {
  void initAchieveShare(const Value& info);
  void updateTempData(const Value& list) { achieve_shareData = sortForAchieveShare(list); }
  static std::vector<Value> sortForAchieveShare(const Value& list);

  Value getShareAwardByIndex(int64_t place) const;  // `place` counts from 1
  size_t getShareAwardNum() const { return achieve_shareData.size(); }
  Value getLocalShareByIndex(int64_t place) const { return sharecfg[getShareAwardByIndex(place)["id"].text()]; }
  void setShareAwardByIndex(int64_t id) { tempcfg = std::as_const(sharecfg)[id]; }
  const Value& getTempData() const { return tempcfg; }

  Value shareData, sharecfg, tempcfg;
  std::vector<Value> achieve_shareData;
};

struct WarAid : BaseModel {
  static constexpr std::string_view GROUND_AID_ACTION = "ground", COAST_AID_ACTION = "coast", AIR_AID_ACTION = "air";
  static constexpr std::array<int64_t, 4> prop_id_list = {52, 53, 54, 55};  // the items that players can donate

  void initWarAidData(const Value& info);
  void updateWarAidInfo(const Value& data) { record_ = data; }
  Value getWarAidInfo(std::string_view action) const { return record_[action]; }
  static Value getAidRankData(std::string_view action, int64_t rank);

  static Value getAidData();
  static std::array<int64_t, 4> getPropNumArr();

  // Puts the aid's three directions (ground, coast and air) into a new order. Each argument is a direction's present
  // place, from 1.
  void updateAidList(int first, int second, int third);
  std::string_view getCurAid() const { return aid_action_list[1]; }

  std::string getAidEndTime();  // the time left for donations; after that, the time left to claim awards
  bool isEndOfWarAid() const { return war_aid_end; }

  bool war_aid_end = false;
  std::array<std::string_view, 3> aid_action_list = kFirstOrder;
  int64_t war_aid_end_time = 0, endt_war_aid_award = 0;

 private:
  static constexpr std::array kFirstOrder = {AIR_AID_ACTION, GROUND_AID_ACTION, COAST_AID_ACTION};
  Value record_;
};

}  // namespace specials
