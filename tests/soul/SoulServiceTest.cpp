/*
 * Plays one soul's way through the service against the local server: upgraded, mounted, taken off
 * and dismantled, with its effect read from the models after the replies. SoulService only sends a
 * request, and game.mailroom.deliver() brings its answer, so each step has to be delivered before
 * the next one builds on it.
 */
#include "soul/SoulService.h"

#include <gtest/gtest.h>

#include "app/features.h"
#include "award/Price.h"
#include "rules/FeatureAwards.h"
#include "soul/SoulModel.h"
#include "tank/GarageModel.h"
#include "tests/core/Visitor.h"
#include "tests/ui/TestScene.h"

using namespace soul;

namespace {
// A visitor who is logged in to the local server.
struct SoulServiceTest : SceneTest {
  TestGame game;
  Life screen;
  int answered = 0;
  const Answer answer{screen, [this](const Value&) { ++answered; }};

  SoulServiceTest() {
    installFeatures({"player", "award", "tank", "soul"});
    logInVisitor(game, 1);
  }
  ~SoulServiceTest() override { endLogin(); }
};

TEST_F(SoulServiceTest, ASoulIsMountedUpgradedAndDismantled) {
  ASSERT_TRUE(game.server.pull("soul 6 1") && game.server.pull("grant soul_fragment 20"));
  Http::send("shop.propsList", {}, {});  // the new soul comes with any reply
  game.mailroom.deliver();
  const auto& souls = model<SoulModel>();
  const tank::TankPtr tank = model<tank::GarageModel>().tankAt(1);
  ASSERT_EQ(souls.atTank(tank->unique_id).size(), 1);
  const int64_t id = souls.atTank(tank->unique_id)[0]->unique_id;
  // Measured with the soul mounted at level 1, which gives 1. At level 2 it gives 2, hence wear +
  // 1, and without it the tank has wear - 1.
  const double wear = tank->total().wear;

  SoulService::upgrade(id, answer);
  game.mailroom.deliver();
  SoulService::load(id, tank->unique_id, "p_2", answer);
  game.mailroom.deliver();
  EXPECT_EQ(tank->total().wear, wear + 1);
  EXPECT_EQ(souls.list().find(id)->pos(), "p_2");

  SoulService::unload(id, answer);
  game.mailroom.deliver();
  EXPECT_EQ(tank->total().wear, wear - 1);
  SoulService::apart({id}, answer);
  game.mailroom.deliver();
  // Of the 20 granted, upgrading took some, and dismantling gave back ten more than that.
  EXPECT_EQ(award::balanceOf(AwardType::TYPE_SOUL_FRAGMENT), 30);
  EXPECT_TRUE(souls.list().find(id));  // the soul stays until the caller removes it
  EXPECT_EQ(answered, 4);
}
}  // namespace
