/*
 * Measures how far a commander has come with each kind of task. The function countDeeds subscribes
 * to the deeds in a table, and each deed that matches raises two counters under the same key, one
 * for today and one that stays. They are read back through doneToday and doneEver, where some
 * kinds have no counter and are worked out from the commander's present state. Several lines of
 * the table may share a kind; their deeds then add up.
 */
#include "standin/task/Kinds.h"

#include <algorithm>

#include "rules/AwardType.h"
#include "standin/Tables.h"
#include "standin/arena/Arena.h"
#include "standin/battle/Reports.h"
#include "standin/campaign/Campaign.h"
#include "standin/card/Cards.h"
#include "standin/challenge/Challenges.h"
#include "standin/dismantle/Dismantling.h"
#include "standin/equip/Gear.h"
#include "standin/mine/Mines.h"
#include "standin/shop/Shop.h"
#include "standin/supply/Supply.h"
#include "standin/tank/Tanks.h"
#include "standin/technology/Technology.h"
#include "standin/training/Training.h"

namespace task {
namespace {

// --- Tasks that count deeds

struct Counted {
  int64_t kind;
  std::string_view deed;
  bool (*counts)(const Value& details) = [](const Value&) { return true; };
};
bool isElite(const Value& details) { return details["is_elite"].flag(); }
bool isWonInExpedition(const Value& details) {
  return details["fight_type"].whole() == FightType::EXPEDITION && details["is_win"].whole() == 1;
}
// The currency is a template argument because `counts` is a plain function pointer, which can't
// carry a captured value.
template <int kCurrency>
bool isOf(const Value& details) {
  return details["type"].whole() == kCurrency;
}
// Has a name because canBeDone must recognize this kind too.
constexpr int64_t Research = 7;
// One deed can serve several kinds: winning an elite checkpoint raises both 2 and 8. Kinds here
// must stay apart from the measured ones, for which doneEver never reads the counter.
constexpr Counted kCounted[] = {
    {2, campaign::kWonCheckpoint},
    {2, campaign::kRaided},
    {3, supply::kTookSupply},
    {4, equip::kStrengthened},
    {5, training::kBeganTraining},
    {6, card::kDrewCards},
    {Research, technology::kResearched},
    {8, campaign::kWonCheckpoint, isElite},
    {8, campaign::kRaided, isElite},
    {9, shop::kBoughtGoods},
    {10, dismantle::kDismantledTank},
    {10, dismantle::kDismantledGear},
    {11, Deed::kPaid, isOf<AwardType::ENERGY>},
    {12, Deed::kPaid, isOf<AwardType::SILVER>},
    {13, arena::kChallenged},
    {20, mine::kHarvested},
    {21, mine::kPlundered},
    {16, battle::kFought, isWonInExpedition},
    {27, challenge::kJoinedClassicBattle},
    {28, challenge::kRepelledInvader},
};

// Both counters are kept under this key, so changing its form would cut commanders off from their
// progress.
std::string counterOf(int64_t kind) { return "task kind " + std::to_string(kind); }

// --- Tasks that measure a state, such as the commander's level or his stars, instead of counting deeds

enum Measured { Presence = 1, Level = 101, Checkpoints, Pictures, Stars, FormationLevel, MonthCards };

int64_t starsOf(const Commander& commander) {
  int64_t stars = 0;
  for (const auto& [id, star] : commander["achieve"].fields()) stars += star.whole();
  return stars;
}

// A refit sends a tank back to level 1, but it has been at the level at which that refit was due.
int64_t lowestLevelInFormation(const Commander& commander) {
  // Any real level is lower than this start. Empty positions aren't skipped, so a gap in the
  // formation is measured too.
  int64_t lowest = INT64_MAX;
  for (int position = 1; position <= kPositions; ++position) {
    const Value tank = tank::tankAt(commander, position);
    const Value& refit = table("tank_reform")[tank["reform_stage"].whole()];
    // A tank at level 5 whose last refit was due at 40 counts as 40; once it is at 45, it counts
    // as 45.
    lowest = std::min(lowest, std::max(tank["level"].whole(), refit["level"].whole()));
  }
  return lowest;
}
}  // namespace

void countDeeds(Game& game) {
  // The handlers keep references to the table's entries, so the table must last as long as they
  // do.
  for (const Counted& counted : kCounted)
    game.onDeed(counted.deed, [&counted](Commander& commander, const Deed& deed) {
      if (!counted.counts(deed.details)) return;
      commander.countToday(counterOf(counted.kind), deed.count);
      // For counted kinds doneEver gives the kept counter, so this adds to it. A deed may count
      // more than once, by its `count`.
      commander["tasks"][counterOf(counted.kind)] = doneEver(commander, counted.kind) + deed.count;
    });
}

bool canBeDone(const Commander& commander, const Value& row) {
  // If the row asks for 3 researches and only 2 are left until the next level, it can't be done.
  // Other kinds always pass.
  return row["type"].whole() != Research || technology::researchesLeft(commander) >= row["arg"].whole();
}

int64_t doneToday(const Commander& commander, int64_t kind) {
  // Presence is 1 whenever it is asked for, with no check that the commander came. The caller must
  // see to that, as takeUnclaimed does.
  return kind == Presence ? 1 : commander.today(counterOf(kind));
}

int64_t doneEver(const Commander& commander, int64_t kind) {
  switch (kind) {
    case Level:
      return commander.level();
    case Checkpoints:
      return campaign::checkpointsWon(commander);
    case Pictures:
      return int64_t(commander["handbook"].size());
    case Stars:
      return starsOf(commander);
    case FormationLevel:
      // Can fall again when a weaker tank is put in; the tasks therefore note separately what was
      // once done.
      return lowestLevelInFormation(commander);
    case MonthCards:
      return int64_t(commander["month_cards"].size());
    default:
      return commander["tasks"][counterOf(kind)].whole();
  }
}

}  // namespace task
