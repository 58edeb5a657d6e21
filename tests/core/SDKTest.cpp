/*
 * Checks how SDK, Analytics and ClientDotService talk to the native side of Android and iOS, which
 * StandInNativeSide plays here. A test starts the client on one of two devices, sets the answers
 * and outcomes of native methods, and then compares either what the caller heard or which native
 * call was made. Answers come through the game's mailroom, so they are heard only after a
 * delivery. The platform, the channel and the stored version together decide which call is made or
 * whether there is one.
 */
#include "core/SDK.h"

#include <gtest/gtest.h>

#include "TestGame.h"
#include "base/Text.h"
#include "core/Analytics.h"
#include "core/BaseModel.h"
#include "core/ClientDotService.h"
#include "core/Http.h"
#include "engine/net/StandInNativeSide.h"

namespace {
using Platform = NativeSide::Platform;
using NativeOutcome = StandInNativeSide::Outcome;

// Indexed by SDK::Outcome, so the order must match that enum.
const std::string kOutcomes[] = {"success ", "cancelled ", "failed "};

class SDKTest : public testing::Test {
 protected:
  TestGame game;
  Life screen;
  StandInNativeSide android{Platform::Android, game.mailroom}, ios{Platform::Ios, game.mailroom};
  StandInNativeSide* native = nullptr;

  // Starts the client anew, on this device and for this channel.
  void start(StandInNativeSide& device, const std::string& channel = "torvi") {
    // Drops what the last start has learnt, so that nothing of another device or channel is
    // carried over.
    launchModels() = {};
    dru.native = native = &device;
    native->setAnswer("Channel", channel);
  }
  // The models are global and must not outlive the devices of this test.
  ~SDKTest() { launchModels() = {}; }

