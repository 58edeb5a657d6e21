/*
 * Turns a fight's raw data into a CombatRecord, cutting long lists and bringing positions, points
 * and morale into range on the way. CombatRecord::read takes what holds for the whole fight and
 * gives the WaveReader the two facts that choose the tanks' kinds and templates. The reader then
 * builds each wave from its tanks at the start, their states at the end and the rounds between.
 * Attacks, their targets, the updates after a round and the final states all pass through
 * readUpdate.
 */
#include "battle/CombatRecord.h"

#include <algorithm>
#include <span>

#include "base/Text.h"
#include "core/Config.h"
#include "tank/MonsterConfig.h"

namespace battle {

namespace {
constexpr int kBattlegrounds = 8;
constexpr int64_t kGuideStage = 4;  // the value of `ext.special` in fights against the guide's monsters

// Limits for a combat record's lists, far beyond any real fight.
constexpr size_t kMostWaves = 20, kMostRounds = 100, kMostActions = 50, kMostItems = 24;
// Leaves room for sums in 64 bits: even 20 waves of 100 rounds, 50 actions and 24 items at this
// limit add up to about 2.4e18, below the highest value of about 9.2e18.
constexpr int64_t kMostPoints = 999'999'999'999;

// The span copies no entries, so it must not outlive the list. Anything but a list gives an empty
// span; of 130 rounds with a limit of 100, the first 100 remain.
std::span<const Value> first(size_t count, const Value& list) {
  return {list.items().begin(), list.isList() ? std::min(count, list.size()) : 0};
}

int64_t points(const Value& value) { return std::clamp<int64_t>(value.whole(), 0, kMostPoints); }
int64_t morale(const Value& value) { return std::clamp<int64_t>(value.whole(), 0, kFullMorale); }

// A position outside 1 to kPositions becomes 0, where addTanks never puts a tank. The item then
// can't hit a wrong tank.
Spot spotOf(const Value& item) {
  const int64_t pos = item["pos"].whole();
  return {item["from"].whole() == 0 ? Left : Right, pos >= 1 && pos <= kPositions ? int(pos) : 0};
}

TankUpdate readUpdate(const Value& item) {
  // A negative `hurt` becomes 0, while `add_m` and `steal_m` are taken as they come and keep their
  // sign.
  TankUpdate update{.spot = spotOf(item),
                    .skill_id = item["skill_id"].whole(),
                    .hurt = points(item["hurt"]),
                    .add_m = item["add_m"].whole(),
                    .steal_m = item["steal_m"].whole(),
                    .type = item["type"].whole(),
                    .is_dodge = item["is_dodge"].whole() != 0,
                    .is_crit = item["is_crit"].whole() > 0,
                    .drop_t = StatusEnd(item["drop_t"].whole())};
  // Set only if the entry has them, because a missing `blood` says nothing about the tank, whereas
  // 0 is a real state.
  if (item["blood"].exists()) update.blood = points(item["blood"]);
  if (item["morale"].exists()) update.morale = morale(item["morale"]);
  if (item["add"].exists()) update.add = points(item["add"]);
  return update;
}

RoundAction readAction(const Value& entry) {
  const Value& attack = entry["attack"];
  // An attack without `is_shot` counts as a shot, because the fallback is 1.
  RoundAction action{readUpdate(attack), attack["is_compat"].number() > 0, attack["is_shot"].whole(1) != 0};
  for (const Value& item : first(kMostItems, entry["defense"])) action.defense.push_back(readUpdate(item));
  for (const Value& item : first(kMostItems, entry["own"]))
    action.own.push_back({spotOf(item), item["type"].whole(), points(item["value"]), points(item["change"])});
  return action;
}

// The tank at a position. An empty side may also come as a list, in which nothing is found.
const Value& entryAt(const Value& tanks, int pos) { return tanks[std::to_string(pos)]; }

// Reads the waves of a record. Its fight type and its `ext` hold for all of them.
struct WaveReader {
  int64_t fightType;
  bool isGuideStage;

  Wave read(const Value& from) const {
    Wave wave;
    for (Side side : {Left, Right}) {
      const char* name = side == Left ? "left" : "right";
      const Value& user = from["start"][name]["user"];
      wave.playerNames[side] = fillIn("LV.%s   %s", user["level"].text(), user["nickname"].text());
      // The fallback of -1 tells a missing level from level 0. If it is missing,
      // BattleView::canSpeedUp goes by the spectator's own level.
      if (side == Left && user["level"].whole(-1) >= 0) wave.leftPlayerLevel = user["level"].whole();
      addTanks(from["start"][name]["tank"], side, wave.start);
      for (int pos = 1; pos <= kPositions; ++pos) {
        const Value& entry = entryAt(from["end"][name]["tank"], pos);
        if (entry.exists()) wave.end[{side, pos}] = readFinal(entry, {side, pos});
      }
    }
    for (const Value& round : first(kMostRounds, from["fight"])) wave.fight.push_back(readRound(round));
    return wave;
  }

