// The four rooms of a clan's club: vault, farm, dice and banquets. How often a member may do something there is limited
// by the day; the computer's members take part by their whims.
#include <algorithm>

#include "rules/AwardType.h"
#include "standin/Ranking.h"
#include "standin/Tables.h"
#include "standin/legion/Clan.h"

namespace legion {

using namespace Legion;

namespace {
// Handles what members do in the club's rooms and lets the computer's members take part.
// installClub ties each room's requests to an order behind a check of the clan's level; the orders
// change the clan and the member's record, and most end by returning the room's main view. Limits
// rest on counters in the member's `today`, which must be checked before anything is paid and
// raised before the reply is built. Banquets have a life of their own: they live in the clan's
// `parties`, fill up through visits and a repeating calendar job, and leave a debt in each
// player's record that is paid when he next looks in.
Value unknown(const Game& game) { return game.refuse("The club doesn't have that.", "俱乐部没有该项目。"); }

// Every member takes part, also one without points.
Ranking rankedBy(const Clan& clan, const std::function<int64_t(int64_t kid)>& pointsOf) {
  Ranking members;
  for (const int64_t kid : clan.members()) members.push_back({kid, pointsOf(kid)});
  return ranked(members);
}

// The rank is the place in `scores`: the list's size before the addition, plus one. Equal scores
// therefore still get consecutive ranks here.
Value listOf(const Game& game, const Ranking& scores) {
  Value list = Value::list();
  for (const Standing& one : scores)
    list.add(Value::record(
        {{"rank", list.size() + 1}, {"name", personOf(game, one.id)["name"]}, {"score", one.score}, {"kid", one.id}}));
  return list;
}

// --- The vault

struct Gift {
  // What the member pays with, as an AwardType. Of the other fields, `price` leaves his purse,
  // `contribution` is credited to him, and `exp` goes to the clan.
  int currency;
  int64_t price, contribution, exp;
};
// The order matters: a client's `type` is the index plus one, bank() sends the prices under the
// same numbers, and letComputersDonate takes the silver gift by its index.
constexpr Gift kGifts[] = {{AwardType::DIAMOND, 20, 20, 80}, {AwardType::SILVER, 20000, 10, 20}};
// Both kinds of gift count together towards this limit.
constexpr int64_t kGiftsADay = 20;

// The clan's level sets the base amounts and the member's post the ratio, both as they are at the
// moment of the call. A promotion before the salary is drawn thus raises that day's salary.
Value salaryOf(const Clan& clan, const Commander& member) {
  const Value& bases = table("legion_level")[clan.level()];
  const double ratio = table("legion_user_score")[clan.postOf(member.id())]["ratio"].number();
  const auto share = [&](int type, const char* base) {
    // Adding .5 before the cut to a whole number rounds to the nearest: a base of 15 at a ratio of
    // 1.5 gives 22.5, and so 23.
    return awardOf(type, 0, int64_t(bases[base].number() * ratio + .5));
  };
  return Value::list({share(AwardType::SILVER, "money_base"), share(AwardType::EXP_CARD, "exp_card_base"),
                      share(AwardType::TECHNOLOGY_HAMMER, "tech_base")});
}

// The unused third parameter gives it the shape of a MemberOrder; its default lets give() end with
// the same view.
Value bank(const Clan& clan, const Commander& member, const Value& = {}) {
  Value reply = clan.standingOf(member);
  reply["list"] =
      listOf(clan.game(), rankedBy(clan, [&](int64_t kid) { return clan["members"][kid]["contribution"].whole(); }));
  reply["award"] = salaryOf(clan, member);
  reply["cost_arr"] = Value::record({{"1", kGifts[0].price}, {"2", kGifts[1].price}});
  return reply;
}

// Only the credit: paying and counting are up to the caller, and the computer's members do
// neither. Three silver gifts add 30 to the member's contribution and 60 to the clan's experience.
void donate(Clan& clan, int64_t kid, const Gift& gift, int64_t times = 1) {
  const std::string key = std::to_string(kid);
  clan["members"][key]["contribution"] = clan["members"][key]["contribution"].whole() + times * gift.contribution;
  clan.learn(times * gift.exp);
}

// Some of the computer's members give almost daily, others hardly ever.
void letComputersDonate(Clan& clan) {
  constexpr int64_t kMostGifts = 4;
  for (const int64_t kid : clan.members()) {
    // Day 0 stands for no real day, so `zeal` stays the same for a member while `whim` changes
    // daily. With a zeal of 900 he gives on about nine days in ten, with a zeal of 0 never.
    const int64_t whim = whimOf(kid, today()), zeal = whimOf(kid, 0);
    // The same whim also sets the number of gifts, 1 to 4: a whim of 602 leaves 2 when divided by
    // 4, so he gives three times.
    if (isComputerHeld(kid) && whim < zeal) donate(clan, kid, kGifts[1], 1 + whim % kMostGifts);
  }
}

Value give(Clan& clan, Commander& member, const Value& p) {
  const int64_t type = p["type"].whole();
  // Keeps the index type - 1 within kGifts.
  if (type < 1 || type > std::ssize(kGifts)) return unknown(clan.game());
  if (member.today("clan gifts") >= kGiftsADay)
    return clan.game().refuse("No donations left today.", "今日捐献次数已用完。");
  const Gift& gift = kGifts[type - 1];
  // By now the kind and the daily limit have been checked, so a refused gift costs nothing. The
  // credit follows the payment.
  member.pay(gift.currency, gift.price);
  member.countToday("clan gifts");
  donate(clan, member.id(), gift);
  member.did(kDonated);
  return bank(clan, member);
}

// The daily counter serves as a mark here: anything above 0 means that today's salary is gone.
Value drawSalary(Clan& clan, Commander& member, const Value&) {
  if (member.today(kSalaryDrawn)) return clan.game().refuse(Refusal::kNothingToClaim);
  member.countToday(kSalaryDrawn);
  return Value::record({{"award", member.receive(salaryOf(clan, member))}});
}

// --- The farm. Today's harvests lie in the world, by the clans' ids: who has harvested (`kid`), and which kind (`tag`)

constexpr char kHarvests[] = "clan harvests";

// Enters the harvest for the whole clan and gives the clan its experience. The price and the
// member's own counter are harvest()'s business, as the computer's members have neither.
void bringIn(Clan& clan, int64_t kid, const Value& kind) {
  clan.game().world.shared["today"][kHarvests][std::to_string(clan.id())].add(
      Value::record({{"kid", kid}, {"tag", kind["tag"]}}));
  clan.learn(kind["legion_exp"].whole());
}

bool hasHarvested(const Clan& clan, int64_t kid) {
  // Read through a const view, since a mere question should leave the shared record as it is.
  const Value& harvests = std::as_const(clan.game().world.shared)["today"][kHarvests][clan.id()];
  return std::ranges::any_of(harvests.items(), [kid](const Value& harvest) { return harvest["kid"].whole() == kid; });
}

// `farm_num` counts the harvests of the whole clan today, those of the computer's members
// included. harvest() relies on it for the clan's limit.
Value farm(Clan& clan, const Commander& member, const Value& = {}) {
  Value harvests = Value::list();
  for (const Value& harvest : clan.game().world.shared["today"][kHarvests][clan.id()].items())
    harvests.add(
        Value::record({{"nickname", personOf(clan.game(), harvest["kid"].whole())["name"]}, {"tag", harvest["tag"]}}));
  return Value::record({{"farm_num", harvests.size()},
                        {"is_get", member.today("clan harvest") > 0},
                        {"msg_list", harvests},
                        {"legion_info", clan.info()}});
}

Value harvest(Clan& clan, Commander& member, const Value& p) {
  Game& game = clan.game();
  const Value& kind = table("legion_farm")[p["id"].whole()];
  if (!kind.exists()) return unknown(game);
  // Two limits apply: one harvest a day for the member, and FARM_MAX_NUM for the clan as a whole.
  if (member.today("clan harvest") || farm(clan, member)["farm_num"].whole() >= FARM_MAX_NUM)
    return game.refuse("No harvests left today.", "今日收获次数已用完。");
  const int currency = int(kind["cost_type"].whole());
  // Only silver prices grow with the member's level: a cost_num of 500 is 15000 silver at level
  // 30, but 500 of another currency at any level.
  member.pay(currency, kind["cost_num"].whole() * (currency == AwardType::SILVER ? member.level() : 1));
  member.countToday("clan harvest");
  bringIn(clan, member.id(), kind);
  member.did(kHarvested);
  return farm(clan, member);
}

// --- The dice. A player's record holds his points in `dice`, by day.

constexpr int64_t kThrowsADay = 5;
// Five throws of three dice bring 15 to 90 points, 52.5 on average, so the second milestone takes
// slightly more than average luck.
constexpr std::pair<int64_t, int64_t> kMilestones[] = {{30, 10}, {55, 30}};  // points, diamonds

constexpr char kRankPrize[] = "clan dice rank", kFormerRank[] = "rank by yesterday's dice";
std::string prizeName(int64_t points) { return "clan dice prize " + std::to_string(points); }

// A player's points come from his record, those of the computer's members from their whims. The
// latter need no storage, because the same member and day lead to the same points, for yesterday
// as well as for today.
Ranking diceRanking(const Clan& clan, int64_t day) {
  return rankedBy(clan, [&](int64_t kid) -> int64_t {
    if (const Commander* player = clan.game().world.find(kid)) return (*player)["dice"][day].whole();
    const int64_t whim = whimOf(kid, day);
    // A whim below 600 means that he plays and gets 25 to 64 points: 130 leaves 10 when divided by
    // 40, which makes 35. From 600 on he doesn't play and has 0.
    return whim < 600 ? 25 + whim % 40 : 0;
  });
}

// Notes the players' ranks by yesterday's dice, so that they hold all day, whoever joins or leaves the clan.
void fixFormerRanks(const Clan& clan) {
  // This takes the day before the current one, so it has to run once the new day has begun, as the
  // job at hour 0 does.
  const Ranking scores = diceRanking(clan, today() - 1);
  for (const int64_t kid : clan.members())
    if (Commander* player = clan.game().world.find(kid)) (*player)["today"][kFormerRank] = rankIn(scores, kid);
}

// Today's rank is worked out anew at each call, but yesterday's is the one that fixFormerRanks
// noted, which the prize depends on too.
Value dice(const Clan& clan, const Commander& member, const Value& = {}) {
  const Ranking scores = diceRanking(clan, today());
  Value reply = Value::record({{"rank_list", listOf(clan.game(), scores)},
                               {"use_times", kThrowsADay - member.today("clan throws")},
                               {"my_score", member["dice"][today()].whole()},
                               {"my_rank", rankIn(scores, member.id())},
                               {"ago_score", member["dice"][today() - 1].whole()},
                               {"ago_rank", member.today(kFormerRank)},
                               {"ago_rank_award", member.today(kRankPrize) > 0}});
  for (const auto& [points, diamonds] : kMilestones)
    reply["award"][std::to_string(points)] =
        Value::record({{"num", diamonds}, {"have_get", member.today(prizeName(points)) > 0}});
  return reply;
}

Value throwDice(Clan& clan, Commander& member, const Value&) {
  if (member.today("clan throws") >= kThrowsADay)
    return clan.game().refuse("No rolls left today.", "今日投掷次数已用完。");
  // Counted before dice() builds the reply, so that `use_times` already lacks this throw.
  member.countToday("clan throws");
  const Value faces = Value::list({1 + member.draw(6), 1 + member.draw(6), 1 + member.draw(6)});
  int64_t points = member["dice"][today()].whole();
  for (const Value& face : faces.items()) points += face.whole();
  // Rebuilds the record with two days only, so that it doesn't grow: on day 101 it keeps 100 and
  // 101, and 99 drops out. Yesterday has to stay for `ago_score` and for fixFormerRanks.
  member["dice"] = Value::record(
      {{std::to_string(today() - 1), member["dice"][today() - 1].whole()}, {std::to_string(today()), points}});
  member.did(kThrewDice);
  Value reply = dice(clan, member);
  reply["rand_ret"] = faces;
  return reply;
}

// The prize's name is also its daily counter. takeUnclaimed uses the same names, so a prize is
// paid by one of the two ways, not by both. An amount of 0 means there is no prize.
Value payOnceADay(const Game& game, Commander& member, const std::string& prize, int64_t diamonds) {
  if (diamonds == 0 || member.today(prize)) return game.refuse(Refusal::kNothingToClaim);
  member.countToday(prize);
  return Value::record({{"award", member.receive(AwardType::DIAMOND, 0, diamonds)}});
}

// The client names the milestone by its points, which must match exactly. With 42 points today, a
// `score` of 30 brings 10 diamonds, while 55 or 40 is refused.
Value claimMilestone(Clan& clan, Commander& member, const Value& p) {
  for (const auto& [points, diamonds] : kMilestones)
    if (points == p["score"].whole() && member["dice"][today()].whole() >= points)
      return payOnceADay(clan.game(), member, prizeName(points), diamonds);
  return clan.game().refuse(Refusal::kNothingToClaim);
}

// Goes by the noted rank, so today's throws don't change it.
int64_t rankPrizeOf(const Commander& member) {
  return table("legion_dice_rank_award")[member.today(kFormerRank)]["num"].whole();
}

Value claimRank(Clan& clan, Commander& member, const Value&) {
  return payOnceADay(clan.game(), member, kRankPrize, rankPrizeOf(member));
}

// Collects the dice prizes that the member has earned but not claimed, and marks them as claimed.
// It adds them to `awards` instead of paying them. It reads today's points and counters, so it has
// to run before the day to which they belong is over.
void takeUnclaimed(Commander& member, Value& awards) {
  const auto take = [&](const std::string& prize, int64_t diamonds) {
    if (diamonds == 0 || member.today(prize)) return;
    member.countToday(prize);
    awards.add(awardOf(AwardType::DIAMOND, 0, diamonds));
  };
  for (const auto& [points, diamonds] : kMilestones)
    if (member["dice"][today()].whole() >= points) take(prizeName(points), diamonds);
  take(kRankPrize, rankPrizeOf(member));
}

// --- Banquets, by the ids of their hosts. Each has its `tag`, the time when it was `opened`, and its `guests`, the
// host included

constexpr int64_t kPartiesADay = 2, kVisitsADay = 3, kGuestEvery = 15;  // kGuestEvery is in seconds
constexpr int64_t kPatience = 5 * kMinute;                              // then a full banquet begins without its host
constexpr char kGuestsBegin[] = "guests begin a banquet", kVisits[] = "clan banquets visited";

const Value& kindOf(const Value& party) { return table("legion_party")[party["tag"].whole()]; }
// The host is among the guests, so a banquet with a need_num of 5 waits for four visitors.
bool isFull(const Value& party) { return int64_t(party["guests"].size()) >= kindOf(party)["need_num"].whole(); }

// The guests are the keys of the record, and as text they have to be turned into numbers before
// they can be compared.
bool hasPlayer(const Value& party) {
  for (const auto& [kid, sits] : party["guests"].fields())
    if (!isComputerHeld(Value(kid).whole())) return true;
  return false;
}

// Nobody sits at two tables, because seat() takes a guest from his old one first; the first match
// is therefore the only one.
std::string hostOf(const Clan& clan, int64_t guest) {  // empty for one who sits nowhere
  for (const auto& [host, party] : clan["parties"].fields())
    if (party["guests"][guest].exists()) return host;
  return "";
}

// The computer's members who can still come to a player's banquet: first those who sit nowhere, then those whose table
// has no player.
std::vector<int64_t> freeComputerHeld(const Clan& clan) {
  std::vector<int64_t> free = clan.members();
  const auto isBusy = [&](int64_t kid) { return hasPlayer(clan["parties"][hostOf(clan, kid)]); };
  // Leaves only the computer's members who sit nowhere or among their own kind. Taking one from a
  // player's table would undo what that player is waiting for.
  std::erase_if(free, [&](int64_t kid) { return !isComputerHeld(kid) || isBusy(kid); });
  // Stable, so that within both groups the higher posts stay in front. Callers take the first, and
  // so empty another table only when nobody is idle.
  std::ranges::stable_partition(free, [&](int64_t kid) { return hostOf(clan, kid).empty(); });
  return free;
}

void seat(Clan& clan, const std::string& host, int64_t guest) {
  // Has to come first, or the guest would hold two seats. If he hosts a banquet himself, that one
  // is called off.
  clan.leaveParty(guest);
  clan["parties"][host]["guests"][std::to_string(guest)] = true;
}

// Replaces any banquet that this host already has. Both callers therefore make sure that he sits
// nowhere.
void open(Clan& clan, int64_t host, int64_t tag) {
  clan["parties"][std::to_string(host)] = Value::record({{"tag", tag}, {"opened", worldTime()}});
  seat(clan, std::to_string(host), host);
}

// Begins a banquet. Its guests are paid when they next look into the room.
void begin(Clan& clan, const std::string& host) {
  // Held in a variable of its own, since the tag and the guests are still needed after the entry
  // is removed.
  const Value party = clan["parties"][host];
  clan["parties"].remove(host);
  clan.learn(kindOf(party)["legion_exp"].whole());
  // Only commanders found in the world are marked for pay; the computer's members get nothing. The
  // mark holds just the kind, and the amount is worked out when it is taken.
  for (const auto& [kid, sits] : party["guests"].fields())
    if (Commander* guest = clan.game().world.find(Value(kid).whole())) {
      (*guest)["banquet to pay"] = party["tag"];
      (*guest)["hosted that banquet"] = kid == host;
      // Hosting has its own limit, kPartiesOpened, and doesn't use up a visit.
      if (kid != host) guest->countToday(kVisits);
    }
}

// Takes the silver that the guest's last banquet owes him; 0 for none.
int64_t takeBanquetPay(Commander& guest) {
  const Value& kind = table("legion_party")[guest["banquet to pay"].whole()];
  // A host gets a multiple. With a `money` of 100, a level of 30 and a master_ratio of 2, he
  // receives 6000 silver and each other player of that level 3000.
  const int64_t times = guest["hosted that banquet"].flag() ? kind["master_ratio"].whole() : 1;
  // Without this the same banquet would be paid again at the next look.
  guest.remove("banquet to pay");
  return kind["money"].whole() * guest.level() * times;
}

// The computer's members come one by one to banquets at which a player sits, but only if there are enough of them to
// fill the table, or they would wait there and be missing elsewhere. If one of them takes the last seat, the banquet
// begins at once; but a player who hosts it first has the time kPatience to begin it himself.
void letGuestsCome(Game& game) {
  for (const auto& [id, stored] : game.world.shared["legions"].fields()) {
    // Looks at the stored record first, so that clans without banquets are neither loaded nor
    // saved every few seconds.
    if (!stored["parties"].size()) continue;
    Clan clan(game, Value(id).whole());
    for (const auto& [host, party] : clan["parties"].fields()) {
      // Worked out anew for each banquet, because seating someone at the last one may have changed
      // who is free.
      const std::vector<int64_t> free = freeComputerHeld(clan);
      const int64_t most = party["guests"].size() + free.size();
      // With 2 guests, 2 free members and 5 seats nobody sets out; with 3 free, one comes per
      // round. Passing this line also means that `free` isn't empty: the table has open seats, and
      // guests and free members together can fill them.
      if (!hasPlayer(party) || isFull(party) || most < kindOf(party)["need_num"].whole()) continue;
      seat(clan, host, free.front());
      if (!isFull(clan["parties"][host])) continue;
      if (isComputerHeld(Value(host).whole()))
        begin(clan, host);
      else
        game.calendar.appoint(worldTime() + kPatience, kGuestsBegin,
                              Value::record({{"clan", clan.id()}, {"host", host}, {"opened", party["opened"]}}));
    }
    clan.save();
  }
}

void beginWithoutHost(Game& game, const Value& due) {
  Clan clan(game, due["clan"].whole());
  const Value party = clan["parties"][due["host"].text()];
  // Much can happen while the host is waited for. The banquet may have begun, been called off or
  // lost a guest, or the host may have opened another, which the time in `opened` tells apart.
  if (party.exists() && party["opened"] == due["opened"] && isFull(party)) begin(clan, due["host"].text()), clan.save();
}

// Each member finds two banquets to visit a day, of different kinds, whatever others have visited. Without a player
// only those stand that he and the computer's members can fill.
void letComputersHost(Clan& clan, const Commander& member) {
  constexpr int64_t kFoundADay = 2;
  // The 1 is the member himself: with four free computer's members, a table for five can be
  // filled.
  const int64_t most = 1 + freeComputerHeld(clan).size();
  const auto isFillable = [most](const Value& kind) { return kind["need_num"].whole() <= most; };
  for (const auto& [host, party] : clan["parties"].fields())
    if (!hasPlayer(party) && !isFillable(kindOf(party))) clan["parties"].remove(host);
  for (const int64_t tag : {1, 2}) {
    bool isOpen = false;
    for (const auto& [host, party] : clan["parties"].fields()) isOpen |= party["tag"] == tag;
    // Counts the banquets that stand, whoever hosts them, and those this member has visited today.
    // If he has visited one and another stands, no more are opened for him.
    const int64_t found = clan["parties"].size() + member.today(kVisits);
    if (isOpen || found >= kFoundADay || !isFillable(table("legion_party")[tag])) continue;
    // Those who sit nowhere are at the front of the list. If even the first one has a seat, no
    // idle host is left, and nothing is opened.
    if (const int64_t host = freeComputerHeld(clan).front(); hostOf(clan, host).empty()) open(clan, host, tag);
  }
}

// More than a view: it tidies and opens the computer's banquets and pays for the one that the
// member last sat at. The other banquet orders end with it, so a banquet that they begin is paid
// in the same reply.
Value parties(Clan& clan, Commander& member, const Value& = {}) {
  const Game& game = clan.game();
  letComputersHost(clan, member);
  const std::string own = hostOf(clan, member.id());
  Value reply = Value::record(
      {{"in_party", !own.empty()}, {"times", kPartiesADay - member.today(kPartiesOpened)}, {"list", Value::list()}});
  for (const auto& [host, party] : clan["parties"].fields()) {
    const int64_t kid = Value(host).whole();
    reply["list"].add(Value::record({{"tag", party["tag"]},
                                     {"len", party["guests"].size()},
                                     {"name", personOf(game, kid)["name"]},
                                     {"master_id", kid}}));
    // Only the member's own table is shown with its guests.
    if (host != own) continue;
    reply["master_id"] = kid;
    reply["tag"] = party["tag"];
    for (const auto& [guest, sits] : party["guests"].fields())
      reply["user_list"].add(personOf(game, Value(guest).whole()));
  }
  // `kind` is looked up before takeBanquetPay removes the mark; it refers to the table's row and
  // still serves for `legion_exp` afterwards.
  if (const Value& kind = table("legion_party")[member["banquet to pay"].whole()]; kind.exists()) {
    reply["award"] = member.receive(AwardType::SILVER, 0, takeBanquetPay(member));
    reply["legion_exp"] = kind["legion_exp"];
    reply["legion_info"] = clan.info();
    member.did(kFeasted);
  }
  return reply;
}

bool isSeated(const Clan& clan, const Commander& member) {
  // An unpaid banquet counts as a seat too. Otherwise a second one could begin and overwrite the
  // mark before the silver is taken.
  return !hostOf(clan, member.id()).empty() || member["banquet to pay"].exists();
}
Value seated(const Game& game) { return game.refuse("You're already at a banquet.", "你已在宴会中。"); }

Value createParty(Clan& clan, Commander& member, const Value& p) {
  const Value& kind = table("legion_party")[p["id"].whole()];
  if (!kind.exists()) return unknown(clan.game());
  if (isSeated(clan, member)) return seated(clan.game());
  if (member.today(kPartiesOpened) >= kPartiesADay)
    return clan.game().refuse("You can't host any more banquets today.", "今日举办宴会的次数已用完。");
  // Paid only after all the checks, so that a refusal costs no diamonds.
  member.pay(AwardType::DIAMOND, kind["cost_num"].whole());
  member.countToday(kPartiesOpened);
  open(clan, member.id(), kind["tag"].whole());
  return parties(clan, member);
}

Value joinParty(Clan& clan, Commander& member, const Value& p) {
  const std::string host = p["id"].text();
  if (isSeated(clan, member)) return seated(clan.game());
  letComputersHost(clan, member);  // may close the table: another player's banquet can have taken its guests
  if (!clan["parties"][host].exists() || isFull(clan["parties"][host]))
    return clan.game().refuse("You can't join this banquet any more.", "该宴会已无法加入。");
  // The visit is counted when the banquet begins, not on sitting down, so one who leaves before
  // that keeps his visit.
  if (member.today(kVisits) >= kVisitsADay)
    return clan.game().refuse("You can't join any more banquets today.", "今日赴宴次数已用完。");
  seat(clan, host, member.id());
  // When a player takes the last seat the banquet begins at once, even if another player hosts it;
  // kPatience applies only where a computer's member came last.
  if (isFull(clan["parties"][host])) begin(clan, host);
  return parties(clan, member);
}

Value beginParty(Clan& clan, Commander& member, const Value& p) {
  // Looked up by the member's own id, so only the host can begin a banquet.
  const Value party = clan["parties"][member.id()];
  if (!party.exists() && !member["banquet to pay"].exists())
    return clan.game().refuse("You aren't hosting a banquet.", "你没有举办宴会。");
  if (!party.exists()) return parties(clan, member);  // the banquet has begun already
  if (!isFull(party)) {
    if (p["type"].whole() != B_P_FORCED_TYPE) return clan.game().refuse("Some seats are still free.", "宴会尚未坐满。");
    // Beginning with empty seats costs extra, and only if the client asks for it by `type`. A full
    // table begins without charge.
    member.pay(AwardType::DIAMOND, kindOf(party)["forced_num"].whole());
  }
  begin(clan, std::to_string(member.id()));
  return parties(clan, member);
}

// Serves both for leaving and for calling off, since Clan::leaveParty tells a host from a guest.
Value leaveParty(Clan& clan, Commander& member, const Value&) {
  clan.leaveParty(member.id());
  return parties(clan, member);
}
}  // namespace

void letComputersHarvest(Clan& clan) {
  if (!clan.hasPlayers()) return;
  // A whim below 400 leads to a harvest, on about two days in five, and also picks row 1, 2 or 3
  // of the farm: 200 leaves 2 when divided by 3, hence row 3. Asking hasHarvested makes repeated
  // calls on one day harmless.
  for (const int64_t kid : clan.members())
    if (const int64_t whim = whimOf(kid, today()); isComputerHeld(kid) && whim < 400 && !hasHarvested(clan, kid))
      bringIn(clan, kid, table("legion_farm")[1 + whim % 3]);
}

void installClub(Game& game) {
  constexpr int kFarm = 2, kBanquet = 3, kDice = 4, kVault = 5;  // rows of legion_open_gongneng
  const auto room = [&game](int row, std::initializer_list<std::pair<std::string, MemberOrder>> methods) {
    // The handlers outlive this function, so each keeps its own copy of `row` and `order`. `game`
    // is held by reference and has to outlive them.
    for (const auto& [name, order] : methods)
      onMemberMethod(game, name, [&game, row, order](Clan& clan, Commander& member, const Value& p) {
        // Checked at each call, so a room opens as soon as the clan reaches the level.
        if (clan.level() < table("legion_open_gongneng")[row]["open_level"].whole())
          return game.refuse("The clan's level is too low. Donations raise it.", "军团等级不足，捐献可提升等级。");
        return order(clan, member, p);
      });
  };
  room(kVault, {{"Legion.bank_main", bank}, {"Legion.bank_giving", give}, {"Legion.bank_award", drawSalary}});
  room(kFarm, {{"Legion.farm_main", farm}, {"Legion.farm_get", harvest}});
  room(kDice, {{"Legion.dice_main", dice},
               {"Legion.dice_begin", throwDice},
               {"Legion.dice_award", claimMilestone},
               {"Legion.dice_rank_award", claimRank}});
  room(kBanquet, {{"Legion.party_main", parties},
                  {"Legion.party_create", createParty},
                  {"Legion.party_join", joinParty},
                  {"Legion.party_begin", beginParty},
                  {"Legion.party_out", leaveParty},
                  {"Legion.party_cancel", leaveParty}});
  game.onRecord("unclaimed", takeUnclaimed);
  game.onRecord("leaving clan", [](Commander& member, Value& leaving) {
    Value awards = leaving["awards"];
    takeUnclaimed(member, awards);
    // Taking the pay clears its mark as well, so the silver can't be drawn a second time in the
    // next clan.
    if (const int64_t silver = takeBanquetPay(member)) awards.add(awardOf(AwardType::SILVER, 0, silver));
    leaving["awards"] = awards;
  });
  game.calendar.every(kGuestEvery, [&game] { letGuestsCome(game); });
  game.calendar.onAppointment(kGuestsBegin, [&game](const Value& due) { beginWithoutHost(game, due); });
  // Calendar jobs don't pass through onMemberMethod, so each clan has to be saved here.
  game.calendar.eachDayAt(0, [&game] {
    for (Clan& clan : clansOfPlayers(game))
      fixFormerRanks(clan), letComputersHarvest(clan), letComputersDonate(clan), clan.save();
  });
}

}  // namespace legion
