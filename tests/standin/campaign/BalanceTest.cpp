// The game's economy, tried by playing all of the campaign against the server. PAR in tables/campaign.py sets its pace.
// Careers differ much by their luck. The limits leave room for that, so a career that exceeds one points to a fault.
#include <gtest/gtest.h>

#include <algorithm>
#include <iostream>
#include <map>
#include <span>
#include <vector>

#include "Player.h"
#include "base/Text.h"
#include "rules/AwardType.h"
#include "standin/Tables.h"
#include "standin/campaign/Fights.h"
#include "standin/equip/Gear.h"
#include "standin/tank/Tanks.h"

namespace {
using enum Player::Care;
constexpr int64_t kWarsEnd = 754, kLastLevel = 150;

// For how many days one checkpoint may hold the player up.
int patienceIn(int64_t scene) { return scene <= 12 ? 1 : 3; }

// Plays until `isDone`, or until the player has lost his patience.
void play(
    Player& player, const std::function<bool()>& isDone, const std::function<void()>& afterEachDay = [] {}) {
  for (int visitsHere = 0; !isDone() && visitsHere <= patienceIn(player.scene()) * player.habit().visitsADay;) {
    const int64_t before = player.won(), day = player.day();
    player.visit();
    visitsHere = player.won() == before && before < kWarsEnd ? visitsHere + 1 : 0;
    if (player.day() > day) afterEachDay();
  }
}

double meanOf(const std::vector<Value>& things, auto measure) {
  double sum = 0;
  for (const Value& thing : things) sum += measure(thing).number();
  return sum / double(things.size());
}
// The highest level that the tank has had, for a refit sets it back to 1.
Value levelOf(const Value& tank) {
  return std::max(tank["level"].whole(), table("tank_reform")[tank["reform_stage"].whole()]["level"].whole());
}

// Checks how the player stands in the evening. That is printed, too, for whoever tunes the tables.
void expectNeitherWantNorGlut(const Player& player) {
  const Commander& he = player.commander();
  const int64_t level = player.level(), percent = 100 * tank::fightPower(he) / player.usualPower();
  const double tanks = meanOf(player.formation(), levelOf);
  const double quality = meanOf(player.wornGear(), [](const Value& piece) { return equip::rowOf(piece)["quality"]; });
  const int64_t technology = he["technology"][1]["level"].whole();
  const std::string evening = fillIn(
      "day %d: level %d, checkpoint %d, %d%% of the usual power, tanks %.0f, gear of quality %.1f, technology %d",
      player.day() - 1, level, player.won(), percent, tanks, quality, technology);
  std::cout << evening << '\n';
  SCOPED_TRACE(evening);

  if (level < 20) return;
  EXPECT_NEAR(percent, 100, 45);
  EXPECT_EQ(player.wornGear().size(), kPositions * Gear::kSlots);
  EXPECT_GE(quality, level >= 120 ? 6 : level >= 75 ? 5 : level >= 36 ? 4 : 3);
  if (player.day() > 14) EXPECT_GT(technology, level / 2);
  constexpr int kWithinReach = 3;  // levels: so near the player's level tanks can hardly rise, and XP cards pile up
  if (tanks < double(level - kWithinReach)) EXPECT_LT(he.balance(AwardType::EXP_CARD), 4500);
  for (const auto& [currency, most] : {std::pair(AwardType::TECHNOLOGY_HAMMER, 6000),
                                       {AwardType::BLUE_IRON, 2000},
                                       {AwardType::PURPLE_IRON, 9000},
                                       {AwardType::ORANGE_IRON, 9000}})
    EXPECT_LT(he.balance(currency), most) << "of award type " << currency;
}

struct Career {
  Player::Habit habit;
  int64_t seed;
  int warsLength, lastDay;        // the days, roughly, on which he wins the campaign and reaches the last level
  int leastDefeats, mostDefeats;  // in the campaign, in percent
};
struct CampaignBalance : testing::TestWithParam<Career> {};

TEST_P(CampaignBalance, WhoeverLooksAfterHisTanksWinsTheWarWithoutALongHaltAndGoesOnRising) {
  const Career& career = GetParam();
  Player player(Always, career.seed, career.habit);
  const auto watch = [&] { expectNeitherWantNorGlut(player); };
  play(
      player, [&] { return player.won() == kWarsEnd; }, watch);
  ASSERT_EQ(player.won(), kWarsEnd) << "stuck in scene " << player.scene() << " at level " << player.level();
  EXPECT_GT(player.firstDefeatAt, 5) << "the first scene forgives";
  EXPECT_LT(player.lackedGearAt, 14);
  EXPECT_NEAR(player.day(), career.warsLength, 16);
  EXPECT_GE(player.level(), table("checkpoint")[kWarsEnd]["level"].whole())
      << "the war pays for the levels that it takes";
  // Tanks train by the clock, so they lag behind the player's level.
  EXPECT_GT(meanOf(player.formation(), levelOf), player.level() * 0.5);
  EXPECT_GE(meanOf(player.formation(), [](const Value& tank) { return tank["reform_stage"]; }), 3);
  const int defeats = 100 - player.scores["checkpoint.attack"].percent();
  EXPECT_GE(defeats, career.leastDefeats) << "it is no stroll";
  EXPECT_LE(defeats, career.mostDefeats);

  play(
      player, [&] { return player.level() >= kLastLevel || player.day() > 2 * career.lastDay; }, watch);
  EXPECT_NEAR(player.day(), career.lastDay, 15);
  for (const auto& [fight, score] : player.scores) {
    std::cout << fight << ": " << score.percent() << "% won\n";
    EXPECT_GT(score.percent(), 30) << fight;
    EXPECT_LT(score.percent(), 100) << fight;
  }
  EXPECT_EQ(player.scores.size(), 6) << "the campaign and five modes";
}
INSTANTIATE_TEST_SUITE_P(WithOtherHabitsAndLuck, CampaignBalance,
                         testing::Values(Career{Player::kLongEvenings, 7919, 27, 63, 10, 30},
                                         Career{Player::kShortEvenings, 23757, 56, 104, 1, 15}));

TEST(CampaignNeglect, WhoeverDoesNothingGetsStuck) {
  struct Case {
    Player::Care care;
    int64_t fromScene, toScene;
  };
  for (const Case& c : {Case{None, 2, 3}, Case{UntilChapterTwo, 5, 11}}) {
    Player player(c.care, 1);
    play(player, [] { return false; });
    EXPECT_GT(player.firstDefeatAt, 5) << "nobody loses in the first scene";
    EXPECT_GE(player.scene(), c.fromScene);
    EXPECT_LE(player.scene(), c.toScene);
  }
}

// Where the checkpoint's story says that the enemy's gun will fire: from 0, the top of the player's front row, to 2.
size_t placeToldBy(const Value& checkpoint) {
  const std::string story = checkpoint["desc"].text();
  const char* const places[] = {"top of", "middle of", "bottom of"};
  const auto told = std::ranges::find_if(places, [&](auto place) { return story.find(place) != story.npos; });
  EXPECT_NE(told, std::end(places)) << story;
  return (told - places) % std::size(places);
}

// When the guide ends, the player has three tanks, the last one from his first draw, and a fourth position.
struct AfterTheGuide : testing::Test {
  static constexpr int kSherman = 19, kHeavy = 18, kJagdpanther = 27, kGun = 1, kFirstCheckpoint = 6, kFirstHurdle = 12;
  Game game;
  Commander& he = game.enlist();
  const int64_t sherman = tank::addTank(he, kSherman, 4), heavy = tank::addTank(he, kHeavy);

