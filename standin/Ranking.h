// Commanders or clans in the order of their scores.
//
//   const Ranking scorers = ranked(everybody);
//   reply["my_rank"] = rankIn(scorers, commander.id());
#pragma once
#include <algorithm>
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

struct Standing {
  int64_t id = 0, score = 0;
  std::string name, clanName;  // filled in only for lists that show them
};
using Ranking = std::vector<Standing>;

// Sorts a ranking by score, the highest first. Equal scores keep their order.
inline void putBestFirst(Ranking& ranking) { std::ranges::stable_sort(ranking, std::greater(), &Standing::score); }

// Sorts a ranking, the highest score first, and leaves out those who have no score.
inline Ranking ranked(Ranking all) {
  std::erase_if(all, [](const Standing& one) { return one.score <= 0; });
  putBestFirst(all);
  return all;
}

// The rank, from 1; 0 for an id that isn't in the ranking.
inline int64_t rankIn(const Ranking& ranking, int64_t id) {
  const auto found = std::ranges::find(ranking, id, &Standing::id);
  return found == ranking.end() ? 0 : found - ranking.begin() + 1;
}
