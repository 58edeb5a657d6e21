// Prizes for ranks. Ranks count from 1; 0 means not ranked.
#pragma once
#include <cstdint>

#include "base/Value.h"

constexpr int kPodium = 3;  // the first three ranks show a medal in place of their number
inline bool isOnPodium(int64_t rank) { return rank >= 1 && rank <= kPodium; }

// The first and the last rank to which one row of a table of prizes applies.
struct RankBand {
  struct Columns {
    const char *first, *last;
  };
  static constexpr Columns kUsual{"front_rank", "post_rank"}, kOfArena{"min_rank", "max_rank"};

  explicit RankBand(const Value& row, Columns columns = kUsual)
      : first(row[columns.first].whole()), last(row[columns.last].whole()) {}

  bool isEndless() const { return last <= 0; }
  bool holds(int64_t rank) const { return rank >= first && (rank <= last || isEndless()); }

  int64_t first, last;
};

// The row of prizes for a rank; nothing if no row's band holds it.
inline Value rowOfRank(const Value& table, int64_t rank, RankBand::Columns columns = RankBand::kUsual) {
  for (const auto& [id, row] : table.fields())
    if (RankBand(row, columns).holds(rank)) return row;
  return {};
}
