/*
 * Keeps a sheet of the month's sign-ins in commander["sign"] and pays an award for each, plus one
 * extra award once there are enough. Reading goes through sheetOf, which gives a blank sheet when
 * the kept one is from another month, so no reset is needed at the turn of the month. Signing and
 * claiming change a copy of the sheet, which pay then stores before it answers. An extra award
 * still unclaimed on the last day of the month is handed over through the "unclaimed" record.
 */
#include "standin/task/SignIn.h"

#include <chrono>

#include "rules/modules/Occasions.h"
#include "standin/Tables.h"
#include "standin/events/Event.h"
#include "standin/recharge/Ledger.h"
#include "standin/task/Tasks.h"

namespace task {
namespace {
using namespace std::chrono;

// Takes today() as the number of days since the start of 1970, which is how sys_days counts.
year_month_day date() { return sys_days(days(today())); }
// On the 15th this goes back 14 days. Being a day number and not a month from 1 to 12, it also
// tells the same month of different years apart.
int64_t firstOfMonth() { return today() - unsigned(date().day()) + 1; }

// The commander's sign-ins of this month: their `count`, the `day` of the last one, and whether the extra award is
// claimed.
Value sheetOf(const Commander& commander) {
  const Value kept = commander["sign"];
  // The old sheet isn't overwritten here; that happens when a new one is stored.
  return kept["month"].whole() == firstOfMonth() ? kept : Value::record({{"month", firstOfMonth()}});
}

const Value& extra() { return table("sign_num_award")[1]; }
bool isSignedToday(const Value& sheet) { return sheet["day"].whole() == today(); }
bool isExtraWaiting(const Value& sheet) {
  // Needs no sign-in today: the extra award waits until it is claimed or the month ends.
  return sheet["count"].whole() >= extra()["sum"].whole() && !sheet["is_extra_claimed"].flag();
}

Value stateOf(const Commander& commander) {
  const Value sheet = sheetOf(commander);
  return Value::record({{"sign_num", sheet["count"].whole()},
                        {"days", unsigned((date().year() / date().month() / last).day())},
                        {"is_signed", isSignedToday(sheet)},
                        {"is_extra_claimed", sheet["is_extra_claimed"].flag()}});
}

Value pay(Commander& commander, const Value& sheet, const Value& awards) {
  // Must come before stateOf, which reads the sheet from the commander and would otherwise tell
  // the old state.
  commander["sign"] = sheet;
  Value reply = stateOf(commander);
  reply["award"] = commander.receive(awards);
  return reply;
}

Value signIn(const Game& game, Commander& commander) {
  Value sheet = sheetOf(commander);
  if (isSignedToday(sheet)) return game.refuse("You've already signed in today.", "今日已签到。");
  sheet["count"] = sheet["count"].whole() + 1;
  sheet["day"] = today();
  // The row goes by the number of sign-ins including this one, not by the date: whoever signs in
  // for the third time on the 20th gets row 3.
  const Value& row = table("sign_award")[sheet["count"].whole()];
  Value awards = row["single_award"];
  // The further awards come on top of the single award, for commanders who have at least the VIP
  // level of that row.
  if (recharge::vipLevel(commander) >= row["vip_level"].whole())
    for (const Value& award : row["double_award"].items()) awards.add(award);
  commander.did(kSignedIn);
  return pay(commander, sheet, awards);
}

Value claimExtra(const Game& game, Commander& commander) {
  Value sheet = sheetOf(commander);
  if (!isExtraWaiting(sheet)) return game.refuse("No extra reward is waiting for you.", "没有可领取的累计奖励。");
  sheet["is_extra_claimed"] = true;
  return pay(commander, sheet, extra()["single_award"]);
}

events::Mark markOf(Commander& commander, const events::Run&) {
  const Value sheet = sheetOf(commander);
  // The mark is red while either a sign-in or the extra award is open.
  return events::redIf(!isSignedToday(sheet) || isExtraWaiting(sheet));
}
}  // namespace

void installSignIn(Game& game) {
  const auto info = [](Commander& commander, const events::Run&) {
    return Value::record({{"extends_data", stateOf(commander)}});
  };
  game.onRecord("unclaimed", [](Commander& commander, Value& awards) {
    // Today is the last of the month if tomorrow falls into another one, which holds for months of
    // any length.
    const bool isLastOfMonth = date().month() != year_month_day(sys_days(date()) + days(1)).month();
    Value sheet = sheetOf(commander);
    // Only the extra award is made up for; a missed sign-in isn't.
    if (!isLastOfMonth || !isExtraWaiting(sheet)) return;
    // Noted as claimed, so that neither claimExtra nor a second run gives it again.
    sheet["is_extra_claimed"] = true;
    commander["sign"] = sheet;
    for (const Value& award : extra()["single_award"].items()) awards.add(award);
  });
  events::onEvent(game, ModuleType::SIGN, {.mark = markOf, .info = info});
  game.onMethod("Sign.get", [](Commander& commander, const Value&) { return stateOf(commander); });
  game.onMethod("Sign.sign", [&game](Commander& commander, const Value&) { return signIn(game, commander); });
  game.onMethod("Sign.getExtra", [&game](Commander& commander, const Value&) { return claimExtra(game, commander); });
  game.onLever("signed COUNT", "he has signed in so often this month, but not today",
               [](Commander& commander, const Game::Words& words) {
                 const int64_t count = Value(words[0]).whole();
                 // Without a `day` he can sign in today, and without the claimed flag the extra
                 // award is open again.
                 commander["sign"] = Value::record({{"month", firstOfMonth()}, {"count", count}});
                 // The next sign-in must have a row: a count of 4 needs row 5.
                 return table("sign_award")[count + 1].exists();
               });
}

}  // namespace task
