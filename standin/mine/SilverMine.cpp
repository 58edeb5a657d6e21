// A commander's own mine. It digs until it is full; once plundered, it stands idle until he sends it back to work.
#include <cmath>
#include <utility>

#include "rules/AwardType.h"
#include "rules/modules/Front.h"
#include "standin/events/Event.h"
#include "standin/mine/Mines.h"
#include "standin/recharge/Ledger.h"

namespace mine {
namespace {
// A mine's output grows with the square of its owner's level, for prices in silver rise faster than levels.
constexpr int64_t kHourlyByLevelSquared = 12, kHoursToFill = 12;
constexpr int64_t kHeadStart = 3 * kHour;  // so that the first visit finds something to harvest

// At level 10 and an output of 100 percent this is 12 * 10 * 10 = 1,200 silver an hour. The
// percentage is divided out last, so that little is lost to rounding.
int64_t hourlyOf(const Commander& commander) {
  return kHourlyByLevelSquared * commander.level() * commander.level() *
         Mine::kOutputPercent[commander["mine"]["grade"].whole(1) - 1] / 100;
}
// A fraction is needed: 1,200 an hour is a third of a silver a second, which whole numbers would
// turn into 0.
double perSecondOf(const Commander& commander) { return double(hourlyOf(commander)) / kHour; }

// Start, balance and idleness are set together, because storedBy() reckons from all three. The
// balance is what the mine holds at this moment, so callers work it out from the old period first.
// The first call also creates the mine, and with it hasMine() becomes true.
void beginPeriod(Commander& commander, int64_t balance, bool isIdle = false) {
  commander["mine"]["since"] = worldTime();
  commander["mine"]["balance"] = balance;
  commander["mine"]["is_idle"] = isIdle;
}

Value stateOf(const Commander& commander) {
  const Value& mine = commander["mine"];
  const Value period = Value::record({{"is_two_work", int(isIdle(commander))},
                                      {"balance", mine["balance"]},
                                      {"start_time", mine["since"]},
                                      {"end_time", mine["since"].whole() + kHoursToFill * kHour},
                                      {"jie", mine["grade"].whole(1)}});
  // `outSilverNum` is only what was dug in this period; what the mine held at its start is sent
  // apart as `balance`.
  return Value::record({{"silver_info", period},
                        {"outSilverNum", storedBy(commander) - mine["balance"].whole()},
                        {"maxSilverNum", capacityOf(commander)},
                        {"perSecondNum", perSecondOf(commander)},
                        {"plunder_jie", mine["plunder_grade"].whole(1)}});
}

// Pays out the silver in the mine. The reply's field called `name` tells how much it was.
Value empty(Commander& commander, std::string_view name) {
  // The amount has to be read before beginPeriod() sets the balance to 0. The new period is a
  // working one, so this also ends idleness.
  const int64_t silver = storedBy(commander);
  commander.receive(AwardType::SILVER, 0, silver);
  beginPeriod(commander, 0);
  Value reply = stateOf(commander);
  // For a harvest this replaces the `outSilverNum` from stateOf(), which is 0 for a mine just
  // emptied.
  reply[name] = silver;
  return reply;
}

// harvest() and the red point both ask here, so the point never promises a harvest that would be
// refused.
bool isWorthHarvesting(const Commander& commander) {
  return Mine::canHarvest(double(storedBy(commander)), double(capacityOf(commander)));
}

Value show(Game&, Commander& commander, const Value&) { return withOil(commander, stateOf(commander)); }

// An idle mine is refused even if it holds plenty: that silver is paid out by backToWork().
Value harvest(Game& game, Commander& commander, const Value&) {
  if (isIdle(commander))
    return game.refuse("Your mine is idle. Send it back to work first.", "矿场已停工，请先复工再收获。");
  if (!isWorthHarvesting(commander))
    return game.refuse("Too little to harvest yet. Come back later.", "储量太少，请稍后再来收获。");
  commander.did(kHarvested, 1, Value::record({{"kind", int(Mine::Silver)}}));
  return empty(commander, "outSilverNum");
}

// Pays what the plunderer left, however little, and doesn't count as a harvest.
Value backToWork(Game& game, Commander& commander, const Value&) {
  if (!isIdle(commander)) return game.refuse("Your mine is already at work.", "矿场正在开采。");
  return empty(commander, "award_silver");
}

// `ladder` is the field that holds the grade, and `vipLevelFor` tells the VIP level that a grade
// asks for. Going from grade 1 to 2 asks for the level of grade 2 and costs the first entry of the
// table. The check for the top grade comes first and keeps that index within the table.
Value raise(Game& game, Commander& commander, std::string_view ladder,
            int64_t (VipPrivileges::*vipLevelFor)(int64_t) const) {
  const int64_t grade = commander["mine"][ladder].whole(1);
  if (grade >= Mine::kTopGrade) return game.refuse("This is already the highest grade.", "已达最高档。");
  if (recharge::vipLevel(commander) < (recharge::privileges().*vipLevelFor)(grade + 1))
    return game.refuse(Refusal::kVipTooLow);
  commander.pay(AwardType::DIAMOND, Mine::kUpgradeCost[grade - 1]);
  commander["mine"][ladder] = grade + 1;
  return stateOf(commander);
}

Value raiseOutput(Game& game, Commander& commander, const Value&) {
  // What was dug so far becomes the balance, and the new rate counts from now. Two hours at 1,200
  // stay 2,400, where the higher rate would otherwise apply to them too. Idleness is passed on, or
  // an idle mine would start to work.
  beginPeriod(commander, storedBy(commander), isIdle(commander));  // the past hours keep their old rate
  return raise(game, commander, "grade", &VipPrivileges::productVipLevel);
}

// No new period is needed, as this grade has no part in what the mine digs.
Value raisePlunder(Game& game, Commander& commander, const Value&) {
  return raise(game, commander, "plunder_grade", &VipPrivileges::plunderVipLevel);
}
}  // namespace

int64_t capacityOf(const Commander& commander) { return hourlyOf(commander) * kHoursToFill; }

// Nothing is saved while a mine digs; its content is worked out whenever somebody asks. An idle
// mine has worked for no time, so it holds just its balance.
int64_t storedBy(const Commander& commander) {
  const Value& mine = commander["mine"];
  const int64_t worked = isIdle(commander) ? 0 : worldTime() - mine["since"].whole();
  return std::llround(
      Mine::stored(mine["balance"].number(), perSecondOf(commander), worked, double(capacityOf(commander))));
}

// `silver` must not exceed what is stored, or the balance would fall below 0. Being idle, the mine
// then offers nothing to the next attacker until its owner returns.
void rob(Commander& victim, int64_t silver) { beginPeriod(victim, storedBy(victim) - silver, true); }

void onMineMethod(Game& game, const std::string& name, Value (*order)(Game&, Commander&, const Value&)) {
  game.onMethod(name, [&game, order](Commander& commander, const Value& p) {
    const int64_t opensAt = events::openingLevel(ModuleType::MINE_MAIN_VIEW);
    if (commander.level() < opensAt)
      return game.refuse("The mines open at level " + std::to_string(opensAt) + ".",
                         "矿场于" + std::to_string(opensAt) + "级开放。");
    // At 1,200 an hour the first balance is 3,600. This runs before the order, so each method
    // registered here finds a mine already begun.
    if (!hasMine(commander)) beginPeriod(commander, hourlyOf(commander) * kHeadStart / kHour);
    return order(game, commander, p);
  });
}

void installSilverMine(Game& game) {
  onMineMethod(game, "mining.myMining", show);
  onMineMethod(game, "mining.harvest", harvest);
  onMineMethod(game, "mining.twowork", backToWork);
  onMineMethod(game, "mining.upProduct", raiseOutput);
  onMineMethod(game, "mining.upPlunder", raisePlunder);
  game.onRecord("red_point", [](Commander& commander, Value& dots) {
    // hasMine() is asked first, because a mine without a start would seem to have dug for ages. An
    // idle mine gets the point too, as it waits for its owner.
    dots["mining"] = int(hasMine(commander) && (isIdle(commander) || isWorthHarvesting(commander)));
  });
  game.onRecord("holdings", [](Commander& commander, Value& held) {
    // Read through a const commander, so that merely looking can't create the field on which
    // hasMine() rests.
    const Value& mine = std::as_const(commander)["mine"];
    // Grades start at 1, so grade 3 means two upgrades.
    held["upgrades of the mine"] =
        Value::record({{"output", mine["grade"].whole(1) - 1}, {"plunder", mine["plunder_grade"].whole(1) - 1}});
  });
}

}  // namespace mine
