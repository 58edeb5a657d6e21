// How the client learns from replies how far the player is in the campaign, and which row of the list of checkpoints is
// selected.
#include <gtest/gtest.h>

#include "base/Clock.h"
#include "base/Text.h"
#include "campaign/CampaignEntities.h"
#include "campaign/CampaignModel.h"
#include "campaign/CheckpointList.h"
#include "core/ServerClock.h"
#include "tests/ui/TestScene.h"

using namespace campaign;

namespace {
// GoogleTest builds a new fixture for each test, so the model starts empty and remembers just the
// replies that the test itself passes to hear().
struct Progress : SceneTest {
  CampaignModel campaign;
  void hear(const std::string& reply) { campaign.update(*Value::parse(reply)); }
};

// The second reply is partial on purpose. What it leaves out, such as the checkpoints and
// free_times, must survive from the first.
TEST_F(Progress, KeepsWhatAReplyLeavesUntold) {
  hear(R"({"chapter":{"list":[{"chapter_id":1,"status":"1"},{"chapter_id":2,"status":1,"is_draw_award":1,
                                "draw_award_time":700}]},
           "scene":{"current":12,"list":{"10":{"status":1,"draw_award_time":600},"11":{"status":1}}},
           "checkpoint":{"current":141,"list":{"139":{},"140":{"status":1},"141":{"times":2}}},"free_times":3})");
  // 139 comes with an empty record, so its win can't be read from a status of its own; it lies
  // before the current checkpoint, 141.
  EXPECT_TRUE(campaign.isWon(140) && campaign.isWon(139));
  EXPECT_FALSE(campaign.isWon(141));  // the reply gives it no status
  EXPECT_EQ(campaign.sceneChest(11), RewardStatus::Claimable);
  EXPECT_EQ(campaign.drawAwardTime(CampaignSceneEntity(10)), 600);

  // Here the chapters come as a record instead of a list, and chapter 99 must not raise the count
  // of two. Chapter 1 is sent without a status and stays claimable.
  hear(R"({"chapter":{"list":{"a":{"chapter_id":1},"b":{"chapter_id":99}}},"scene":{"list":[]}})");
  EXPECT_EQ(campaign.openChapterCount(), 2);
  EXPECT_EQ(campaign.chapterChest(1), RewardStatus::Claimable);
  EXPECT_EQ(campaign.chapterChest(2), RewardStatus::Claimed);
  EXPECT_EQ(campaign.drawAwardTime(CampaignChapterEntity(2)), 700);
  EXPECT_EQ(campaign.sceneChest(11), RewardStatus::Unreached);  // a reply lists all scenes, but not all chapters
  EXPECT_EQ(campaign.checkpointCurrentId, 141);
  EXPECT_EQ(campaign.bossTotalTimes, 3);
}

TEST_F(Progress, CountsOnlyTodaysAttempts) {
  const auto now = int64_t(wallTime());
  setServerTime(now);
  // 25 hours back falls on an earlier day at whatever hour the test runs.
  hear(fillIn(R"({"free_times":3,"checkpoint":{"list":{"5":{"times":2,"times_uptime":%d},
                  "12":{"times":2,"times_uptime":%d},"22":{"times":2}}}})",
              now, now - 25 * 3600));
  struct Case {
    const char* when;
    int checkpoint, left, afterFiveRuns;
  };
  // Three attempts are free. Checkpoint 5 has used two today, so one is left, and five more make
  // 7. The two of checkpoint 12 have lapsed, so it counts 0 + 5 = 5. Without a times_uptime the
  // attempts count as today's.
  for (const Case& c : {Case{"today", 5, 1, 7}, Case{"an earlier day", 12, 3, 5}, Case{"no day told", 22, 1, 7},
                        Case{"never attacked", 34, 3, 5}}) {
    EXPECT_EQ(campaign.timesLeft(c.checkpoint), c.left) << c.when;
    campaign.addTimes(c.checkpoint, 5);
    EXPECT_EQ(campaign.getTimes(c.checkpoint), c.afterFiveRuns) << c.when;
    // More attempts than are free give 0 and not a negative number: 3 - 7 would be -4.
    EXPECT_EQ(campaign.timesLeft(c.checkpoint), 0) << c.when;
  }
}

TEST(SelectionPass, BringsItsRowIntoView) {
  // Fifteen checkpoints and the chest make 16 rows of 158, seen through a window 535 high, so the
  // list can scroll to 2528 - 535 = 1993 at most.
  constexpr float kBottom = 16 * 158 - 535;
  const auto top = [](int row) { return 158.f * row - 1; };
  struct Case {
    const char* when;
    SelectionPass::Situation situation;
    SelectionPass pass;
  };
  // A pass holds the selected row, the offsets where the scrolling starts and ends, and the time
  // it takes. Row 12 can still stand at the top, as top(12) is 1895; top(13) would be 2053, beyond
  // 1993, so it gets kBottom. With two checkpoints the three rows take 474 and nothing scrolls.
  const Case cases[] = {
      {"the screen is built", {.checkpoints = 15, .current = 4, .isFirst = true}, {4, top(4), top(4)}},
      {"a win has opened it", {.checkpoints = 15, .current = 4}, {4, top(3), top(4), 0.4f}},
      {"after a defeat", {.checkpoints = 15, .current = 4, .staysStill = true}, {4, top(4), top(4), 0}},
      {"the first has none to slide from", {.checkpoints = 15, .current = 0}, {0, top(0), top(0)}},
      {"the last that can stand at the top", {.checkpoints = 15, .current = 12}, {12, top(11), top(12), 0.4f}},
      {"one of the lowest three", {.checkpoints = 15, .current = 13}, {13, kBottom, kBottom, 0}},
      {"the player's choice prevails", {.checkpoints = 15, .chosen = 2, .current = 9}, {2, top(1), top(2), 0.4f}},
      {"the chest waits", {.checkpoints = 15, .chestWaits = true}, {15, kBottom, kBottom}},
      {"even over the chest", {.checkpoints = 15, .chosen = 0, .chestWaits = true}, {0, top(0), top(0)}},
      {"the chest is taken", {.checkpoints = 15}, {0, top(0), top(0)}},
      {"all rows fit", {.checkpoints = 2, .current = 1}, {1, 0, 0, 0}},
  };
  for (const Case& c : cases) EXPECT_EQ(SelectionPass::of(c.situation), c.pass) << c.when;
}
}  // namespace
