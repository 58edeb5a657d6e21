/*
 * Holds the rules of mobilizations, which the players' requests and the computer's members share.
 * The state lies in the clan's record: `found` adds a mobilization, `enlist` its participants,
 * `advance` its deeds, and `clearAway` removes it in the end. A player's deed takes a detour: it
 * is matched to his running mobilization at once, but counted by an appointment that loads the
 * clan anew.
 */
#include "standin/mobilize/Mobilizations.h"

#include <algorithm>

#include "standin/Tables.h"
#include "standin/arena/Arena.h"
#include "standin/campaign/Campaign.h"
#include "standin/equip/Gear.h"
#include "standin/mine/Mines.h"
#include "standin/supply/Supply.h"
#include "standin/training/Training.h"

namespace mobilize {

using namespace legion;

namespace {
// The deeds that count for each type of goal. The escort (5) and the gold bunker (7) have no screens, so they are never
// on offer.
struct Goal {
  int64_t type;
  std::string_view deed;
};
// A type may have several deeds: winning checkpoints and raiding them both count for type 2. A
// type without a line here is never drawn as an offer.
constexpr Goal kGoals[] = {{1, supply::kTookSupply},  {2, campaign::kWonCheckpoint}, {2, campaign::kRaided},
                           {3, equip::kStrengthened}, {4, mine::kPlundered},         {6, training::kRushedTraining},
                           {8, arena::kChallenged}};
}  // namespace

Value attainableRows() {
  Value rows = Value::list();
  for (const auto& [id, row] : table("legion_sport").fields())
    if (std::ranges::count(kGoals, row["type"].whole(), &Goal::type)) rows.add(row);
  return rows;
}

const Value& rowOf(const Value& mobilization) { return table("legion_sport")[mobilization["id"].whole()]; }
bool isReached(const Value& mobilization) {
  return mobilization["num"].whole() >= rowOf(mobilization)["params"].whole();
}
bool hasJoined(const Value& mobilization, int64_t kid) { return mobilization["participants"][kid].exists(); }

// Grows with the participant's own level: if the row's `join_money` is 200, a level 30 member who
// joined gets 200 * 30 = 6000.
int64_t silverFor(const Value& mobilization, const Commander& participant) {
  const bool isFounder = mobilization["user_id"].whole() == participant.id();
  return rowOf(mobilization)[isFounder ? "create_money" : "join_money"].whole() * participant.level();
}

// Passes over those that have reached their goal, so he can take on another of the type while his
// silver still waits.
std::string engagementOf(const Clan& clan, int64_t kid, const Value& type) {
  for (const auto& [uid, mobilization] : clan[kAll].fields())
    if (rowOf(mobilization)["type"] == type && hasJoined(mobilization, kid) && !isReached(mobilization)) return uid;
  return "";
}

// Equal quality is enough: a running goal of quality 2 keeps out new ones of 1 and 2 of its type,
// but not one of 3.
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
  // Counts on from the last number instead of the mobilizations that are left, so an id isn't
  // given twice after `clearAway`.
  const int64_t number = clan["last mobilization"].whole() + 1;
  clan["last mobilization"] = number;
  clan[kAll][std::to_string(number)] = Value::record({{"id", row["id"]}, {"user_id", founder}, {"num", 0}});
  enlist(clan, std::to_string(number), founder);
}

void advance(Clan& clan, const std::string& uid, int64_t count) {
  const Value mobilization = clan[kAll][uid];
  // Stops at the goal: 28 deeds of 30 and 5 more make 30.
  clan[kAll][uid]["num"] = std::min(mobilization["num"].whole() + count, rowOf(mobilization)["params"].whole());
}

void clearAway(Clan& clan) {
  for (const auto& [uid, mobilization] : clan[kAll].fields()) {
    // The computer's members never collect, so a goal that is reached mustn't wait for them.
    const auto caresForIt = [&mobilization = mobilization](int64_t kid) {
      return hasJoined(mobilization, kid) && !(isComputerHeld(kid) && isReached(mobilization));
    };
    if (std::ranges::none_of(clan.members(), caresForIt)) clan[kAll].remove(uid);
  }
}

// Counts members' deeds towards their goals, each only after the call in which it was done: the call may itself hold
// the clan's record, and would save it over the count.
void installCounting(Game& game) {
  for (const Goal& goal : kGoals)
    game.onDeed(goal.deed, [&game, &goal](Commander& commander, const Deed& deed) {
      if (deed.details["is_elite"].flag()) return;  // elite checkpoints don't count
      const Clan clan = clanOf(game, commander);
      // `create` and `join` admit him to just one running mobilization of a type, so the deed has
      // one place to go.
      if (const std::string uid = engagementOf(clan, commander.id(), goal.type); !uid.empty())
        game.calendar.appoint(worldTime(), "mobilization advances",
                              Value::record({{"clan", clan.id()}, {"uid", uid}, {"count", deed.count}}));
    });
  game.calendar.onAppointment("mobilization advances", [&game](const Value& step) {
    Clan clan(game, step["clan"].whole());
    const std::string uid = step["uid"].text();
    // The mobilization may have been cleared away since the deed, and counting would then write a
    // `num` for one that is gone.
    if (clan[kAll][uid].exists()) advance(clan, uid, step["count"].whole()), clan.save();
  });
}

}  // namespace mobilize
