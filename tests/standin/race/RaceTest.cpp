/*
 * Follows the weekly race from signing up to the hall of fame by moving the world's clock and then
 * asking as a client would. No test runs a race itself: results have to be there at the next
 * question, however much time has passed in one step. The commanders of a test share one game, so
 * what one does shows in the replies to another.
 */
#include "standin/race/Race.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <set>

#include "rules/FeatureAwards.h"
#include "standin/Clock.h"

namespace {
struct RaceTest : testing::Test {
  // The level stays set for whoever is enlisted later, which is why each call passes its own.
  Commander& enlist(const char* name, int64_t level) {
    game.newcomers.level = level;
    return game.enlist(name);
  }
  // A commander who is stronger than others of his level. His opponents are chosen by the level.
  Commander& enlistVeteran(const char* name) {
    Commander& veteran = enlist(name, 100);
    veteran["baseinfo"]["level"] = 50;
    return veteran;
  }
  Value ask(Commander& who, const std::string& method, const Value& p = Value::record()) {
    return game.call(who, "greatestRace." + method, p);
  }

  Game game;
};

TEST_F(RaceTest, TheStrongestEntrantEndsInTheHallOfFameEvenIfNobodyWatches) {
  moveWorldTime(14 * kDay);  // to the first race of December
  // Level 49 is refused and 50 is accepted, so these two stand on either side of the limit.
  Commander &anna = enlistVeteran("Anna"), &boris = enlist("Boris", 49);
  EXPECT_TRUE(isRefusal(ask(boris, "sign")));
  EXPECT_FALSE(isRefusal(ask(anna, "sign")));
  EXPECT_TRUE(isRefusal(ask(anna, "sign")));

  // Nobody asks anything during this week, so the race has to be worked out afterwards.
  moveWorldTime(7 * kDay);
  EXPECT_EQ(ask(anna, "get")["race"]["my_rank"], 0);  // Anna has no rank in the next race yet
  // The month before 1 is 12, so this also checks the step across the turn of the year.
  const Value hall = ask(boris, "getHistory", Value::record({{"month", 1}, {"dir", Race::kMonthBefore}}));
  ASSERT_EQ(hall["heroes"].size(), 4u);
  EXPECT_EQ(hall["heroes"][0]["nickname"], "Anna");
  const Value log = ask(boris, "getLog", Value::record({{"kid", anna.id()}, {"month", 12}}))["log"];
  // An entry of the log serves as the request for its combat. Here 0 means that the right side
  // won, which is Anna's.
  ASSERT_EQ(log.size(), 6u);
  // In the final's second game Anna fires second, and so stands on the right. `is_win` tells whether the left side won.
  EXPECT_EQ(ask(anna, "getCombat", log[4])["fight_result"]["end"]["is_win"], 0);
}

TEST_F(RaceTest, EachPlayerFindsOpponentsOfHisLevelWhoeverElseSignsUp) {
  Commander &anna = enlist("Anna", 50), &vera = enlist("Vera", 90);
  ask(anna, "sign"), ask(vera, "sign");
  const Value entrants = ask(anna, "get")["race"]["ranks"];
  // The player counts among the eight. The ranges 40 to 60 and 80 to 100 do not overlap, so each
  // of the two has a group of her own. Every entrant's id must lead to a commander, since the
  // result of lookUp() is used unchecked.
  const auto entrantsNear = [&](int64_t level) {
    return std::ranges::count_if(entrants.items(), [&](const Value& entrant) {
      return std::abs(game.lookUp(entrant["kid"].whole())->level() - level) <= 10;
    });
  };
  EXPECT_EQ(entrantsNear(50), 8);
  EXPECT_EQ(entrantsNear(90), 8);
}

TEST_F(RaceTest, TheHallOpensOnTheLastMonthThatHasHeroes) {
  Commander& anna = enlist("Anna", 30);
  // The clock moves after each round, so day 0 is checked too, and 60 days cross the end of a
  // month at least once.
  for (int day = 0; day < 60; ++day, moveWorldTime(kDay)) {
    const Value month = ask(anna, "get")["race"]["month"];
    EXPECT_EQ(ask(anna, "getHistory", Value::record({{"month", month}}))["heroes"].size(), 4u) << day;
    // On the last day of a week its race already counts, so the hall must open on the month of
    // this very week and not on that of the week before.
    if (daysSinceMonday() == 6) EXPECT_EQ(month, race::monthOf(Value::record({{"week", thisWeek()}})).second);
  }
}

TEST_F(RaceTest, NoTwoHeroesOfAMonthHaveTheSameFace) {
  Commander& anna = enlist("Anna", 30);
  ask(anna, "get");
  for (int week = 1; week <= 25; ++week) {
    moveWorldTime(7 * kDay);
    ask(anna, "get");
    // The race that has just ended belongs to the week before the current one, and that week may
    // lie in another month.
    const int64_t month = race::monthOf(Value::record({{"week", thisWeek() - 1}})).second;
    const Value heroes = ask(anna, "getHistory", Value::record({{"month", month}}))["heroes"];
    // A set drops duplicates, so four heroes with a face in common would leave fewer than four
    // entries.
    std::set<std::string> faces;
    for (const Value& hero : heroes.items()) faces.insert(hero["headicon"].text());
    EXPECT_EQ(faces.size(), 4u) << "after week " << week;
  }
}

TEST_F(RaceTest, TheOthersGoOnRacingWhileNobodyPlays) {
  Commander& anna = enlist("Anna", 30);
  ask(anna, "get");
  // More than a year goes by in one step, so the single question after it has to make up for all
  // the races between, and each of the twelve months needs heroes.
  moveWorldTime(400 * kDay);
  ask(anna, "get");
  for (int month = 1; month <= 12; ++month)
    EXPECT_EQ(ask(anna, "getHistory", Value::record({{"month", month}}))["heroes"].size(), 4u) << month;
}

TEST_F(RaceTest, ASpectatorSupportsOnceInTimeAndIsPaidWhenHisSideWins) {
  Commander &anna = enlistVeteran("Anna"), &boris = enlist("Boris", 30), &carl = enlist("Carl", 30);
  const auto supports = [&](Commander& who, int side) {
    return !isRefusal(ask(who, "support", Value::record({{"index", side}})));
  };
  ask(anna, "sign");
  // Before the match is on there is nobody to support, even with a valid side.
  EXPECT_FALSE(supports(boris, 0));
  game.pull("race 12 100");  // the final's first game
  // One who races cannot support, and the only sides are 0 and 1, so 2 is refused.
  EXPECT_FALSE(supports(anna, 0));
  EXPECT_FALSE(supports(boris, 2));
  EXPECT_EQ(ask(anna, "get")["race"]["match"]["sides"][0]["kid"], anna.id());  // Anna always sees herself on the left
  // Boris may see Anna on either side. The comparison gives 1 if she is on the right and 0 if on
  // the left, which is just the index to support.
  const int hers = ask(boris, "get")["race"]["match"]["sides"][1]["kid"] == anna.id();
  EXPECT_TRUE(supports(boris, hers));
  EXPECT_FALSE(supports(boris, !hers));
  // The match is kept because the same one is asked for again after its end; until then its combat
  // stays hidden.
  const Value match = ask(boris, "get")["race"]["match"];
  EXPECT_TRUE(isRefusal(ask(boris, "getCombat", match)));

  // After 70 seconds it is too late to support, though the combat is still closed; it opens only
  // after the further 30.
  moveWorldTime(70);
  EXPECT_FALSE(supports(carl, 0));
  EXPECT_TRUE(isRefusal(ask(anna, "sync")));
  moveWorldTime(30);
  EXPECT_FALSE(isRefusal(ask(boris, "getCombat", match)));
  // Boris claims nothing: the coins are his once the side he backed has won.
  EXPECT_EQ(boris.balance(AwardType::ARENA_COIN), race::kCoinsOfABacker);
}
}  // namespace
