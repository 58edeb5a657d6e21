// The gifts for a first recharge, and for a single one that is large enough. Each is the one row of the table with the
// event's name.
#include <algorithm>

#include "rules/modules/Occasions.h"
#include "standin/Tables.h"
#include "standin/rebate/Rebates.h"
#include "standin/recharge/Ledger.h"

namespace rebate {
using namespace events;

namespace {
using enum RewardStatus;

using IsEarned = bool (*)(const Commander&, const Run&);

bool hasPaidAtAll(const Commander& commander, const Run&) { return recharge::hasRecharged(commander); }

bool hasPaidAtOnce(const Commander& commander, const Run& run) {
  const int64_t least = diamondsFor(table(ModuleType::SINGLE_RECHARGE)[1]["amount"].number());
  return std::ranges::any_of(recharge::rechargesOf(commander, run.start, run.end),
                             [least](const recharge::Entry& entry) { return entry.diamonds >= least; });
}

// Adds a gift's event. In the event's record, the field named `field` tells whether the gift can be claimed, as a
// RewardStatus.
void addGift(Game& game, const char* name, Season season, const char* field, IsEarned isEarned) {
  const auto isOpen = [name](Commander& commander, const Run&) { return !commander["events"][name]["claimed"].flag(); };
  const auto status = [=](Commander& commander, const Run& run) {
    return rewardStatus(isEarned(commander, run), !isOpen(commander, run));
  };
  const auto info = [=](Commander& commander, const Run& run) {
    return Value::record({{field, int(status(commander, run))}, {"award", table(name)[1]["award"]}});
  };
  const auto claim = [=, &game](Commander& commander, const Run& run, const Value&) {
    if (status(commander, run) != Claimable) return refuseClaim(game, status(commander, run));
    commander["events"][name]["claimed"] = true;
    return Value::record({{"award", commander.receive(table(name)[1]["award"])}});
  };
  const auto unclaimed = [=](Commander& commander, const Run& run) {
    if (status(commander, run) != Claimable) return Value();
    commander["events"][name]["claimed"] = true;
    return table(name)[1]["award"];
  };
  const auto mark = [=](Commander& commander, const Run& run) { return redIf(status(commander, run) == Claimable); };
  onEvent(game, name,
          {.list = List::Icons,
           .season = season,
           .isListed = isOpen,
           .mark = mark,
           .info = info,
           .claim = claim,
           .unclaimed = unclaimed});
}
}  // namespace

void addGifts(Game& game) {
  addGift(game, ModuleType::FIRST_PAY, {}, "is_have_pay", hasPaidAtAll);
  addGift(game, ModuleType::SINGLE_RECHARGE, {.days = 7, .every = 28, .shift = 3}, "status", hasPaidAtOnce);
}

}  // namespace rebate
