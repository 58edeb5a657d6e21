// The growth fund: a commander buys it once, and it pays diamonds at certain levels, however late he reaches them. So
// it lies in commander["fund"], and not in his progress in an event, which each run begins anew.
#include "rules/AwardType.h"
#include "rules/modules/Occasions.h"
#include "standin/Tables.h"
#include "standin/rebate/Rebates.h"
#include "standin/recharge/Ledger.h"

namespace rebate {
using namespace events;

namespace {
using enum RewardStatus;
constexpr int64_t kFundPrice = 1000, kFundVipLevel = 2;

// Before the first claim the record has no `claimed`, so an empty record stands in for it.
Value fundOf(const Commander& commander) {
  const Value& claimed = commander["fund"]["claimed"];
  return Value::record({{"is_have_buy", int(commander["fund"]["is bought"].flag())},
                        {"extends_data", claimed.exists() ? claimed : Value::record()}});
}

// Claims are looked up by the text of the row's `level`, while claimFund notes them under the
// row's key in the table. The two must be the same text, or a claimed row would stay due.
bool isDue(const Commander& commander, const Value& row) {
  return commander["fund"]["is bought"].flag() && commander.level() >= row["level"].whole() &&
         !commander["fund"]["claimed"][row["level"].text()].exists();
}

// A fund that isn't bought gives no red mark, whatever the commander's level, since isDue asks for
// the purchase first.
Mark markOfFund(Commander& commander, const Run&) {
  for (const auto& [level, row] : table("up_fund").fields())
    if (isDue(commander, row)) return Mark::Red;
  return Mark::None;
}

// Each refusal comes before the payment, so a refused commander loses no diamonds and his record
// stays as it was.
Value buyFund(const Game& game, Commander& commander) {
  if (!runOf(game, commander, ModuleType::UP_FUND)) return refuseAsClosed(game, commander, ModuleType::UP_FUND);
  if (commander["fund"]["is bought"].flag()) return game.refuse("You already own the fund.", "已购买成长基金。");
  if (recharge::vipLevel(commander) < kFundVipLevel)
    return game.refuse("The fund opens at VIP2.", "VIP2可购买成长基金。");
  commander.pay(AwardType::DIAMOND, kFundPrice);
  commander["fund"]["is bought"] = true;
  return Value::record({{"up_fund", fundOf(commander)}});
}

Value claimFund(const Game& game, Commander& commander, const std::string& level) {
  const Value& row = table("up_fund")[level];
  // A claimed row is no longer due either, so the second argument is needed to tell it from one
  // that he hasn't reached.
  const RewardStatus status =
      rewardStatus(row.exists() && isDue(commander, row), commander["fund"]["claimed"][level].exists());
  if (status != Claimable) return refuseClaim(game, status);
  commander["fund"]["claimed"][level] = 1;
  const Value award = commander.receive(Value::list({awardOf(AwardType::DIAMOND, 0, row["diamond"].whole())}));
  // The claim is noted by now, so `activity_info` already includes this row.
  return Value::record({{"award", award}, {"activity_info", fundOf(commander)}});
}
}  // namespace

void addFund(Game& game) {
  // The fund is listed for those who haven't bought it too, as they have no claims. With three
  // rows in the table, it stays listed at two claims and goes at the third.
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
           .claim = claim,
           .taken =
               [](const Commander& commander) {
                 // The purchase can share one record with the claims, because those go by level
                 // and none is called `fund`.
                 Value taken = commander["fund"]["claimed"].exists() ? commander["fund"]["claimed"] : Value::record();
                 taken["fund"] = int(commander["fund"]["is bought"].flag());
                 return taken;
               }});
  game.onMethod("Activity.buy_up_fund",
                [&game](Commander& commander, const Value&) { return buyFund(game, commander); });
}

}  // namespace rebate
