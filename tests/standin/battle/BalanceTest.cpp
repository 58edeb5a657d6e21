// Which sides win, among the game's own tanks, commanders and monsters.
#include <gtest/gtest.h>

#include "standin/Tables.h"
#include "standin/battle/ComputerHeld.h"
#include "standin/battle/Dice.h"
#include "standin/battle/Sides.h"
#include "standin/tank/Tanks.h"

namespace battle {
namespace {

struct BalanceTest : testing::Test {
  Game game;
  // Begins at the same seed for each test, so the random teams are the same in every run. All
  // makers of teams draw from it, so the order in which they are called decides who gets which
  // tanks.
  Dice dice{1};

  Side heldSide(int64_t level, int64_t number) {
    return sideOf(game, *game.lookUp(computerHeldOfLevel(level, number)));
  }

  // How many of its fights `one` wins, in percent. In half of them it attacks.
  static int winsOf(const Side& one, const Side& other, int seeds = 50) {
    int wins = 0;
    for (int seed = 0; seed < seeds; ++seed) {
      wins += decide({.left = one, .right = other, .seed = seed}).isWon();
      // Here `one` is on the right, so its win is the left side's defeat. A fight that ends
      // undecided counts for neither side.
      wins += decide({.left = other, .right = one, .seed = seed}).verdict == Verdict::Defeat;
    }
    // There are two fights per seed, so this is 100 * wins / (2 * seeds): with 3 seeds, 5 wins of
    // 6 give 83, rounded down.
    return wins * 50 / seeds;
  }

  // The mean of winsOf over many pairs of sides, each made from its number.
  static int meanWinsOf(auto one, auto other) {
    constexpr int kPairs = 30;
    int wins = 0;
    for (int number = 0; number < kPairs; ++number) {
      // Made in a statement of its own because both makers may draw from the same dice, and C++
      // leaves the order in which arguments are evaluated open. Inside one call the teams could
      // differ between compilers.
      const Side first = one(number);
      wins += winsOf(first, other(number), 3);
    }
    return wins / kPairs;
  }

  // Makes sides of bare tanks of this quality, and of this type if one is named.
  auto teamsOf(int level, int quality, int type = 0) {
    std::vector<Tank> tanks;
    for (const auto& [id, row] : table("tank").fields()) {
      // Tanks with a last_tank_id are left out, as are other qualities; type 0 lets every type
      // through.
      if (row["quality"] != quality || row["last_tank_id"].whole() || (type && row["type"] != type)) continue;
      Commander commander(game);
      // Each tank stands alone in a commander's formation for a moment, so that sideOf works out
      // its fighting values; only the finished Tank is kept.
      commander["formation"]["p_1"] = tank::addTank(commander, row["tank_id"].whole(), level);
      tanks.push_back(sideOf(game, commander).tanks[0]);
    }
    // Copies the tanks, since the maker is used after this method has returned, but reaches the
    // dice through the fixture. The pair's number is ignored: each call draws a new team.
    return [this, tanks](int) {
      Side side;
      for (Tank& tank : side.tanks) tank = dice.pick(tanks);
      // The most blood comes first and so fills positions 1 to 3, the front row, which is where it
      // is of most use.
      std::ranges::stable_sort(side.tanks, std::greater(), &Tank::blood);
      return side;
    };
  }
};

TEST_F(BalanceTest, TheStrongerFormationWins) {
  for (const int level : {5, 20, 45, 90}) {
    int wins = 0;
    for (int number = 0; number < 10; ++number) {
      const Side side = heldSide(level, number);
      Side stronger = side;
      // The assignment runs from the right: maxBlood grows by a fifth of blood, and blood is then
      // set to it. A tank with 1000 of 1000 has 1200 of 1200 afterwards.
      for (Tank& tank : stronger.tanks) tank.attack += tank.attack / 5, tank.blood = tank.maxBlood += tank.blood / 5;
      wins += winsOf(stronger, side);
    }
    EXPECT_GT(wins / 10, 85) << "a fifth stronger at level " << level;
  }
}

TEST_F(BalanceTest, ArmorBelongsInFront) {
  const auto formationOf = [&](std::array<int, kPositions> kinds) {
    Commander commander(game);
    // Positions follow the order of the list, so the first three kinds form the front row. The two
    // formations compared below hold the same six tanks with their rows exchanged.
    for (int position = 1; const int kind : kinds)
      commander["formation"][positionKey(position++)] = tank::addTank(commander, kind, 20);
    return sideOf(game, commander);
  };
  EXPECT_GT(winsOf(formationOf({29, 43, 90, 26, 27, 32}), formationOf({26, 27, 32, 29, 43, 90})), 75);
}

TEST_F(BalanceTest, BetterQualityWinsAtEveryLevel) {
  for (const int level : {1, 150})
    for (int quality = 2; quality <= 5; ++quality)
      EXPECT_GT(meanWinsOf(teamsOf(level, quality), teamsOf(level, quality - 1)), 85) << level << ", " << quality;
}

TEST_F(BalanceTest, EveryTypeHasItsPrey) {
  // These are the values of the table's type column. They have to begin at 1, since teamsOf takes
  // 0 for any type.
  enum { Light = 1, Medium, Heavy, Destroyer, Giant };
  const std::pair<int, int> hunts[] = {
      {Light, Destroyer}, {Destroyer, Heavy}, {Heavy, Medium}, {Giant, Medium}, {Medium, Light}};
  for (const auto [hunter, prey] : hunts)
    EXPECT_GT(meanWinsOf(teamsOf(80, 5, hunter), teamsOf(80, 5, prey)), 50) << hunter << " against " << prey;
}

TEST_F(BalanceTest, TheComputersCommandersAndMonstersAreAMatchForAnOrdinaryPlayer) {
  for (const int level : {22, 32, 52, 72, 92, 102, 152}) {
    SCOPED_TRACE(level);
    game.newcomers.level = level;
    // The player's side is made once, when the lambda is created, and each pair gets a copy of it;
    // only the opponent changes.
    const auto player = [side = sideOf(game, game.enlist())](int) { return side; };
    const auto held = [&](int number) { return heldSide(level, number); };
    // There are two squads to a level here: level 22 uses numbers 1 to 10, level 32 uses 21 to 30.
    // The 30 pairs go through the ten squads three times.
    const auto squad = [&](int number) {
      // Ten squads, whose levels lie around the player's.
      return numberedSquad(game, "gold_bunker_monster", 2 * (level - 22) + 1 + number % 10);
    };
    EXPECT_NEAR(meanWinsOf(player, held), 60, 35);
    // Together with the full side this puts a squad's strength between two bounds: it loses more
    // often than not to the whole commander and wins against one with two thirds of his attack and
    // blood.
    const auto weakened = [&](int number) {
      Side side = held(number);
      for (Tank& tank : side.tanks) tank.attack = tank.attack * 2 / 3, tank.blood = tank.blood * 2 / 3;
      return side;
    };
    EXPECT_GT(meanWinsOf(held, squad), 50) << "a squad is a little weaker than he";
    EXPECT_LT(meanWinsOf(weakened, squad), 50);
  }
}

}  // namespace
}  // namespace battle
