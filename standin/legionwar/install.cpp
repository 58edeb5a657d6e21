// What the clan war tells its members, and what they may ask of it.
#include <algorithm>
#include <memory>

#include "rules/Ranks.h"
#include "standin/battle/Reports.h"
#include "standin/battle/Sides.h"
#include "standin/legionwar/War.h"

namespace legionwar {

using legion::Clan;

namespace {
enum Status { kNotSignedUp, kEntered, kOut };
constexpr size_t kLongestRanking = 50;
constexpr const char* kSections[] = {"sum", "one", "two", "three"};  // by stage

bool has(const std::vector<int64_t>& kids, int64_t kid) { return std::ranges::count(kids, kid) > 0; }

// --- Members

Value memberRow(const Clan& clan, int64_t kid, bool isEntered) {
  Value row = legion::personOf(clan.game(), kid);
  row["user_score"] = clan.postOf(kid);
  row["contribution"] = clan["members"][kid]["contribution"].whole();
  row["status"] = int(isEntered);
  return row;
}

Value memberList(const Clan& clan, const std::vector<int64_t>& entrants) {
  Value list = Value::list();
  for (const int64_t kid : clan.members()) list.add(memberRow(clan, kid, has(entrants, kid)));
  return list;
}

bool takesPart(War& war, Stage stage, const Clan& clan) {
  return stage == kFinal ? rankIn(war.finalists(), clan.id()) > 0 : stage != kRest;
}

Value setSignUp(War& war, const Clan& clan, Commander& member, bool signsUp) {
  const Game& game = war.game();
  const Stage stage = war.phase().stage;
  if (war.phase().action != kSignUp) return game.refuse("Sign-up is closed.", "当前不在报名时间。");
  if (!takesPart(war, stage, clan)) return game.refuse("Your clan is not in the final.", "你的军团未进入决赛。");
  const bool isEntered = has(war.entrantsOf(stage, clan), member.id());
  if (signsUp) {
    if (isEntered) return game.refuse("You have signed up already.", "你已经报名了。");
    if (!battle::sideOf(game, member).isAlive()) return game.refuse(Refusal::kEmptyFormation);
    war.signUp(stage, clan, member.id());
    member.did(kSignedUp);
  } else {
    if (stage != kFinal) return game.refuse("One can withdraw from the final only.", "只有决赛可以取消报名。");
    if (!isEntered) return game.refuse("You haven't signed up.", "你尚未报名。");
    war.withdraw(stage, member.id());
  }
  return Value::record({{"member_list", memberList(clan, war.entrantsOf(stage, clan))}});
}

// --- Knock-outs

// Those of one round in which the clan had a part.
Value fightRows(War& war, Stage stage, int64_t round, int64_t clan) {
  const Contest& contest = war.contest(stage);
  Value rows = Value::list();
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

std::vector<int64_t> fallenOf(War& war, Stage stage, int64_t clan) {
  std::vector<int64_t> kids;
  const int64_t fought = war.roundsFought(stage);
  if (stage == kRest || stage == kFinal || !fought) return kids;
  for (const Duel& duel : war.contest(stage).duels)
    if (duel.round <= fought && duel.loser().clan == clan) kids.push_back(duel.loser().kid);
  return kids;
}

// --- The final

// A finalist of which nobody has come keeps its name, but is told without its id.
int64_t idOf(const Team& team) { return team.fighters.empty() ? 0 : team.id; }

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

Value finalRound(War& war, const std::string& key) {
  const Contest& final = war.contest(kFinal);
  for (const Match& match : final.matches)
    if (match.round <= war.roundsFought(kFinal) && match.duelCount &&
        key == std::to_string(final.teams[match.attacker].id) + "-" + std::to_string(final.teams[match.defender].id))
      return groupWar(war, match);
  return war.game().refuse("This match hasn't been fought.", "该场比赛尚未进行。");
}

// --- Rankings

void tellRankings(const Ranking& clans, const Ranking& commanders, size_t length, const Commander& member,
                  Value& reply) {
  reply["legion_rank_list"] = Value::list();
  for (size_t i = 0; i < std::min(length, clans.size()); ++i)
    reply["legion_rank_list"].add(
        Value::record({{"legion_id", clans[i].id}, {"name", clans[i].name}, {"score", clans[i].score}}));
  reply["user_rank_list"] = Value::list();
  for (size_t i = 0; i < std::min(length, commanders.size()); ++i) {
    const auto& [kid, score, name, clanName] = commanders[i];
    reply["user_rank_list"].add(
        Value::record({{"kid", kid}, {"name", name}, {"legion_name", clanName}, {"score", score}}));
  }
  const int64_t clanRank = rankIn(clans, member["legion"]["legion_id"].whole());
  reply["my_rank"] = rankIn(commanders, member.id());
  reply["my_legion_rank"] = clanRank;
  reply["my_legion_score"] = clanRank ? clans[clanRank - 1].score : 0;
}

Value rankings(War& war, const Clan&, Commander& member, const Value&) {
  Value reply, sum;
  tellRankings(war.clansOverall(), war.commandersOverall(), kLongestRanking, member, sum);
  reply["sum"] = sum;
  for (const Stage stage : kStages) {
    const Contest untold, &contest = war.isOver(stage) ? war.contest(stage) : untold;
    Value section;
    tellRankings(contest.clans, contest.commanders, kLongestRanking, member, section);
    reply[kSections[stage]] = section;
  }
  return reply;
}

// --- The present, and the stage before

Value present(War& war, const Clan& clan, Commander& member, const Value&) {
  auto [stage, action, round, until] = war.phase();
  const bool isIn = takesPart(war, stage, clan);
  if (stage == kFinal && !isIn && action != kRanking) action = kWatch;
  const std::vector<int64_t> entrants = isIn ? war.entrantsOf(stage, clan) : std::vector<int64_t>();
  const std::vector<int64_t> fallen = fallenOf(war, stage, clan.id());
  const Status status = has(fallen, member.id()) ? kOut : has(entrants, member.id()) ? kEntered : kNotSignedUp;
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

Value formerResults(War& war, const Clan& clan, Commander&, const Value&) {
  if (!war.isOver(kQualifiers)) return Value::record({{"type", kSections[kFinal]}});  // last week's isn't kept
  const Stage stage = war.isOver(kFinal) ? kFinal : war.isOver(kSemiFinals) ? kSemiFinals : kQualifiers;
  Value reply = Value::record({{"type", kSections[stage]}});
  if (stage == kFinal) return tellFinal(war, reply), reply;
  reply["results_list"] = Value::list();
  for (int64_t round = roundsOf(stage); round > 0; --round)
    if (const Value rows = fightRows(war, stage, round, clan.id()); rows.size()) reply["results_list"].add(rows);
  const Ranking& clans = war.contest(stage).clans;
  reply["win_legion"] = clans.empty() ? 0 : clans.front().id;
  return reply;
}

// --- The lever

std::optional<int64_t> momentNamed(const Game::Words& words) {
  if (words[0] == "rest") return kRestBegins;
  const Stage stage = Stage(
      Value::record({{"qualifiers", int(kQualifiers)}, {"semis", int(kSemiFinals)}, {"final", int(kFinal)}})[words[0]]
          .whole());
  if (stage == kRest) return std::nullopt;
  if (words[1] == "signup") return signUpEnds(stage) - kHour;
  if (words[1] == "ranking") return rankingBegins(stage);
  if (words[1] == "watch" && stage == kFinal) return roundsEnd(stage);
  const int64_t round = Value(words[2]).whole(-1);
  if (words[1] == "round" && round >= 0 && round <= roundsOf(stage)) return roundOpens(stage, round);
  return std::nullopt;
}
}  // namespace

void install(Game& game) {
  const auto war = std::make_shared<War>(game);
  const auto onMethod = [&](const std::string& name, auto order) {
    legion::onMemberMethod(game, name, [war, order](Clan& clan, Commander& member, const Value& p) {
      war->catchUp();
      return order(*war, clan, member, p);
    });
  };
  onMethod("LegionFight.main", present);
  onMethod("LegionFight.combat_list", formerResults);
  onMethod("LegionFight.rank", rankings);
  for (const bool signsUp : {true, false})
    onMethod(signsUp ? "LegionFight.one_sign_up" : "LegionFight.cancel_sign_up",
             [signsUp](War& war, const Clan& clan, Commander& member, const Value&) {
               return setSignUp(war, clan, member, signsUp);
             });
  onMethod("LegionFight.final_round", [](War& war, const Clan&, Commander&, const Value& p) {
    return finalRound(war, p["legion_id_str"].text());
  });

  installShop(game);

  game.calendar.onAppointment(War::kAppointment, [war](const Value&) { war->catchUp(); });
  game.onRecord("report", [war](Commander&, Value& report) {
    if (const auto fight = war->fightOf(report["combat_id"].whole())) report["fight"] = battle::packed(*fight);
  });
  game.onRecord("main", [war](Commander& commander, Value& main) {
    if (commander["legion"].exists() && war->phase().stage != kRest) main["legion_fight_is_guide"] = 1;
  });
  game.onLever(
      "war STAGE [ACTION] [ROUND]",
      "the clan war is at `rest`, or at `signup`, `round 2`, `ranking` or `watch` of `qualifiers`, `semis` or `final`",
      [war](Commander& commander, const Game::Words& words) -> Game::Pulled {
        const auto moment = momentNamed(words);
        if (!moment) return {false, "the war has no such moment"};
        war->jumpTo(*moment, legion::clanOf(war->game(), commander), commander.id());
        return true;
      });
}

}  // namespace legionwar
