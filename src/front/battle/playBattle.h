// The only way to show a fight. A mode passes the combat record, and its special wishes as Options.
//
//   playBattle(reply["fight_result"], {.then = guarded(life(), [this] { showOutcome(); })});
#pragma once
#include <functional>
#include <optional>
#include <string>

#include "base/Value.h"
#include "core/Http.h"

namespace battle {

// Given by modes in which the player claims the prize of a victory in the result dialog, once or threefold.
struct Claim {
  int64_t triplesLeft = 0;  // threefold claims that the player has left today
  std::function<void(int times, Answer answer)> claim;
};

struct Options {
  std::optional<Claim> claim = {};
  Value enemyPassenger = {};        // the crew member (an id) whose portrait stands for the enemy, if not the record's
  bool isReport = false;            // an earlier fight, even if its record doesn't say so
  std::string outcome = {};         // words for a victory that brings no awards
  bool replacesScene = false;       // without a way back to the present scene: for the guide's first battle
  std::function<void()> then = {};  // called once, when the player is back where the fight was started
};

// Plays a fight. Returns false, and does nothing, if the record holds no fight or another one is being shown. Then
// `then` isn't called, and the caller's screen has to show what the fight has changed.
[[nodiscard]] bool playBattle(const Value& record, Options options = {});
// Plays a fight that changes nothing on the caller's screen.
inline void watchBattle(const Value& record, Options options = {}) {
  static_cast<void>(playBattle(record, std::move(options)));
}
// For questions that are answered with a fight to watch. A renewal must not repeat them: the fight's awards would
// replace those of a later one (BattleModel::takeGains).
inline const Http::Options kFightToWatch{.essentials = {"fight_result"}, .isRepeated = false};

// While the novice guide runs, a fight stops where the guide has something to say, and tells it "the fight stops":
// before round 2 and after reinforcements have arrived, both only in the guide's first big step, and at the end. The
// guide continues the fight with BATTLE_PLAY and BATTLE_CONTINUE, and asks for the result with
// EventUtil::BATTLE_RESULT.
inline constexpr char BATTLE_PLAY[] = "battlePlay";          // the intro may begin
inline constexpr char BATTLE_CONTINUE[] = "battleContinue";  // the rounds may go on
inline constexpr char kSpeedButton[] = "batSpeedBtn";        // this button is a target of the guide during every fight

// For the screens of modules. Between these two events everything on the stage stands still.
inline constexpr char BATTLE_PAUSE[] = "battlePause", BATTLE_RESUME[] = "battleResume";
inline constexpr char ACTION_END[] = "action_end";  // sent after each action that hasn't been skipped
inline constexpr char ROUND_END[] = "round_end";    // sent after each round but a wave's last
inline constexpr char BATTLE_END[] = "battle_end";  // sent after each wave, skipped or not
// Sent when a combined skill, which a tank uses at full morale, has struck. Carries the side that was hit: 1 left,
// 2 right.
inline constexpr char SHAKE[] = "shake";
inline constexpr char COMPAT_SKILL_END[] = "battle_compatSkill_end";  // the effect of a combined skill has ended

}  // namespace battle
