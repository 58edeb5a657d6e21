// A fight, as the game server has computed it: who takes part, what each tank does in each round, and how it ends. The
// client computes nothing of this. `read` checks all positions and limits all lists, so every record can be played to
// its end.
#pragma once
#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "base/Value.h"
#include "rules/FightType.h"
#include "rules/Formation.h"
#include "rules/Skill.h"
#include "rules/Tank.h"

namespace battle {

enum Side { Left, Right };  // Left: the attacker, mostly the player. Right: the defender
inline Side opposite(Side side) { return side == Left ? Right : Left; }

// Where a tank stands. Positions 1 to 3 are the front row, 4 to 6 the back row; 0 is nowhere.
struct Spot {
  Side side = Left;
  int pos = 0;
  auto operator<=>(const Spot&) const = default;
};

// A tank. In the record it is as it enters, and the round manager keeps a copy with its present state.
struct BattleTankEntity {
  enum Kind { Tank, WorldBoss, LegionBoss };
  static constexpr int64_t kIcons[] = {1, 59, 85};  // by kind: how all bosses look, and tanks whose own icon is unknown

  Spot spot;
  Kind kind = Tank;
  std::string name;
  int64_t quality = 0, unique_id = 0;
  int64_t icon = 0;  // always has a row in tank_res
  int64_t blood = 0, max_blood = 0, morale = 0;
  bool isDisarmed = false, hasShield = false;
  bool dead = false;  // it is a wreck; a boss never becomes one

  bool isBoss() const { return kind != Tank; }
};

enum class StatusEnd { None, Disarm = 2, Shield = 3 };

// What an action has done to one tank. What is absent stays as it was.
struct TankUpdate {
  Spot spot;
  int64_t skill_id = 0;
  std::optional<int64_t> blood, morale, add;  // what it has afterwards; `add`: the blood that it gained
  int64_t hurt = 0, add_m = 0, steal_m = 0;   // blood lost, morale gained, morale stolen
  int64_t type = 0;                           // an EnemyEffect
  bool is_dodge = false, is_crit = false;
  StatusEnd drop_t = StatusEnd::None;
};

// What a skill does for a tank of the attacker's own side.
struct OwnItem {
  Spot spot;
  int64_t type = 0;               // an OwnEffect
  int64_t value = 0, change = 0;  // hit points or morale afterwards, and how much was gained
};

struct RoundAction {
  TankUpdate attack;
  bool is_compat = false, is_shot = true;
  std::vector<TankUpdate> defense;
  std::vector<OwnItem> own;
};

struct Round {
  std::vector<BattleTankEntity> supply;  // join the left side before the first action
  std::vector<RoundAction> battle;       // never empty
  std::vector<Spot> retreat;             // leave after the round's last action
  std::vector<TankUpdate> end;           // statuses that end when the next round begins
};

// One formation of enemies and the rounds against it. Only the classic battles of the type "break out" have more than
// one.
struct Wave {
  std::array<std::string, 2> playerNames;  // by side, with their levels
  std::optional<int64_t> leftPlayerLevel;
  std::vector<BattleTankEntity> start;
  std::vector<Round> fight;
  std::map<Spot, TankUpdate> end;  // the survivors
};

struct CombatRecord {
  // Empty if the record lacks `start`, the formations at the beginning.
  static std::optional<CombatRecord> read(const Value& record);

  int64_t fight_type = 0;
  // Whether the left side has won. In a stored report: whether the player who watches it has won, or took no part in
  // the fight. A draw is no win.
  bool isWin = false;
  std::vector<Wave> waves;

  int bg_id = 1;
  bool skip = false;        // a campaign fight may be skipped whatever the VIP level
  bool is_history = false;  // a stored report
  int64_t total_hurt = 0;   // damage to the world boss
  Value recover;            // what the tanks regain after the fight, by unique_id: `add_blood`, `add_morale`
  std::array<int64_t, 2> passengers{};  // by side: the crew member (an id) whose portrait is shown
};

}  // namespace battle
