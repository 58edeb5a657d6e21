// The gifts for a first and for a single recharge, the rebates and the growth fund.
#include <algorithm>

#include "base/Text.h"
#include "standin/Tables.h"
#include "standin/events/Event.h"
#include "standin/rebate/Rebates.h"
#include "standin/recharge/Ledger.h"

namespace rebate {
using namespace events;

namespace {
using enum RewardStatus;
constexpr int64_t kFundPrice = 1000, kFundVipLevel = 2;
constexpr int kPlainRow = 1;

// --- Gifts: one row in the table of the event's name

using IsEarned = bool (*)(const Commander&, const Run&);

bool hasPaidAtAll(const Commander& commander, const Run&) { return recharge::hasRecharged(commander); }

bool hasPaidAtOnce(const Commander& commander, const Run& run) {
  const double amount = table(ModuleType::SINGLE_RECHARGE)[1]["amount"].number();
  return std::ranges::any_of(recharge::rechargesOf(commander, run.start),
                             [amount](const recharge::Entry& entry) { return entry.money >= amount; });
}

// `field` of its record tells its RewardStatus.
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
  const auto mark = [=](Commander& commander, const Run& run) { return redIf(status(commander, run) == Claimable); };
  onEvent(game, name,
          {.list = List::Icons, .season = season, .isListed = isOpen, .mark = mark, .info = info, .claim = claim});
}

// --- Rebates

struct Rebate {
  const char *name, *rows;

  Value claimed(const Commander& commander) const { return commander["events"][name]["claimed"]; }
  bool isClaimed(const Commander& commander, const Value& row) const {
    return std::ranges::count(claimed(commander).items(), row["cash"]) > 0;
  }
  static bool isReached(const Commander& commander, const Run& run, const Value& row) {
    return recharge::totalOf(commander, run.start).money >= row["cash"].number();
  }

  Mark mark(const Commander& commander, const Run& run) const {
    for (const auto& [cash, row] : table(rows).fields())
      if (isReached(commander, run, row) && !isClaimed(commander, row)) return Mark::Red;
    return Mark::None;
  }

  Value info(const Commander& commander, const Run& run) const {
    Value info = Value::record({{"cash", recharge::totalOf(commander, run.start).money},
                                {"uptime", run.end},
                                {"extends_data", claimed(commander).exists() ? claimed(commander) : Value::list()}});
    for (const auto& [cash, row] : table(rows).fields()) info["award"].add(row);
    return info;
  }

  // The id is the row's amount, and for a choice a hyphen and the award's place from 0.
  Value claim(const Game& game, Commander& commander, const Run& run, const Value& id) const {
    const auto pieces = split(id.text(), "-");
    const Value& row = table(rows)[pieces[0]];
    const RewardStatus status = rewardStatus(row.exists() && isReached(commander, run, row), isClaimed(commander, row));
    if (status != Claimable) return refuseClaim(game, status);
    Value award = row["award"];
    if (row["type"].whole() != kPlainRow) {
      const Value chosen = row["award"][pieces.size() == 2 ? Value(pieces[1]).whole(-1) : -1];
      if (!chosen.exists()) return game.refuse("Choose one of the rewards.", "请选择一项奖励。");
      award = Value::list({chosen});
    }
    commander["events"][name]["claimed"].add(row["cash"]);
    return Value::record({{"award", commander.receive(award)}});
  }
};

void addRebate(Game& game, Rebate rebate, Event event) {
  event.mark = [rebate](Commander& commander, const Run& run) { return rebate.mark(commander, run); };
  event.info = [rebate](Commander& commander, const Run& run) { return rebate.info(commander, run); };
  event.claim = [rebate, &game](Commander& commander, const Run& run, const Value& p) {
    return rebate.claim(game, commander, run, p["id"]);
  };
  onEvent(game, rebate.name, event);
}

// The city offers this one by itself every day, so it leaves alone who is new or has never paid.
bool wantsDailyOffer(Commander& commander, const Run&) {
  return commander["offers"][ModuleType::PAY_REBATE].exists() ||
         (recharge::hasRecharged(commander) && worldTime() >= commander["joined"].whole() + kDay);
}

// --- The growth fund. It is his for good, and so is not kept with an event's run.

Value fundOf(const Commander& commander) {
  const Value& claimed = commander["fund"]["claimed"];
  return Value::record({{"is_have_buy", int(commander["fund"]["is bought"].flag())},
                        {"extends_data", claimed.exists() ? claimed : Value::record()}});
}

bool isDue(const Commander& commander, const Value& row) {
  return commander["fund"]["is bought"].flag() && commander.level() >= row["level"].whole() &&
         !commander["fund"]["claimed"][row["level"].text()].exists();
}

Mark markOfFund(Commander& commander, const Run&) {
  for (const auto& [level, row] : table("up_fund").fields())
    if (isDue(commander, row)) return Mark::Red;
  return Mark::None;
}

Value buyFund(const Game& game, Commander& commander) {
  if (!runOf(game, commander, ModuleType::UP_FUND)) return refuseAsOver(game);
  if (commander["fund"]["is bought"].flag()) return game.refuse("You own the fund already.", "已购买成长基金。");
  if (recharge::vipLevel(commander) < kFundVipLevel) return game.refuse("The fund needs VIP 2.", "需达到VIP2。");
  commander.pay(AwardType::DIAMOND, kFundPrice);
  commander["fund"]["is bought"] = true;
  return Value::record({{"up_fund", fundOf(commander)}});
}

Value claimFund(const Game& game, Commander& commander, const std::string& level) {
  const Value& row = table("up_fund")[level];
  const RewardStatus status =
      rewardStatus(row.exists() && isDue(commander, row), commander["fund"]["claimed"][level].exists());
  if (status != Claimable) return refuseClaim(game, status);
  commander["fund"]["claimed"][level] = 1;
  const Value award = commander.receive(Value::list({awardOf(AwardType::DIAMOND, 0, row["diamond"].whole())}));
  return Value::record({{"award", award}, {"activity_info", fundOf(commander)}});
}

void addFund(Game& game) {
  const auto hasRowsLeft = [](Commander& commander, const Run&) {
    return commander["fund"]["claimed"].size() < table("up_fund").size();
  };
  const auto claim = [&game](Commander& commander, const Run&, const Value& p) {
    return claimFund(game, commander, p["id"].text());
  };
  onEvent(game, ModuleType::UP_FUND,
          {.isListed = hasRowsLeft,
           .mark = markOfFund,
           .info = [](Commander& commander, const Run&) { return fundOf(commander); },
           .claim = claim});
  game.onMethod("Activity.buy_up_fund",
                [&game](Commander& commander, const Value&) { return buyFund(game, commander); });
}
}  // namespace

void install(Game& game) {
  addGift(game, ModuleType::FIRST_PAY, {}, "is_have_pay", hasPaidAtAll);
  addGift(game, ModuleType::SINGLE_RECHARGE, {.days = 7, .every = 28, .shift = 3}, "status", hasPaidAtOnce);
  addRebate(game, {ModuleType::TOTAL_PAY, "total_pay"}, {.season = {.days = 7, .every = 14}});
  addRebate(game, {ModuleType::PAY_REBATE, "pay_rebate"},
            {.list = List::Icons, .season = {.days = 14, .every = 14}, .isListed = wantsDailyOffer});
  addRebate(game, {ModuleType::PAY_REBATE_VIP, "pay_rebate_new"},
            {.season = {.days = 28, .every = 28}, .hasScreens = false});
  addFund(game);
  addMilitarySupply(game);
}

}  // namespace rebate