  std::string heard;
  SDK::Done done = [this](SDK::Outcome outcome, const Value& answer) { heard += kOutcomes[outcome] + answer.json(); };
  // Delivers first, because an answer still waiting in the mailroom would otherwise be missed and
  // turn up in the next check.
  std::string takeHeard() {
    game.mailroom.deliver();
    return std::exchange(heard, "");
  }
  // Joins method, signature and arguments into one text, so that a single comparison covers the
  // whole call.
  std::string lastCall() const {
    const auto& call = native->calls().back();
    return call.method + call.signature + call.arguments.json();
  }
};

TEST_F(SDKTest, CallerHearsHowItEnded) {
  for (StandInNativeSide* device : {&android, &ios}) {
    start(*device);
    const auto askAll = [this] {
      SDK::showLoginView(SDK::LogIn, screen, done);
      std::string all = takeHeard() + "; ";
      SDK::showPayView(Value::record({{"amount", 6}, {"extra", "order"}}), screen, done);
      all += takeHeard() + "; ";
      // Notes only the outcome, as the answer to sharing isn't compared.
      SDK::shareToFacebook(screen, [this](SDK::Outcome outcome, const Value&) { heard = kOutcomes[outcome]; });
      return all + takeHeard();
    };
    // Sets both names for sharing, so the same list serves either device.
    const auto let = [device](NativeOutcome outcome) {
      for (const char* method : {"Login", "Pay", "shareToFacebook", "Share"}) device->let(method, outcome);
    };
    const std::string login =
        R"(success {"status":true,"uid":"partner-1","username":"Partner","token":"partner-token"}; )";
    // iOS hands the receipt over as plain text, Android wraps it in a record. The caller gets each
    // as it came.
    EXPECT_EQ(askAll(), login + (device == &ios ? R"(success "receipt-1"; success )"
                                                : R"(success {"status":true,"data":"receipt-1"}; success )"));
    let(NativeOutcome::IsCancelled);
    EXPECT_EQ(askAll(), "cancelled null; cancelled null; cancelled ");
    let(NativeOutcome::Fails);
    EXPECT_EQ(askAll(), "failed null; failed null; failed ");
  }
  start(android);
  android.let("Login", NativeOutcome::Succeeds);
  // The native side reports success, but its answer is no record; the caller must hear a failure,
  // as there is no account to log in with.
  android.setAnswer("Login", "no record");
  SDK::showLoginView(SDK::LogIn, screen, done);
  EXPECT_EQ(takeHeard(), "failed null");
}

TEST_F(SDKTest, EachChannelIsAskedInItsOwnWay) {
  // Holds the fields of every channel at once; the expected calls show which of them each channel
  // takes, and that amounts are passed as text.
  const Value order = Value::record({{"amount", 6}, {"extra", "a"}, {"pid", "p1"}, {"price", 6}, {"token", "t"}});
  const std::string text = "Ljava/lang/String;";
  struct Case {
    const char *channel, *login, *bind;
    std::string pay;
  };
  const std::string usual = "Pay(" + text + text + R"(I)V["6","a"])";
  // Logging in and binding an account use the same native method. Where the channel tells them
  // apart, it is by the first argument: 1 or 2, false or true. The integer that ends each
  // signature has no counterpart among the listed arguments.
  for (const Case& c : {Case{"msdk", "Login(II)V[1]", "Login(II)V[2]", usual},
                        {"google", "Login(ZI)V[false]", "Login(ZI)V[true]", usual},
                        {"overseauc", "Login(ZI)V[false]", "Login(ZI)V[true]",
                         "Pay(" + text + text + text + text + R"(I)V["p1","6","t","a"])"},
                        {"torvi", "Login(I)V[]", "Login(I)V[]", usual}}) {
    start(android, c.channel);
    SDK::showLoginView(SDK::QuickStart, screen, done);
    EXPECT_EQ(lastCall(), c.login);
    SDK::showBindView(screen, done);
    EXPECT_EQ(lastCall(), c.bind);
    SDK::showPayView(order, screen, done);
    EXPECT_EQ(lastCall(), c.pay);
    // For these channels the callback must never run; the delivery that follows gives a wrong call
    // the chance to show itself.
    SDK::getHwGamePayData(screen, [](auto&, double) { FAIL() << "another store's prices"; });
    game.mailroom.deliver();
  }
  start(android, "overseahuawei");
  // Currency and factor are joined without a space, so "CNY7" means CNY and 7.
  SDK::getHwGamePayData(screen,
                        [this](const std::string& currency, double factor) { heard = currency + numberText(factor); });
  EXPECT_EQ(takeHeard(), "CNY7");
}

TEST_F(SDKTest, ChannelIsKnownWithoutThePlatform) {
  struct Case {
    StandInNativeSide& device;
    const char* version;
    NativeOutcome outcome;
    const char* channel;
    int code;
  };
  // With the stored version 2.1 Android gets torvi and 2 although the platform would answer google
  // and 7, while iOS takes the answer. If the question fails, both fall back to torvi, with code 2
  // on Android and 1 on iOS.
  for (const Case& c : {Case{android, "2.0", NativeOutcome::Succeeds, "google", 7},
                        {android, "2.1", NativeOutcome::Succeeds, "torvi", 2},
                        {android, "2.0", NativeOutcome::Fails, "torvi", 2},
                        {ios, "2.1", NativeOutcome::Succeeds, "google", 7},
                        {ios, "2.1", NativeOutcome::Fails, "torvi", 1}}) {
    start(c.device, "google");
    game.storage.write("version", c.version);
    native->setAnswer("ChannelCode", 7);
    for (const char* method : {"Channel", "ChannelCode"}) native->let(method, c.outcome);
    EXPECT_EQ(SDK::channel(), c.channel);
    EXPECT_EQ(SDK::channelCode(), c.code);
  }
}

TEST_F(SDKTest, TooOldClientIsSentToTheStoreWhereThereIsOne) {
  struct Case {
    StandInNativeSide& device;
    const char *product, *version;
    bool hasStore;
  };
  // On iOS, lumo leads to the store for 1.0 and 1.0.2 but not for 1.01, so a version that merely
  // begins with the same characters doesn't count. Android and the release product have no store
  // to offer here.
  for (const Case& c : {Case{ios, "lumo", "1.0", true},
                        {ios, "lumo", "1.0.2", true},
                        {ios, "lumo", "1.01", false},
                        {android, "lumo", "1.0", false},
                        {ios, "release", "1.0", false}}) {
    start(c.device);
    dru.appStore = findEdition(c.product)->appStore;
    game.storage.write("version", c.version);
    ASSERT_TRUE(game.server.pull(R"(answer any.method 200 {"error_code":9528,"error_msg":"Too old."})"));
    Http::send("any.method", {}, {}, {}, {.showLoading = false});
    game.mailroom.deliver();
    // Either the store is offered or the server's message is shown, never both.
    EXPECT_EQ(std::exchange(game.hints, {}).empty(), c.hasStore) << c.product << c.version;
    if (!c.hasStore) continue;
    const Value asked = native->calls().back().arguments;
    const auto& [host, id, earlyId] = dru.appStore;
    // Version "1.0" has its closing zero character at index 3, so it expects earlyId; "1.0.2" has
    // a dot there and expects id.
    EXPECT_EQ(asked["url"].text(), "itms-apps://" + host + "/app/id" + (c.version[3] ? id : earlyId));
    EXPECT_EQ(asked["btnNum"].whole(), 1);
  }
}

TEST_F(SDKTest, AnalyticsTellWhatThePlatformTakes) {
  const auto tellAll = [this](StandInNativeSide& device) {
    start(device);
    Analytics::onEvent("ENTER_GAME");
    Analytics::onLevel("levelid12", 1);
    Analytics::onPay(6, 60);
    Analytics::setInfo(Value::record({{"kid", 7}}));
    // The quotes check that the message is escaped when it is packed into JSON.
    Analytics::onCrash("a \"fault\"");
    Analytics::doAction("onExitGame");
    std::vector<std::string> told;
    for (const auto& call : device.calls()) {
      EXPECT_FALSE(call.className.empty());
      // Android receives one text that holds action and parameters together; on iOS the action is
      // the method's name and the parameters are its arguments.
      told.push_back(device.platform() == Platform::Android ? call.arguments[0].text()
                                                            : call.method + call.arguments.json());
    }
    return told;
  };
  EXPECT_EQ(tellAll(android), (std::vector<std::string>{
                                  R"({"action":"onEvent","params":{"name":"ENTER_GAME"}})",
                                  R"({"action":"onLevel","params":{"name":"levelid12","status":1}})",
                                  R"({"action":"onPay","params":{"cosh":6,"coin":60}})",
                                  R"({"action":"setInfo","params":{"kid":7}})",
                                  R"({"action":"onCrash","params":{"message":"a \"fault\""}})",
                                  R"({"action":"onExitGame"})",
                              }));
  // Of the six reports iOS takes only these two; the others must cause no native call.
  EXPECT_EQ(tellAll(ios), (std::vector<std::string>{R"(setInfo{"kid":7})", R"(onCrash{"message":"a \"fault\""})"}));
}

TEST_F(SDKTest, ClicksGoToTheDomainWithoutALogin) {
  // A login exists, yet the click below must carry neither cid nor sign.
  startLogin("cid", "sign");
  start(ios);
  game.storage.write("uuid", "device-1");
  // Changes the address for ordinary requests, so the test can tell whether clicks follow it.
  dru.SERVER_IP = "127.0.0.2";
  EXPECT_TRUE(Http::url().starts_with("http://127.0.0.2:")) << "all else goes to the address that was found";
  ClientDotService::onEvent("watch_announce");
  game.mailroom.deliver();
  EXPECT_TRUE(game.server.pull(
      R"(asked stat.click {"m":"stat.click","p":{"platform":"ios","d":1,"mac":"device-1","idfa":"00000000-0000-0000-0000-000000000000","keywords":"watch_announce"}})"));
  // On the local product clicks are not sent at all, so the server must know nothing of the second
  // one.
  dru.product = "local";
  ClientDotService::onEvent("another");
  game.mailroom.deliver();
  EXPECT_FALSE(game.server.pull("asked stat.click another"));
}
}  // namespace
