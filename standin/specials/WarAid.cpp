// War aid. Commanders donate boxes of supplies to one of three directions: ground, coast or air. There every nine
// donations earn a gift of silver, and all of them count for a place in the ranking.
#include <array>

#include "rules/AwardType.h"
#include "rules/modules/Occasions.h"
#include "standin/specials/Special.h"

namespace specials {
namespace {
enum AidType { kDonate = 1, kOpenGifts, kRankPrize };
const std::array<std::string, 3> kDirections = {"ground", "coast", "air"};
constexpr std::array<int64_t, 4> kDonations = {1, 9, 99, 999};  // how many donations a box of each kind counts as
constexpr int64_t kFirstBox = 52, kDonationsPerGift = 9, kPrizedPlaces = 20;
constexpr int64_t kSilverPerGift = 20000;

int64_t giftsOf(const Visit& visit, const std::string& direction) {
  return visit.count(direction) / kDonationsPerGift - visit.count(direction + " gifts");
}

Value aidRecord(Visit& visit) {
  Value record = Value::record({{"end_time", visit.closing()}, {"award_end_time", visit.run.end}});
  for (const std::string& direction : kDirections) {
    const Value ranking = visit.rankingBy(direction);
    record[direction] = Value::record({{"num", visit.count(direction)},
                                       {"gifts", giftsOf(visit, direction)},
                                       {"rank_list", ranking},
                                       {"my_rank", visit.placeIn(ranking).whole()}});
  }
  return record;
}

Value aid(Visit& visit, const Value& p) {
  const int64_t type = p["type"].whole(), id = p["id"].whole(), box = p["box"].whole(), num = p["num"].whole();
  if (id < 1 || id > std::ssize(kDirections)) return visit.refuse();
  const std::string& direction = kDirections[id - 1];
  if (type == kDonate && box >= 1 && box <= std::ssize(kDonations)) {
    if (visit.isClosed()) return events::refuseAsOver(visit.game);
    visit.commander.pay(AwardType::STORAGE, kFirstBox + box - 1, 1);
    visit.countUp(direction, kDonations[box - 1]);
    return Value::record();
  }
  if (type == kOpenGifts && num >= 1 && num <= giftsOf(visit, direction)) {
    visit.countUp(direction + " gifts", num);
    return visit.pay(Value::list({awardOf(AwardType::SILVER, 0, kSilverPerGift * num)}));
  }
  const int64_t place = visit.placeIn(visit.rankingBy(direction)).whole();
  if (type == kRankPrize && visit.isClosed() && place >= 1 && place <= kPrizedPlaces && visit.take(direction))
    return visit.pay(table("war_aid_rank")[(id - 1) * kPrizedPlaces + place]["award"]);
  return visit.refuse();
}
}  // namespace

void addWarAid(Game& game) { add(game, {ModuleType::WAR_AID, 15, aidRecord, aid}); }

}  // namespace specials
