// How the clan war stands, and how its last finished stage ended.
#include "rules/Ranks.h"
#include "standin/legionwar/Replies.h"

namespace legionwar {

using legion::Clan;

namespace {
// Replies carry these as plain numbers, 0 to 2, so their order matters.
enum Status { kNotSignedUp, kEntered, kOut };

// A row for each duel of that round in which a member of the clan fought.
Value fightRows(War& war, Stage stage, int64_t round, int64_t clan) {
  // Fit for knock-outs only, and called just for them: in the final, a duel's `round` is the
  // number of its field.
  const Contest& contest = war.contest(stage);
  Value rows = Value::list();
  // The loop needs the index, because a duel's place in the contest is part of its combat id.
  for (size_t i = 0; i < contest.duels.size(); ++i) {
    const Duel& duel = contest.duels[i];
    if (duel.round != round || (duel.attacker.clan != clan && duel.defender.clan != clan)) continue;
    Value row = Value::record({{"is_win", int(duel.isWon)}, {"round", round}, {"combat_id", war.combatId(stage, i)}});
    const auto tell = [&](const std::string& side, const Fighter& fighter) {
      row[side + "_kid"] = fighter.kid;
      row[side + "_name"] = fighter.side.nickname;
      row[side + "_legion_name"] = contest.nameOf(fighter.clan);
      row[side + "_headicon"] = fighter.headicon;
    };
    tell("att", duel.attacker), tell("def", duel.defender);
    rows.add(row);
  }
  return rows;
}

// Lists the clan's commanders who are out of the stage by now. The contest already knows how later
// rounds end, so duels beyond the rounds fought must be passed over, or the reply would give away
// the future.
std::vector<int64_t> fallenOf(War& war, Stage stage, int64_t clan) {
  std::vector<int64_t> kids;
  const int64_t fought = war.roundsFought(stage);
  // Rest has no contest to look into, and before the first round nobody can have fallen.
  if (stage == kRest || !fought) return kids;
  const Contest& contest = war.contest(stage);
  if (stage != kFinal)
    for (const Duel& duel : contest.duels)
      if (duel.round <= fought && duel.loser().clan == clan) kids.push_back(duel.loser().kid);
  // In the final only the losers of round 1 are out. Its winners fight in all rounds, for one of the first four places.
  for (const Match& match : contest.matches)
    if (const Team& team = contest.teams[match.loser()]; match.round == 1 && team.id == clan)
      for (const Fighter& fighter : team.fighters) kids.push_back(fighter.kid);
  return kids;
}
}  // namespace

// Gathers the phase, the clan's entrants and its fallen first, and derives the member's status
// from them. What follows the common fields depends on the phase: nothing in the rest, the bracket
// in the final, the clan's duels of the latest round during a knock-out, and the rankings once a
// stage is over.
Value present(War& war, const Clan& clan, Commander& member, const Value&) {
  auto [stage, action, round, until] = war.phase();
  const bool isIn = takesPart(war, stage, clan);
  // A clan outside the final is shown as watching even while the finalists sign up and fight. The
  // ranking it sees like everybody else.
  if (stage == kFinal && !isIn && action != kRanking) action = kWatch;
  const std::vector<int64_t> entrants = isIn ? war.entrantsOf(stage, clan) : std::vector<int64_t>();
  const std::vector<int64_t> fallen = fallenOf(war, stage, clan.id());
  // The fallen are still among the entrants, so this has to be asked first. Otherwise a beaten
  // commander would appear as entered.
  const Status status = has(fallen, member.id()) ? kOut : has(entrants, member.id()) ? kEntered : kNotSignedUp;
  // member_len counts the entrants while rounds are being fought, and at other times all members
  // of the clan.
  Value reply = Value::record({{"legion_id", clan.id()},
                               {"stage", int(stage)},
                               {"action", int(action)},
                               {"status", int(status)},
                               {"round", round},
                               {"open_time", war.worldTimeOf(until)},
                               {"member_list", memberList(clan, entrants)},
                               {"member_len", action == kRounds ? entrants.size() : clan["members"].size()},
                               {"dead_list", Value::list()}});
  for (const int64_t kid : fallen) reply["dead_list"].add(kid);
  if (stage == kRest) return reply;
  if (stage == kFinal)
    tellFinal(war, reply);
  else if (action == kRounds)
    reply["results_list"] = round ? fightRows(war, stage, round, clan.id()) : Value::list();
  if (action == kRanking)  // the final ranks no commanders: there the best of the whole war stand beside the clans
    tellRankings(war.contest(stage).clans, stage == kFinal ? war.commandersOverall() : war.contest(stage).commanders,
                 kPodium, member, reply);
  return reply;
}

// Looks for the latest stage that is over, from the final backwards. The final answers with its
// bracket, a knock-out with the clan's own duels and the winning clan.
Value formerResults(War& war, const Clan& clan, Commander&, const Value&) {
  if (!war.isOver(kQualifiers)) return Value::record({{"type", kSections[kFinal]}});  // no results yet
  const Stage stage = war.isOver(kFinal) ? kFinal : war.isOver(kSemiFinals) ? kSemiFinals : kQualifiers;
  Value reply = Value::record({{"type", kSections[stage]}});
  if (stage == kFinal) return tellFinal(war, reply), reply;
  reply["results_list"] = Value::list();
  // The last round comes first, and rounds without a duel of this clan are skipped. A clan that
  // fought in rounds 1 to 3 gets three lists, that of round 3 in front.
  for (int64_t round = roundsOf(stage); round > 0; --round)
    if (const Value rows = fightRows(war, stage, round, clan.id()); rows.size()) reply["results_list"].add(rows);
  const Ranking& clans = war.contest(stage).clans;
  // An empty ranking has no front, so the winner is then 0.
  reply["win_legion"] = clans.empty() ? 0 : clans.front().id;
  return reply;
}

}  // namespace legionwar
