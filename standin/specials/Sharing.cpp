// Gifts for sharing feats. The event is always on, so each feat pays only once.
#include "rules/modules/Occasions.h"
#include "standin/arena/Arena.h"
#include "standin/campaign/Campaign.h"
#include "standin/specials/Special.h"
#include "standin/tank/Tanks.h"

namespace specials {
namespace {
// The numbers are those of `type` in the table achieve_share, so the order of the names must not
// change.
enum Feat { kLevel = 1, kOrangeTank, kFightPower, kArenaRank, kCheckpoint };
// The client gets these as numbers from 0 to 3, in the order in which a feat passes through them.
enum ShareStatus { kAhead, kAchieved, kShared, kClaimed };
constexpr int64_t kOrange = 5;

// This looks at the commander as he is now and stores nothing, so a feat such as an arena rank can
// be lost again before it is shared. A place of 0 means that he isn't on the ladder. For
// kOrangeTank the goal is ignored: one tank of quality 5 or better is enough.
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

// The marks are asked before the feat itself, so a feat once shared stays claimable even if the
// commander no longer meets its goal.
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

// Sharing again changes nothing and is answered like the first time, since the result of take() is
// ignored. The marks go into the list "shared", apart from the claims in "taken".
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
}  // namespace

void addSharing(Game& game) {
  add(game, {.name = ModuleType::ACHIEVE_SHARE,
             .shift = 0,
             .record = shareRecord,
             .claim = claimShared,
             .methods = {{"activity.achieveshare", share}},
             .days = 0});
}

}  // namespace specials
