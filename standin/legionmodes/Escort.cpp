/*
 * Takes a member's convoy from the choice of goods to its arrival, and lets other clans rob it on
 * the way. draw and load settle the goods; join or goAlone then leads to setOut, which puts the
 * convoy on the road that the whole world shares. No timer ends a journey: end times are compared
 * with the clock when someone asks, and open pays for a convoy that has arrived. Status, seats and
 * convoys are kept in three different places, so the steps that change one must keep the others in
 * line.
 */
#include "standin/legionmodes/Escort.h"

#include "rules/AwardType.h"
#include "standin/Latest.h"
#include "standin/Tables.h"
#include "standin/battle/Reports.h"
#include "standin/battle/Sides.h"
#include "standin/reminder/Messages.h"

namespace legionmodes {
using legion::Clan;

namespace {
// Where the escort keeps things. A commander has `escort` with its `status`, `quality`, `draws` and `log`; a clan has
// `escort teams`, by number and seat. The world has the `convoys` of players, by commander, and those of the computer's
// that were robbed.
enum Status { kChoosing, kLoaded, kInTeam, kOnTheRoad };
constexpr int64_t kEscortsADay = 3, kRobberiesADay = 4, kFreeDraws = 2, kDrawPrice = 10, kAlonePrice = 20;
// Two robberies at 20 percent take 40 at most, so at least 60 percent of the worth comes home.
constexpr int64_t kJourney = 30 * kMinute, kTeams = 20, kPerPage = 4, kMostRobbed = 2, kLootPercent = 20;
constexpr size_t kLogged = 20;
constexpr char kEscorts[] = "escorts", kRobberies[] = "escort robberies";  // daily counters

bool isSeated(const Value& seats, int64_t kid) { return seats["1"].whole() == kid || seats["2"].whole() == kid; }

// How far the member's escort is. A seat in a team of a clan that he has left doesn't count.
Status statusOf(const Clan& clan, const Commander& member) {
  // A commander without a stored status reads as 0, which is kChoosing.
  const auto status = Status(member["escort"]["status"].whole());
  if (status != kInTeam) return status;
  for (const auto& [team, seats] : clan["escort teams"].fields())
    if (isSeated(seats, member.id())) return kInTeam;
  // He keeps his goods when his seat is gone, and can take another or go alone.
  return kLoaded;
}

Value refuseAsOutOfTurn(const Game& game) {
  return game.refuse("Your convoy can't do that now.", "车队当前无法执行该操作。");
}

int64_t worthOf(const Value& convoy) {
  // The level is the one stored in the convoy when it set out. Goods with an award of 500 are
  // worth 500 * 30 = 15,000 at level 30.
  return table("legion_escort_goods")[convoy["quality"].whole()]["award"][0]["num"].whole() * convoy["level"].whole();
}

Value standing(const Clan& clan, const Commander& member) {
  // Before the first draw the quality counts as 1. setOut uses the same default, so a member may
  // load without drawing.
  const Value own = member["escort"];
  return Value::record(
      {{"legion", clan.info()},
       {"escort",
        Value::record({{"left_escort_times", kEscortsADay - member.today(kEscorts)},
                       {"left_rob_times", kRobberiesADay - member.today(kRobberies)},
                       {"status", int(statusOf(clan, member))},
                       {"appoint", Value::record({{"quality", own["quality"].whole(1)}})},
                       {"appoint_times", own["draws"].whole()},
                       {"end_time", clan.game().world.shared["convoys"][member.id()]["end_time"].whole()}})}});
}

// --- On the road

Value convoyOf(const Game& game, int64_t kid, const Clan& clan, int64_t quality, int64_t end) {
  const Value person = legion::personOf(game, kid);
  return Value::record({{"id", kid},
                        {"name", person["name"]},
                        {"level", person["level"]},
                        {"legion_id", clan.id()},
                        {"legion_name", clan["name"]},
                        {"quality", quality},
                        {"end_time", end},
                        {"robbed", 0}});
}

// All convoys on the road, by their commanders: those of players, and up to one of the computer's from each clan. A
// clan's members take turns for these, half an hour each; in a player's turn there is none.
Value convoys(Game& game) {
  Value all = Value::record();
  // A player's convoy that has arrived is left out here, but stays in the shared record until he
  // brings it home.
  for (const auto& [kid, convoy] : game.world.shared["convoys"].fields())
    if (convoy["end_time"].whole() > worldTime()) all[kid] = convoy;
  // Numbers the half hours. In number 12, a clan of five sends the member at index 12 % 5 = 2, its
  // third.
  const int64_t journey = worldTime() / kJourney;
  for (const Clan& clan : legion::ranking(game)) {
    const std::vector<int64_t> members = clan.members();
    const int64_t kid = members[journey % members.size()];
    // A computer's convoy that plunder has stored is already in the list with its count of
    // robberies, and mustn't be replaced by a fresh one.
    if (!legion::isComputerHeld(kid) || all[kid].exists()) continue;
    // The quality, 1 to 4, comes from the member and the half hour alone, so each call shows the
    // same convoy until that half hour ends.
    all[std::to_string(kid)] =
        convoyOf(game, kid, clan, 1 + legion::whimOf(kid, journey) % 4, (journey + 1) * kJourney);
  }
  return all;
}

Value page(Game& game, int64_t number) {
  const Value all = convoys(game);
  Value list = Value::list();
  for (int64_t index = 0; const auto& [kid, convoy] : all.fields())
    if (index++ / kPerPage + 1 == number) list.add(convoy);
  return Value::record({{"list", list}, {"count", all.size()}});
}

// Puts the convoy on the road and uses up one of the day's escorts. Callers have to clear the
// seats themselves.
void setOut(const Clan& clan, Commander& member) {
  member["escort"]["status"] = int(kOnTheRoad);
  member.countToday(kEscorts);
  clan.game().world.shared["convoys"][std::to_string(member.id())] =
      convoyOf(clan.game(), member.id(), clan, member["escort"]["quality"].whole(1), worldTime() + kJourney);
}

Value bringHome(Game& game, Commander& member) {
  const Value convoy = game.world.shared["convoys"][member.id()];
  if (!convoy.exists() || convoy["end_time"].whole() > worldTime()) return Value::list();
  game.world.shared["convoys"].remove(std::to_string(member.id()));
  // Only the log outlives the journey. Without status, quality and draws the member is choosing
  // again, and his free draws are renewed with each escort, not each day.
  member["escort"] = Value::record({{"log", member["escort"]["log"]}});
  member.did(legion::kEscorted);
  // A convoy worth 15,000 that was robbed twice brings 15,000 * (100 - 40) / 100 = 9,000; each
  // robber had 3,000.
  return member.receive(AwardType::SILVER, 0, worthOf(convoy) * (100 - kLootPercent * convoy["robbed"].whole()) / 100);
}

void log(Commander& commander, const Value& entry) {
  commander["escort"]["log"] = headedBy(entry, commander["escort"]["log"], kLogged);
}

Value plunder(Clan& clan, Commander& member, const Value& p) {
  Game& game = clan.game();
  const int64_t kid = p["escort_id"].whole();
  // Looked up among all convoys, because a computer's convoy that nobody has attacked yet isn't in
  // the shared record.
  Value convoy = convoys(game)[kid];
  // A post in the robber's own clan protects the convoy, which also rules out robbing himself.
  if (!convoy.exists() || clan.postOf(kid) || convoy["robbed"].whole() >= kMostRobbed)
    return game.refuse("You can't plunder this convoy.", "无法掠夺该车队。");
  if (member.today(kRobberies) >= kRobberiesADay)
    return game.refuse("You can't plunder any more today.", "今日掠夺次数已用完。");
  battle::Fight fight{.left = battle::sideOf(game, member), .right = battle::sideOf(game, *game.lookUp(kid))};
  // Checked before the attempt is counted, so an empty formation costs none. After that a lost
  // fight counts like a won one.
  if (!fight.left.isAlive() || !fight.right.isAlive()) return game.refuse(Refusal::kEmptyFormation);
  member.countToday(kRobberies);
  const battle::Result result = battle::engage(member, fight);
  const int64_t loot = result.isWon() ? worthOf(convoy) * kLootPercent / 100 : 0;
  const Value entry = Value::record({{"att_name", member.nickname()},
                                     {"def_name", convoy["name"]},
                                     {"silver", loot},
                                     {"is_win", int(result.isWon())},
                                     {"time", worldTime()}});
  log(member, entry);
  convoy["robbed"] = convoy["robbed"].whole() + result.isWon();
  // Nobody brings the computer's convoys home, so those that have arrived are forgotten here.
  for (const auto& [id, past] : game.world.shared["convoys"].fields())
    if (legion::isComputerHeld(Value(id).whole()) && past["end_time"].whole() <= worldTime())
      game.world.shared["convoys"].remove(id);
  // This is what makes a computer's convoy remember its robberies for the rest of its journey.
  game.world.shared["convoys"][std::to_string(kid)] = convoy;
  // Only a commander found in the world has a log and gets a reminder; the computer's members have
  // neither.
  if (Commander* victim = game.world.find(kid)) {
    log(*victim, entry);
    reminder::remind(
        *victim, "remind_escort",
        game.say(member.nickname() + " has attacked your convoy.", member.nickname() + "袭击了你的车队。"));
  }
  Value reply = standing(clan, member);
  reply["fight_result"] = result.record;
  if (loot) reply["award"] = member.receive(AwardType::SILVER, 0, loot);
  return reply;
}

// --- Before the journey

Value draw(Clan& clan, Commander& member, const Value&) {
  if (statusOf(clan, member) != kChoosing) return refuseAsOutOfTurn(clan.game());
  const int64_t draws = member["escort"]["draws"].whole();
  // The count is the one before this draw, so draws 0 and 1 are free and the third is the first to
  // cost diamonds.
  if (draws >= kFreeDraws) member.pay(AwardType::DIAMOND, kDrawPrice);
  const Value goods = member.drawRow(table("legion_escort_goods"));
  member["escort"]["draws"] = draws + 1;
  member["escort"]["quality"] = goods["id"];
  return standing(clan, member);
}

Value load(Clan& clan, Commander& member, const Value&) {
  if (statusOf(clan, member) != kChoosing) return refuseAsOutOfTurn(clan.game());
  // The day's count rises only in setOut. A member has one escort at a time, so checking it here
  // is enough.
  if (member.today(kEscorts) >= kEscortsADay)
    return clan.game().refuse("No escorts left today.", "今日护送次数已用完。");
  member["escort"]["status"] = int(kLoaded);
  return standing(clan, member);
}

// The clan's teams by number, with the member in each seat; 0 for a free one. One of the computer's members waits in
// the first team, unless a player has taken his seat.
Value teams(const Clan& clan) {
  Value all;
  for (int64_t team = 1; team <= kTeams; ++team)
    for (const char* seat : {"1", "2"}) {
      const int64_t kid = clan["escort teams"][team][seat].whole();
      // A seat whose holder has left the clan is shown as free.
      all[std::to_string(team)][seat] = clan.postOf(kid) ? kid : 0;
    }
  for (const int64_t kid : clan.members())
    if (legion::isComputerHeld(kid) && !all["1"]["1"].whole()) all["1"]["1"] = kid;
  return all;
}

Value withTeams(const Clan& clan, const Commander& member) {
  Value reply = standing(clan, member);
  reply["team_list"] = teams(clan);
  return reply;
}

// Removes the whole team. A stored team has just one member waiting in it, since the second to
// come sends it off.
void vacate(Clan& clan, int64_t kid) {
  for (const Value all = clan["escort teams"]; const auto& [team, seats] : all.fields())
    if (isSeated(seats, kid)) clan["escort teams"].remove(team);
}

Value join(Clan& clan, Commander& member, const Value& p) {
  if (statusOf(clan, member) != kLoaded) return refuseAsOutOfTurn(clan.game());
  const std::string team = p["pos_one"].text(), seat = p["pos_two"].text();
  const Value seats = teams(clan)[team];
  const int64_t partner = seats[seat == "1" ? "2" : "1"].whole();
  // A seat or team that doesn't exist reads as -1, and so isn't mistaken for a free one, which is
  // 0. The partner must be the one the client saw, or someone has come or gone since.
  if (seats[seat].whole(-1) != 0 || partner != p["pos_two_other_kid"].whole())
    return clan.game().refuse("This team has changed. Choose again.", "该队伍已有变动，请重新选择。");
  if (!partner) {
    // He may still have a seat here from an earlier time in this clan; it goes before he takes the
    // new one.
    vacate(clan, member.id());
    member["escort"]["status"] = int(kInTeam);
    clan["escort teams"][team] = Value::record({{seat, member.id()}});
    return withTeams(clan, member);
  }
  setOut(clan, member);
  // A computer's partner has no Commander in the world, so only the player's convoy sets out. The
  // status check leaves out a player who is no longer waiting in this team.
  if (Commander* other = clan.game().world.find(partner); other && statusOf(clan, *other) == kInTeam)
    setOut(clan, *other);
  // Frees the team for others. A computer's partner has no stored seat, so he simply waits there
  // again.
  vacate(clan, partner);
  return withTeams(clan, member);
}

Value leave(Clan& clan, Commander& member, const Value&) {
  if (statusOf(clan, member) != kInTeam) return refuseAsOutOfTurn(clan.game());
  vacate(clan, member.id());
  // The goods stay loaded, so he needn't draw again.
  member["escort"]["status"] = int(kLoaded);
  return withTeams(clan, member);
}

Value goAlone(Clan& clan, Commander& member, const Value&) {
  if (statusOf(clan, member) != kLoaded && statusOf(clan, member) != kInTeam) return refuseAsOutOfTurn(clan.game());
  member.pay(AwardType::DIAMOND, kAlonePrice);
  // He may have been waiting in a team; his seat must not stay behind once he is on the road.
  vacate(clan, member.id());
  setOut(clan, member);
  return withTeams(clan, member);
}

Value open(Clan& clan, Commander& member, const Value&) {
  // Comes first, so that the standing and the page below already show the convoy as arrived.
  const Value award = bringHome(clan.game(), member);
  Value reply = standing(clan, member);
  reply["award"] = award;
  reply["escort_list"] = page(clan.game(), 1);
  reply["remind_list"] = member["messages"]["remind_escort"];
  return reply;
}
}  // namespace

void installEscort(Game& game) {
  const std::pair<const char*, legion::MemberOrder> methods[] = {
      {"legionescort.get", open},
      {"legionescort.getList",
       [&game](Clan&, Commander&, const Value& p) {
         return Value::record({{"escort_list", page(game, p["page"].whole())}});
       }},
      {"legionescort.appoint", draw},
      {"legionescort.confirmAppoint", load},
      {"legionescort.getTeamList",
       [](Clan& clan, Commander&, const Value&) {
         return Value::record({{"team_list", teams(clan)}});
       }},
      {"legionescort.joinTeam", join},
      {"legionescort.leaveTeam", leave},
      {"legionescort.forceEscort", goAlone},
      {"legionescort.plunder", plunder},
      {"legionescort.getLog", [](Clan&, Commander& member, const Value&) {
         // A member without a log gets an empty list.
         return Value::record({{"log", member["escort"]["log"].exists() ? member["escort"]["log"] : Value::list()}});
       }}};
  for (const auto& [name, order] : methods) legion::onMemberMethod(game, name, order);
}

}  // namespace legionmodes
