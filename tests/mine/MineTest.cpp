// How mines fill and oil comes back between the server's replies.
#include <gtest/gtest.h>

#include "core/ServerClock.h"
#include "mine/MineModel.h"
#include "tests/engine/TestStage.h"

namespace mine {
namespace {

TEST(OwnMine, FillsInStepsOfTenSecondsUpToItsCapacity) {
  TestStage stage;
  struct Case {
    int64_t seconds;
    bool isIdle;
    const char* shown;
    int percent;
  };
  // The product is 80 + 2 per second, counted in whole tens of seconds: 19 seconds count as 10 and
  // give 100, 20 give 120. It stays between 0 and the capacity, and an idle mine keeps its 80.
  for (const Case& c :
       {Case{-500, false, "0/ 1000", 0}, Case{19, false, "100/ 1000", 10}, Case{20, false, "120/ 1000", 12},
        Case{9000, false, "1000/ 1000", 100}, Case{9000, true, "80/ 1000", 8}}) {
    OwnMine mine{.isIdle = c.isIdle, .startTime = 5000, .remainProduct = 80, .maxProduct = 1000, .perSecondProduct = 2};
    setServerTime(5000 + c.seconds);
    mine.updateCurrentProduct();
    EXPECT_EQ(mine.getProductNum(), c.shown);
    EXPECT_EQ(mine.getProductPercent(), c.percent);
    if (!c.isIdle) {
      // Exactly 10 percent is not enough to harvest; 12 percent is.
      EXPECT_EQ(mine.canHarvest(), c.percent > 10) << c.seconds;
    }
  }
  EXPECT_EQ(OwnMine{.curProduct = 5}.getProductPercent(), 0) << "without a capacity";
}

TEST(Oil, OneUnitComesHoweverLongAgoTheLastOneDidAndNeverAFifth) {
  TestStage stage;
  MineModel mines;
  mines.updateUserOil(Value::record({{"oil", 2}, {"oil_uptime", 5000}}));
  // At 9000 five half hours have passed, yet one unit comes. The next wait of 1800 seconds runs
  // from there, so the fourth unit comes at 10800.
  for (const auto& [seconds, oil] : {std::pair{1799, 2}, {9000, 3}, {10799, 3}, {10800, 4}, {12600, 4}}) {
    setServerTime(5000 + seconds);
    mines.getRemainTimeStr();
    EXPECT_EQ(mines.oil, oil) << seconds;
  }
}

}  // namespace
}  // namespace mine
