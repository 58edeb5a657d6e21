// What the client decides by itself in the small games.
#include <gtest/gtest.h>

#include "core/Config.h"
#include "events/OperatingActivities.h"
#include "games/ArmyAssault.h"
#include "games/Assembly.h"
#include "games/GunnerTrain.h"
#include "games/Quiz.h"
#include "tests/ui/TestScene.h"

using namespace games;

TEST(GunnerTraining, OnlyTheNearestTargetCanBeHit) {
  // A target is an id, a centre and a size. The first reaches from -50 to 50 across and from -80
  // to 80 upwards, and its edge counts as inside. At {0, 80} targets 1 and 3 are both 80 away and
  // the earlier wins; at {0, 81} it is 81 against 79.
  const std::vector<Target> standing{{1, {0, 0}, {100, 160}}, {2, {120, 0}, {20, 20}}, {3, {0, 160}, {100, 160}}};
  struct Case {
    const char* when;
    Point sight;
    int64_t hit;
  };
  for (const Case& c : {Case{"on the edge", {-50, -80}, 1}, Case{"just beside it", {-51, 0}, 0},
                        Case{"equally near", {0, 80}, 1}, Case{"nearer to the later one", {0, 81}, 3}})
    EXPECT_EQ(targetAt(c.sight, standing).value_or(Target{}).id, c.hit) << c.when;
  // The sight is 45 from target 1 and inside it, but 25 from target 2, whose edge begins at 60.
  // The nearest one is missed, and the other isn't tried.
  EXPECT_FALSE(targetAt({45, 0}, {standing[0], {2, {70, 0}, {20, 20}}})) << "inside the farther one";
  EXPECT_FALSE(targetAt({}, {}));
}

TEST(GunnerTraining, IdsGoRoundTheEightSlots) {
  // Slots run from 1 to 8, so the remainder is taken of id - 1 and must not be negative: -9 gives
  // -10, whose remainder is 6, hence slot 7.
  for (const auto& [id, slot] : {std::pair{1, 1}, {8, 8}, {9, 1}, {24, 8}, {0, 8}, {-9, 7}})
    EXPECT_EQ(slotOf(id), slot);
}

TEST(GunnerTraining, ModulesChangeItsRecordInPlace) {
  auto& store = model<events::OperatingActivitiesModel>();
  store.merge("gunner_train", *Value::parse(R"({"free_times": 3, "extends_data": {"1": 0}})"));
  // A new id is added beside the old one, and the call below writes free_times in the same record.
  setGunnerTrainStatusById(7, 1);
  updateGunnerTrainUptime(0);
  EXPECT_EQ(store.record("gunner_train"), *Value::parse(R"({"free_times": 0, "extends_data": {"1": 0, "7": 1}})"));
}

TEST(QuizClaim, KeepsWhatTheReplyDoesNotCarry) {
  QuizModel quiz;
  quiz.initquiz(*Value::parse(R"({"endtime": 9, "titleid": 4, "userinfo": {"status": 200, "score": 5, "rank": 2}})"));
  // The reply has no rank, title or end time, so these three keep their first values.
  quiz.updateQuiz(*Value::parse(R"({"userinfo": {"status": 300, "score": 8}})"));
  EXPECT_EQ((std::vector{quiz.quizStatus, quiz.quizCurScore, quiz.quizRank, quiz.quizTitleId, quiz.quizCurEndTime}),
            (std::vector<int64_t>{300, 8, 2, 4, 9}));
}

TEST(WarMobilisation, EachStepOwnsATenthOfTheBar) {
  const Value three = *Value::parse(R"([{"10": 1}, {"20": 1}, {"40": 1}])");
  // Within a step the bar grows evenly: 30 lies halfway from 20 to 40, so it is 20 + 5 = 25.
  // Reaching the last step fills the bar at once, hence the jump from 29.5 to 100.
  for (const auto& [supplies, percent] : {std::pair{0, 0.}, {5, 5.}, {10, 10.}, {30, 25.}, {39, 29.5}, {40, 100.}})
    EXPECT_DOUBLE_EQ(getEarningsPercent(three, supplies), percent) << supplies;
  Value twelve;
  for (int step = 1; step <= 12; ++step) twelve.add(Value::record({{std::to_string(5 * step), 1}}));
  // With steps of 5, 7 supplies make one full step and two fifths of the next, 10 + 4 = 14. At 51
  // ten steps are done, and the bar must not pass 100.
  EXPECT_DOUBLE_EQ(getEarningsPercent(twelve, 7), 14);
  EXPECT_DOUBLE_EQ(getEarningsPercent(twelve, 51), 100);
  EXPECT_DOUBLE_EQ(getEarningsPercent({}, 7), 0);
}

TEST(WarMobilisation, ModulesKeepTheMultipleOfAGift) {
  updateArnyAssauktGiftCrit(3);
  EXPECT_EQ(getCritMultiple(), 3);
}

struct AssemblyCall : SceneTest {};

TEST_F(AssemblyCall, TheOtherCardsShowTheOtherRowsInACircle) {
  struct Case {
    int64_t won, lot;
    std::vector<int64_t> rows;
  };
  // The won row is left out, and the rest is read in a circle. In these cases it starts at entry
  // lot mod 5, counted from 0: with row 3 won and lot 3, entry 3 of 1, 2, 4, 5, 6 is row 5. If 0
  // is won, no row is left out.
  for (const Case& c : {Case{3, 3, {5, 6, 1, 2, 4}}, Case{1, 5, {2, 3, 4, 5, 6}}, Case{0, 6, {2, 3, 4, 5, 6, 1}}}) {
    std::vector<Value> awards;
    for (int64_t row : c.rows) awards.push_back(config("assembly_award")[row]["award"]);
    // Without the table both sides could be lists of empty values and match for nothing.
    ASSERT_TRUE(awards[0].exists());
    EXPECT_EQ(getAssOtherAward(c.won, c.lot), awards) << c.won;
  }
}
