// Gunner training: three hits a day on the eight targets of the commander's level.
#include "rules/modules/Occasions.h"
#include "standin/Tables.h"
#include "standin/games/Games.h"

namespace games {
using namespace events;

namespace {
constexpr int64_t kShots = 3;

// There is no counter of shots: each hit adds its target to the day's record, and the size of that
// record is the number of shots used.
int64_t shotsLeft(const Commander& commander) { return kShots - int64_t(commander["today"]["targets hit"].size()); }

// `showlist` has all the targets of the commander's level, `extends_data` only those not yet hit
// today, each with a 0. The claim below relies on this when it checks a target.
Value rangeOf(const Commander& commander) {
  Value range = Value::record({{"free_times", shotsLeft(commander)}, {"extends_data", Value::record()}});
  for (const auto& [id, row] : rowsOfBand("gunner_train", commander.level()).fields()) {
    range["showlist"][id] = row;
    if (!commander["today"]["targets hit"][id].exists()) range["extends_data"][id] = 0;
  }
  return range;
}
}  // namespace

void addGunnerTrain(Game& game) {
  const auto hit = [&game](Commander& commander, const Run&, const Value& p) {
    const std::string id = p["id"].text();
    if (shotsLeft(commander) <= 0) return game.refuse("No shots left today.", "今日炮弹已用完。");
    // One look-up refuses both a target that isn't among those of the commander's level and one
    // that he has already hit. It must come before the hit is noted, since any id written there
    // would use up a shot.
    if (!rangeOf(commander)["extends_data"][id].exists()) return game.refuse("No target stands there.", "目标不存在。");
    // Noted before the reply is built, so that the range in it lacks this target and shows one
    // shot less.
    commander["today"]["targets hit"][id] = true;
    return Value::record(
        {{"award", commander.receive(table("gunner_train")[id]["award"])}, {"activity_info", rangeOf(commander)}});
  };
  onEvent(game, ModuleType::GUNNER_TRAIN,
          {.list = List::BattleRoom,
           .mark = [](Commander& commander, const Run&) { return redIf(shotsLeft(commander) > 0); },
           .attempts = shotsLeft,
           .info = [](Commander& commander, const Run&) { return rangeOf(commander); },
           .claim = hit});
}

}  // namespace games
