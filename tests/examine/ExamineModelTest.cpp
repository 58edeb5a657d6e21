/*
 * Checks how a reply about another commander becomes the lists that the examine screen shows.
 * init() turns tanks, technologies and achievements into ordered entries, drops what the tables
 * don't know, and replaces what an earlier call left.
 */
#include "examine/ExamineModel.h"

#include <gtest/gtest.h>

#include "engine/Assets.h"
#include "tests/core/TestGame.h"

namespace examine {
namespace {
struct ExamineModelTest : testing::Test {
  ExamineModelTest() { assets().addFolder(DRAWN_FOLDER); }
  ~ExamineModelTest() override { assets().removeFolder(DRAWN_FOLDER); }
  TestGame game;
  ExamineModel shown;
};

TEST_F(ExamineModelTest, TanksCloseUpAndWhatIsUnknownIsLeftOut) {
  // Tank 9999 is unknown and number 7 lies beyond the places, so numbers 1 and 6 move up to
  // entries 0 and 1. Of the gear on number 6 just the bullet is real: 9999 is unknown, 0 is no
  // record and the engine is missing.
  shown.init(*Value::parse(R"({"tank_list":{
      "6":{"kid":10001,"tank_id":49,"equip":{"gun":{"equip_id":9999},"bullet":{"equip_id":2},"armor":0}},
      "3":{"kid":10001,"tank_id":9999}, "1":{"kid":10000,"tank_id":25}, "7":{"kid":10001,"tank_id":1}}})"));
  ASSERT_EQ(shown.tankList.size(), 2u);
  EXPECT_EQ(shown.tankList[0]->monster_type, MonsterType::ARENA);
  EXPECT_EQ(shown.tankList[1]->monster_type, MonsterType::TANK);
  const Loadout gear = getOtherEquipEntity(*shown.tankList[1]);
  EXPECT_TRUE(!gear[0] && gear[1] && !gear[2] && !gear[3]);
}

TEST_F(ExamineModelTest, LinesGoByNumberAndNothingOfTheFormerCommanderStays) {
  shown.init(
      *Value::parse(R"({"tech":{"3":6,"1":20,"4":25,"99":1,"2":9999},"achieve":{"10":1,"4":1,"2":99,"999":1}})"));
  ASSERT_EQ(shown.tech[1].size(), 2u);
  EXPECT_EQ(shown.tech[1][0].id, 1);
  EXPECT_EQ(shown.tech[1][0].value, "120");
  EXPECT_EQ(shown.tech[2].at(0).value, "5%");
  ASSERT_EQ(shown.achieve.size(), 2u);
  // The keys are text, and as text "10" would come before "4"; the order must go by number.
  EXPECT_EQ(shown.achieve[0].id, 4);
  EXPECT_TRUE(shown.achieve[0].attr[0].value.ends_with("%"));

  shown.init({});
  EXPECT_TRUE(shown.tech.empty() && shown.achieve.empty());
}
}  // namespace
}  // namespace examine
