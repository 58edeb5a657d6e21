/*
 * Turns the server's replies into the state of the mines and counts on from there by the server's
 * clock. Times, amounts and grades are clamped as they are read, so that a grade can index its
 * table. The player's own mine keeps its last count in curProduct until updateCurrentProduct() is
 * called, whereas a rare mine's yield is worked out anew at each call.
 */
#include "mine/MineModel.h"

#include <cmath>

#include "core/EventUtil.h"
#include "core/InternationalUtil.h"
#include "core/NumberUtil.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "reddot/RedDotModel.h"

namespace mine {
namespace {
constexpr TextId kMinute = 21049_text, kNoLegion = 21056_text, kOilCame = 21057_text, kFirstBand = 21064_text,
                 kBandEnd = 21065_text;
constexpr int64_t kMost = 1'000'000'000'000, kHighestLevelParam = 100'000;  // so that no multiplication overflows

int64_t bounded(const Value& number) { return std::clamp<int64_t>(number.whole(), 0, kMost); }
double amount(const Value& number) { return std::clamp<double>(number.number(), 0, kMost); }
int fromOneTo(int last, const Value& number) { return int(std::clamp<int64_t>(number.whole(), 1, last)); }
// Rounds down and stops at 100: 2 of 3 gives 66. A capacity of 0, as before the first fetch, gives
// 0 instead of a division by zero.
int percentOf(double part, double whole) { return whole > 0 ? int(std::min(100 * part / whole, 100.0)) : 0; }
}  // namespace

MiningUserEntity::MiningUserEntity(const Value& row, const Value& revengeList)
    : id(row["id"].whole(row["owner_id"].whole())),
      level(row["level"].whole()),
      fight_power(row["fight_power"].whole()),
      legion_id(row["legion_id"].whole()),
      nickname(row["nickname"].text()),
      head_img(row["head_img"].text("head_1")),
      legion_name(row["legion_name"].text(text(kNoLegion))) {
  for (const Value& enemy : revengeList.items()) isRevenge |= enemy.whole() == id;
}

// The rate is derived from `type`, so `type` must stay declared before productEveryMin in the
// struct: members are initialized in the order of their declaration, not in the order of this
// list.
RareMine::RareMine(const Value& row, int64_t levelParam, const Value& revengeList)
    : id(row["_id"].whole()),
      levelKey(row["level_key"].whole()),
      number(row["number"].whole()),
      type(row["type"].whole()),
      startTime(bounded(row["start_time"])),
      productEveryMin(Mine::rarePerMinute(type, levelParam)),
      owner(row, revengeList) {}

int64_t RareMine::getRareMineCurProduct() const {
  return Mine::rareGathered(productEveryMin, serverTime() - startTime);
}
int RareMine::getProductPercent() const { return percentOf(double(getRareMineCurProduct()), double(maxProduct())); }
std::string RareMine::getProductEveryMinuteDes() const {
  return std::to_string(productEveryMin) + " / " + text(kMinute);
}

// An idle mine's content is its balance, so curProduct is set at once. For a working mine
// curProduct keeps its old value until updateCurrentProduct() runs.
void OwnMine::updateProductInfo(const Value& silverInfo) {
  isIdle = silverInfo["is_two_work"].whole() == 1;
  startTime = bounded(silverInfo["start_time"]);
  endTime = bounded(silverInfo["end_time"]);
  remainProduct = amount(silverInfo["balance"]);
  productLevel = fromOneTo(Mine::kTopGrade, silverInfo["jie"]);
  if (isIdle) curProduct = remainProduct;
}

void OwnMine::updateRate(const Value& reply) {
  perSecondProduct = amount(reply["perSecondNum"]);
  maxProduct = amount(reply["maxSilverNum"]);
}

void OwnMine::updateCurrentProduct() {
  curProduct = Mine::stored(remainProduct, perSecondProduct, serverTime() - startTime, maxProduct);
}

int OwnMine::getProductPercent() const { return percentOf(stored(), maxProduct); }
std::string OwnMine::getProductNum() const {
  return std::to_string(std::llround(stored())) + "/ " + std::to_string(std::llround(maxProduct));
}
int64_t OwnMine::getProductEveryHour() const { return std::llround(perSecondProduct * 3600); }

void MineModel::initUserMine(const Value& reply) {
  isFetched = true;
  mineEntity.updateProductInfo(reply["silver_info"]);
  mineEntity.updateRate(reply);
  // Needs the new balance, so it follows updateProductInfo().
  mineEntity.curProduct = amount(reply["outSilverNum"]) + mineEntity.remainProduct;
  updateUserPlunderInfo(reply);
  updateUserOil(reply);
}

void MineModel::updateUserPlunderInfo(const Value& reply) {
  if (reply["plunder_jie"].exists()) plunderLevel = fromOneTo(Mine::kTopGrade, reply["plunder_jie"]);
}

void MineModel::initPlunderList(const Value& reply) {
  plunderList.clear();
  for (const Value& row : reply["plunderList"].items())
    if (plunderList.size() < Mine::kTargets)
      plunderList.push_back(
          {MiningUserEntity(row, reply["revenge_list"]), row["type"].whole(), row["product"].whole()});
  free_times = reply["free_times"].whole(free_times);
}

void MineModel::initRareMineInfo(const Value& reply) {
  // Set before the rows are read, because each mine's rate depends on it. It is also kept for
  // updateRareMine(), whose reply brings a single mine.
  mineLevelParam_ = std::min(bounded(reply["calc_level"]), kHighestLevelParam);
  mineList.clear();
  for (const Value& row : reply["list"].items())
    if (mineList.size() < Mine::kPlaces) mineList.emplace_back(row, mineLevelParam_, reply["revenge_list"]);
  curPage = fromOneTo(Mine::kPages, reply["current_page"]);
  updateUserOil(reply);
}

// Takes over only the owner and the start time; the rate and the place on the page stay. If the
// page has changed since the request and the mine is no longer listed, nothing happens.
void MineModel::updateRareMine(const Value& reply, int64_t mineId) {
  const RareMine told(reply["raremineral_info"], mineLevelParam_);
  const auto mine = std::ranges::find(mineList, mineId, &RareMine::id);
  if (mine == mineList.end()) return;
  mine->owner = told.owner;
  mine->startTime = told.startTime;
}

void MineModel::updateUserOil(const Value& reply) {
  oil = reply["oil"].whole(oil);
  if (reply["oil_uptime"].exists()) oil_uptime = bounded(reply["oil_uptime"]);
}

std::string MineModel::getRemainTimeStr() {
  const int64_t left = Mine::kOilPeriod - (serverTime() - oil_uptime);
  if (left > 0) return NumberUtil::secondsToTimeStr(left, NumberUtil::MinutesInWords);
  // The period restarts before the event goes out, so a listener that asks for the time sees the
  // new period and doesn't add another unit. With full oil the count stays, but the period still
  // restarts and the event is still sent.
  oil_uptime = serverTime();
  if (oil < Mine::kMostOil) ++oil;
  EventUtil::dispatch(EventUtil::MINE_OIL_UPDATE);
  return text(kOilCame);
}

// Builds the range from the first mine alone: a levelKey of 43 gives tens "4", hence the prefix,
// "40-4" and the closing text. Keys from 20 to 29 have a text of their own.
std::string MineModel::getMineLevelDes() const {
  if (mineList.empty()) return "";
  const std::string tens = std::to_string(mineList.front().levelKey / 10);
  return tens == "2" ? text(kFirstBand) : InternationalUtil::isShowLv() + tens + "0-" + tens + text(kBandEnd);
}

void cancelDot(const char* dot) { model<reddot::RedDotModel>().correct(dot, 0); }

}  // namespace mine
