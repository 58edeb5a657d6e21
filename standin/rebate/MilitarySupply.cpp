// The military supply: awards for logging in, recharging and doing tasks, and two shops. A commander's progress holds
// on how many `days` he was here, the `last day` of them, how far he is with each task in `done`, and under the name of
// each kind's table how often he has taken each of its rows.
#include "rules/MilitarySupply.h"

#include <algorithm>

#include "rules/AwardType.h"
#include "rules/FeatureAwards.h"
#include "rules/FightType.h"
#include "rules/modules/Occasions.h"
#include "standin/Tables.h"
#include "standin/battle/Reports.h"
#include "standin/campaign/Campaign.h"
#include "standin/challenge/Challenges.h"
#include "standin/events/Event.h"
#include "standin/legion/Clan.h"
#include "standin/rebate/Rebates.h"
#include "standin/recharge/Ledger.h"

namespace rebate {
using namespace events;
using namespace MilitarySupply;

namespace {
constexpr const char* kName = ModuleType::MILITARY_SUPPLY;
constexpr Season kSeason{.days = 7, .every = 14, .shift = 7};
// Under this name, the world keeps how often each row has been sold to all players, by run, table and row.
constexpr std::string_view kSold = "military supplies sold";

// The military supply for one commander, in one run of the event.
class Supply {
 public:
  Supply(Game& game, Commander& commander, const Run& run) : game_(game), commander_(commander), run_(run) {}

  Value info() const {
    Value parts;
    parts["login"] = Value::record({{"days", progress()["days"]}, {"list", claimedIds(Logins)}});
    parts["recharge"] = Value::record({{"diamond", diamonds()}, {"list", claimedIds(Recharge)}});
    for (const auto& [id, task] : table(tableOf(Task)).fields())
      parts["action"]["task"].add(
          Value::record({{"task_id", task["id"]}, {"num", reached(Task, id)}, {"is_draw", taken(Task)[id].whole()}}));
    for (const Kind kind : {Discount, Shop})
      parts[partOf(kind)] =
          Value::record({{"list", counts(taken(kind), "num")}, {"server_list", counts(sold(kind), "buyed_num")}});
    return Value::record({{"end_time", run_.end}, {"military_supply", parts}});
  }

  bool hasClaimable() const {
    for (const Kind kind : {Logins, Recharge, Task})
      for (const auto& [id, row] : table(tableOf(kind)).fields())
        if (!check(kind, id, row).exists()) return true;
    return false;
  }

  Value unclaimed() {
    Value awards = Value::list();
    for (const Kind kind : {Logins, Recharge, Task})
      for (const auto& [id, row] : table(tableOf(kind)).fields()) {
        if (check(kind, id, row).exists()) continue;
        commander_["events"][kName][tableOf(kind)][id] = 1;
        for (const Value& award : row["award"].items()) awards.add(award);
      }
    return awards;
  }

  Value claim(int64_t type, const std::string& id) {
    const Kind kind = Kind(std::clamp<int64_t>(type, Logins, Shop));
    const Value& row = table(tableOf(kind))[id];
    if (kind != type || !row.exists()) return game_.refuse("There is no such reward.", "没有该奖励。");
    if (const Value refusal = kind >= Discount ? sell(kind, id, row) : check(kind, id, row); refusal.exists())
      return refusal;
    commander_["events"][kName][tableOf(kind)][id] = taken(kind)[id].whole() + 1;
    Value reply = info();
    reply["award"] = commander_.receive(row["award"]);
    return reply;
  }

 private:
  const Value& progress() const { return std::as_const(commander_)["events"][kName]; }
  const Value& taken(Kind kind) const { return progress()[tableOf(kind)]; }
  const Value& sold(Kind kind) const { return std::as_const(game_.world.shared)[kSold][runKey()][tableOf(kind)]; }
  std::string runKey() const { return std::to_string(run_.start); }
  int64_t diamonds() const { return recharge::diamondsBought(commander_, run_.start, run_.end); }
  int64_t reached(Kind kind, const std::string& id) const {
    return kind == Recharge ? diamonds() : (kind == Logins ? progress()["days"] : progress()["done"][id]).whole();
  }

  Value claimedIds(Kind kind) const {
    Value ids = Value::list();
    for (const auto& [id, times] : taken(kind).fields()) ids.add(Value(id).whole());
    return ids;
  }
  static Value counts(const Value& byId, const char* field) {
    Value list = Value::list();
    for (const auto& [id, times] : byId.fields()) list.add(Value::record({{"id", Value(id).whole()}, {field, times}}));
    return list;
  }

