/*
 * Keeps the month cards: how long each runs, and whether its award for today has been taken. The
 * last day lies in the commander's record under `month_cards`, while a daily count marks the
 * claim. `statusOf` joins the two, and what is shown, claimed or taken later follows from it.
 * `take` marks the card and gathers its awards, so it must come after `isWaiting`.
 */
#include "standin/monthcard/MonthCards.h"

#include <algorithm>

#include "rules/AwardType.h"
#include "standin/Tables.h"

namespace monthcard {
namespace {
enum Status { NotBought = 1, Waiting, Claimed, LifetimeWaiting, LifetimeClaimed };

std::string claimsOf(const std::string& card) { return "month card " + card; }

// How many days a card still has, today included.
int64_t daysOf(const Commander& commander, const std::string& card) {
  // `ends` is the first day without the card: if it is 130 and today is 128, two days are left,
  // 128 and 129. A card that has run out gives 0, not a negative number.
  return std::max<int64_t>(0, commander["month_cards"][card]["ends"].whole() - today());
}

Status statusOf(const Commander& commander, const std::string& card) {
  const bool isClaimed = commander.today(claimsOf(card)) > 0;
  // A lifetime card is looked at first, as it pays even when no days are left.
  if (commander["month_cards"][card]["lifetime"].flag()) return isClaimed ? LifetimeClaimed : LifetimeWaiting;
  if (daysOf(commander, card) == 0) return NotBought;
  return isClaimed ? Claimed : Waiting;
}

bool isWaiting(const Commander& commander, const std::string& card) {
  const Status status = statusOf(commander, card);
  return status == Waiting || status == LifetimeWaiting;
}

// Doesn't check whether the card is due; both callers ask `isWaiting` before.
Value take(Commander& commander, const std::string& card) {
  commander.countToday(claimsOf(card));
  const Value& row = table("month_card")[card];
  Value awards = Value::list({awardOf(AwardType::DIAMOND, 0, row["diamond"].whole())});
  for (const Value& award : row["award"].items()) awards.add(award);
  return awards;
}
}  // namespace

void extend(Commander& commander, const std::string& card, int64_t days) {
  // Adds to the days that are left. On day 100, with `ends` at 105, 30 more days give 100 + 5 + 30
  // = 135; a card that ran out long ago gives 130.
  commander["month_cards"][card]["ends"] = today() + daysOf(commander, card) + days;
}

Value infoOf(Commander& commander, const events::Run&) {
  Value info;
  for (const auto& [card, row] : table("month_card").fields()) {
    const Status status = statusOf(commander, card);
    info[card]["status"] = int(status);
    // Once today's award is claimed, today no longer counts: 5 days left are shown as 5 before the
    // claim and 4 after. Lifetime cards get no countdown.
    if (status == Waiting || status == Claimed)
      info[card]["count_down_day"] = daysOf(commander, card) - (status == Claimed ? 1 : 0);
  }
  return info;
}

events::Mark markOf(Commander& commander, const events::Run&) {
  return events::redIf(isWaiting(commander, "1") || isWaiting(commander, "2"));
}

Value claimedToday(const Commander& commander) {
  Value cards = Value::record();
  for (const auto& [card, row] : table("month_card").fields()) {
    const Status status = statusOf(commander, card);
    cards[card] = int(status == Claimed || status == LifetimeClaimed);
  }
  return cards;
}

Value claim(const Game& game, Commander& commander, const std::string& card) {
  if (!isWaiting(commander, card))
    return game.refuse("This card has no reward left for today.", "该月卡今日没有可领取的奖励。");
  return Value::record({{"award", commander.receive(take(commander, card))}});
}

void takeUnclaimed(Commander& commander, Value& awards) {
  for (const auto& [card, row] : table("month_card").fields())
    if (isWaiting(commander, card))
      for (const Value& award : take(commander, card).items()) awards.add(award);
}

}  // namespace monthcard
