/*
 * Builds fights without any player's formation: one fixed guide fight, a rescue that is laid over
 * an existing fight, and samples drawn from a seed. A sample starts from one dice, which picks the
 * ground, then the right side by the mode's own tables, and last a left side whose level follows
 * the right's. The dice is handed by reference through the helpers, so the order of draws is part
 * of the result: a draw added or moved changes the samples of the same seeds.
 */
#include "standin/battle/Samples.h"

#include "standin/Tables.h"
#include "standin/battle/ComputerHeld.h"
#include "standin/battle/Dice.h"
#include "standin/battle/Sides.h"

namespace battle {
namespace {
constexpr int kGrounds = 8;

// Places that an initializer leaves out hold id 0, for which monsterOf gives an empty place. So
// {3, 2, 4} fills positions 1 to 3 only.
Formation guideTanks(const Game& game, const std::array<int, kPositions>& ids) {
  Formation tanks;
  for (int index = 0; index < kPositions; ++index)
    tanks[index] = monsterOf(game, table("new_user_guide_monster")[ids[index]]);
  return tanks;
}

// Counts on rows with the ids 1 to size, without gaps.
const Value& someRow(const char* name, Dice& dice) { return table(name)[1 + dice.below(int64_t(table(name).size()))]; }

Side someCommander(const Game& game, int64_t level, Dice& dice) {
  return sideOf(game, *game.lookUp(computerHeldOfLevel(level, dice.below(kComputerHeldOfEachLevel))));
}

// Six rows make a squad, so a table of 60 rows offers the squads 1 to 10.
Side someSquad(const Game& game, const char* monsters, Dice& dice) {
  return numberedSquad(game, monsters, 1 + dice.below(int64_t(table(monsters).size()) / kPositions));
}

void stageClassic(const Game& game, Fight& fight, int64_t playType, Dice& dice) {
  fight.ext["type"] = playType;
  fight.right = someSquad(game, "classicbattle_monster", dice);
  if (playType == PlayType::BLITZ) fight.rounds = 3;
  if (playType == PlayType::DEFENSE) fight.rounds = 5, fight.whenTimeIsUp = Verdict::Victory;
  if (playType != PlayType::BREAK_OUT) return;
  // Halved before the copies are made, so that all three waves are equally weak.
  for (Tank& tank : fight.right.tanks) tank.attack /= 2, tank.blood = tank.maxBlood /= 2;
  fight.laterWaves.assign(2, fight.right);
  // The later waves are the same tanks moved up by one and by two places: the tank of position 2
  // leads the first of them, that of position 3 the second.
  for (int shift = 1; Side & wave : fight.laterWaves) std::ranges::rotate(wave.tanks, wave.tanks.begin() + shift++);
}

// Works on a copy of the row, since the world boss swaps in another name, icon and attack but
// keeps the legion boss's blood.
void stageBoss(const Game& game, Fight& fight, Dice& dice) {
  Value row = table("legion_boss_monster")[1];
  if (fight.type == FightType::WORLD_BOSS)
    for (const char* column : {"name", "name_cn", "icon", "attack"}) row[column] = table("tank")[59][column];
  fight.right = bossOf(game, row);
  fight.right.tanks[kBossPosition - 1].blood /= 1 + dice.below(60);  // other players have hit the boss before
  fight.rounds = 5;
}
}  // namespace

Fight guideFight(const Game& game) {
  Fight fight{.type = FightType::GUIDE,
              .left = {game.say("Allied Vanguard", "盟军先锋"), 1, 0, guideTanks(game, {0, 1, 0, 0, 0, 0})},
              .right = {game.say("Panzer Division", "装甲师"), 30, 0, guideTanks(game, {5, 9, 10, 6, 7, 8})},
              .reinforcements = guideTanks(game, {3, 2, 4}),
              .reinforcementRound = 2};
  // Six guns would finish the lone tank in the first round. So it dodges well, and with the fight's seed, 0, it lives
  // to see help arrive.
  fight.left.tanks[1].dodge = 50;
  return fight;
}

// Keeps the left side and replaces the right one, with its name and level, so it has to come after
// the sides are set. Help arrives and the giant leaves in the same round.
void stageRescue(const Game& game, Fight& fight) {
  fight.right = bossOf(game, table("new_user_guide_monster")[11]);
  fight.reinforcements = guideTanks(game, {12, 13, 14});
  fight.reinforcementRound = fight.retreatRound = 2;
  fight.ext["special"] = 4;
}

Fight sampleFight(const Game& game, int64_t type, int64_t seed) {
  Dice dice(seed);
  Fight fight = type == FightType::GUIDE ? guideFight(game) : Fight{.type = type};
  // Also replaces the seed of the guide's fight, so a sample of it may end differently from the
  // guide itself.
  fight.seed = seed;
  fight.ext["bg_id"] = 1 + dice.below(kGrounds);
  switch (type) {
    case FightType::GUIDE:
      return fight;
    case FightType::CAMPAIGN:
      fight.ext["skip"] = 1;
      // Seeds such as 9 and 19 give a rescue. It returns early because its left side must stay at
      // level 5.
      if (seed % 10 == 9) {
        fight.left = someCommander(game, 5, dice);
        stageRescue(game, fight);
        return fight;
      }
      fight.right = squadOf(game, "monster", someRow("checkpoint", dice));
      break;
    case FightType::CLASSIC:
      stageClassic(game, fight, 1 + seed % PlayType::BOSS, dice);
      break;
    case FightType::MINE:
    case FightType::INVASION:
    case FightType::EXPEDITION:
      fight.right = someSquad(game, MonsterType::tableOf(type), dice);
      break;
    case FightType::WORLD_BOSS:
    case FightType::LEGION_BOSS:
      stageBoss(game, fight, dice);
      break;
    case FightType::SOLDIERS_WAR:
      // A made-up row with `monster2` alone puts a single monster in position 2. It has no name,
      // so the side takes the monster's.
      fight.right = squadOf(game, "soldier_battle_monster",
                            Value::record({{"monster2", someRow("soldier_battle_monster", dice)["monster_id"]}}));
      break;
    default:
      fight.right = someCommander(game, 1 + dice.below(120), dice);
  }
  // The right side must be known by now. Against level 80 the left is of level 80 to 91, against
  // level 1 it is of level 1 or 2.
  fight.left = someCommander(game, fight.right.level + dice.below(fight.right.level / 8 + 2), dice);
  if (type == FightType::EXPEDITION) {
    // The tanks arrive damaged by up to 39 percent: 1000 blood can drop to 610, while maxBlood
    // stays.
    for (Tank& tank : fight.left.tanks) tank.blood -= tank.blood * dice.below(40) / 100;
    fight.recoveredBlood = 10, fight.recoveredMorale = 1;
  }
  return fight;
}

}  // namespace battle
