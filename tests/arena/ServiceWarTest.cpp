/*
 * Plays the service war against a test server: a visitor logs in, calls ServiceWarService, and the
 * test checks what the model then holds. Replies are handed over by game.mailroom.deliver(), so a
 * step that uses data from an earlier reply has to come after a delivery.
 */
#include <gtest/gtest.h>

#include "app/features.h"
#include "arena/ServiceWarModel.h"
#include "tests/core/Visitor.h"
#include "tests/ui/TestScene.h"

using namespace arena;

namespace {
struct ServiceWarTest : SceneTest {
  ~ServiceWarTest() override { endLogin(); }

  // The level decides the part played: the tests enter with 90 to fight and with 50 to bet. The
  // returned reference is read again after later deliveries, so replies must update this same
  // model.
  ServiceWarModel& enterAt(int level) {
    installFeatures({"player", "award"});
    logInVisitor(game, level);
    ServiceWarService::getList({});
    ServiceWarService::getRankList(5, {});
    game.mailroom.deliver();
    return model<ServiceWarModel>();
  }

  TestGame game;
};

TEST_F(ServiceWarTest, AParticipantFightsAndWatchesItAgain) {
  ServiceWarModel& war = enterAt(90);
  EXPECT_EQ(war.myrank, 51);
  EXPECT_FALSE(war.currentrank.exists());
  // The opponent is the last of the ten entries. The visitor stands at 51 and challenges 50, so a
  // win shows as currentrank 50.
  ServiceWarService::Battle(war.attend_list[9]["kid"].whole(), 51, 50, {});
  game.mailroom.deliver();
  EXPECT_EQ(war.currentrank, 50);

  ServiceWarService::BuyBattleNum(1, {});
  ServiceWarService::WatchDetailList(1, {});
  game.mailroom.deliver();
  EXPECT_EQ(war.remaining, 5);
  ServiceWarService::WatchDetail(war.list[0]["battleid"].whole(), {});
  game.mailroom.deliver();
  EXPECT_EQ(war.list.size(), 1u);
  EXPECT_TRUE(game.hints.empty());
}

TEST_F(ServiceWarTest, ASpectatorBetsIsPaidAndBuysAPack) {
  ServiceWarModel& war = enterAt(50);
  ServiceWarService::Bet(war.attend_list[9]["kid"].whole(), {});
  game.mailroom.deliver();
  EXPECT_EQ(war.betinfo["bet_status"], 300);
  EXPECT_EQ(war.pastrank, 50);

  ASSERT_TRUE(game.server.pull("pass 604800"));
  ServiceWarService::GetAwards({});
  game.mailroom.deliver();
  ServiceWarService::ShopList({});
  game.mailroom.deliver();
  ServiceWarService::Buyitems(war.shopList.at(3)["id"].whole(), {});
  game.mailroom.deliver();
  EXPECT_EQ(war.award[0]["num"], 60);
  EXPECT_EQ(war.score, 5800);
  EXPECT_EQ(war.findscore, 6000);
}

TEST_F(ServiceWarTest, AReplyWithoutOneOfItsBlocksChangesNothing) {
  ServiceWarModel& war = enterAt(90);
  // If a method took over this reply piece by piece, the empty attend_list would wipe the ten
  // entries and findscore would turn from 0 to 9.
  const Value half = *Value::parse(R"({"joinlist": {"attend_list": [], "userinfo": {"role": 1}}, "findscore": 9})");
  for (const auto take : {&ServiceWarModel::entryQualification, &ServiceWarModel::refersh, &ServiceWarModel::bet,
                          &ServiceWarModel::getFighting}) {
    (war.*take)(half);
    EXPECT_EQ(war.attend_list.size(), 10u);
    EXPECT_EQ(war.findscore, 0);
    EXPECT_EQ(war.myrank, 51);
  }
}
}  // namespace
