/*
 * Runs both sides of the card draw, from the check whether a draw is free to the reply. drawCards
 * picks the prizes first, then charges for them, then raises the count of cards, because the
 * choice of prizes looks at the counts as they stood before this draw. Apart from the daily
 * counter, the state lies in the commander's recruit record: due times, orders, paid draws, cards
 * drawn and claimed milestones. The state reply, the red dots and the check before a draw share
 * the same helpers, so they agree on what is free.
 */
#include "standin/card/Cards.h"

#include <algorithm>

#include "rules/AwardType.h"
#include "standin/Tables.h"

namespace card {
namespace {
constexpr int64_t kFreeOnTheLeft = 5;  // draws a day
constexpr int64_t kLeftCooldown = 10 * kMinute, kRightCooldown = kDay;
constexpr char kFreeDraws[] = "free battlefield draws";

int64_t freeDrawsLeft(const Commander& commander) { return kFreeOnTheLeft - commander.today(kFreeDraws); }
// Free draws on the right side from the reinforcement orders that the commander has used; he has them besides the free
// draw that he gets each day.
int64_t ordersLeft(const Commander& commander, Draw::Side side) {
  return side == Draw::Right ? commander["recruit"]["orders"].whole() : 0;
}
int64_t dueAt(const Commander& commander, Draw::Side side) {
  // An order in hand makes the draw due at once, whatever the daily cooldown says, since 0 lies in
  // the past.
  if (ordersLeft(commander, side)) return 0;
  return commander["recruit"]["due"][Draw{side, Draw::Free}.name()].whole();
}
bool isFree(const Commander& commander, Draw::Side side) {
  // The left side needs both an elapsed cooldown and a draw left today; the right side has no
  // daily limit beyond its cooldown of a day.
  return dueAt(commander, side) <= worldTime() && (side == Draw::Right || freeDrawsLeft(commander) > 0);
}

bool isClaimable(const Commander& commander, const Value& milestone) {
  const Value& recruit = commander["recruit"];
  return milestone.exists() && recruit["total"].whole() >= milestone["times"].whole() &&
         !std::ranges::count(recruit["claimed"].items(), milestone["id"]);
}

// The type of award that the screen promises for this draw; 0 for none. On the right, a tank comes with the commander's
// very first draw, with the first that he pays for, and with each draw of ten cards.
int promiseOf(const Commander& commander, Draw draw) {
  if (draw.side == Draw::Left) return draw.type == Draw::Ten ? AwardType::STORAGE : 0;
  // A free draw looks at all cards drawn, a paid one at paid draws. So a commander who starts with
  // a free draw is promised a tank again when he first pays, but one who starts by paying gets no
  // promise on a later free draw.
  const bool isFirst = commander["recruit"][draw.type == Draw::Free ? "total" : "paid"].whole() == 0;
  return isFirst || draw.type == Draw::Ten ? AwardType::TANK : 0;
}

// Draws the cards by their weights. If none of them holds the type of award that the screen promises, one is replaced
// by a card that does.
Value drawPrizes(Commander& commander, Draw draw) {
  const Value& pool = table(draw.side == Draw::Left ? "recruit_one" : "recruit_two");
  const int promised = promiseOf(commander, draw);
  const auto keepsPromise = [&](const Value& row) { return row["award"][0]["type"].whole() == promised; };
  std::vector<Value> rows;
  for (int card = 0; card < draw.cards(); ++card) rows.push_back(commander.drawRow(pool));
  if (promised && std::ranges::none_of(rows, keepsPromise)) {
    Value sure = Value::list();
    for (const auto& [id, row] : pool.fields())
      if (keepsPromise(row)) sure.add(row);
    // The replaced position is drawn too, so the sure card can lie anywhere among the ten; with a
    // single card it is position 0.
    rows[commander.draw(draw.cards())] = commander.drawRow(sure);
  }
  Value prizes = Value::list();
  for (const Value& row : rows) prizes.add(row["award"][0]);
  return prizes;
}

void charge(Commander& commander, Draw draw) {
  // Orders are used up before the daily free draw, whose due time stays as it was.
  if (draw.type == Draw::Free && ordersLeft(commander, draw.side)) {
    commander["recruit"]["orders"] = ordersLeft(commander, draw.side) - 1;
  } else if (draw.type == Draw::Free) {
    const int64_t cooldown = draw.side == Draw::Left ? kLeftCooldown : kRightCooldown;
    commander["recruit"]["due"][draw.name()] = worldTime() + cooldown;
    if (draw.side == Draw::Left) commander.countToday(kFreeDraws);
  } else if (draw.side == Draw::Left) {
    commander.pay(AwardType::STORAGE, Draw::kRecruitOrder, draw.price());
  } else {
    commander.pay(AwardType::DIAMOND, draw.price());
    // This counts draws, not cards: a draw of ten raises it by 1 but the total by 10.
    commander["recruit"]["paid"] = commander["recruit"]["paid"].whole() + 1;
  }
}
}  // namespace

Value stateOf(const Commander& commander) {
  const Value& recruit = commander["recruit"];
  bool hasPrize = false;
  for (const auto& [id, milestone] : table("recruit_achievement").fields())
    hasPrize |= isClaimable(commander, milestone);
  Value state;
  state["recruit1"] =
      Value::record({{"cd_time", dueAt(commander, Draw::Left)}, {"left_times", freeDrawsLeft(commander)}});
  state["recruit2"] = Value::record({{"cd_time", dueAt(commander, Draw::Right)},
                                     {"redpoint", int(hasPrize)},
                                     {"diamond_times", recruit["paid"].whole()},
                                     {"total_times", recruit["total"].whole()}});
  if (recruit["claimed"].exists()) state["recruit2"]["achievement_award_list"] = recruit["claimed"];
  return Value::record({{"recruit", state}});
}

Value drawCards(const Game& game, Commander& commander, Draw::Side side, int64_t type) {
  // The range must be checked before the cast to the enum below.
  if (type < Draw::Free || type > Draw::Ten) return game.refuse("There is no such draw.", "没有这种招募方式。");
  const Draw draw{side, Draw::Type(type)};
  if (draw.type == Draw::Free && !isFree(commander, side))
    return game.refuse("Your next free draw isn't due yet.", "免费招募的时间还未到。");
  const Value prizes = drawPrizes(commander, draw);
  charge(commander, draw);
  if (side == Draw::Right) commander["recruit"]["total"] = commander["recruit"]["total"].whole() + draw.cards();
  Value reply = stateOf(commander);
  reply["award"] = commander.receive(prizes);
  commander.did(kDrewCards, draw.cards(), Value::record({{"side", int(side)}, {"is_free", draw.type == Draw::Free}}));
  return reply;
}

Value claim(const Game& game, Commander& commander, const Value& milestone) {
  if (!isClaimable(commander, milestone)) return game.refuse("This prize can't be claimed.", "该奖励无法领取。");
  // Marking comes before the state is read, so the reply's red point no longer counts this prize.
  commander["recruit"]["claimed"].add(milestone["id"]);
  Value reply = stateOf(commander);
  reply["award"] = commander.receive(milestone["award"]);
  return reply;
}

void keepOrders(Commander& commander, const Deed& deed) {
  // Deeds of other used items pass by here. With 2 orders left, using 3 more gives 5.
  if (deed.details["id"] == Draw::kReinforcementOrder)
    commander["recruit"]["orders"] = ordersLeft(commander, Draw::Right) + deed.count;
}

void tellDots(Commander& commander, Value& dots) {
  dots["battlefield"] = int(isFree(commander, Draw::Left));
  dots["reinforce"] = int(isFree(commander, Draw::Right));
}

}  // namespace card
