/*
 * Drives Renewal against a server process whose answers each test sets with pull. The fixture logs
 * in, shows the main scene and starts Renewal; an event of doubt with Outdated, or a jump of the
 * wall clock, then brings a renewal. That asks user.main again, passes the reply to the registered
 * steps, repeats earlier questions and refreshes the views. The tests read the result from the
 * shared story or from the count of requests sent.
 */
#include "ui/Renewal.h"

#include "base/Clock.h"
#include "core/BaseModel.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/Http.h"
#include "core/LocalServer.h"
#include "core/LoginSteps.h"
#include "core/ReplySteps.h"
#include "core/Runtime.h"
#include "engine/net/Fetcher.h"
#include "engine/net/Storage.h"
#include "tests/ServerProcess.h"
#include "tests/engine/TestFolder.h"
#include "tests/engine/Uncaught.h"
#include "tests/ui/TestScene.h"
#include "ui/MainScene.h"

namespace {
// Passes refresh on to a function, so that a test can count the refreshes of a view or make one
// throw.
struct Shown : BaseView {
  explicit Shown(std::function<void()> show) : show(std::move(show)) {}
  void refresh() override { show(); }
  const std::function<void()> show;
};

// The order of the members matters: storage lies in the folder and the server needs the port of
// the process, so each is built after what it uses and destroyed before it.
struct RenewalTest : SceneTest {
  TestFolder folder;
  Storage storage{folder.path / "device"};
  Fetcher fetcher{stage.mailroom};
  // This member exists for its initializer, which hands the fetcher to dru before the
  // constructor's body logs in.
  Fetcher* const known = dru.fetcher = &fetcher;
  ServerProcess process;
  LocalServer server{process.port, stage.mailroom};
  const Uncaught errors;

  RenewalTest() {
    stage.mailroom.keepStep();
    dru.storage = &storage;
    change(make<MainScene>());
    startLogin("cid", "sign");
    Renewal::start();
  }
  ~RenewalTest() override {
    // The login ends while dru still has its storage and fetcher. Then dru is cleared, before the
    // members it points at are destroyed.
    endLogin();
    dru = {};
  }
};

TEST_F(RenewalTest, AFaultyFeatureLeavesTheOthersTheirRenewals) {
  const auto fail = [](auto&&...) { throw std::logic_error("a fault in a feature"); };
  const auto count = [](const char* what) { return [what](auto&&...) { tell(what); }; };
  onState(LoginStep::Storage, fail);
  onState(LoginStep::Tasks, count("tasks"));
  // Used for the first questions and again ahead of each renewal. A failed ASSERT leaves only this
  // lambda, not the test.
  const auto prepareAnswers = [&] {
    ASSERT_TRUE(server.pull(R"(answer user.main 200 {"tank":{},"constant":{}})"));
    for (const char* question : {"mail.list", "task.list"})
      ASSERT_TRUE(server.pull(std::string("answer ") + question + " 200 {}"));
  };
  prepareAnswers();
  Http::ask("mail.list", {}, fail);
  Http::ask("task.list", {}, count("questions"));
  runningScene().add(create<Shown>(fail));
  runningScene().add(create<Shown>(count("views")));
  seconds(1);
  // Drops what the first answers told, so that the loop sees the renewals alone.
  story();
  // In each group a faulty one is registered ahead of a counting one: steps, questions, views. The
  // second round shows that the faults don't spoil later renewals either.
  for (int renewal = 1; renewal <= 2; ++renewal) {
    prepareAnswers();
    EventUtil::dispatch(Http::DOUBT, int(Http::Outdated));
    seconds(1);
    EXPECT_EQ(story(), "tasks questions views") << renewal;
  }
}

TEST_F(RenewalTest, WhatTheServerLeavesOutStaysAsItIs) {
  onState(LoginStep::Garage, [](auto&&...) { tell("tanks"); });
  onState(LoginStep::Equip, [](auto&&...) { tell("gear"); });
  onReply(ReplyStep::PlayerRecord, [](const Value& reply, auto&&...) {
    if (reply["resource"].exists()) tell("purse");
  });
  // Nothing here is for the Equip step, so "gear" stays out of the story. An empty object still
  // counts as present, which is why "purse" is told.
  ASSERT_TRUE(server.pull(R"(answer user.main 200 {"tank":{},"baseinfo":{},"resource":{}})"));
  EventUtil::dispatch(Http::DOUBT, int(Http::Outdated));
  seconds(1);
  EXPECT_EQ(story(), "purse tanks");
}

TEST_F(RenewalTest, AQuestionThatFailsEachTimeDoesNotBringTheNextRenewalAtOnce) {
  ASSERT_TRUE(server.pull("answer mail.list 200 {}"));
  Http::ask("mail.list", {}, {});
  seconds(1);
  ASSERT_TRUE(server.pull("answer mail.list 500"));
  ASSERT_TRUE(server.pull(R"(answer user.main 200 {"tank":{},"baseinfo":{},"resource":{}})"));
  EventUtil::dispatch(Http::DOUBT, int(Http::Outdated));
  seconds(0.2);
  const auto sent = Http::traffic().sent;
  EXPECT_EQ(sent, 3);  // the first question, user.main, and the question again
  // If the failed question set off another renewal, its requests would raise the count within this
  // half second.
  seconds(0.5);
  EXPECT_EQ(Http::traffic().sent, sent);
}

// A laptop's sleep is known by the wall clock alone. That clock may also be set back, or gain a little with each
// second.
TEST_F(RenewalTest, ADeviceThatHasSleptAsksOnce) {
  HandClock clock;
  // Jumps the wall clock once, then lets five seconds pass, in which that clock gains the drift
  // each second. The result is the total sent since the test began, so the last call expects 1
  // again because nothing new was asked.
  const auto live = [&](double slept, double drift = 0) {
    clock.step(slept);
    for (int second = 0; second < 5; ++second) {
      clock.step(1 + drift);
      seconds(1);
      EventUtil::dispatch(Runtime::TIMER_UPDATE);
    }
    return Http::traffic().sent;
  };
  ASSERT_TRUE(server.pull(R"(answer user.main 200 {"tank":{},"baseinfo":{},"resource":{}})"));
  // The wall clock moves 7.5 seconds while 5 pass, which must not be taken for sleep.
  EXPECT_EQ(live(0, 0.5), 0);
  EXPECT_EQ(live(-3600), 0);
  EXPECT_EQ(live(3600), 1);
  EXPECT_EQ(live(0), 1);
}
}  // namespace
