/*
 * Activates and researches technologies with a level 30 commander who has none to begin with. One
 * test researches until the server refuses and checks that the gain reaches the tank's totals used
 * in fights; the other makes each kind of refusal happen and checks that neither technologies nor
 * books have changed.
 */
#include <gtest/gtest.h>

#include "rules/AwardType.h"
#include "standin/Tables.h"
#include "standin/tank/Tanks.h"

namespace {
struct TechnologyTest : testing::Test {
  static constexpr int kFlatAttack = 1, kAttackFactor = 4, kFromLevel40 = 6;
  Game game;
  // The newcomers' settings must be in place before enlist() uses them, hence the comma.
  Commander& commander = (game.newcomers = {.level = 30, .hasInvested = false}, game.enlist());

  bool activates(int id) { return !isRefusal(game.call(commander, "technology.activation", idOf(id))); }
  bool researches(int id) { return !isRefusal(game.call(commander, "technology.upgrade", idOf(id))); }
  static Value idOf(int id) { return Value::record({{"id", id}}); }
  int64_t books() const { return commander.balance(AwardType::TECHNOLOGY_HAMMER); }
  auto attackInFights() const { return tank::totalOf(commander, tank::tankAt(commander, 1)).attack; }
};

TEST_F(TechnologyTest, ResearchEndsAtTheCommandersLevelAndCountsInFights) {
  commander.receive(AwardType::TECHNOLOGY_HAMMER, 0, 1'000'000);
  for (const int id : {kFlatAttack, kAttackFactor}) {
    ASSERT_TRUE(activates(id));
    const auto former = attackInFights();
    // Stops at the first refusal. The bound only keeps the loop finite should none come; with a
    // million books it is the commander's level that ends it.
    for (int count = 0; count < 10'000 && researches(id);) ++count;
    EXPECT_EQ(commander["technology"][id]["level"], 30);
    EXPECT_GT(attackInFights(), former);
  }
}

TEST_F(TechnologyTest, ARefusalChangesNothing) {
  const int64_t cost = table("technology_value")[1]["tech_hammer1"].whole();
  // Fills the books up to one less than two researches cost. If one costs 10, he has 19: the first
  // leaves 9, and the second is one short.
  commander.receive(AwardType::TECHNOLOGY_HAMMER, 0, 2 * cost - 1 - books());
  EXPECT_FALSE(researches(kFlatAttack)) << "not activated";
  ASSERT_TRUE(activates(kFlatAttack) && researches(kFlatAttack));

  const Value researched = commander["technology"];
  EXPECT_FALSE(researches(kFlatAttack)) << "one book short";
  // In turn: already active, reserved for a higher level, and unknown.
  for (const int id : {kFlatAttack, kFromLevel40, 999}) EXPECT_FALSE(activates(id)) << id;
  EXPECT_EQ(commander["technology"], researched);
  EXPECT_EQ(books(), cost - 1);
}
}  // namespace