  AfterTheGuide() { equip::wear(he, sherman, equip::addGear(he, kGun, 5)); }
  void lineUp(const std::vector<int64_t>& tanks) {
    for (size_t place = 0; place < tanks.size(); ++place) he["formation"][positionKey(int(place) + 1)] = tanks[place];
  }
};

TEST_F(AfterTheGuide, HeWinsInAnyOrderUntilTheFirstHurdle) {
  for (const auto& [id, draw] : table("recruit_two").fields()) {
    const Value& prize = draw["award"][0];
    if (prize["type"] != AwardType::TANK) continue;
    std::vector<int64_t> order = {0, sherman, heavy, tank::addTank(he, prize["id"].whole())};
    std::ranges::sort(order);
    do {
      lineUp(order);
      for (int checkpoint = kFirstCheckpoint; checkpoint < kFirstHurdle; ++checkpoint) {
        battle::Fight fight = campaign::fightFor(game, he, table("checkpoint")[checkpoint]);
        for (fight.seed = 0; fight.seed < 3; ++fight.seed)
          ASSERT_TRUE(battle::decide(fight).isWon())
              << "at checkpoint " << checkpoint << " with his " << table("tank")[prize["id"].whole()]["name"].text();
      }
    } while (std::ranges::next_permutation(order).found);
  }
}

TEST_F(AfterTheGuide, WhoeverFollowsAStorysAdviceKeepsHisTanks) {
  constexpr int kFights = 40;
  const int64_t drawn = tank::addTank(he, kJagdpanther);
  for (int checkpoint = kFirstCheckpoint; checkpoint < kFirstHurdle; ++checkpoint) {
    const Value& row = table("checkpoint")[checkpoint];
    if (row["is_rescue"].flag()) continue;
    const size_t warned = placeToldBy(row);
    // How many tanks he loses in a fight with this one at the place that the story names.
    const auto lostWith = [&](int64_t tank) {
      std::vector<int64_t> order = {sherman, heavy, drawn};
      std::swap(*std::ranges::find(order, tank), order[warned]);
      lineUp(order);
      battle::Fight fight = campaign::fightFor(game, he, row);
      double lost = 0;
      for (; fight.seed < kFights; ++fight.seed)
        lost += 3 - std::ranges::count_if(battle::decide(fight).left, &battle::Tank::isAlive);
      return lost / kFights;
    };
    EXPECT_LT(lostWith(heavy), 0.25) << "the most HP there, at checkpoint " << checkpoint;
    EXPECT_GT(lostWith(sherman), 0.75) << "the least HP there, at checkpoint " << checkpoint;
  }
}

TEST(CampaignHurdles, AreWonMostOftenWithTheLowestAttackAcrossFromTheGun) {
  constexpr int kKinds[] = {18, 19, 27, 37, 4}, kWeakest = 4;
  struct Case {
    int checkpoint, tanks;
    int level;  // of all tanks but the weakest, so that the fight is in doubt
  };
  for (const Case& c : {Case{12, 3, 5}, Case{19, 5, 15}, Case{22, 5, 20}, Case{29, 5, 30}, Case{34, 5, 40}}) {
    Game game;
    Commander& he = game.enlist();
    for (int position = 1; const int kind : std::span(kKinds).first(c.tanks))
      he["formation"][positionKey(position++)] = tank::addTank(he, kind, kind == kWeakest ? 1 : c.level);
    const Value& row = table("checkpoint")[c.checkpoint];
    EXPECT_NE(row["desc"].text().find("lowest Atk"), std::string::npos);
    battle::Fight fight = campaign::fightFor(game, he, row);
    const auto tanks = std::span(fight.left.tanks).first(c.tanks);
    std::ranges::sort(tanks, {}, &battle::Tank::attack);
    std::map<int64_t, int> wins;  // in all orders, by the attack of the tank across from the gun
    do {
      for (fight.seed = 0; fight.seed < 3; ++fight.seed)
        wins[tanks[placeToldBy(row)].attack] += battle::decide(fight).isWon();
    } while (std::ranges::next_permutation(tanks, {}, &battle::Tank::attack).found);
    for (const auto& [attack, won] : wins)
      if (attack > wins.begin()->first) EXPECT_GT(wins.begin()->second, won) << "at checkpoint " << c.checkpoint;
  }
}
}  // namespace
