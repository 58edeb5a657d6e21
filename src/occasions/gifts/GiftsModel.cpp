/*
 * Turns the server's event records into lists of gifts ready to show, and enters claims in them.
 * Daily gifts are stored per event name, the race's rows in a list of their own. The final login
 * prize has no list: its status is read from the event's record and written back there.
 */
#include "gifts/GiftsModel.h"

#include <algorithm>

#include "award/AwardCommand.h"
#include "core/Config.h"
#include "events/ActivityLists.h"
#include "events/OperatingActivities.h"
#include "rules/modules/Occasions.h"

namespace gifts {
using namespace events;
using enum RewardStatus;

namespace {
// The most that one row may pay. It keeps the sum of all rows from overflowing.
constexpr int64_t kMostDiamonds = 1'000'000'000;

// Clamps before the cast, so that odd numbers still give a known status: -1 becomes 0, 7 becomes
// 2.
RewardStatus readStatus(const Value& number) { return RewardStatus(std::clamp<int64_t>(number.whole(), 0, 2)); }
int placeOf(RewardStatus status) { return status == Claimable ? 0 : status == Unreached ? 1 : 2; }
}  // namespace

void DayGiftsModel::initDays(const std::string& name, const Value& info) {
  auto& days = days_[name] = {};
  // The n-th status belongs to day n, while `showlist` is keyed by the day as text.
  for (int64_t day = 1; const Value& status : info["extends_data"].items()) {
    days.push_back({day, readStatus(status), info["showlist"][std::to_string(day)]["award"]});
    ++day;
  }
  putClaimedLast(days);
}

void DayGiftsModel::initSpringGiftArr(const Value& info) {
  auto& days = days_[ModuleType::SPR_GIT] = {};
  for (const auto& [key, row] : config("spring_gift").fields()) {
    const int64_t day = row["id"].whole();
    const RewardStatus status = statusOf(info["today"].whole() >= day, info["award_list"], row["id"]);
    days.push_back({day, status, row["award"], tableText(row, "title")});
  }
  // With day 1 claimed, 2 and 3 claimable and 4 unreached, the order becomes 2, 3, 4, 1.
  std::ranges::sort(days, {}, [](const DayGift& gift) { return std::pair(placeOf(gift.status), gift.day); });
}

void DayGiftsModel::takeClaim(const std::string& name, int64_t day, const Value& reply) {
  for (DayGift& gift : days_[name]) {
    // The index comes from the day, not from the place in the sorted list. Where the reply tells
    // no status, just the claimed day changes.
    const Value& told = reply["activity_info"]["extends_data"][gift.day - 1];
    if (told.exists())
      gift.status = readStatus(told);
    else if (gift.day == day)
      gift.status = Claimed;
  }
}

RewardStatus finalPrizeStatus() {
  // A record without `end_award` counts as claimed, so no prize is offered.
  const int64_t status = model<OperatingActivitiesModel>().record(ModuleType::LOGIN_GIFT)["end_award"].whole(2);
  return status == 0 ? Unreached : status == 1 ? Claimable : Claimed;
}

void getSevenDayAward(Answer answer) {
  const auto take = [](const Value& reply) {
    model<OperatingActivitiesModel>().merge(ModuleType::LOGIN_GIFT, Value::record({{"end_award", int(Claimed)}}));
    award::AwardCommand::add(reply["award"]);
    award::AwardCommand::show(reply["award"]);
  };
  Http::send("Activity.seven_day_end", Value::record(), take, std::move(answer), {.essentials = {"award"}});
}

void RacingModel::init(const Value& info) {
  rows_.clear();
  for (const auto& [id, status] : info["extends_data"].fields()) {
    const Value& row = info["showlist"][id];
    // A status outside 0 to 2 drops the row: 5 is read as 2 and differs. A missing one gives -1
    // and drops out too.
    if (!row.exists() || status.whole(-1) != int(readStatus(status))) continue;
    rows_.push_back({id, readStatus(status), row["checkpoint_id"].whole(),
                     std::clamp<int64_t>(row["award"][0]["num"].whole(), 0, kMostDiamonds)});
  }
  sort();
  // Needs the sorted list: there the first unreached row is the one with the lowest id.
  const auto next = std::ranges::find(rows_, Unreached, &HeroicRacingRow::status);
  if (next != rows_.end()) next->isNext = true;
}

void RacingModel::markClaimed(const std::string& id) {
  for (HeroicRacingRow& row : rows_)
    if (row.id == id) row.status = Claimed;
  sort();
}

void RacingModel::sort() {
  // Ids are compared as numbers; as text, "10" would come before "9".
  std::ranges::sort(rows_, {},
                    [](const HeroicRacingRow& row) { return std::pair(placeOf(row.status), Value(row.id).whole()); });
}

bool RacingModel::hasAward() const { return std::ranges::count(rows_, Claimable, &HeroicRacingRow::status) > 0; }

int64_t RacingModel::diamondsLeft() const {
  int64_t sum = 0;
  for (const HeroicRacingRow& row : rows_)
    if (row.status != Claimed) sum += row.diamonds;
  return sum;
}

int64_t RacingModel::endTime() const {
  // 0 means that the lists tell no end; the event's record then supplies it.
  const int64_t told = model<ActivityLists>().endOfRace();
  return told ? told : model<OperatingActivitiesModel>().record(ModuleType::HEROIC_RACING)["uptime"].whole();
}

}  // namespace gifts
