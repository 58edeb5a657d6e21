#include "standin/legionwar/Contest.h"

#include <algorithm>
#include <deque>
#include <map>

#include "standin/battle/Dice.h"

namespace legionwar {
namespace {
using battle::Dice;

// --- Knock-outs

enum class Pairing { ByLevel, ByLot };

// Fights a round. The result is who goes on to the next one; a fighter who finds no opponent goes on without a fight.
std::vector<const Fighter*> fightRound(Contest& contest, std::vector<const Fighter*> waiting, int64_t round,
                                       Pairing pairing, Dice& dice) {
  for (size_t count = waiting.size(); count > 1; --count) std::swap(waiting[count - 1], waiting[dice.below(count)]);
  if (pairing == Pairing::ByLevel)
    std::ranges::stable_sort(waiting, {}, [](const Fighter* fighter) { return fighter->side.level; });
  std::vector<const Fighter*> goingOn;
  while (!waiting.empty()) {
    const Fighter* one = waiting.front();
    const auto found = std::ranges::find_if(waiting, [&](const Fighter* other) { return other->clan != one->clan; });
    if (found == waiting.end()) break;
    const Fighter* other = *found;
    waiting.erase(found), waiting.erase(waiting.begin());
    if (dice.chance(50)) std::swap(one, other);
    Duel& duel = contest.duels.emplace_back(Duel{*one, *other, round, dice.below(INT32_MAX)});
    duel.isWon = battle::decide(duel.fight()).isWon();
    goingOn.push_back(duel.isWon ? one : other);
  }
  goingOn.insert(goingOn.end(), waiting.begin(), waiting.end());
  return goingOn;
}

Contest knockOut(std::vector<Team> teams, int64_t seed, Pairing pairing) {
  Contest contest{std::move(teams)};
  std::vector<const Fighter*> left;
  for (const Team& team : contest.teams)
    for (const Fighter& fighter : team.fighters) left.push_back(&fighter);
  Dice dice(seed);
  for (int64_t round = 1; round <= kKnockOutRounds; ++round) left = fightRound(contest, left, round, pairing, dice);
  return contest;
}

// How many rounds each commander has passed, by a win or for want of an opponent. Once nobody can fight any more,
// rounds no longer count.
std::map<int64_t, int64_t> roundsPassed(const Contest& contest) {
  std::map<int64_t, int64_t> rounds;
  for (const Team& team : contest.teams)
    for (const Fighter& fighter : team.fighters)
      rounds[fighter.kid] = contest.duels.empty() ? 0 : contest.duels.back().round;
  for (const Duel& duel : contest.duels) rounds[duel.loser().kid] = duel.round - 1;
  return rounds;
}

void rankByPoints(Contest& contest) {
  std::map<int64_t, int64_t> passed = roundsPassed(contest), won;
  for (const Duel& duel : contest.duels) ++won[duel.winner().kid];
  for (const Team& team : contest.teams) {
    Standing& clan = contest.clans.emplace_back(Standing{.id = team.id, .name = team.name});
    for (const Fighter& fighter : team.fighters) {
      const int64_t points = passed[fighter.kid] * kPointsForRound;
      contest.commanders.push_back({fighter.kid, points, fighter.side.nickname, team.name});
      clan.score += points;
    }
  }
  putBestFirst(contest.clans);
  // Of commanders with equal points, those who have fought for them stand before those who had no opponents.
  std::ranges::stable_sort(contest.commanders, std::greater(),
                           [&](const Standing& commander) { return std::pair(commander.score, won[commander.id]); });
}

// --- Group wars

constexpr int kNoTrack = -1;

struct Runner {
  Fighter fighter;  // with the wounds of his duels
  int64_t wins = 0;
  int track = kNoTrack;  // of his last duel
};
using Queue = std::deque<Runner>;
using Tracks = std::array<Queue, kTracks>;

// A team's fighters in the order in which they fight. The weakest go first, and wear the enemy down for the strongest.
Queue lineUp(const Team& team) {
  Queue queue;
  for (const Fighter& fighter : team.fighters) queue.push_back({fighter});
  std::ranges::stable_sort(queue, {}, [](const Runner& runner) { return runner.fighter.side.level; });
  return queue;
}

// Puts one fighter on each track, and the others on tracks by lot.
Tracks scattered(const Queue& queue, Dice& dice) {
  Tracks tracks;
  for (size_t i = 0; i < queue.size(); ++i) tracks[i < kTracks ? i : dice.below(kTracks)].push_back(queue[i]);
  return tracks;
}

Tracks spread(const Queue& queue, size_t trackCount) {
  Tracks tracks;
  for (size_t i = 0; i < queue.size(); ++i) tracks[i % trackCount].push_back(queue[i]);
  return tracks;
}

// Joins the tracks in one queue. Fighters who stood in front of their track stay in front.
Queue gathered(Tracks tracks) {
  Queue queue;
  while (!std::ranges::all_of(tracks, &Queue::empty))
    for (Queue& track : tracks)
      if (!track.empty()) queue.push_back(track.front()), track.pop_front();
  return queue;
}

// The two fighters in front of a track meet. The loser leaves, and so does a winner who has won kMostWins duels.
Duel fightOnTrack(Queue& attackers, Queue& defenders, int64_t field, int track, Dice& dice) {
  Runner &attacker = attackers.front(), &defender = defenders.front();
  Duel duel{attacker.fighter, defender.fighter, field, dice.below(INT32_MAX)};
  const battle::Outcome outcome = battle::decide(duel.fight());
  duel.isWon = outcome.isWon();
  duel.track = track;
  duel.attackerWins = attacker.wins, duel.defenderWins = defender.wins;
  for (Runner* runner : {&attacker, &defender}) {
    duel.hasMove |= runner->track != kNoTrack && runner->track != track;
    runner->track = track;
  }
  attacker.fighter.side.tanks = outcome.left, defender.fighter.side.tanks = outcome.right;

  Queue &winners = duel.isWon ? attackers : defenders, &losers = duel.isWon ? defenders : attackers;
  losers.pop_front();
  if (++winners.front().wins == kMostWins || !winners.front().fighter.side.isAlive()) winners.pop_front();
  return duel;
}

// A match of two teams. The fighters take their tracks by lot. In each field all tracks are fought out; whoever is left
// then is spread evenly over the tracks of the next field.
Match fightMatch(Contest& contest, int64_t round, size_t attacker, size_t defender, Dice& dice) {
  const size_t firstDuel = contest.duels.size();
  Queue attackers = lineUp(contest.teams[attacker]), defenders = lineUp(contest.teams[defender]);
  for (int64_t field = 1; !attackers.empty() && !defenders.empty(); ++field) {
    const size_t trackCount = std::min({size_t(kTracks), attackers.size(), defenders.size()});
    const auto deal = [&](const Queue& queue) {
      return field == 1 ? scattered(queue, dice) : spread(queue, trackCount);
    };
    Tracks left = deal(attackers), right = deal(defenders);
    for (int track = 0; track < kTracks; ++track)
      while (!left[track].empty() && !right[track].empty())
        contest.duels.push_back(fightOnTrack(left[track], right[track], field, track, dice));
    attackers = gathered(left), defenders = gathered(right);
  }
  const size_t duelCount = contest.duels.size() - firstDuel;
  const bool isNobodyLeft = attackers.empty() && defenders.empty();
  const bool isWon = isNobodyLeft && duelCount ? contest.duels.back().isWon : defenders.empty();
  return contest.matches.emplace_back(Match{round, attacker, defender, isWon, firstDuel, duelCount});
}
}  // namespace

battle::Fight Duel::fight() const {
  return {.left = attacker.side, .right = defender.side, .seed = seed, .whenTimeIsUp = battle::Verdict::Defeat};
}

std::string Contest::nameOf(int64_t clan) const {
  const auto found = std::ranges::find(teams, clan, &Team::id);
  return found == teams.end() ? "" : found->name;
}

Contest fightQualifiers(std::vector<Team> teams, int64_t seed) {
  Contest contest = knockOut(std::move(teams), seed, Pairing::ByLevel);
  rankByPoints(contest);
  std::map<int64_t, int64_t> passed = roundsPassed(contest), clanPassed;
  for (const Team& team : contest.teams)
    for (const Fighter& fighter : team.fighters)
      clanPassed[team.id] = std::max(clanPassed[team.id], passed[fighter.kid]);
  std::ranges::stable_sort(contest.clans, std::greater(), [&](const Standing& clan) { return clanPassed[clan.id]; });
  return contest;
}

Contest fightSemiFinals(std::vector<Team> teams, int64_t seed) {
  Contest contest = knockOut(std::move(teams), seed, Pairing::ByLot);
  rankByPoints(contest);
  return contest;
}

Contest fightFinal(std::vector<Team> teams, int64_t seed) {
  teams.resize(kFinalists);
  Contest contest{std::move(teams)};
  Dice dice(seed);
  std::vector<Match> quarters;
  for (size_t i = 0; i < kFinalists / 2; ++i) quarters.push_back(fightMatch(contest, 1, i, kFinalists - 1 - i, dice));
  const Match upper = fightMatch(contest, 2, quarters[0].winner(), quarters[1].winner(), dice);
  const Match lower = fightMatch(contest, 2, quarters[2].winner(), quarters[3].winner(), dice);
  const Match first = fightMatch(contest, 3, upper.winner(), lower.winner(), dice);
  const Match third = fightMatch(contest, 3, upper.loser(), lower.loser(), dice);

  // The losers of the quarter-finals are ranked by how many duels they won there.
  std::ranges::stable_sort(quarters, std::greater(), [&](const Match& match) {
    const auto duels = contest.duels.begin() + match.firstDuel;
    return std::count_if(duels, duels + match.duelCount, [&](const Duel& duel) { return duel.isWon != match.isWon; });
  });
  std::vector<size_t> places{first.winner(), first.loser(), third.winner(), third.loser()};
  for (const Match& match : quarters) places.push_back(match.loser());
  for (const size_t place : places)
    if (const Team& team = contest.teams[place]; !team.fighters.empty())
      contest.clans.push_back({.id = team.id, .name = team.name});
  return contest;
}

Contest fightGroupWar(Team attacker, Team defender, int64_t seed) {
  Contest contest{{std::move(attacker), std::move(defender)}};
  Dice dice(seed);
  fightMatch(contest, 1, 0, 1, dice);
  return contest;
}

}  // namespace legionwar
