// The rules of a fight, each seen in the record of a small one.
#include "standin/battle/Fight.h"

#include <gtest/gtest.h>

#include "rules/Skill.h"
#include "standin/Tables.h"

namespace battle {
namespace {
// With this skill an attack of 1000 does 1000 damage on average, which is the yardstick for most
// numbers below.
constexpr int64_t kPlainShot = 230;

// The first skill in the table that has these values in these columns.
int64_t skillWith(std::initializer_list<std::pair<const char*, int>> columns) {
  for (const auto& [id, row] : table("skill").fields())
    if (std::ranges::all_of(columns, [&](auto column) { return row[column.first].whole() == column.second; }))
      return row["skill_id"].whole();
  // Stops the test at once if the table changes, instead of letting it go on with a skill that
  // does something else.
  throw std::logic_error("there is no such skill");
}
double valueOf(int64_t skill, const char* column) { return table("skill")[skill][column].number(); }

// Both skills are the same, so full morale does not change what a plain tank fires. With 100,000
// blood and about 1000 lost per hit it outlives these short fights unless a test wounds it.
Tank plain(int64_t skill = kPlainShot) {
  Tank tank{{.attack = 1000, .blood = 100'000, .hit = 100, .critHurt = 150}};
  tank.maxBlood = tank.blood;
  tank.commonSkill = tank.compatSkill = skill;
  return tank;
}

Side sideAt(std::initializer_list<int> positions, const Tank& tank = plain()) {
  Side side;
  // Positions count from 1 and the array from 0. The places that are not named stay empty, and the
  // uniqueId repeats the position.
  for (const int position : positions) side.tanks[position - 1] = tank, side.tanks[position - 1].uniqueId = position;
  return side;
}

Fight duel(const Tank& left, const Tank& right = plain()) {
  return {.left = sideAt({1}, left), .right = sideAt({1}, right)};
}

// Rounds count from 1. The whole fight is played anew on each call, which gives the same actions
// as long as the fight and its seed are unchanged. Records with waves are built differently and
// cannot be read this way.
Value actionsOf(const Fight& fight, int round = 1) { return play(fight).record["fight"][round - 1]["battle"]; }

// The mean of a field of the first shot, over many seeds.
double meanOf(Fight fight, const char* field) {
  constexpr int kSeeds = 400;
  double sum = 0;
  // Works on its own copy of the fight, so the caller's seed and rounds stay as they were. The
  // seed should still be 0 on entry, because the sum is divided by all 400 seeds; one round is
  // enough for the first shot.
  for (fight.rounds = 1; fight.seed < kSeeds; ++fight.seed) sum += actionsOf(fight)[0]["defense"][0][field].number();
  return sum / kSeeds;
}

TEST(FightTest, SkillsChooseTheirTargets) {
  struct Case {
    int target;
    std::initializer_list<int> enemies;
    std::vector<int64_t> hit;
  };
  const std::initializer_list<int> all = {1, 2, 3, 4, 5, 6};
  // Positions 1 to 3 are the front row and 4 to 6 stand behind them. The shooter at 3 prefers his
  // own column, but the front row comes first: of 1 and 6 he takes 1. With only 4 and 5 left he
  // takes 5, the nearer one. A row that is empty is replaced by the other.
  for (const Case& c : {Case{EnemyTarget::SINGLE, all, {3}}, Case{EnemyTarget::SINGLE, {1, 6}, {1}},
                        Case{EnemyTarget::SINGLE, {4, 5}, {5}}, Case{EnemyTarget::COLUMN, all, {3, 6}},
                        Case{EnemyTarget::FRONT_ROW, all, {1, 2, 3}}, Case{EnemyTarget::FRONT_ROW, {4, 6}, {4, 6}},
                        Case{EnemyTarget::BACK_ROW, all, {4, 5, 6}}, Case{EnemyTarget::BACK_ROW, {1, 2}, {1, 2}},
                        Case{EnemyTarget::ALL, {1, 5}, {1, 5}}, Case{EnemyTarget::WEAKEST, all, {4}},
                        Case{EnemyTarget::THREE_AT_RANDOM, {2, 6}, {2, 6}}}) {
    Fight fight{.left = sideAt({3}, plain(skillWith({{"enemy_target", c.target}}))), .right = sideAt(c.enemies)};
    // Makes position 4 the weakest, for the case that looks for it.
    fight.right.tanks[3].blood /= 2;
    std::vector<int64_t> hit;
    for (const Value& target : actionsOf(fight)[0]["defense"].items()) hit.push_back(target["pos"].whole());
    EXPECT_EQ(hit, c.hit) << "enemy_target " << c.target;
  }
}

TEST(FightTest, EverySkillDoesTheDamageThatItsDescriptionPromises) {
  // The counts hold for a full enemy side of six, where a column is two tanks and a row three.
  const std::pair<const char*, size_t> targets[] = {{"one enemy", 1},     {"the weakest enemy", 1}, {"a column", 2},
                                                    {"the front row", 3}, {"the back row", 3},      {"3 random", 3},
                                                    {"all enemies", 6}};
  for (const auto& [id, skill] : table("skill").fields()) {
    // This skill fires no shot of its own but gives the turn to another tank, so there would be no
    // damage to compare.
    if (skill["own_type"] == OwnEffect::SUBSTITUTE) continue;
    const std::string words = skill["desc"].text();
    SCOPED_TRACE(id + ": " + words);
    // Reads the number after the first space and stops at the first character that is no digit: a
    // text such as "Deals 85% damage" would give 85.
    const int percent = std::stoi(words.substr(words.find(' ')));
    const Value hits = actionsOf({.left = sideAt({1}, plain(skill["skill_id"].whole())),
                                  .right = sideAt({1, 2, 3, 4, 5, 6}),
                                  .rounds = 1})[0]["defense"];
    const auto isNamed = [&](auto target) {
      return words.find(std::string("damage to ") + target.first) != words.npos;
    };
    const auto named = std::ranges::find_if(targets, isNamed);
    ASSERT_NE(named, std::end(targets));
    EXPECT_EQ(hits.size(), named->second);
    // The attack is 1000, so 85 percent means 850, and the tolerance of 85 allows each single hit
    // a tenth up or down.
    for (const Value& hit : hits.items()) EXPECT_NEAR(hit["hurt"].number(), percent * 10, percent);
  }
}

TEST(FightTest, EachAttributeDoesItsPart) {
  struct Case {
    const char* when;
    void (*change)(Tank& attacker, Tank& target);
    double hurt;
  };
  // Misses count as 0 in the mean: a dodge of 40 leaves 60 percent of 1000, and a hit of 140
  // cancels it. However high the dodge, three shots in ten still land. Criticals in half the shots
  // at double damage give 500 + 1000 = 1500. The advantage of type works in one direction only,
  // from 4 to 3.
  for (const Case& c :
       {Case{"plain", [](Tank&, Tank&) {}, 1000}, Case{"defense", [](Tank&, Tank&t) { t.defense = 1000; }, 500},
        Case{"penetration", [](Tank&a, Tank&t) { a.wear = 150, t.antiWear = 50; }, 1500},
        Case{"resistance", [](Tank&, Tank&t) { t.antiWear = 900; }, 500},
        Case{"dodge", [](Tank&, Tank&t) { t.dodge = 40; }, 600},
        Case{"hit against dodge", [](Tank&a, Tank&t) { a.hit = 140, t.dodge = 40; }, 1000},
        Case{"nobody dodges all", [](Tank&, Tank&t) { t.dodge = 500; }, 300},
        Case{"criticals", [](Tank&a, Tank&) { a.crit = 50, a.critHurt = 200; }, 1500},
        Case{"destroyer at heavy", [](Tank&a, Tank&t) { a.type = 4, t.type = 3; }, 1200},
        Case{"heavy at destroyer", [](Tank&a, Tank&t) { a.type = 3, t.type = 4; }, 1000}}) {
    Fight fight = duel(plain());
    c.change(fight.left.tanks[0], fight.right.tanks[0]);
    EXPECT_NEAR(meanOf(fight, "hurt"), c.hurt, 60) << c.when;
  }
}

TEST(FightTest, MoraleRisesWithShotsAndHitsUntilTheCompatSkillTakesIt) {
  Tank tank = plain();
  // Differs from the common skill, so that the record shows which of the two was fired.
  tank.compatSkill = 231;
  const Fight fight = duel(tank);
  EXPECT_EQ(actionsOf(fight, 2)[0]["attack"]["is_compat"], 0);
  // The second action of round 2 is the enemy's shot. By then the left tank has fired twice and
  // been hit twice, one point each time, which makes 4 and releases the compat skill in round 3.
  EXPECT_EQ(actionsOf(fight, 2)[1]["defense"][0]["morale"], 4);
  const Value attack = actionsOf(fight, 3)[0]["attack"];
  EXPECT_EQ(attack["is_compat"], 1);
  EXPECT_EQ(attack["skill_id"], 231);
  EXPECT_EQ(attack["morale"], 0);
}

TEST(FightTest, ADisarmedTankLosesOneTurnUnlessItResists) {
  const int64_t skill = skillWith({{"enemy_type", EnemyEffect::DISARM}, {"enemy_target", EnemyTarget::SINGLE}});
  Fight fight = duel(plain(skill));
  // The field holds the effect's code when it took hold and counts as 0 otherwise, so dividing the
  // mean by the code gives the share of shots that disarmed.
  EXPECT_NEAR(meanOf(fight, "type") / EnemyEffect::DISARM, valueOf(skill, "enemy_effect_value"), 0.07);
  while (actionsOf(fight)[0]["defense"][0]["type"] != EnemyEffect::DISARM && fight.seed < 50) ++fight.seed;
  // The loop above has found a seed at which the shot disarms. The target then misses its turn, so
  // the round has one action instead of two, and the effect is dropped at the round's end.
  EXPECT_EQ(actionsOf(fight).size(), 1u);
  EXPECT_EQ(play(fight).record["fight"][0]["end"].json(), R"([{"from":1,"pos":1,"drop_t":2}])");
  fight.right.tanks[0].disarmAnti = 100;
  EXPECT_EQ(meanOf(fight, "type"), 0);
}

TEST(FightTest, BloodAndMoraleAreStolen) {
  const int64_t drain = skillWith({{"enemy_type", EnemyEffect::LIFE_STEAL}});
  Fight fight = duel(plain(drain));
  EXPECT_EQ(actionsOf(fight)[0]["attack"]["add"], 0) << "when unhurt";
  // Leaves room for healing, since blood cannot rise above its maximum. If the skill stole 0.2 of
  // a hit of 1000, he would end at 5200.
  fight.left.tanks[0].blood = 5000;
  Value action = actionsOf(fight)[0];
  EXPECT_NEAR(action["attack"]["blood"].number(),
              5000 + action["defense"][0]["hurt"].number() * valueOf(drain, "enemy_effect_value"), 1);

  fight = duel(plain(skillWith({{"enemy_type", EnemyEffect::STEAL_MORALE}})));
  EXPECT_FALSE(actionsOf(fight)[0]["own"].exists()) << "with nothing to steal";
  fight.right.tanks[0].morale = 3;
  action = actionsOf(fight)[0];
  EXPECT_EQ(action["defense"][0]["morale"], 2);
  EXPECT_EQ(action["own"][0]["value"], 2);
}

TEST(FightTest, SkillsHelpTheOwnSide) {
  const auto fightWith = [](int effect) {
    Fight fight{.left = sideAt({1, 2}), .right = sideAt({2})};
    // Only the first tank has the skill, and full morale makes it the opening action. The second
    // is half wounded so that healing shows, and stands in the enemy's column, so the enemy's shot
    // goes to it.
    fight.left.tanks[0].compatSkill = skillWith({{"own_type", effect}, {"own_target", OwnTarget::ALL}});
    fight.left.tanks[0].morale = kFullMorale;
    fight.left.tanks[1].blood = 50'000;
    return fight;
  };
  const auto strengthOf = [](const Fight& fight) {
    return valueOf(fight.left.tanks[0].compatSkill, "own_effect_value");
  };
  // The last number is what the skill's strength is a share of: points of morale, the 100,000 of
  // full blood, or the attack of 1000. A strength of 0.1 would lift 50,000 to 60,000 by HEAL but
  // to 50,100 by HEAL_BY_ATTACK.
  for (const auto& [effect, before, measure] : {std::tuple{OwnEffect::MORALE, 0, 1},
                                                {OwnEffect::HEAL, 50'000, 100'000},
                                                {OwnEffect::HEAL_BY_ATTACK, 50'000, 1000}}) {
    const Fight fight = fightWith(effect);
    EXPECT_NEAR(actionsOf(fight)[0]["own"][1]["value"].number(), before + measure * strengthOf(fight), 0.5) << effect;
  }

  Fight fight = fightWith(OwnEffect::ALL_CRIT);
  // The sides take turns, so index 2 is the second tank of the left side, after the skill and the
  // enemy's shot. One round later the effect is gone.
  EXPECT_EQ(actionsOf(fight)[2]["defense"][0]["is_crit"], 1);
  EXPECT_FALSE(actionsOf(fight, 2)[2]["defense"][0]["is_crit"].exists());

  fight = fightWith(OwnEffect::SUBSTITUTE);
  EXPECT_EQ(actionsOf(fight)[0]["attack"]["is_shot"], 0);
  EXPECT_EQ(actionsOf(fight)[1]["attack"]["pos"], 2);
  // The skill itself, the shot of the substitute, the enemy's shot, and the turn that the
  // substitute still has of its own.
  EXPECT_EQ(actionsOf(fight).size(), 4u);
  fight.left.tanks[1] = {};
  EXPECT_GT(actionsOf(fight)[0]["defense"][0]["hurt"].whole(), 0) << "alone it fires itself";

  fight = fightWith(OwnEffect::SHIELD);
  EXPECT_EQ(actionsOf(fight)[1]["defense"][0]["blood"], 50'000);
  EXPECT_EQ(play(fight).record["fight"][1]["end"].size(), 2u) << "both end with the next round";
  // An ordinary hit left the blood at 50,000; one this strong breaks the shield, and the same hit
  // reports its end.
  fight.right.tanks[1].attack = 30'000;
  EXPECT_EQ(actionsOf(fight)[1]["defense"][0]["drop_t"], 3);
}

TEST(FightTest, TimeRunsOut) {
  Fight fight = duel(plain());
  EXPECT_EQ(play(fight).record["end"]["is_win"], 2);
  // By default time running out is a result of its own, neither victory nor defeat; a fight can
  // name another verdict for it.
  fight.rounds = 3, fight.whenTimeIsUp = Verdict::Victory;
  EXPECT_EQ(decide(fight).rounds, 3);
  EXPECT_TRUE(decide(fight).isWon());
  fight.right = {};
  EXPECT_THROW(decide(fight), std::logic_error);
}

TEST(FightTest, ReinforcementsComeEarlyToALostFieldAndTheEnemyRetreats) {
  Fight fight = duel(plain());
  fight.reinforcements = sideAt({1}).tanks;
  fight.reinforcementRound = 3, fight.retreatRound = 4;
  // The reinforcement is meant for position 1, but the tank there is still alive in round 3, so it
  // enters at 2.
  EXPECT_TRUE(play(fight).record["fight"][2]["pre"]["supply"]["2"].exists()) << "beside him who holds their place";
  // One point of blood means death in round 1. The field is then empty, so help comes in round 2
  // instead of 3 and takes position 1.
  fight.left.tanks[0].blood = 1;
  const Result result = play(fight);
  EXPECT_TRUE(result.record["fight"][1]["pre"]["supply"]["1"].exists());
  EXPECT_EQ(result.record["fight"][3]["end"].json(), R"({"retreat":[{"from":1,"pos":1}]})");
  EXPECT_TRUE(result.isWon());
}

TEST(FightTest, WoundsLastThroughWavesAndBeyondTheFight) {
  Tank frail = plain();
  // Dies at the second shot and fires once in between, so each wave costs the left tank one hit of
  // about 1000.
  frail.blood = frail.maxBlood = 1500;
  Fight fight = duel(plain(), frail);
  fight.type = FightType::CLASSIC, fight.ext["type"] = PlayType::BREAK_OUT;
  fight.laterWaves = {fight.right, fight.right};
  fight.left.tanks[0].blood = 60'000;
  fight.recoveredBlood = 10;
  const Result result = play(fight);
  const Value waves = result.record["fight"];
  ASSERT_EQ(waves.size(), 3u);
  EXPECT_EQ(waves[1]["start"]["left"]["tank"]["1"]["blood"], waves[0]["end"]["left"]["tank"]["1"]["blood"]);
  // Three waves cost 3000. The recovery is 10 percent of the maximum of 100,000, not of what is
  // left, and is added once, after the last wave.
  EXPECT_NEAR(double(result.left[0].blood), 60'000 - 3000 + 10'000, 300);
  EXPECT_EQ(result.record["ext"]["recover"]["1"]["add_blood"], 10'000);
  // Only blood that was really lost counts: the second shot at each enemy finds about 500 left, so
  // a wave adds 1500, not 2000.
  EXPECT_EQ(result.totalHurt, 4500);

  // The first wave leaves him about 500 and the second kills him, so the third is never fought.
  fight.left.tanks[0].blood = 1500;
  EXPECT_EQ(play(fight).record["fight"].size(), 2u);
  EXPECT_EQ(play(fight).record["end"]["is_win"], 0);
}

}  // namespace
}  // namespace battle
