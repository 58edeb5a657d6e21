/*
 * Runs logins, visitors, bindings and registrations through DRUSDK against the test server, and
 * looks at what the screen, the model and the log get to know. Requests are answered only when the
 * mailroom delivers, so each test starts one and then lets some rounds pass. The fixture's
 * answer() writes the outcome into `heard`, and takeHeard() waits for it and empties it again.
 */
#include "entrance/DRUSDK.h"

#include <gtest/gtest.h>

#include "entrance/LoginService.h"
#include "tests/entrance/LoginGame.h"

using namespace account;

namespace {
using namespace entrance;
using Heard = std::vector<std::string>;

const SavedAccount kAnna{"anna", "her password"};

class DRUSDKTest : public testing::Test {
 protected:
  LoginGame game;
  Life screen;
  std::string heard;

  Answer answer() {
    return {screen, [this](const Value&) { heard += "success"; }, [this](const Value&) { heard += "error"; },
            [this] { heard += "no answer"; }};
  }
  // Delivers until something is heard, for ten rounds at most, so a lost answer gives "" instead
  // of hanging the test.
  std::string takeHeard() {
    while (heard.empty() && rounds++ < 10) game.mailroom.deliver();
    rounds = 0;
    return std::exchange(heard, "");
  }
  int rounds = 0;
};

TEST_F(DRUSDKTest, EveryFailureIsToldAndChangesNothing) {
  struct Case {
    const char *lever, *hint, *callback;
  };
  // A refusal is shown in the server's own words. A 404 counts as not reaching the service at all,
  // just like a dropped request, and a reply that parses but lacks the account is as garbled as
  // one that doesn't.
  for (const Case& c : {
           Case{"refuse torvo/login 403 Locked until noon.", "Locked until noon.", "error"},
           Case{"answer torvo/login 503", "Torvi account service in trouble (503). Try again shortly.", "error"},
           Case{"answer torvo/login 200 <html>", "The server's answer was garbled. Try again.", "error"},
           Case{R"(answer torvo/login 200 {"code":200})", "The server's answer was garbled. Try again.", "error"},
           Case{"answer torvo/login 404", "Can't reach the Torvi account service.", "no answer"},
           Case{"drop torvo/login", "Can't reach the Torvi account service.", "no answer"},
       }) {
    ASSERT_TRUE(game.server.pull(c.lever));
    DRUSDK::logIn(kAnna, answer());
    EXPECT_EQ(takeHeard(), c.callback) << c.lever;
    // Emptied for the next case; exactly one hint may have come.
    EXPECT_EQ(std::exchange(game.hints, {}), Heard{c.hint});
    EXPECT_TRUE(model<LoginModel>().getUserAccountData().empty());
    EXPECT_EQ(model<LoginModel>().lastKind(), AccountKind::None);
  }
}

TEST_F(DRUSDKTest, AVisitorBindsHisAccountAndFindsItAgain) {
  const auto player = []() -> const PlayerInfoEntity& { return model<LoginModel>().getPlayerInfoEntity(); };
  DRUSDK::visitorLogin(answer());
  EXPECT_EQ(takeHeard(), "success");
  EXPECT_TRUE(player().isVisitor());
  EXPECT_TRUE(model<LoginModel>().getLastDistrictEntity());
  // A copy, because restart() replaces the models.
  const Value id = player().platform_user_id;

  DRUSDK::bindAccount(kAnna, answer());
  EXPECT_EQ(takeHeard(), "success");
  EXPECT_FALSE(player().isVisitor());

  game.restart();
  EXPECT_EQ(model<LoginModel>().lastKind(), AccountKind::Named);
  DRUSDK::logIn(model<LoginModel>().getUserAccountData().at(0), answer());
  EXPECT_EQ(takeHeard(), "success");
  EXPECT_EQ(player().platform_user_id, id);
}

TEST_F(DRUSDKTest, ALateAnswerIsKeptThoughItsScreenIsGone) {
  DRUSDK::registerAccount(kAnna, answer());
  // Ends before anything is delivered, so no callback may run, yet the model must still take in
  // the new account.
  screen.end();
  for (int i = 0; i < 10; ++i) game.mailroom.deliver();
  EXPECT_EQ(heard, "");
  EXPECT_EQ(model<LoginModel>().getUserAccountData(), std::vector{kAnna});
  EXPECT_TRUE(model<LoginModel>().getLastDistrictEntity());
}

TEST_F(DRUSDKTest, PasswordsAndTokensStayOutOfTheLog) {
  dru.DEBUG = true;
  testing::internal::CaptureStderr();
  DRUSDK::registerAccount(kAnna, answer());
  EXPECT_EQ(takeHeard(), "success");
  const std::string log = testing::internal::GetCapturedStderr();
  // Shows that the request was logged at all; otherwise the search for secrets would prove
  // nothing.
  EXPECT_NE(log.find("torvo/register: 200"), log.npos) << log;
  for (const std::string& secret :
       {kAnna.password, model<LoginModel>().getPlayerInfoEntity().session_token, deviceId()}) {
    // An empty string is found in every log, so the next check would fail for the wrong reason.
    EXPECT_FALSE(secret.empty());
    EXPECT_EQ(log.find(secret), log.npos) << log;
  }
}

TEST(LocalVisitorTest, SomeChannelsMakeTheirVisitorsThemselves) {
  LoginGame game("google");
  Life screen;
  bool isIn = false;
  DRUSDK::visitorLogin({screen, [&](const Value&) { isIn = true; }});
  for (int i = 0; i < 10; ++i) game.mailroom.deliver();
  EXPECT_TRUE(isIn);
  // The account service is never asked; the device's id goes straight to the game's server as the
  // `uid`.
  EXPECT_FALSE(game.server.pull("asked torvo/visitorlogin"));
  EXPECT_TRUE(game.server.pull("asked system.getServer \"uid\":\"" + deviceId()));
}
}  // namespace
