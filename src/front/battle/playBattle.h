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
  std::string outcome = {};         // what a victory without spoils has brought
  bool replacesScene = false;       // at once and with no way back: the guide's first battle
  std::function<void()> then = {};  // once, when the player is back where he came from
};

// False for a record without a fight in it, and while another fight is shown: then nothing happens, and `then` isn't
// called. The screen beneath has to show what the fight has changed.
[[nodiscard]] bool playBattle(const Value& record, Options options = {});
// For a fight that has changed nothing there.
inline void watchBattle(const Value& record, Options options = {}) {
  static_cast<void>(playBattle(record, std::move(options)));
}

// While the novice guide runs, a fight stands still and calls `guideGate().next()` where the guide has something to
// say: before round 2 of the first big step, when reinforcements have come, and at its end. The guide lets it go on by
// these events, and asks for the result with EventUtil::BATTLE_RESULT.
inline constexpr char BATTLE_PLAY[] = "battlePlay";          // the intro may begin
inline constexpr char BATTLE_CONTINUE[] = "battleContinue";  // the rounds may go on
inline constexpr char kSpeedButton[] = "batSpeedBtn";        // among the guide's targets, during every fight

// For the screens of modules. All that moves on the stage stands still in between.
inline constexpr char BATTLE_PAUSE[] = "battlePause", BATTLE_RESUME[] = "battleResume";
inline constexpr char ACTION_END[] = "action_end";  // sent after each action that was played to its end,
inline constexpr char ROUND_END[] = "round_end";    // after each round but the last,
inline constexpr char BATTLE_END[] = "battle_end";  // and after each wave, skipped or not
inline constexpr char SHAKE[] = "shake";            // a compat skill strikes that side, 1 or 2
inline constexpr char COMPAT_SKILL_END[] = "battle_compatSkill_end";  // its film is over

}  // namespace battle
