// The special events that sell something, or reward those who recharge.
#include <algorithm>

#include "rules/AwardType.h"
#include "rules/modules/Occasions.h"
#include "standin/recharge/Ledger.h"
#include "standin/specials/Special.h"

namespace specials {
namespace {
// Cash is cut to whole units by division: 19 diamonds count as 1 cash.
constexpr int64_t kDiamondsPerCash = 10;
// Each number is used twice or carries a rule: kBonusDays is the length of the bonus event and
// also the `day` of its last row, so changing it means changing the table as well.
constexpr int64_t kBonusDays = 7, kTreasuryDays = 14;
constexpr int kMarketSlots = 6;
constexpr int64_t kFreeRefreshes = 3, kRefreshPrice = 20;

// --- Recharge bonus: each day one more row is on sale; the last one is for players who have bought all the others

int64_t dayOfRun(const Visit& visit) { return (worldTime() - visit.run.start) / kDay + 1; }

// The days that `taken` holds are the `day` values of the rows bought, not the ids that the client
// sends. The day of the run begins at 1, since the division gives 0 during the first 24 hours.
Value bonusRecord(Visit& visit) {
  Value record = visit.times();
  record["day"] = dayOfRun(visit);
  record["buy_list"] = visit.taken();
  return record;
}

Value buyBonus(Visit& visit, const Value& p) {
  const Value& row = table("recharge_bonus")[p["id"].whole()];
  const int64_t day = row["day"].whole();
  // On day 3 the rows for days 1 to 3 are open, and a missed day can still be bought later. The
  // row for day 7 ignores the date: it opens as soon as six other days are taken, which can
  // already be so on day 6.
  const bool isOpen = day == kBonusDays ? visit.taken().size() == kBonusDays - 1 : day <= dayOfRun(visit);
  if (!row.exists() || !isOpen || !visit.take(day)) return visit.refuse();
  visit.commander.pay(AwardType::DIAMOND, row["price"].whole());
  return visit.pay(row["award"]);
}

// --- Recharge ranking

// What a player has recharged while the ranking was open, in dollars like the prizes' table.
double rankedMoney(const Visit& visit, const Commander& player) {
  // The period ends at closing(), a day before the run does, so with the usual four days only the
  // first three count. Recharges on the last day, when prizes are claimed, can't move a place any
  // more.
  return moneyFor(recharge::diamondsBought(player, visit.run.start, visit.closing()), StoreMoney::Dollars);
}

// The ranking is worked out anew from the ledger at each call; only the mark "rank", set by a
// claim, is kept in the progress. A player beyond the places that ranking() lists has no row
// there, so his `my_rank` is 0.
Value doyenRecord(Visit& visit) {
  const Value ranking = visit.ranking([&](const Commander& player) { return rankedMoney(visit, player); });
  return Value::record({{"start_time", visit.run.start},
                        {"end_time", visit.closing()},
                        {"award_start_time", visit.closing()},
                        {"award_end_time", visit.run.end},
                        {"amount", rankedMoney(visit, visit.commander)},
                        {"my_rank", visit.placeIn(ranking).whole()},
                        {"is_draw_award", int(visit.hasTaken("rank"))},
                        {"rank_list", ranking}});
}

// The first row that fits both place and amount decides, so the table must go from the best prize
// down. A player in place 2 who has paid too little for the row of rank 2 moves on to the next row
// whose `rank` is 2 or more and whose `amount` he reaches. The client's parameters play no part.
Value claimDoyen(Visit& visit, const Value&) {
  const Value record = doyenRecord(visit);
  // A player who has paid less than his place asks for gets the best prize below it that he has paid enough for.
  for (const auto& [rank, row] : table("recharge_doyen").fields())
    if (const int64_t place = record["my_rank"].whole();
        place > 0 && place <= row["rank"].whole() && record["amount"].number() >= row["amount"].number())
      return visit.isClosed() && visit.take("rank") ? visit.pay(row["award"]) : visit.refuse();
  // Reached when he has no place in the ranking, or has paid less than every row open to his place
  // asks for.
  return visit.refuse();
}

// --- Server-wide welfare: rewards for the cash that all players together have recharged

int64_t cashSince(const Commander& player, int64_t time) {
  // The sum is divided, not each recharge: two recharges of 15 diamonds make 3 cash, not 2.
  return recharge::diamondsBought(player, time) / kDiamondsPerCash;
}

// Two measures stand side by side here: `num` is the cash of all players, which opens the rewards,
// while `amount` is the visitor's own recharges in the money of his store. claimWelfare uses both.
Value welfareRecord(Visit& visit) {
  int64_t cash = 0, payers = 0;
  for (const auto& [id, player] : visit.game.world.commanders) {
    const int64_t his = cashSince(player, visit.run.start);
    cash += his;
    // Each player's cash is cut to whole units before it is added, so two players with 15 diamonds
    // each bring 2 cash. Someone with fewer than 10 diamonds counts neither as cash nor as a
    // payer.
    payers += his > 0;
  }
  Value record = visit.times();
  record["num"] = cash;
  record["realNum"] = payers;
  record["amount"] =
      moneyFor(recharge::diamondsBought(visit.commander, visit.run.start), recharge::moneyOf(visit.commander));
  record["award_list"] = visit.taken();
  return record;
}

Value claimWelfare(Visit& visit, const Value& p) {
  const Value& row = table("all_recharge")[p["id"].whole()];
  const Value record = welfareRecord(visit);
  if (!row.exists() || record["num"].whole() < row["num"].whole() || !visit.take(row["id"])) return visit.refuse();
  Value awards = row["all_award"];
  // Everybody may claim `all_award` once the server has reached the goal; `recharge_award` comes
  // on top only for those who have recharged during this run themselves.
  if (record["amount"].number() > 0)
    for (const Value& award : row["recharge_award"].items()) awards.add(award);
  return visit.pay(awards);
}

// --- Packs for diamonds, some only from a VIP level on, and the discount sale

Value packsRecord(Visit& visit) { return Value::record({{"endtime", visit.run.end}, {"goodlist", visit.taken()}}); }

// This serves both as the event's claim and as the method Activity.grouppurchase, so the pack's id
// may come as `goodid` or, failing that, as `id`. The VIP level is checked first because it has a
// refusal of its own. Each pack sells once a run.
Value buyPack(Visit& visit, const Value& p) {
  const Value& row = table("grouppurchase")[p["goodid"].whole(p["id"].whole())];
  if (row["vip_limit"].whole() > recharge::vipLevel(visit.commander)) return visit.game.refuse(Refusal::kVipTooLow);
  if (!row.exists() || !visit.take(row["id"])) return visit.refuse();
  visit.commander.pay(AwardType::DIAMOND, row["number"].whole());
  return visit.pay(row["award"]);
}

Value saleRecord(Visit& visit) {
  Value goods = Value::record();
  for (const auto& [id, row] : table("discount").fields())
    goods[id] = Value::record({{"id", row["id"]}, {"times", visit.count(id)}});
  return Value::record({{"end_time", visit.run.end}, {"goodlist", goods}});
}

// The price comes from `expend`, a whole cost and not just a number of diamonds. The purchase is
// counted under the row's `id`, while saleRecord reads the counter by the table's key, so the two
// must be equal in the table.
Value buyOnSale(Visit& visit, const Value& p) {
  const Value& row = table("discount")[p["good_id"].whole(p["id"].whole())];
  if (!row.exists()) return visit.refuse();
  visit.commander.pay(row["expend"]);
  visit.countUp(row["id"].text());
  return visit.pay(row["award"]);
}

// --- New-year supply. Stores have different product ids, so a recharge counts as the largest product that it would pay
// for.

Value newYearRecord(Visit& visit) {
  Value bought = Value::list();
  for (const recharge::Entry& entry : recharge::rechargesOf(visit.commander, visit.run.start)) {
    // The last row that fits wins, so the table must be sorted by `gem`, rising. With rows of 60,
    // 300 and 980, a recharge of 500 counts as the product for 300, and one of 50 counts as none.
    // A product stands in the list once for each such recharge.
    Value largest;
    for (const auto& [id, row] : table("spring_festival").fields())
      if (row["gem"].whole() <= entry.diamonds) largest = row["product_id"];
    if (largest.exists()) bought.add(largest);
  }
  return Value::record({{"end_time", visit.run.end}, {"recharge_list", bought}, {"award_list", visit.taken()}});
}

// The id here is a product id, not a key of the table, hence the search. A large recharge opens
// only its own product and not the smaller ones, and buying the same product twice still gives one
// award.
Value claimNewYear(Visit& visit, const Value& p) {
  const Value record = newYearRecord(visit);
  for (const auto& [id, row] : table("spring_festival").fields())
    if (row["product_id"] == p["id"] && std::ranges::count(record["recharge_list"].items(), p["id"]) > 0 &&
        visit.take(p["id"]))
      return visit.pay(row["award"]);
  return visit.refuse();
}

// --- Daily recharge

Value dailyRecord(Visit& visit) {
  // A new day replaces the whole progress, so yesterday's `taken` goes too and every tier can be
  // claimed again. This happens while the record is made, so whatever reads or changes the
  // progress must call dailyRecord first.
  if (visit.count("day") != today()) visit.progress = Value::record({{"day", today()}});
  int64_t diamonds = 0;
  for (const recharge::Entry& entry : recharge::rechargesOf(visit.commander, visit.run.start))
    if (dayOf(entry.time) == visit.count("day")) diamonds += entry.diamonds;
  return Value::record(
      {{"end_time", visit.run.end}, {"cash", diamonds / kDiamondsPerCash}, {"award_list", visit.taken()}});
}

Value claimDaily(Visit& visit, const Value& p) {
  const Value& row = table("pay_everyday")[p["id"].whole()];
  // dailyRecord must run before take(): it clears yesterday's marks, which would otherwise block
  // today's claim. The mark is the tier's `cash` and not its id, so `award_list` holds amounts of
  // cash.
  const bool isReached = row.exists() && dailyRecord(visit)["cash"].whole() >= row["cash"].whole();
  return isReached && visit.take(row["cash"]) ? visit.pay(row["award"]) : visit.refuse();
}

// --- Treasury: each tier that the player's recharges reach pays `num` diamonds a day, up to `combination` in all

std::string treasuryCounter(const std::string& tier) { return "treasury " + tier; }

// The counter named after a tier holds the diamonds drawn so far, not the number of draws. With a
// `num` of 50 and a `combination` of 700, three draws leave 550.
Value treasuryRecord(Visit& visit) {
  Value record = visit.times();
  record["cash"] = cashSince(visit.commander, visit.run.start);
  for (const auto& [id, tier] : table("kelubo_treasury").fields())
    record["list"][id] = Value::record({{"left", tier["combination"].whole() - visit.count(id)},
                                        {"is_draw", visit.commander.today(treasuryCounter(id))}});
  return record;
}

Value drawFromTreasury(Visit& visit, const Value& p) {
  const std::string id = p["id"].text();
  const Value &tier = table("kelubo_treasury")[id], record = treasuryRecord(visit), &state = record["list"][id];
  if (record["cash"].whole() < tier["cash"].whole() || state["left"].whole() <= 0 || state["is_draw"].flag())
    return visit.refuse();
  // A draw is noted in two places: the progress adds up the diamonds for `left`, and the
  // commander's counter for today makes `is_draw` true until the next day.
  visit.countUp(id, tier["num"].whole());
  visit.commander.countToday(treasuryCounter(id));
  return visit.pay(Value::list({awardOf(AwardType::DIAMOND, 0, tier["num"].whole())}));
}

// --- Black market

void stockMarket(Visit& visit) {
  // All slots are filled afresh, also those already bought, and `is_buy` begins at 0 in each. The
  // keys "1" to "6" are what buyAtMarket expects as `id`.
  for (int slot = 1; slot <= kMarketSlots; ++slot) {
    Value goods = visit.commander.drawRow(table("market"));
    goods["is_buy"] = 0;
    visit.progress["list"][std::to_string(slot)] = goods;
  }
}

// The first look at the market in a run stocks it. The goods then stay the same until a refresh,
// because they are kept in the progress; without that first look buyAtMarket finds nothing to
// sell.
Value marketRecord(Visit& visit) {
  if (!visit.progress["list"].exists()) stockMarket(visit);
  return Value::record({{"list", visit.progress["list"]},
                        {"ftimes", visit.freeLeft(kFreeRefreshes)},
                        {"position", visit.progress["position"].text()},
                        {"uptime", visit.run.end}});
}

Value refreshMarket(Visit& visit, const Value& p) {
  constexpr size_t kLongestPosition = std::string_view("1-2-3").size();
  const std::string position = p["pos"].text();
  // The position is kept just as the client sends it. A text of more than five characters, the
  // length of "1-2-3", leaves the former position in place, but the refresh goes on.
  if (position.size() <= kLongestPosition) visit.progress["position"] = position;
  visit.payUnlessFree(kFreeRefreshes, kRefreshPrice);
  stockMarket(visit);
  return Value::record();
}

Value buyAtMarket(Visit& visit, const Value& p) {
  const std::string slot = p["id"].text();
  const Value goods = visit.progress["list"][slot];
  if (!goods.exists() || goods["is_buy"].flag()) return visit.refuse();
  // `coin` is the award type of the currency to pay in. Adding 0.5 before the cut to a whole
  // number rounds the price: 99 at a discount of 0.5 is 49.5 and costs 50.
  visit.commander.pay(int(goods["coin"].whole()),
                      int64_t(goods["original"].number() * goods["discount"].number() + 0.5));
  // The mark has to go into the progress, for `goods` is only a local value and perform() stores
  // nothing but the progress.
  visit.progress["list"][slot]["is_buy"] = 1;
  return visit.pay(goods["award"]);
}
}  // namespace

// The shifts spread the starts over the cycle of sixteen days; events without `days` last four, so
// neighbours overlap. Where a name follows the claim, as with "all_recharge", the claim's reply
// holds the record in that field.
void addOffers(Game& game) {
  using namespace ModuleType;
  add(game, {.name = BONUS, .shift = 0, .record = bonusRecord, .claim = buyBonus, .days = kBonusDays});
  add(game, {RECHARGE_DOYEN, 2, doyenRecord, claimDoyen});
  add(game, {ALL_RECHARGE, 4, welfareRecord, claimWelfare, "all_recharge"});
  add(game, {GROUPPURCHASE, 6, packsRecord, buyPack, "grouppurchase", {{"Activity.grouppurchase", buyPack}}});
  add(game, {DISCOUNT_SALE, 8, saleRecord, buyOnSale, nullptr, {{"activity.discount_pay", buyOnSale}}});
  add(game, {NEWYEAR_SUPPLY, 10, newYearRecord, claimNewYear});
  add(game, {PAY_EVERYDAY, 12, dailyRecord, claimDaily, nullptr, {{"payeveryday.get", justLook}}});
  add(game, {MARKET, 14, marketRecord, buyAtMarket, nullptr, {{"Activity.refresh_market", refreshMarket}}});
  add(game, {.name = KELUBO_TREASURY,
             .shift = 14,
             .record = treasuryRecord,
             .claim = drawFromTreasury,
             .methods = {{"kelubotreasury.get", justLook}},
             .days = kTreasuryDays});
}

}  // namespace specials
