// Purchases whose store gives receipts, played against the local server.
#include "recharge/Purchase.h"

#include "app/features.h"
#include "engine/net/StandInNativeSide.h"
#include "tests/core/Visitor.h"
#include "tests/ui/TestScene.h"

namespace {
struct Purchases : SceneTest {
  TestGame game;
  // Declared after game, whose mailroom it uses, and so destroyed before it.
  StandInNativeSide native{NativeSide::Platform::Desktop, game.mailroom};

  Purchases() {
    stage.mailroom.keepStep();
    dru.native = &native;
    native.setAnswer("Channel", "appstore");
    installFeatures({"player", "recharge"});
  }
  ~Purchases() override {
    endLogin();
    // Replaced by hand after the logout, so that a purchase noted in one test can't reach the
    // next.
    launchModels() = Models();
  }

  void logIn() {
    logInVisitor(game, 1);
    wait();
  }
  // Passes five seconds in ten steps and delivers after each, so that a request sent upon one
  // answer is answered too.
  void wait() {
    for (int step = 0; step < 10; ++step) {
      seconds(0.5);
      game.mailroom.deliver();
    }
  }
};

TEST_F(Purchases, AReceiptWhoseOrderIsForgottenIsCreditedAndOnlyOnce) {
  const auto sale = [](const char* receipt) {
    return Value::record({{"product", "diamond60"}, {"answer", Value::record({{"data", receipt}})}});
  };
  const Value sales = Value::list(
      {sale(R"({"receipt": "a", "product": "diamond60"})"), sale(R"({"receipt": "b", "product": "diamond60"})")});
  // Both sales are told at either login. 100 at the start, 60 and a bonus of 60 for the first, and
  // 60 for the second make 280; the second login must add nothing.
  native.setAnswer("UnheardSales", Value::record({{"status", true}, {"sales", sales}}));
  logIn();
  EXPECT_TRUE(game.server.pull("has diamonds 280"));  // the player began with 100, and the first purchase has a bonus
  logIn();
  EXPECT_TRUE(game.server.pull("has diamonds 280"));
}

TEST_F(Purchases, AReceiptIsCreditedAtOnceAlsoIfAnotherDeviceHasTakenOverWhileHePaid) {
  std::function<void(const Value&)> tell;
  native.leaveTo("Pay", [&](const StandInNativeSide::Call&, auto answer) { tell = answer; });
  logIn();
  recharge::paymentBegin(Value::record({{"product_id", "diamond60"}, {"cash", 0.99}}));
  wait();
  // The store's answer is kept back until after endLogin(). Calling an empty function would throw,
  // so the test stops here if Pay was not reached.
  ASSERT_TRUE(tell);
  endLogin();
  tell(Value::record({{"status", true}, {"data", R"({"receipt": "a", "product": "diamond60"})"}}));
  wait();
  // 100 at the start, and 60 + 60 for the first purchase.
  EXPECT_TRUE(game.server.pull("has diamonds 220"));
}
}  // namespace
