/*
 * Feeds replies of the server to a clan's model and checks what a later reply or a local change
 * does to the state from an earlier one. Most cases use a LegionModel of the fixture's own, while
 * the dots are counted in the shared RedDotModel. The last test checks the names that a player
 * types.
 */
#include "core/TextUtil.h"
#include "legion/LegionModel.h"
#include "legion/Screens.h"
#include "player/UserInfoModel.h"
#include "reddot/RedDotModel.h"
#include "tests/ui/TestScene.h"

using namespace legion;

namespace {
Value json(const char* text) { return *Value::parse(text); }

struct LegionTest : SceneTest {
  LegionModel legions;
  LegionTest() { model<player::UserInfoModel>().userInfoEntity = std::make_shared<player::UserInfoEntity>(Value()); }
};

TEST_F(LegionTest, ANewDayOpensSalaryAndDicePrizesAgain) {
  legions.updateBankData(json(R"({"legion_id":7,"is_have_get_award":true})"));
  legions.updateBankData(json(R"({"legion_id":7,"is_have_get_award":false})"));
  EXPECT_FALSE(legions.commander.has_get_salay);

  const Value dice = json(R"({"my_score":100,"award":{"100":{"num":10},"300":{"num":30}}})");
  legions.initDiceData(dice);
  // Prizes are indexed from the highest score down: 0 needs 300, which a score of 100 misses, and
  // 1 needs 100.
  EXPECT_EQ(legions.getDiceNotAwardMsg(0), text(50006_text, 300));
  legions.updateDiceAward(1);
  EXPECT_FALSE(legions.canGetDiceAward(1));
  // The same data again stands for a new day, and must undo the local mark that updateDiceAward()
  // set.
  legions.initDiceData(dice);
  EXPECT_TRUE(legions.canGetDiceAward(1));
}

TEST_F(LegionTest, AHarvestTellsTheClanInARecordOfItsOwnOrBesideIt) {
  legions.initFarmData(json(R"({"legion_info":{"exp":40}})"));
  EXPECT_EQ(legions.hisLegion.exp, 40);
  legions.initFarmData(json(R"({"legion_info":false,"exp":80})"));
  EXPECT_EQ(legions.hisLegion.exp, 80);
}

TEST_F(LegionTest, RefusingAllPutsTheDotOut) {
  legions.initMemberList(json(R"({"legion_id":7})"));
  EXPECT_NE(model<reddot::RedDotModel>().count("legion"), 0);
  legions.clearApplist();
  EXPECT_EQ(model<reddot::RedDotModel>().count("legion"), 0);
}

TEST_F(LegionTest, ANameHoldsNoBlanks) {
  struct Case {
    std::string typed, kept, fault;
  };
  const std::string noBlanks = text(50053_text), nameFirst = text(50054_text);
  for (Case c : {Case{"Oak", "Oak", ""},
                 {"Oak\t", "Oak", ""},
                 {"Oak ", "Oak ", noBlanks},
                 {"O\tak", "O\tak", noBlanks},
                 {"\t", "", nameFirst}}) {
    // faultOfName() also changes its argument, cutting off a tab at the end but not a space, so
    // `typed` is compared only after the call.
    EXPECT_EQ(faultOfName(c.typed), c.fault) << c.kept;
    EXPECT_EQ(c.typed, c.kept);
  }
}
}  // namespace
