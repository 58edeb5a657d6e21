// The rows of the gift events, in the order in which they are shown.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "core/BaseModel.h"
#include "core/Http.h"
#include "events/Rewards.h"

namespace gifts {

struct DayGift {
  int64_t day;
  RewardStatus status;
  Value award;
  std::string title = {};
};

// The days of the login gift, the open-server gift and the spring gift. A claimed day keeps its place in the list until
// the event is fetched again.
class DayGiftsModel : public BaseModel {
 public:
  void initDays(const std::string& name, const Value& info);  // sorts the claimed days to the end
  void initSpringGiftArr(const Value& info);                  // sorts the days: claimable, still to come, claimed
  // Marks a day as claimed, and updates the other days if the reply tells of them.
  void takeClaim(const std::string& name, int64_t day, const Value& reply);

  const std::vector<DayGift>& daysOf(const std::string& name) { return days_[name]; }

 private:
  std::map<std::string, std::vector<DayGift>> days_;
};

// The final prize of the login gift, a tank that follows the seven days: its status, and the request that claims it.
RewardStatus finalPrizeStatus();
void getSevenDayAward(Answer answer);

struct HeroicRacingRow {
  std::string id;
  RewardStatus status;
  int64_t checkpointId, diamonds;
  bool isNext = false;  // whether this is the first checkpoint that the player hasn't cleared
};

class RacingModel : public BaseModel {
 public:
  void init(const Value& info);
  void markClaimed(const std::string& id);

  const std::vector<HeroicRacingRow>& rows() const { return rows_; }  // sorted: claimable, not cleared, claimed
  bool hasAward() const;
  int64_t diamondsLeft() const;
  int64_t endTime() const;

 private:
  void sort();

  std::vector<HeroicRacingRow> rows_;
};

}  // namespace gifts