  // `check` and `sell` return a refusal, or nothing if the commander can have the row.
  Value check(Kind kind, const std::string& id, const Value& row) const {
    const RewardStatus status = rewardStatus(reached(kind, id) >= targetOf(kind, row), taken(kind)[id].exists());
    return status == RewardStatus::Claimable ? Value() : refuseClaim(game_, status);
  }
  Value sell(Kind kind, const std::string& id, const Value& row) {
    const int64_t limit = row["shop_type"].whole(), own = taken(kind)[id].whole(), all = sold(kind)[id].whole();
    const bool isLeft = limit == ServerStock ? own == 0 && all < row["num"].whole() : own < row["num"].whole();
    if (limit != Unlimited && !isLeft) return game_.refuse(Refusal::kSoldOut);
    commander_.pay(kind == Shop ? AwardType::RAFFLE_TICKET : AwardType::DIAMOND, targetOf(kind, row));
    if (limit == ServerStock) game_.world.shared[kSold][runKey()][tableOf(kind)][id] = all + 1;
    return {};
  }

  Game& game_;
  Commander& commander_;
  const Run run_;
};

bool countsFor(const Value& task, const Deed& deed) {
  const auto isFight = [&](int64_t type) {
    return deed.name == battle::kFought && deed.details["fight_type"].whole() == type;
  };
  switch (task["type"].whole()) {
    case JoinBattle:
      return deed.name == challenge::kJoinedClassicBattle && deed.details["id"] == task["arg"];
    case ClassicBattles:
      return isFight(FightType::CLASSIC);
    case Expedition:
      return isFight(FightType::EXPEDITION);
    case Mines:
      return isFight(FightType::MINE);
    case Stages:
      return deed.name == campaign::kWonCheckpoint || deed.name == campaign::kRaided;
    case Escorts:
      return deed.name == legion::kEscorted;
    case BossAttacks:
      return isFight(FightType::WORLD_BOSS);
    case BossPlace:
      return deed.name == challenge::kPlacedAgainstBoss && deed.details["rank"].whole() <= task["arg"].whole();
  }
  return false;
}

// Whoever joins late in a run could no longer be here on as many days as its awards ask for. Where an older
// version of the game has let him in, he goes on with what he has begun.
bool isOfferedTo(const Commander& commander, const Run& run) {
  return commander["events"][kName]["days"].exists() ||
         dayOf(run.end) - dayOf(commander["joined"].whole()) >= int64_t(table(tableOf(Logins)).size());
}

void hear(const Game& game, Commander& commander, const Deed& deed) {
  for (const auto& [id, task] : table(tableOf(Task)).fields())
    if (countsFor(task, deed) && runOf(game, commander, kName))
      commander["events"][kName]["done"][id] =
          std::min(commander["events"][kName]["done"][id].whole() + deed.count, targetOf(Task, task));
}

Value takenBy(const Commander& commander) {
  Value all = Value::record();
  for (const Kind kind : kKinds)
    for (const auto& [id, times] : commander["events"][kName][tableOf(kind)].fields())
      if (!isServerStock(kind, table(tableOf(kind))[id])) all[takenKey(kind, Value(id).whole())] = times;
  return all;
}

void forgetPastSales(Value& shared) {
  for (const auto& [start, sales] : shared[kSold].fields())
    if (Value(start).whole() + kSeason.every * kDay <= worldTime()) shared[kSold].remove(start);
}
}  // namespace

void addMilitarySupply(Game& game) {
  // Whoever looks at the supply counts as present today. So does everyone who logs in, for a login asks for the event's
  // mark.
  const auto visit = [&game](Commander& commander, const Run& run) {
    daysPresent(commander, kName);
    return Supply(game, commander, run);
  };
  onEvent(game, kName,
          {.season = kSeason,
           .isListed = isOfferedTo,
           .mark = [=](Commander& commander, const Run& run) { return redIf(visit(commander, run).hasClaimable()); },
           .info = [=](Commander& commander, const Run& run) { return visit(commander, run).info(); },
           .claim = [=](Commander& commander, const Run& run,
                        const Value& p) { return visit(commander, run).claim(p["type"].whole(), p["id"].text()); },
           .unclaimed =
               [&game](Commander& commander, const Run& run) {
                 return isOfferedTo(commander, run) ? Supply(game, commander, run).unclaimed() : Value::list();
               },
           .taken = takenBy});
  game.calendar.eachDayAt(0, [&game] { forgetPastSales(game.world.shared); });
  game.onEveryDeed([&game](Commander& commander, const Deed& deed) { hear(game, commander, deed); });
}

}  // namespace rebate
