// The one way into a fight. A mode hands over the combat record, and in the options whatever is special about its
// fights; the battle knows no mode.
//
//   playBattle(reply["fight_result"], {.then = guarded(life(), [this] { showOutcome(); })});
#pragma once
#include <functional>
#include <optional>
#include <string>

#include "base/Value.h"
#include "core/Http.h"

namespace battle {

// A victory whose prize is claimed in the result dialog, once or threefold.
struct Claim {
  int64_t triplesLeft = 0;  // today
  std::function<void(int times, Answer answer)> claim;
};

struct Options {
  std::optional<Claim> claim = {};
  Value enemyPassenger = {};  // whose portrait the other side shows, by his id, in place of the record's
  bool canShare = true;
  std::function<void()> then = {};  // once, when the player is back where he came from
};

// False for a record without a fight in it: then nothing happens.
bool playBattle(const Value& record, Options options = {});

}  // namespace battle
