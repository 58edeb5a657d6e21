/*
 * Turns one group war into the nested reply that a client replays. playbackOf walks the match's
 * slice of the contest's duels and sorts their rows by field and track; duelRow describes the two
 * fighters as they entered a duel, and courseOf how it went. Nothing of a fight's course is
 * stored: it is worked out anew from the duel. A fighter's full strength comes from the contest's
 * teams, so each fighter of a duel must also be listed there.
 */
#include "standin/legionwar/Playback.h"

#include <algorithm>
#include <map>

namespace legionwar {

namespace {
int64_t sumOf(const battle::Formation& tanks, int64_t battle::Tank::*amount) {
  int64_t sum = 0;
  for (const battle::Tank& tank : tanks) sum += tank.*amount;
  return sum;
}

// How the two sides of a duel fare, round by round. The fight is played again and again, each time one round further.
Value courseOf(const Duel& duel) {
  // With no change to `rounds`, decide() tells how long the whole fight lasts. After that `rounds`
  // serves as the limit up to which the fight is played, and the difference between two
  // neighbouring outcomes is what happened in one round.
  battle::Fight fight = duel.fight();
  battle::Outcome before{.left = fight.left.tanks, .right = fight.right.tanks};
  const int64_t rounds = battle::decide(fight).rounds;
  Value rows = Value::list();
  for (fight.rounds = 1; fight.rounds <= rounds; ++fight.rounds) {
    const battle::Outcome after = battle::decide(fight);
    Value row;
    const auto tell = [&](const std::string& side, int from, const battle::Formation& was,
                          const battle::Formation& is) {
      const int64_t blood = sumOf(is, &battle::Tank::blood);
      row[side + "_blood"] = blood;
      // From 900 to 650 the side was hurt by 250. Should its total rise, from 650 to 700, the hurt
      // is 0 and not -50.
      row[side + "_hurt"] = std::max<int64_t>(0, sumOf(was, &battle::Tank::blood) - blood);
      row[side + "_die"] = Value::list();
      // Positions count from 1, the formation from 0. A tank is listed just in the round in which
      // it fell, as it must be alive in the outcome before.
      for (int pos = 1; pos <= kPositions; ++pos)
        if (was[pos - 1].isAlive() && !is[pos - 1].isAlive())
          row[side + "_die"].add(Value::record({{"pos", pos}, {"from", from}}));
    };
    tell("att", 0, before.left, after.left), tell("def", 1, before.right, after.right);
    rows.add(row);
    before = after;
  }
  return rows;
}

Value duelRow(const Contest& contest, const Duel& duel) {
  Value row = Value::record({{"is_win", int(duel.isWon)}, {"move", int(duel.hasMove)}});
  const auto tell = [&](const std::string& side, const Fighter& fighter, int64_t wins) {
    // Both searches are dereferenced unchecked, so the fighter's clan and id must be found among
    // the contest's teams.
    const Team& team = *std::ranges::find(contest.teams, fighter.clan, &Team::id);
    const Fighter& unhurt = *std::ranges::find(team.fighters, fighter.kid, &Fighter::kid);
    row[side + "_kid"] = fighter.kid;
    row[side + "_name"] = fighter.side.nickname;
    row[side + "_win_times"] = wins;
    // A fighter without a win so far gets -1 instead of a total.
    row[side + "_blood"] = wins ? sumOf(fighter.side.tanks, &battle::Tank::blood) : -1;
    row["fight_data"][side + "_max_blood"] = sumOf(unhurt.side.tanks, &battle::Tank::blood);
    for (int pos = 1; pos <= kPositions; ++pos)
      if (const battle::Tank& tank = fighter.side.tanks[pos - 1]; tank.isAlive())
        row[side + "_tank"][std::to_string(pos)] = tank.tankId;
  };
  tell("att", duel.attacker, duel.attackerWins), tell("def", duel.defender, duel.defenderWins);
  row["fight_data"]["fight"] = courseOf(duel);
  return row;
}
}  // namespace

Value playbackOf(const Contest& contest, const Match& match, const std::function<int64_t(size_t duel)>& combatId) {
  Value reply = Value::record({{"is_win", int(match.isWon)}, {"win_max", kMostWins}});
  const auto tell = [&](const std::string& side, const Team& team) {
    reply[side + "_legion_name"] = team.name;
    for (const auto& [kid, clan, headicon, fighting] : team.fighters)
      reply[side + "_member_list"].add(Value::record(
          {{"kid", kid}, {"name", fighting.nickname}, {"level", fighting.level}, {"headicon", headicon}}));
  };
  tell("att", contest.teams[match.attacker]), tell("def", contest.teams[match.defender]);

  // The map keeps the fields in the order of their numbers, in which they are added to the reply
  // below.
  std::map<int64_t, Value> fields;
  // A match owns an unbroken run of duels: with firstDuel 12 and duelCount 5, those numbered 12 to
  // 16. combatId takes these numbers of the whole contest, while round_user counts from 1 within
  // the match.
  for (size_t number = 0; number < match.duelCount; ++number) {
    const Duel& duel = contest.duels[match.firstDuel + number];
    Value row = duelRow(contest, duel);
    if (combatId) row["combat_id"] = combatId(match.firstDuel + number);
    row["round_user"] = number + 1;
    fields[duel.round][std::to_string(duel.track + 1)].add(row);
  }
  for (const auto& [number, field] : fields) reply["results_list"].add(field);
  return reply;
}

}  // namespace legionwar
