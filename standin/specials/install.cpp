// Gifts for sharing feats and war aid; the other special events are in Offers.cpp and Draws.cpp.
#include <array>

#include "standin/arena/Arena.h"
#include "standin/campaign/Campaign.h"
#include "standin/specials/Special.h"
#include "standin/tank/Tanks.h"

namespace specials {
namespace {
// --- Sharing. It is always on, so that each feat pays once.

enum Feat { kLevel = 1, kOrangeTank, kFightPower, kArenaRank, kCheckpoint };
enum ShareStatus { kAhead, kAchieved, kShared, kClaimed };
constexpr int64_t kOrange = 5;

bool hasAchieved(Game& game, const Commander& commander, const Value& feat) {
  const int64_t goal = feat["arg"].whole();
  switch (feat["type"].whole()) {
    case kLevel:
      return commander.level() >= goal;
    case kFightPower:
      return tank::fightPower(commander) >= goal;
    case kArenaRank: {
      const int64_t place = arena::ladderOf(game).placeOf(commander.id());
      return place > 0 && place <= goal;
    }
    case kCheckpoint:
      return campaign::checkpointsWon(commander) >= goal;
    case kOrangeTank:
      for (const Value& owned : piecesOf(commander, "tank").items())
        if (tank::rowOf(owned)["quality"].whole() >= kOrange) return true;
  }
  return false;
}

ShareStatus statusOf(const Visit& visit, const Value& feat) {
  if (visit.hasTaken(feat["id"])) return kClaimed;
  if (visit.hasTaken(feat["id"], "shared")) return kShared;
  return hasAchieved(visit.game, visit.commander, feat) ? kAchieved : kAhead;
}

Value shareRecord(Visit& visit) {
  Value list;
  for (const auto& [id, feat] : table("achieve_share").fields())
    list.add(Value::record({{"id", feat["id"]}, {"status", int(statusOf(visit, feat))}}));
  return Value::record({{"list", list}});
}

Value share(Visit& visit, const Value& p) {
  const Value& feat = table("achieve_share")[p["id"].whole()];
  if (statusOf(visit, feat) == kAhead) return visit.refuse();
  visit.take(feat["id"], "shared");
  return Value::record();
}

Value claimShared(Visit& visit, const Value& p) {
  const Value& feat = table("achieve_share")[p["id"].whole()];
  return statusOf(visit, feat) == kShared && visit.take(feat["id"]) ? visit.pay(feat["award"]) : visit.refuse();
}

// --- War aid: donations earn big gifts, and a place in their direction's ranking

enum AidType { kDonate = 1, kOpenGifts, kRankPrize };
const std::array<std::string, 3> kDirections = {"ground", "coast", "air"};
constexpr std::array<int64_t, 4> kDonations = {1, 9, 99, 999};  // in each box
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

void install(Game& game) {
  addOffers(game);
  addDraws(game);
  add(game, {.name = ModuleType::ACHIEVE_SHARE,
             .shift = 0,
             .record = shareRecord,
             .claim = claimShared,
             .methods = {{"activity.achieveshare", share}},
             .days = 0});
  add(game, {ModuleType::WAR_AID, 15, aidRecord, aid});
}

}  // namespace specials
