// Random numbers that follow from a seed, the same on every machine: the standard's distributions are not.
#pragma once
#include <cstdint>
#include <iterator>
#include <random>

namespace battle {

class Dice {
 public:
  explicit Dice(int64_t seed) : lots_(uint64_t(seed)) {}

  int64_t below(int64_t count) { return int64_t(lots_() % uint64_t(count)); }
  double between(double least, double most) { return least + (most - least) * double(lots_() >> 11) * 0x1p-53; }
  bool chance(double percent) { return between(0, 100) < percent; }
  const auto& pick(const auto& items) { return items[below(std::ssize(items))]; }

 private:
  std::mt19937_64 lots_;
};

}  // namespace battle
