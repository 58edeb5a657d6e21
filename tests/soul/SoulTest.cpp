/*
 * Fills a SoulModel with records in the server's shape and checks a soul's values by level, the
 * paged list of free souls, and the sums and choices among those mounted on a tank.
 */
#include "soul/SoulModel.h"
#include "tests/ui/TestScene.h"

using namespace soul;

namespace {
constexpr int kTank = 70;

// The slot decides whether a soul is free: with an empty one it counts as free although
// tank_unique_id is set.
Value record(int64_t uniqueId, int64_t soulId = 1, int64_t level = 1, const std::string& slot = "") {
  return Value::record(
      {{"unique_id", uniqueId}, {"soul_id", soulId}, {"level", level}, {"tank_unique_id", kTank}, {"pos", slot}});
}

struct SoulTest : SceneTest {
  SoulModel souls;
};

TEST_F(SoulTest, ASoulTellsItsNextLevelUntilItsLast) {
  EXPECT_EQ(SoulEntity(record(1, 1, 8)).getAttr1().num, 1.7);
  for (const int level : {6, 7}) {
    const SoulEntity::Attr next = SoulEntity(record(1, 6, level)).getAttr2();
    EXPECT_EQ(std::tuple(next.num, next.soulNum, next.maxLevel), std::tuple(11, 1270, level == 7));
  }
  EXPECT_EQ(SoulEntity(Value::record({{"id", 20}})).maxLevel(), 15);
}

TEST_F(SoulTest, FreeOnesArePagedByTheirIds) {
  souls.enableUse.setPage(1);
  EXPECT_EQ(souls.enableUse.page, 0);
  EXPECT_FALSE(souls.enableUse.at(1));
  // Sorted by id they are 1, 2, 3, 5, 7, 9, 12, 30 and 40. Eight fill a page, so 40 stands alone
  // on page 1, the last, to which 5 is cut down below. Pages count from 0, places on them from 1.
  for (const int id : {12, 3, 40, 7, 5, 9, 1, 30, 2}) souls.addSoul(record(id));
  souls.addSoul(record(50, 999));  // a soul of a kind that no table has
  souls.enableUse.setPage(5);
  EXPECT_EQ(souls.enableUse.at(1)->unique_id, 40);
  EXPECT_FALSE(souls.enableUse.at(2));
  souls.remove(40);
  EXPECT_FALSE(souls.enableUse.at(1));
  souls.enableUse.setPage(-3);
  EXPECT_EQ(souls.getSelectSoulEntity(kTank, 8, SoulModel::AmongFree)->unique_id, 30);
}

TEST_F(SoulTest, MountedOnesAddUpByType) {
  souls.update(
      Value::record({{"a", record(1, 16, 3, "p_5")}, {"b", record(2, 17, 5, "p_2")}, {"c", record(3, 6, 1, "p_4")}}));
  EXPECT_EQ(souls.getAttribute(kTank), (Soul::Sums{{Soul::Blood, 120}, {Soul::Wear, 1}}));
  // Without a slot, the lowest one taken is chosen, p_2.
  EXPECT_EQ(souls.getSelectSoulEntity(kTank, {}, SoulModel::OnTank)->unique_id, 2);
  EXPECT_FALSE(souls.getSelectSoulEntity(kTank, 3, SoulModel::OnTank));

  // A partial record changes only what it names: soul 2 leaves its slot, taking its 80 of the 120
  // along, and keeps its level.
  souls.update(Value::list({Value::record({{"unique_id", 2}, {"pos", ""}})}));
  EXPECT_EQ(souls.getAttribute(kTank).at(Soul::Blood), 40);
  // The other tank bears no soul, so the choice falls on a free one, soul 2 with level 5.
  EXPECT_EQ(souls.getSelectSoulEntity(kTank + 1, {}, SoulModel::OnTank)->level, 5);
}
}  // namespace
