// A ladder: places from 1 on, each held by one commander. The computer's commanders hold the first ones from the start,
// and players join below them. The world keeps only the places that have changed hands.
#pragma once
#include "standin/Game.h"

namespace arena {

class Ladder {
 public:
  using Founder = int64_t (*)(int64_t place);
  Ladder(Game& game, const char* name, int64_t founders, Founder founderAt)
      : shared_(game.world.shared), name_(name), founders_(founders), founderAt_(founderAt) {}

  int64_t size() const { return kept()["size"].whole(founders_); }
  int64_t holderAt(int64_t place) const {
    const Value& moved = kept()["holders"][std::to_string(place)];
    return moved.exists() ? moved.whole() : founderAt_(place);
  }
  // The commander's place; 0 if he isn't on the ladder.
  int64_t placeOf(int64_t kid) const {
    for (const auto& [place, holder] : kept()["holders"].fields())
      if (holder.whole() == kid) return std::stoll(place);
    for (int64_t place = 1; kid < kFirstPlayerId && place <= founders_; ++place)
      if (founderAt_(place) == kid) return place;
    return 0;
  }

  // The commander's place. If he has none yet, he joins at the foot of the ladder.
  int64_t join(int64_t kid) {
    if (const int64_t place = placeOf(kid)) return place;
    shared_[name_]["size"] = size() + 1;
    seat(kid, size());
    return size();
  }
  void swap(int64_t one, int64_t other) {
    const int64_t former = holderAt(one);
    seat(holderAt(other), one);
    seat(former, other);
  }
  void clear() { shared_.remove(name_); }

 private:
  const Value& kept() const { return std::as_const(shared_)[name_]; }
  void seat(int64_t kid, int64_t place) { shared_[name_]["holders"][std::to_string(place)] = kid; }

  Value& shared_;
  const char* name_;
  int64_t founders_;
  Founder founderAt_;
};

}  // namespace arena
