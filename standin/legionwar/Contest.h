// How the stages of a clan war are fought. The results follow entirely from the teams and a seed.
#pragma once
#include <array>
#include <string>
#include <vector>

#include "standin/Ranking.h"
#include "standin/battle/Fight.h"

namespace legionwar {

struct Fighter {
  int64_t kid, clan;
  std::string headicon;
  battle::Side side;
};

struct Team {
  int64_t id = 0;  // the clan's id; 0 for a place in the final that no clan has taken
  std::string name;
  std::vector<Fighter> fighters;
};

// A duel, with both fighters as they entered it. An attacker who hasn't won when time is up has lost.
struct Duel {
  Fighter attacker, defender;
  int64_t round, seed;
  bool isWon;  // by the attacker

  // The rest is for group wars, which are fought in fields. In a field two teams duel on up to three tracks, until no
  // track has fighters of both left; then the survivors are spread over the tracks of the next field. `round` is the
  // number of the field.
  int track = 0;
  int64_t attackerWins = 0, defenderWins = 0;  // before this duel
  bool hasMove = false;                        // one of the fighters has come over from another track

  const Fighter& winner() const { return isWon ? attacker : defender; }
  const Fighter& loser() const { return isWon ? defender : attacker; }
  battle::Fight fight() const;
};

struct Match {
  int64_t round;
  size_t attacker, defender;  // their places in Contest::teams
  bool isWon;                 // by the attacker
  size_t firstDuel, duelCount;

  size_t winner() const { return isWon ? attacker : defender; }
  size_t loser() const { return isWon ? defender : attacker; }
};

struct Contest {
  std::vector<Team> teams;
  std::vector<Duel> duels;     // in the order in which they were fought
  std::vector<Match> matches;  // the group wars; a knock-out has none
  Ranking clans, commanders;

  std::string nameOf(int64_t clan) const;
};

inline constexpr int64_t kKnockOutRounds = 8, kPointsForRound = 10;
inline constexpr int64_t kFinalRounds = 3, kTracks = 3, kMostWins = 3;
inline constexpr size_t kFinalists = 8;

// Knock-outs of single commanders, in which clanmates never meet. A commander earns points for each round that he wins,
// and for each that he passes without an opponent while others fight. The qualifiers pair commanders of similar level,
// and rank a clan by how long its last commander stood. The semi-finals pair by lot, and rank a clan by the points of
// all its commanders.
Contest fightQualifiers(std::vector<Team> teams, int64_t seed);
Contest fightSemiFinals(std::vector<Team> teams, int64_t seed);

// The final: eight teams meet in three rounds of group wars. In the first round the first team meets the last, the
// second the last but one, and so on. In the third round the match for the first place comes before that for the third.
Contest fightFinal(std::vector<Team> teams, int64_t seed);

// A single group war between any two teams.
Contest fightGroupWar(Team attacker, Team defender, int64_t seed);

}  // namespace legionwar
