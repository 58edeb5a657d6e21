// The events of luck. Some of them also pay awards for having drawn often enough: claimStep takes such an award, whose
// row the request names by `id`. Earth soul and treasure hunt do both by one claim; without an `id` it draws.
#include "rules/AwardType.h"
#include "rules/modules/Occasions.h"
#include "standin/mail/Mail.h"
#include "standin/passenger/Passengers.h"
#include "standin/recharge/Ledger.h"
#include "standin/specials/Special.h"

namespace specials {
namespace {
constexpr int64_t kFreeDraws = 1;  // a day
constexpr int64_t kCheerPrice = 200, kSoulPrice = 20, kHuntPrice = 50;
constexpr int64_t kSupremeEvery = 10;
constexpr int64_t kDiamondsPerTreasure = 300;

// Narrows the table to the rows of one type before drawing, so the rows of other types have no
// part in the chance.
Value drawOfType(Visit& visit, const std::string& prizes, int64_t type) {
  Value pool = Value::list();
  for (const auto& [id, row] : table(prizes).fields())
    if (row["type"].whole() == type) pool.add(row);
  return visit.commander.drawRow(pool);
}

Value claimStep(Visit& visit, const std::string& steps, const Value& p) {
  const int64_t id = p["id"].whole();
  const Value& row = table(steps)[id];
  // The step must be reached before visit.take is called, since take marks it as claimed. The &&
  // in the next line sees to that: a request that comes too early doesn't use up the claim.
  const bool isReached = row.exists() && visit.count("draws") >= row["times"].whole();
  return isReached && visit.take(id) ? visit.pay(row["award"]) : visit.refuse();
}

// --- Rank prizes by mail. A player's first draw in a run makes an appointment for its end, when his place is looked up

constexpr char kRankingEnds[] = "ranking of draws ends";

// The count must be tested before it is raised: 0 marks the first draw, and later draws find a
// higher count and book nothing. The appointment holds plain values, from which mailRankPrize
// builds a visit again when the run ends.
void countRankedDraw(Visit& visit, const char* prizes) {
  if (visit.count("draws") == 0)
    visit.game.calendar.appoint(visit.run.end, kRankingEnds,
                                Value::record({{"kid", visit.commander.id()},
                                               {"name", visit.name},
                                               {"start", visit.run.start},
                                               {"run", visit.run.id},
                                               {"prizes", prizes}}));
  visit.countUp("draws");
}

void mailRankPrize(Game& game, const Value& booked) {
  Commander& commander = game.world.commanders.at(booked["kid"].whole());
  // The run is rebuilt from the booking, with the present time as its end. A booking without a run
  // id falls back to the start time.
  const Run run{booked["start"].whole(), worldTime(), booked["run"].whole(booked["start"].whole())};
  const Visit visit{game, commander, booked["name"].text(), run, {}};
  const int64_t place = visit.placeIn(visit.rankingBy("draws")).whole();
  // Places for which the table has no row get no mail.
  if (const Value& prize = table(booked["prizes"].text())[place]; prize.exists())
    mail::send(game, commander, mail::Occasion::EventRank, place, prize["award"]);
}

// --- Tavern: each cheer draws a prize, every tenth one from the supreme list

int64_t cheersUntilSupreme(const Visit& visit) { return kSupremeEvery - 1 - visit.count("draws") % kSupremeEvery; }

Value tavernRecord(Visit& visit) {
  Value claimed = Value::record();
  // The client gets the claimed steps as a record with the step as the key, not as a list.
  for (const Value& times : visit.taken().items()) claimed[times.text()] = 1;
  return Value::record({{"special_times", cheersUntilSupreme(visit)},
                        {"free_times", visit.freeLeft(kFreeDraws)},
                        {"rank", visit.rankingBy("draws")},
                        {"server_time", worldTime()},
                        {"uptime", visit.run.end},
                        {"total_times", visit.count("draws")},
                        {"extends_data", claimed}});
}

// A screen shows prizes on a ring, which stops at the prize `key`. It holds either the usual prizes or the supreme
// ones, whichever the next cheer draws from. So of ten cheers, `key` names the prize of the first.
Value cheer(Visit& visit, int times) {
  Value awards, key;
  for (int i = 0; i < times; ++i) {
    // Asked anew for each cheer, as countRankedDraw below moves the count on. Ten cheers that
    // start at 5 draws reach 9 before the fifth, so that one is supreme. Any ten in a row contain
    // exactly one.
    const Value prize = drawOfType(visit, "pub", cheersUntilSupreme(visit) == 0 ? 2 : 1);
    if (i == 0) key = prize["id"];
    awards.add(prize["award"][0]);
    countRankedDraw(visit, "pub_rank");
  }
  Value reply = visit.pay(awards);
  reply["key"] = key;
  return reply;
}

Value cheerOnce(Visit& visit, const Value&) {
  visit.payUnlessFree(kFreeDraws, kCheerPrice);
  return cheer(visit, 1);
}

// Ten cheers for the price of nine, 1800 diamonds. They are paid for directly, without asking for
// a free draw.
Value cheerTenTimes(Visit& visit, const Value&) {
  visit.commander.pay(AwardType::DIAMOND, 9 * kCheerPrice);
  return cheer(visit, 10);
}

Value claimCheers(Visit& visit, const Value& p) { return claimStep(visit, "pub_achieve", p); }

// --- Iron mine: the player digs in shaft `id`, may pay to double the find at the risk of losing it, and carries it
// home

enum MineOp { kDig = 1, kDouble, kCarry };
// Limits both the first find, which is 1 to 10, and the number of doublings. The tables need a
// numbered column for each step.
constexpr int kMineSteps = 10;

// Gives an empty value when there is nothing to double or the steps are used up; workMine refuses
// on that, and the record then shows the price 0. After two doublings it reads the third column,
// such as "price3".
Value doublingOf(const Visit& visit, const std::string& column) {
  if (visit.count("num") == 0 || visit.count("times") >= kMineSteps) return {};
  return table("iron_mine_double")[visit.count("type")][column + std::to_string(visit.count("times") + 1)];
}

Value mineRecord(Visit& visit) {
  return Value::record({{"type", visit.count("type")},
                        {"num", visit.count("num")},
                        {"status", int(visit.count("num") > 0)},
                        {"times", visit.count("times")},
                        {"price", doublingOf(visit, "price").whole()},
                        {"is_success", visit.count("is_success")},
                        {"end_time", visit.run.end}});
}

Value dig(Visit& visit, const Value& shaft) {
  // A find that still lies in the mine bars a new dig, which would overwrite it.
  if (!shaft.exists() || visit.count("num") > 0) return visit.refuse();
  visit.commander.pay(AwardType::DIAMOND, shaft["price"].whole());
  Value finds;
  for (int num = 1; num <= kMineSteps; ++num)
    finds.add(Value::record({{"num", num}, {"weight", shaft["weight" + std::to_string(num)]}}));
  // Replaces the whole progress. `times` is left out on purpose, so the doublings start from the
  // first step again.
  visit.progress =
      Value::record({{"type", shaft["id"]}, {"num", visit.commander.drawRow(finds)["num"]}, {"is_success", 1}});
  return Value::record();
}

Value workMine(Visit& visit, const Value& p) {
  // A request without `op` digs. The find is read here because carrying home sets `num` to 0
  // before the award is made.
  const int64_t op = p["op"].whole(kDig), found = visit.count("num");
  if (op == kDig) return dig(visit, table("iron_mine_dig")[p["id"].whole()]);
  if (op == kCarry && found > 0) {
    visit.progress["num"] = 0;
    // Shaft types count from 1 and follow the order of the award types: type 1 gives BLUE_IRON,
    // type 2 the one after it.
    return visit.pay(Value::list({awardOf(AwardType::BLUE_IRON + visit.count("type") - 1, 0, found)}));
  }
  if (op != kDouble || !doublingOf(visit, "price").exists()) return visit.refuse();
  visit.commander.pay(AwardType::DIAMOND, doublingOf(visit, "price").whole());
  // The chance is in thousandths: a weight of 700 succeeds for the draws 0 to 699. It must be read
  // before `num` and `times` change, because doublingOf depends on both.
  const bool holds = visit.commander.draw(1000) < doublingOf(visit, "weight").whole();
  // A find of 4 becomes 8 or is lost. After a loss `num` is 0, so the player can dig again.
  visit.progress["num"] = holds ? 2 * found : 0;
  visit.progress["is_success"] = int(holds);
  visit.countUp("times");
  return Value::record();
}

// --- Lucky cat

Value catRecord(Visit& visit) {
  Value record = visit.times();
  record["vip_level"] = recharge::vipLevel(visit.commander);
  record["times"] = visit.taken("log").size();
  record["log"] = visit.taken("log");
  return record;
}

Value feedCat(Visit& visit, const Value&) {
  // The log is also the counter: with two entries the third tier is next. After the last tier
  // there is no row, and the request is refused.
  const Value& tier = table("lucky_cat")[visit.taken("log").size() + 1];
  if (!tier.exists() || tier["vip_level"].whole() > recharge::vipLevel(visit.commander)) return visit.refuse();
  visit.commander.pay(AwardType::DIAMOND, tier["need_diamond"].whole());
  const int64_t lot = visit.commander.draw(10);
  // Of the ten lots, 0 picks band 1, 1 to 3 pick band 2 and 4 to 9 pick band 3, so the chances are
  // 10, 30 and 60 percent.
  const std::string band = lot == 0 ? "1" : lot < 4 ? "2" : "3";
  const int64_t least = tier["min_" + band].whole();
  // The + 1 makes the upper bound attainable: from 100 to 150 there are 51 numbers, so 0 to 50 is
  // added to 100.
  const int64_t won = least + visit.commander.draw(tier["max_" + band].whole() - least + 1);
  visit.progress["log"].add(Value::record({{"nickname", visit.commander.nickname()}, {"diamond", won}}));
  return visit.pay(Value::list({awardOf(AwardType::DIAMOND, 0, won)}));
}

// --- Leader's treasure: recharges earn draws; a draw from pool 1, 2 or 3 uses up as many of them

Value treasureRecord(Visit& visit) {
  const int64_t diamonds = recharge::diamondsBought(visit.commander, visit.run.start);
  // Whole division drops the rest: 1000 diamonds earn 3 draws. After one draw from pool 2 there is
  // 1 left, as `draws` counts what was used up and not how often he drew.
  return Value::record({{"end_time", visit.run.end},
                        {"diamond", diamonds},
                        {"left_times", diamonds / kDiamondsPerTreasure - visit.count("draws")}});
}

Value drawTreasure(Visit& visit, const Value& p) {
  const int64_t pool = p["id"].whole(1);
  // The same record that the client sees decides whether enough draws are left, so the two can't
  // disagree.
  if (pool < 1 || pool > 3 || treasureRecord(visit)["left_times"].whole() < pool) return visit.refuse();
  visit.countUp("draws", pool);
  return visit.pay(drawOfType(visit, "head_treasure", pool)["award"]);
}

// --- Earth soul

Value soulRecord(Visit& visit) {
  // Looked up once, so that the list and the player's own place come from the same ranking.
  const Value ranking = visit.rankingBy("draws");
  Value record = visit.times();
  record["left_free_times"] = visit.freeLeft(kFreeDraws);
  record["rank"] = Value::record({{"rank_list", ranking}, {"my_rank", visit.placeIn(ranking)}});
  record["achieve_award"] = visit.taken();
  record["total_times"] = visit.count("draws");
  return record;
}

Value drawSoul(Visit& visit, const Value& p) {
  // A claim returns here, so it neither costs anything nor counts as a draw.
  if (p["id"].exists()) return claimStep(visit, "earth_soul_achieve", p);
  visit.payUnlessFree(kFreeDraws, kSoulPrice);
  countRankedDraw(visit, "earth_soul_rank");
  return visit.pay(visit.commander.drawRow(table("earth_soul_award"))["award"]);
}

// --- Elite recruitment: awards for recruiting passengers, the crews of tanks

Value eliteRecord(Visit& visit) {
  // Here `draws` is the number of passengers recruited during the run. The deed handler in
  // addDraws raises it.
  return Value::record({{"end_time", visit.run.end}, {"times", visit.count("draws")}, {"award_list", visit.taken()}});
}

Value claimElite(Visit& visit, const Value& p) { return claimStep(visit, "mid_autumn", p); }

// --- Treasure hunt. A claim with the `id` "rank" takes the prize for the player's place.

Value huntRecord(Visit& visit) {
  const Value ranking = visit.rankingBy("draws");
  const int64_t place = visit.placeIn(ranking).whole();
  // There is a prize to take only once the event is closed, when the places no longer change
  // through new draws.
  const bool hasWon = visit.isClosed() && table("search_treasure_rank")[place].exists();
  return Value::record({{"start_time", visit.run.start},
                        {"end_time", visit.closing()},
                        {"diamond", visit.count("spent")},
                        {"award_list", visit.taken()},
                        {"rank_award", int(hasWon)},
                        {"rank_award_get", int(visit.hasTaken("rank", "prizes"))},
                        {"myrank", place},
                        {"free_times", visit.freeLeft(kFreeDraws)},
                        {"times", visit.count("draws")},
                        {"cost", kHuntPrice},
                        {"rank_list", ranking}});
}

Value hunt(Visit& visit, const Value& p) {
  // Must come before the test for any `id`, or "rank" would be taken for a step's number.
  if (p["id"] == "rank") {
    const Value record = huntRecord(visit);
    // The mark goes under "prizes", apart from those of the steps, so that it doesn't appear in
    // `award_list`.
    if (!record["rank_award"].flag() || !visit.take("rank", "prizes")) return visit.refuse();
    return visit.pay(table("search_treasure_rank")[record["myrank"].whole()]["award"]);
  }
  if (p["id"].exists()) return claimStep(visit, "search_treasure_times", p);
  // Only drawing ends with the closing. The claims above are still answered, and the prize for the
  // place can't be had earlier.
  if (visit.isClosed()) return events::refuseAsOver(visit.game);
  // Adds what payUnlessFree reports as paid; the record shows the sum as `diamond`.
  visit.countUp("spent", visit.payUnlessFree(kFreeDraws, kHuntPrice));
  visit.countUp("draws");
  return visit.pay(visit.commander.drawRow(table("search_treasure"))["award"]);
}
}  // namespace

// Registers each event with the function that describes it and the one that answers its requests.
// The tavern has two further methods, for ten cheers and for its steps, since its main request
// only draws.
void addDraws(Game& game) {
  using namespace ModuleType;
  add(game, {PUB,
             1,
             tavernRecord,
             cheerOnce,
             nullptr,
             {{"Activity.many_jiuguan", cheerTenTimes}, {"Activity.pub_achieve", claimCheers}}});
  add(game, {IRON_MINE, 3, mineRecord, workMine, "activity_info"});
  add(game, {LUCKY_CAT, 5, catRecord, feedCat, "activity_info"});
  add(game, {HEAD_TREASURE, 7, treasureRecord, drawTreasure});
  add(game, {EARTH_SOUL, 9, soulRecord, drawSoul});
  add(game, {OUTSTANDING, 11, eliteRecord, claimElite, "activity_info"});
  add(game, {SEARCH_TREASURE, 13, huntRecord, hunt, "search_treasure"});
  game.calendar.onAppointment(kRankingEnds, [&game](const Value& booked) { mailRankPrize(game, booked); });
  game.onDeed(passenger::kRecruited, [&game](Commander& commander, const Deed& deed) {
    // Recruits made while the event isn't running for this commander don't count.
    if (!events::runOf(game, commander, OUTSTANDING)) return;
    // No visit exists here, so the count is written straight to the stored progress. A deed can
    // stand for several recruits, hence deed.count and not 1.
    commander["events"][OUTSTANDING]["draws"] = commander["events"][OUTSTANDING]["draws"].whole() + deed.count;
  });
}

}  // namespace specials
