/*
 * Tests the manual and its comments by passing in replies, as if a server had sent them, and then
 * reading the models. The fixture logs in with English texts and installs the achievement feature;
 * afterwards it ends the login and resets the shared `dru`, so that nothing carries over to the
 * next test.
 */
#include <gtest/gtest.h>

#include "achievement/AchievementModel.h"
#include "achievement/CommentModel.h"
#include "app/features.h"
#include "core/Dru.h"
#include "core/ReplySteps.h"
#include "tank/GarageModel.h"
#include "tank/ManualWords.h"
#include "tests/ui/TestScene.h"

namespace achievement {
namespace {
using enum ManualBonus::Type;

struct ManualTest : SceneTest {
  ManualTest() {
    dru.language = "en";
    startLogin("cid", "sign");
    installFeatures({"achievement"});
  }
  ~ManualTest() override {
    endLogin();
    dru = {};
  }
  static AchievementModel& manual() { return model<AchievementModel>(); }
  // The default method is an ordinary one, unlike the three in the test of news below.
  static void hear(const char* reply, const char* method = "supply.supply") { passReply(*Value::parse(reply), method); }
};

TEST_F(ManualTest, APictureCountsOnceAndAStarReplacesTheOneBelow) {
  // Of these numbers, only 11 must remain, and once, though it comes twice.
  hear(R"({"handbook":[11,11,2,9999],"achieve":{"6":3,"77":1}})");
  EXPECT_EQ(manual().openPicList(), std::set<int64_t>{11});
  EXPECT_EQ(manual().picAttribute()[Defense], 3200);
  EXPECT_EQ(manual().picAttribute()[Blood], 31850 + 80);
  hear(R"({"achieve":{"6":4}})");
  EXPECT_EQ(manual().picAttribute()[Defense], 3200) << "stars come only beside pictures";
  // The empty list takes no picture away. It only lets the stars count: defense rises from 3200 to
  // 3900.
  hear(R"({"handbook":[],"achieve":{"6":4}})");
  EXPECT_EQ(manual().picAttribute()[Defense], 3900);
  EXPECT_EQ(manual().getUnResolveList(), (std::set<int64_t>{48, 73, 86, 87}));
  startLogin("another", "sign");
  EXPECT_EQ(manual().picAttribute(), Manual::Totals{});
  EXPECT_FALSE(manual().atPic(11)->isOwn);
}

TEST_F(ManualTest, TheManualIsNoNewsToItself) {
  const Value& lately = model<tank::GarageModel>().picAddList;
  for (const char* method : {"System.login", "User.handbook", "User.achieve_up"}) {
    hear(R"({"handbook":[11]})", method);
    EXPECT_EQ(lately.size(), 0) << method;
  }
  // 11 is still news here, as the methods above didn't count it. The empty list then leaves both
  // entries in place.
  hear(R"({"handbook":[11,9999]})");
  hear(R"({"handbook":[]})");
  EXPECT_EQ(lately.size(), 2);
}

TEST_F(ManualTest, ChancesReadAsPercentages) {
  // Chances come in tenths of a percent: 15 reads as 1.5%, and 30 as 3% without a decimal. The
  // unnamed kind 11 gives no text.
  const std::pair<ManualBonus, const char*> cases[] = {
      {{Attack, 30}, "Attack+30"}, {{Crit, 15}, "Critical Chance+1.5%"}, {{Hit, 30}, "Hit+3%"},
      {{Dodge, 0}, "Dodge+0%"},    {{Morale, 2}, "Initial Morale+2"},    {{11, 5}, ""}};
  for (const auto& [bonus, words] : cases) EXPECT_EQ(tank::textOf(bonus), words);
}

TEST_F(ManualTest, EachQualityBeginsARowAndEverySetCanBeCompleted) {
  size_t shown = 0;
  for (const auto& row : manual().picFinalList()) {
    EXPECT_LE(row.size(), 3);
    EXPECT_EQ(row.front()->quality(), row.back()->quality());
    shown += row.size();
  }
  EXPECT_EQ(shown, manual().totalPicList().size());
  for (const int64_t kind : manual().getAchievementTankList()) EXPECT_TRUE(manual().atPic(kind)) << kind;
}

TEST_F(ManualTest, ACommentThatComesAgainChangesOnlyItsLikes) {
  CommentModel comments;
  comments.updateComment(1, *Value::parse(R"({"nextpage":2,"list":[{"_id":1,"comment":"old","nice_num":1,"t":5},
                                                                  {"_id":2,"nice_num":4,"t":1}]})"));
  // Comment 1 keeps its old words but now has 4 likes, as many as comment 2. Its later time, 5
  // against 1, puts it first.
  comments.updateComment(1, *Value::parse(R"({"nextpage":-1,"list":[{"_id":1,"comment":"new","nice_num":4}]})"));
  comments.sort(1);
  ASSERT_EQ(comments.commentList(1).size(), 2);
  EXPECT_EQ(comments.commentList(1)[0].comment, "old") << "as well liked, and newer";
  EXPECT_FALSE(comments.hasNextPage());
}

}  // namespace
}  // namespace achievement