  // The state of a tank at the end of a wave. If the entry also says that the tank was disarmed, has dodged or has lost
  // its shield, that is ignored.
  static TankUpdate readFinal(const Value& entry, Spot spot) {
    TankUpdate update = readUpdate(entry);
    // readUpdate took the spot from the entry's own fields, but here the side and the key under
    // which the entry stands decide.
    update.spot = spot;
    update.is_dodge = false;
    update.drop_t = StatusEnd::None;
    if (update.type == EnemyEffect::DISARM) update.type = 0;
    return update;
  }

  Round readRound(const Value& from) const {
    Round round;
    // Supplies join the left side only. The flag matters to templateOf in the guide's stage.
    addTanks(from["pre"]["supply"], Left, round.supply, true);
    for (const Value& entry : first(kMostActions, from["battle"])) round.battle.push_back(readAction(entry));
    // BattleRoundManager::action() indexes this list without a check, so it must hold at least one
    // action.
    if (round.battle.empty()) round.battle.emplace_back();  // no attack, but tanks may come and go
    for (const Value& item : first(kMostItems, from["end"])) round.end.push_back(readUpdate(item));
    for (const Value& item : first(kMostItems, from["end"]["retreat"])) round.retreat.push_back(spotOf(item));
    return round;
  }

  void addTanks(const Value& entries, Side side, std::vector<BattleTankEntity>& tanks, bool joinsLater = false) const {
    // Going through the positions instead of the entries gives at most one tank for each, in
    // ascending order, and ignores unknown keys.
    for (int pos = 1; pos <= kPositions; ++pos) {
      const Value& entry = entryAt(entries, pos);
      if (!entry.isRecord()) continue;
      const BattleTankEntity::Kind kind = kindOn(side);
      // The template is looked up only for an entry that brings no icon. If `tank_res` doesn't
      // know the resulting icon, the one for the tank's kind replaces it below. Likewise, a tank
      // with 300 `blood` and no `max_blood` gets 300 for both.
      const int64_t icon =
          entry["icon"].exists() ? entry["icon"].whole() : templateOf(entry, side, joinsLater)["icon"].whole();
      tanks.push_back({.spot = {side, pos},
                       .kind = kind,
                       .name = entry["name"].text(),
                       .quality = entry["quality"].whole(),
                       .unique_id = entry["unique_id"].whole(),
                       .icon = config("tank_res")[icon].exists() ? icon : BattleTankEntity::kIcons[kind],
                       .blood = points(entry["blood"]),
                       .max_blood = points(entry[entry["max_blood"].exists() ? "max_blood" : "blood"]),
                       .morale = morale(entry["morale"])});
    }
  }

  BattleTankEntity::Kind kindOn(Side side) const {
    if (side == Right && fightType == FightType::WORLD_BOSS) return BattleTankEntity::WorldBoss;
    if (side == Right && fightType == FightType::LEGION_BOSS) return BattleTankEntity::LegionBoss;
    return BattleTankEntity::Tank;
  }

  // Each fight type has its own table of monsters. In the guide's stage, tanks that join the player stand there, too.
  const Value& templateOf(const Value& entry, Side side, bool joinsLater) const {
    int64_t table = MonsterType::TANK;
    if (side == Left && (fightType == FightType::GUIDE || (joinsLater && isGuideStage))) table = MonsterType::GUIDE;
    // A `kid` above the limit leaves the TANK table in place. Up to it, the fight type itself
    // serves as the table's number, except in the guide's stage.
    if (side == Right && entry["kid"].whole() <= kHighestMonsterOwner)
      table = isGuideStage ? MonsterType::GUIDE : fightType;
    return tank::MonsterConfig::getItem(table, entry["tank_id"].whole());
  }
};
}  // namespace

// Gives nothing if no wave has a start, so a record that is returned has a first wave, which
// BattleView reads without asking.
std::optional<CombatRecord> CombatRecord::read(const Value& from) {
  const Value& ext = from["ext"];
  const int64_t ground = ext["bg_id"].whole();
  CombatRecord record{.fight_type = from["fight_type"].whole(),
                      .isWin = from["end"]["is_win"].whole() == 1,
                      .bg_id = ground >= 1 && ground <= kBattlegrounds ? int(ground) : 1,
                      .skip = ext["skip"].whole() >= 1,
                      .is_history = ext["is_history"].whole() == 1,
                      .total_hurt = points(ext["total_hurt"]),
                      .recover = ext["recover"],
                      .passengers = {ext["att_passenger"].whole(), ext["def_passenger"].whole()}};
  const WaveReader reader{record.fight_type, ext["special"].whole() == kGuideStage};
  // Only in these fights is `fight` a list of waves. In all others it holds the rounds, and the
  // whole record is read as its single wave.
  const bool hasWaves = record.fight_type == FightType::CLASSIC && ext["type"].whole() == PlayType::BREAK_OUT;
  for (const Value& wave : hasWaves ? first(kMostWaves, from["fight"]) : std::span(&from, 1))
    if (wave["start"].isRecord()) record.waves.push_back(reader.read(wave));
  if (record.waves.empty()) return std::nullopt;
  return record;
}

}  // namespace battle
