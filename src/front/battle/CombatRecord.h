// A fight as the game server has computed it: who enters, what each tank does in each round, and how it ends. The
// client computes nothing of it. Whatever arrives becomes a record that can be played to an end: positions are checked
// and lists are bounded here, once.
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

enum Side { Left, Right };  // the attacker's, which is mostly the player's; the defender's
inline Side opposite(Side side) { return side == Left ? Right : Left; }

// Where a tank stands. Positions 1 to 3 are the front row, 4 to 6 the back row; 0 is nowhere.
struct Spot {
  Side side = Left;
  int pos = 0;
  auto operator<=>(const Spot&) const = default;
};

// One tank: as it enters, and in the round manager's copy as it fares.
struct BattleTankEntity {
  enum Kind { Tank, WorldBoss, LegionBoss };
  static constexpr int64_t kIcons[] = {1, 59, 85};  // by kind, for one that names no picture

  Spot spot;
  Kind kind = Tank;
  std::string name;
  int64_t quality = 0, unique_id = 0;
  int64_t icon = 0;  // always has a row in tank_res
  int64_t blood = 0, max_blood = 0, morale = 0;
  bool isDisarmed = false, hasShield = false;
  bool dead = false;  // a wreck; a boss is none even without hit points

  bool isBoss() const { return kind != Tank; }
};

enum class StatusEnd { None, Disarm = 2, Shield = 3 };

// What an action has done to one tank. What is absent stays as it was.
struct TankUpdate {
  Spot spot;
  int64_t skill_id = 0;
  std::optional<int64_t> blood, morale, add;
  int64_t hurt = 0, add_m = 0, steal_m = 0;
  int64_t type = 0;  // an EnemyEffect
  bool is_dodge = false, is_crit = false;
  StatusEnd drop_t = StatusEnd::None;
};

// What a skill does for a tank of the attacker's own side.
struct OwnItem {
  Spot spot;
  int64_t type = 0;               // an OwnEffect
  int64_t value = 0, change = 0;  // the hit points or morale afterwards, and by how much they rose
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
  std::vector<Spot> retreat;             // after the last action
  std::vector<TankUpdate> end;           // statuses that end when the next round begins
};

// One formation of enemies and the rounds against it. Only a classic break-out has several.
struct Wave {
  std::array<std::string, 2> playerNames;  // by side, with their levels
  std::optional<int64_t> leftPlayerLevel;
  std::vector<BattleTankEntity> start;
  std::vector<Round> fight;
  std::map<Spot, TankUpdate> end;  // of those that survive
};

struct CombatRecord {
  // Nothing where no sides enter.
  static std::optional<CombatRecord> read(const Value& record);

  int64_t fight_type = 0;
  bool isWin = false;  // for the left side, where a draw is none; in a report of his own defence, for the player
  std::vector<Wave> waves;

  int bg_id = 1;
  bool skip = false;        // a campaign fight may be skipped whatever the VIP level
  bool is_history = false;  // a stored report
  int64_t total_hurt = 0;   // of the world boss
  Value recover;            // `add_blood` and `add_morale` after the fight, by unique_id
  std::array<int64_t, 2> passengers{};
};

}  // namespace battle
