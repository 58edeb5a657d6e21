// The final of a clan war: how the eight finalists fare against each other.
#include <algorithm>

#include "standin/legionwar/Playback.h"
#include "standin/legionwar/Replies.h"

namespace legionwar {

using legion::Clan;

namespace {
// The id by which the results name a finalist clan; 0 if all its members have stayed away.
int64_t idOf(const Team& team) { return team.fighters.empty() ? 0 : team.id; }

// Starts from the playback and swaps its two member lists for rows that also carry a member's post
// and contribution. The callback gives each duel the id by which War::fightOf can find it again.
Value groupWar(War& war, const Match& match) {
  const Contest& final = war.contest(kFinal);
  Value reply = playbackOf(final, match, [&](size_t duel) { return war.combatId(kFinal, duel); });
  const auto tell = [&](const std::string& list, const Team& team) {
    const Clan clan(war.game(), team.id);
    // playbackOf has already filled a list under this name. Without a fresh one the rows below
    // would be added to it.
    reply[list] = Value::list();
    for (const Fighter& fighter : team.fighters) reply[list].add(memberRow(clan, fighter.kid, true));
  };
  tell("att_member_list", final.teams[match.attacker]), tell("def_member_list", final.teams[match.defender]);
  return reply;
}
}  // namespace

// contest() works out the whole final at once, so the number of rounds fought by the clock decides
// how much of it is told. Before round 1 ends the loop doesn't run and the results stay an empty
// list.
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

// The key is the attacker's clan id, a dash and the defender's: for clans 12 and 34, "12-34" finds
// a match that "34-12" doesn't. A match without duels, or of a round still to come, is refused
// like an unknown key.
Value finalRound(War& war, const std::string& key) {
  const Contest& final = war.contest(kFinal);
  for (const Match& match : final.matches)
    if (match.round <= war.roundsFought(kFinal) && match.duelCount &&
        key == std::to_string(final.teams[match.attacker].id) + "-" + std::to_string(final.teams[match.defender].id))
      return groupWar(war, match);
  return war.game().refuse("This match hasn't been fought.", "该场比赛尚未进行。");
}

}  // namespace legionwar
