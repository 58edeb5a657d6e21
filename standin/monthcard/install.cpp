// The two month cards. A purchase adds its days to a card; each of them has an award, which is lost if it isn't
// claimed.
#include <algorithm>

#include "standin/Tables.h"
#include "standin/events/Event.h"
#include "standin/recharge/Ledger.h"
#include "standin/recharge/Store.h"

namespace monthcard {
namespace {
enum Status { NotBought = 1, Waiting, Claimed, LifetimeWaiting, LifetimeClaimed };

std::string claimsOf(const std::string& card) { return "month card " + card; }

// Today is one of them.
int64_t daysOf(const Commander& commander, const std::string& card) {
  return std::max<int64_t>(0, commander["month_cards"][card]["ends"].whole() - today());
}

void extend(Commander& commander, const std::string& card, int64_t days) {
  commander["month_cards"][card]["ends"] = today() + daysOf(commander, card) + days;
}

Status statusOf(const Commander& commander, const std::string& card) {
  const bool isClaimed = commander.today(claimsOf(card)) > 0;
  if (commander["month_cards"][card]["lifetime"].flag()) return isClaimed ? LifetimeClaimed : LifetimeWaiting;
  if (daysOf(commander, card) == 0) return NotBought;
  return isClaimed ? Claimed : Waiting;
}

bool isWaiting(const Commander& commander, const std::string& card) {
  const Status status = statusOf(commander, card);
  return status == Waiting || status == LifetimeWaiting;
}

Value infoOf(Commander& commander, const events::Run&) {
  Value info;
  for (const auto& [card, row] : table("month_card").fields()) {
    const Status status = statusOf(commander, card);
    info[card]["status"] = int(status);
    if (status == Waiting || status == Claimed)
      info[card]["count_down_day"] = daysOf(commander, card) - (status == Claimed ? 1 : 0);
  }
  return info;
}

events::Mark markOf(Commander& commander, const events::Run&) {
  return events::redIf(isWaiting(commander, "1") || isWaiting(commander, "2"));
}

Value claim(const Game& game, Commander& commander, const std::string& card) {
  if (!isWaiting(commander, card))
    return game.refuse("This card has no reward for you today.", "该月卡今日没有可领取的奖励。");
  commander.countToday(claimsOf(card));
  const Value& row = table("month_card")[card];
  Value awards = Value::list({awardOf(AwardType::DIAMOND, 0, row["diamond"].whole())});
  for (const Value& award : row["award"].items()) awards.add(award);
  return Value::record({{"award", commander.receive(awards)}});
}
}  // namespace

void install(Game& game) {
  events::onEvent(game, ModuleType::MONTH_CARD,
                  {.mark = markOf, .info = infoOf, .claim = [&game](Commander& commander, auto&, const Value& p) {
                     return claim(game, commander, p["id"].text());
                   }});
  game.onDeed(recharge::kRecharged, [&game](Commander& commander, const Deed& deed) {
    const Value product = recharge::productNamed(game, commander, deed.details["product"].text());
    if (const std::string card = product["month_card_id"].text(); !card.empty())
      extend(commander, card, product["month_continue_day"].whole());
  });
  game.onLever("monthcard CARD [DAYS]", "month card 1 or 2 runs so many days longer; without them, for life",
               [](Commander& commander, const Game::Words& words) {
                 if (words[1].empty())
                   commander["month_cards"][words[0]]["lifetime"] = true;
                 else
                   extend(commander, words[0], Value(words[1]).whole());
                 return table("month_card")[words[0]].exists();
               });
}

}  // namespace monthcard
