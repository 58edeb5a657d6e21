// Mobilizations: a member founds a goal, others respond, and all who took part collect once their deeds have reached
// it. A clan's own lie in its record under `mobilizations`, by their unique ids: the `id` of the table's row, the
// founder's `user_id`, the count `num`, and the `participants` who haven't collected yet.
#include <algorithm>

#include "standin/Tables.h"
#include "standin/arena/Arena.h"
#include "standin/campaign/Campaign.h"
#include "standin/equip/Gear.h"
#include "standin/legion/Clan.h"
#include "standin/mine/Mines.h"
#include "standin/supply/Supply.h"
#include "standin/training/Training.h"

namespace mobilize {

using namespace legion;

namespace {
constexpr int kEnded = 4320, kTakesPartAlready = 4321, kRunsAlready = 4322, kNotReached = 4323;
constexpr int kOpeningRow = 7;
constexpr size_t kOffers = 4;
constexpr int64_t kRefreshPrice = 20;  // diamonds, as the screen's layout says; the day's first is free
constexpr char kAll[] = "mobilizations", kOffered[] = "mobilization offers", kRefreshes[] = "mobilization refreshes";

enum Status { CanRespond, TakesPart, PrizeReady };

// What each type of the table counts. The escort (5) and the gold bunker (7) have no screens, so they are never on
// offer.
struct Goal {
  int64_t type;
  std::string_view deed;
};
constexpr Goal kGoals[] = {{1, supply::kTookSupply},  {2, campaign::kWonCheckpoint}, {2, campaign::kRaided},
                           {3, equip::kStrengthened}, {4, mine::kPlundered},         {6, training::kRushedTraining},
                           {8, arena::kChallenged}};

Value attainableRows() {
  Value rows = Value::list();
  for (const auto& [id, row] : table("legion_sport").fields())
    if (std::ranges::count(kGoals, row["type"].whole(), &Goal::type)) rows.add(row);
  return rows;
}

// --- A clan's mobilizations

const Value& rowOf(const Value& mobilization) { return table("legion_sport")[mobilization["id"].whole()]; }
bool isReached(const Value& mobilization) {
  return mobilization["num"].whole() >= rowOf(mobilization)["params"].whole();
}
bool hasJoined(const Value& mobilization, int64_t kid) { return mobilization["participants"][kid].exists(); }

// The unique id of the running one of that type in which he takes part; empty for none.
std::string engagementOf(const Clan& clan, int64_t kid, const Value& type) {
  for (const auto& [uid, mobilization] : clan[kAll].fields())
    if (rowOf(mobilization)["type"] == type && hasJoined(mobilization, kid) && !isReached(mobilization)) return uid;
  return "";
}

bool isOutranked(const Clan& clan, const Value& row) {
  for (const auto& [uid, mobilization] : clan[kAll].fields())
    if (const Value& running = rowOf(mobilization); !isReached(mobilization) && running["type"] == row["type"] &&
                                                    running["quality"].whole() >= row["quality"].whole())
      return true;
  return false;
}

void enlist(Clan& clan, const std::string& uid, int64_t kid) {
  clan[kAll][uid]["participants"][std::to_string(kid)] = true;
}

void found(Clan& clan, int64_t founder, const Value& row) {
  const int64_t number = clan["last mobilization"].whole() + 1;
  clan["last mobilization"] = number;
  clan[kAll][std::to_string(number)] = Value::record({{"id", row["id"]}, {"user_id", founder}, {"num", 0}});
  enlist(clan, std::to_string(number), founder);
}

void advance(Clan& clan, const std::string& uid, int64_t count) {
  const Value mobilization = clan[kAll][uid];
  clan[kAll][uid]["num"] = std::min(mobilization["num"].whole() + count, rowOf(mobilization)["params"].whole());
}

// One is over when no member is left to work for it, or no player to collect.
void clearAway(Clan& clan) {
  for (const auto& [uid, mobilization] : clan[kAll].fields()) {
    const auto caresForIt = [&mobilization = mobilization](int64_t kid) {
      return hasJoined(mobilization, kid) && !(isComputerHeld(kid) && isReached(mobilization));
    };
    if (std::ranges::none_of(clan.members(), caresForIt)) clan[kAll].remove(uid);
  }
}

// --- The computer's members

constexpr int64_t kFoundingWhim = 30, kRespondingWhim = 100;  // of a thousand, each hour
constexpr int64_t kMostDeedsAnHour = 2, kHoursOfPast = 8;
constexpr int kEnoughRunning = 3;

void spendHour(Clan& clan, int64_t hour) {
  const Value rows = attainableRows();
  for (const int64_t kid : clan.members()) {
    if (!isComputerHeld(kid)) continue;
    int running = 0;
    for (const auto& [uid, mobilization] : clan[kAll].fields()) {
      if (isReached(mobilization)) continue;
      ++running;
      const int64_t whim = whimOf(kid * Value(uid).whole() + 1, hour);
      if (hasJoined(mobilization, kid)) {
        advance(clan, uid, whim % (kMostDeedsAnHour + 1));
      } else if (whim < kRespondingWhim && engagementOf(clan, kid, rowOf(mobilization)["type"]).empty()) {
        enlist(clan, uid, kid);
      }
    }
    if (running >= kEnoughRunning || whimOf(kid, hour) >= kFoundingWhim) continue;
    const Value& row = rows[whimOf(hour, kid) % int64_t(rows.size())];
    if (!isOutranked(clan, row) && engagementOf(clan, kid, row["type"]).empty()) found(clan, kid, row);
  }
  clearAway(clan);
}

// They mobilize only in a clan in which a player has once looked; he finds their last hours' work there.
void awaken(Clan& clan) {
  if (clan[kAll].exists()) return;
  clan[kAll] = Value::record();
  for (int64_t ago = kHoursOfPast; ago-- > 0;) spendHour(clan, worldTime() / kHour - ago);
}

// --- A member's offers

// Fills them up by weight, no two of one type.
Value offersOf(Commander& member) {
  while (member[kOffered].size() < kOffers) {
    const Value row = member.drawRow(attainableRows()), offered = member[kOffered];
    const auto isOfItsType = [&](const Value& id) { return table("legion_sport")[id.whole()]["type"] == row["type"]; };
    if (std::ranges::none_of(offered.items(), isOfItsType)) member[kOffered].add(row["id"]);
  }
  return Value::record({{"initiate", member[kOffered]}, {"is_free", member.today(kRefreshes) == 0}});
}

bool takeOffer(Commander& member, int64_t id) {
  const Value offered = member[kOffered];
  member.remove(kOffered);
  for (const Value& other : offered.items())
    if (other.whole() != id) member[kOffered].add(other);
  return member[kOffered].size() < offered.size();
}

// --- The methods

Value list(Clan& clan, Commander& member, const Value&) {
  clearAway(clan);
  Value reply = offersOf(member);
  reply["list"] = Value::record();
  for (const auto& [uid, mobilization] : clan[kAll].fields()) {
    const bool isHis = hasJoined(mobilization, member.id());
    if (isReached(mobilization) && !isHis) continue;
    const Value founder = personOf(clan.game(), mobilization["user_id"].whole());
    reply["list"][uid] = Value::record({{"id", mobilization["id"]},
                                        {"user_id", mobilization["user_id"]},
                                        {"name", founder["name"]},
                                        {"headicon", founder["headicon"]},
                                        {"num", mobilization["num"]},
                                        {"status", int(isReached(mobilization) ? PrizeReady
                                                       : isHis                 ? TakesPart
                                                                               : CanRespond)}});
  }
  return reply;
}

Value create(Clan& clan, Commander& member, const Value& p) {
  const Game& game = clan.game();
  if (!takeOffer(member, p["id"].whole())) return game.refuse("That one isn't on offer.", "该动员不在可选之列。");
  const Value& row = rowOf(p);
  if (!engagementOf(clan, member.id(), row["type"]).empty()) return game.refuse(kTakesPartAlready);
  if (isOutranked(clan, row)) return game.refuse(kRunsAlready);
  member.pay(AwardType::DIAMOND, row["create_cost_diamond"].whole());
  found(clan, member.id(), row);
  return offersOf(member);
}

Value refresh(Clan&, Commander& member, const Value&) {
  if (member.today(kRefreshes)) member.pay(AwardType::DIAMOND, kRefreshPrice);
  member.countToday(kRefreshes);
  member.remove(kOffered);
  return offersOf(member);
}

Value join(Clan& clan, Commander& member, const Value& p) {
  const std::string uid = p["unique_id"].text();
  const Value mobilization = clan[kAll][uid];
  if (!mobilization.exists() || isReached(mobilization)) return clan.game().refuse(kEnded);
  if (!engagementOf(clan, member.id(), rowOf(mobilization)["type"]).empty())
    return clan.game().refuse(kTakesPartAlready);
  enlist(clan, uid, member.id());
  return Value::record();
}

// What the clan learns by it counts as his contribution.
Value collect(Clan& clan, Commander& member, const Value& p) {
  const std::string uid = p["unique_id"].text(), kid = std::to_string(member.id());
  const Value mobilization = clan[kAll][uid];
  if (!hasJoined(mobilization, member.id())) return clan.game().refuse(kEnded);
  if (!isReached(mobilization)) return clan.game().refuse(kNotReached);
  const std::string share = mobilization["user_id"].whole() == member.id() ? "create" : "join";
  const int64_t experience = rowOf(mobilization)[share + "_legion_exp"].whole();
  member.receive(AwardType::SILVER, 0, rowOf(mobilization)[share + "_money"].whole() * member.level());
  clan["members"][kid]["contribution"] = clan["members"][kid]["contribution"].whole() + experience;
  clan.learn(experience);
  clan[kAll][uid]["participants"].remove(kid);
  clearAway(clan);
  return Value::record();
}

void installMethods(Game& game) {
  const std::pair<const char*, MemberOrder> methods[] = {{"LegionSport.sport_list", list},
                                                         {"LegionSport.sport_create", create},
                                                         {"LegionSport.sport_refresh", refresh},
                                                         {"LegionSport.sport_join", join},
                                                         {"LegionSport.sport_award", collect}};
  for (const auto& [name, order] : methods)
    onMemberMethod(game, name, [&game, order = order](Clan& clan, Commander& member, const Value& p) {
      if (clan.level() < table("legion_open_gongneng")[kOpeningRow]["open_level"].whole())
        return game.refuse("Your clan's level is too low to mobilize.", "军团等级不足，无法动员。");
      awaken(clan);
      return order(clan, member, p);
    });
}

// A deed is counted just after its call, which may itself hold the clan's record and save it over ours.
void installCounting(Game& game) {
  for (const Goal& goal : kGoals)
    game.onDeed(goal.deed, [&game, &goal](Commander& commander, const Deed& deed) {
      if (deed.details["is_elite"].flag()) return;  // those checkpoints aren't the main campaign
      const Clan clan = clanOf(game, commander);
      if (const std::string uid = engagementOf(clan, commander.id(), goal.type); !uid.empty())
        game.calendar.appoint(worldTime(), "mobilization advances",
                              Value::record({{"clan", clan.id()}, {"uid", uid}, {"count", deed.count}}));
    });
  game.calendar.onAppointment("mobilization advances", [&game](const Value& step) {
    Clan clan(game, step["clan"].whole());
    const std::string uid = step["uid"].text();
    if (clan[kAll][uid].exists()) advance(clan, uid, step["count"].whole()), clan.save();
  });
}

void installLevers(Game& game) {
  game.onLever("mobilization ROW [COUNT]",
               "the leader of his clan has founded that row of legion_sport, counted so far",
               [&game](Commander& commander, const Game::Words& words) {
                 Clan clan = clanOf(game, commander);
                 const Value& row = table("legion_sport")[words[0]];
                 if (!clan.exists() || !row.exists()) return false;
                 found(clan, clan.holderOf(Legion::kCommander), row);
                 advance(clan, clan["last mobilization"].text(), Value(words[1]).whole());
                 clan.save();
                 return true;
               });
  game.onLever("mobilizable ROW ROW ROW ROW", "these rows of legion_sport are on offer to him",
               [](Commander& commander, const Game::Words& words) {
                 commander.remove(kOffered);
                 for (const std::string& id : words) {
                   if (!table("legion_sport")[id].exists()) return false;
                   commander[kOffered].add(Value(id).whole());
                 }
                 return true;
               });
}
}  // namespace

void install(Game& game) {
  installMethods(game);
  installCounting(game);
  installLevers(game);
  game.calendar.every(kHour, [&game] {
    for (Clan& clan : ranking(game))
      if (clan[kAll].exists()) spendHour(clan, worldTime() / kHour), clan.save();
  });
}

}  // namespace mobilize
