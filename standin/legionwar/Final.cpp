// How the eight finalists fare against each other.
#include <algorithm>

#include "standin/legionwar/Replies.h"

namespace legionwar {

using legion::Clan;

namespace {
// A finalist of which nobody has come keeps its name, but is told without its id.
int64_t idOf(const Team& team) { return team.fighters.empty() ? 0 : team.id; }

int64_t sumOf(const battle::Formation& tanks, int64_t battle::Tank::*amount) {
  int64_t sum = 0;
  for (const battle::Tank& tank : tanks) sum += tank.*amount;
  return sum;
}

// How the two sides fare, round by round: the fight is cut short after each in turn.
Value courseOf(const Duel& duel) {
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
      row[side + "_hurt"] = std::max<int64_t>(0, sumOf(was, &battle::Tank::blood) - blood);
      row[side + "_die"] = Value::list();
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

Value duelRow(const Contest& final, const Duel& duel) {
  Value row = Value::record({{"is_win", int(duel.isWon)}, {"move", int(duel.hasMove)}});
  const auto tell = [&](const std::string& side, const Fighter& fighter, int64_t wins) {
    const Team& team = *std::ranges::find(final.teams, fighter.clan, &Team::id);
    const Fighter& unhurt = *std::ranges::find(team.fighters, fighter.kid, &Fighter::kid);
    row[side + "_kid"] = fighter.kid;
    row[side + "_name"] = fighter.side.nickname;
    row[side + "_win_times"] = wins;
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

Value groupWar(War& war, const Match& match) {
  const Contest& final = war.contest(kFinal);
  Value reply = Value::record({{"is_win", int(match.isWon)}, {"win_max", kMostWins}});
  const auto tell = [&](const std::string& side, const Team& team) {
    const Clan clan(war.game(), team.id);
    reply[side + "_legion_name"] = team.name;
    for (const Fighter& fighter : team.fighters) reply[side + "_member_list"].add(memberRow(clan, fighter.kid, true));
  };
  tell("att", final.teams[match.attacker]), tell("def", final.teams[match.defender]);

  std::map<int64_t, Value> fields;
  for (size_t number = 0; number < match.duelCount; ++number) {
    const Duel& duel = final.duels[match.firstDuel + number];
    Value row = duelRow(final, duel);
    row["combat_id"] = war.combatId(kFinal, match.firstDuel + number);
    row["round_user"] = number + 1;
    fields[duel.round][std::to_string(duel.track + 1)].add(row);
  }
  for (const auto& [number, field] : fields) reply["results_list"].add(field);
  return reply;
}
}  // namespace

void tellFinal(War& war, Value& reply) {
  for (const Standing& clan : war.finalists())
    if (clan.id) reply["legion_list"].add(Value::record({{"legion_id", clan.id}, {"name", clan.name}}));
  reply["final_results"] = Value::list();
  for (int64_t round = 1; round <= war.roundsFought(kFinal); ++round) {
    const Contest& final = war.contest(kFinal);
    Value rows = Value::list();
    for (const Match& match : final.matches) {
      const Team &attacker = final.teams[match.attacker], &defender = final.teams[match.defender];
      if (match.round == round)
        rows.add(Value::record({{"att_legion_id", idOf(attacker)},
                                {"def_legion_id", idOf(defender)},
                                {"att_legion_name", attacker.name},
                                {"def_legion_name", defender.name},
                                {"is_win", int(match.isWon)}}));
    }
    reply["final_results"].add(rows);
  }
}

Value finalRound(War& war, const std::string& key) {
  const Contest& final = war.contest(kFinal);
  for (const Match& match : final.matches)
    if (match.round <= war.roundsFought(kFinal) && match.duelCount &&
        key == std::to_string(final.teams[match.attacker].id) + "-" + std::to_string(final.teams[match.defender].id))
      return groupWar(war, match);
  return war.game().refuse("This match hasn't been fought.", "该场比赛尚未进行。");
}

}  // namespace legionwar
