/*
 * Puts rankings of clans and commanders into replies, each with the asking member's own place.
 * tellRankings writes one such section; rankings() calls it for the sum of the war and once for
 * each stage.
 */
#include <algorithm>

#include "standin/legionwar/Replies.h"

namespace legionwar {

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
  // Ranks are looked up in the full rankings, not in the shortened lists: with a length of 50, a
  // member in place 73 still learns his rank. Rank 0 means unranked, and must not be used as an
  // index below.
  const int64_t clanRank = rankIn(clans, member["legion"]["legion_id"].whole());
  reply["my_rank"] = rankIn(commanders, member.id());
  reply["my_legion_rank"] = clanRank;
  reply["my_legion_score"] = clanRank ? clans[clanRank - 1].score : 0;
}

Value rankings(War& war, const legion::Clan&, Commander& member, const Value&) {
  constexpr size_t kLongestRanking = 50;
  // Until this week's first stage is over there is nothing to rank, so last week's war is shown.
  const Week week = war.isOver(kQualifiers) ? kThisWeek : kLastWeek;
  Value reply, sum;
  tellRankings(war.clansOverall(week), war.commandersOverall(week), kLongestRanking, member, sum);
  reply["sum"] = sum;
  for (const Stage stage : kStages) {
    // An unfinished stage is told as an empty contest, which keeps its section in the reply
    // without revealing results early.
    const Contest untold, &contest = war.isOver(stage, week) ? war.contest(stage, week) : untold;
    Value section;
    tellRankings(contest.clans, contest.commanders, kLongestRanking, member, section);
    reply[kSections[stage]] = section;
  }
  return reply;
}

}  // namespace legionwar
