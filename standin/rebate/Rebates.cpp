#include "standin/rebate/Rebates.h"

#include <algorithm>

#include "base/Text.h"
#include "rules/modules/Occasions.h"
#include "standin/Tables.h"
#include "standin/recharge/Ledger.h"

namespace rebate {
using namespace events;

namespace {
using enum RewardStatus;
constexpr int kPlainRow = 1;

struct Rebate {
  const char *name, *rows;

  // The sum that a row asks for, in the money of the commander's store. His client names the row by it.
  static double cashOf(const Commander& commander, const Value& row) {
    return sumIn(recharge::moneyOf(commander), row["cash"].number());
  }
  // The commander's record keeps a claimed row by its sum in the table, which is the same in all stores.
  bool isClaimed(const Commander& commander, const Value& row) const {
    return std::ranges::count(commander["events"][name]["claimed"].items(), row["cash"]) > 0;
  }
  void noteClaim(Commander& commander, const Value& row) const {
    commander["events"][name]["claimed"].add(row["cash"]);
  }
  Value claimed(const Commander& commander) const {
    Value sums = Value::list();
    for (const auto& [id, row] : table(rows).fields())
      if (isClaimed(commander, row)) sums.add(cashOf(commander, row));
    return sums;
  }
  static bool isReached(const Commander& commander, const Run& run, const Value& row) {
    return recharge::diamondsBought(commander, run.start, run.end) >= diamondsFor(row["cash"].number());
  }

  Mark mark(const Commander& commander, const Run& run) const {
    for (const auto& [cash, row] : table(rows).fields())
      if (isReached(commander, run, row) && !isClaimed(commander, row)) return Mark::Red;
    return Mark::None;
  }

  Value info(const Commander& commander, const Run& run) const {
    const double paid = moneyFor(recharge::diamondsBought(commander, run.start), recharge::moneyOf(commander));
    Value info = Value::record({{"cash", paid}, {"uptime", run.end}, {"extends_data", claimed(commander)}});
    for (const auto& [cash, row] : table(rows).fields()) {
      Value his = row;
      his["cash"] = cashOf(commander, row);
      info["award"].add(his);
    }
    return info;
  }

  // Claims a row, which `id` names by its amount. If the row gives a choice, a hyphen and the place of the chosen award
  // follow, from 0.
  Value claim(const Game& game, Commander& commander, const Run& run, const Value& id) const {
    const auto pieces = split(id.text(), "-");
    Value row;
    for (const auto& [cash, one] : table(rows).fields())
      if (cashOf(commander, one) == Value(pieces[0]).number()) row = one;
    const RewardStatus status = rewardStatus(row.exists() && isReached(commander, run, row), isClaimed(commander, row));
    if (status != Claimable) return refuseClaim(game, status);
    Value award = row["award"];
    if (row["type"].whole() != kPlainRow) {
      const Value chosen = row["award"][pieces.size() == 2 ? Value(pieces[1]).whole(-1) : -1];
      if (!chosen.exists()) return game.refuse("Choose one of the rewards.", "请选择一项奖励。");
      award = Value::list({chosen});
    }
    noteClaim(commander, row);
    return Value::record({{"award", commander.receive(award)}});
  }

  // The awards that the commander has earned and not claimed. Where he had a choice, he gets the first award.
  Value unclaimed(Commander& commander, const Run& run) const {
    Value awards = Value::list();
    for (const auto& [cash, row] : table(rows).fields()) {
      if (!isReached(commander, run, row) || isClaimed(commander, row)) continue;
      noteClaim(commander, row);
      for (const Value& award : row["award"].items()) {
        awards.add(award);
        if (row["type"].whole() != kPlainRow) break;
      }
    }
    return awards;
  }
};

void addRebate(Game& game, Rebate rebate, Event event) {
  event.mark = [rebate](Commander& commander, const Run& run) { return rebate.mark(commander, run); };
  event.info = [rebate](Commander& commander, const Run& run) { return rebate.info(commander, run); };
  event.claim = [rebate, &game](Commander& commander, const Run& run, const Value& p) {
    return rebate.claim(game, commander, run, p["id"]);
  };
  event.unclaimed = [rebate](Commander& commander, const Run& run) { return rebate.unclaimed(commander, run); };
  event.taken = [rebate](const Commander& commander) { return takenOnce(rebate.claimed(commander)); };
  onEvent(game, rebate.name, event);
}

// The city opens the rebate PAY_REBATE of its own accord, once a day. So this one isn't listed for commanders who are
// new or have never paid.
bool wantsDailyOffer(Commander& commander, const Run&) {
  return commander["offers"][ModuleType::PAY_REBATE].exists() ||
         (recharge::hasRecharged(commander) && worldTime() >= commander["joined"].whole() + kDay);
}
}  // namespace

void addRebates(Game& game) {
  addRebate(game, {ModuleType::TOTAL_PAY, "total_pay"}, {.season = {.days = 7, .every = 14}});
  addRebate(game, {ModuleType::PAY_REBATE, "pay_rebate"},
            {.list = List::Icons, .season = {.days = 14, .every = 14}, .isListed = wantsDailyOffer});
  addRebate(game, {ModuleType::PAY_REBATE_VIP, "pay_rebate_new"},
            {.season = {.days = 28, .every = 28}, .hasScreens = false});
}

}  // namespace rebate
