#include "engine/net/StandInNativeSide.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/net/Storage.h"

namespace {
using Outcome = StandInNativeSide::Outcome;

class StandInNativeSideTest : public testing::Test {
 protected:
  Mailroom mailroom;
  StandInNativeSide androidStandIn{NativeSide::Platform::Android, mailroom};
  StandInNativeSide iosStandIn{NativeSide::Platform::Ios, mailroom};
  NativeSide& android = androidStandIn;  // the game calls both only through this interface
  NativeSide& ios = iosStandIn;
  Value heard;

  // Returns the result of the call and leaves the answer in `heard`, which stays without a value
  // if none came. The check before `deliver` makes sure that no answer arrives during the call
  // itself.
  std::optional<Value> logInOnAndroid() {
    heard = {};
    const auto result = android.callBySignature("Api", "Login", "(ZI)V", {false},
                                                [this](auto& answer) { heard = Value::parse(answer).value(); });
    EXPECT_FALSE(heard.exists()) << "an answer comes between frames";
    mailroom.deliver();
    return result;
  }
  std::optional<Value> logInOnIos() {
    heard = {};
    // Adds the values one by one, so `heard` becomes a list whose first entry is the status.
    const auto result = ios.callWithRecord("SDK", "Login", {}, [this](auto& answer) {
      for (const Value& value : answer) heard.add(value);
    });
    mailroom.deliver();
    return result;
  }
};

TEST(DeviceTest, ItsIdIsOnTheDiskAtOnceStaysAndIsNobodyElsesToRead) {
  const auto file = std::filesystem::temp_directory_path() / ("described" + std::to_string(getpid()));
  Mailroom mailroom;
  const StandInNativeSide native(NativeSide::Platform::Desktop, mailroom);
  Storage storage(file);
  native.describeDevice(storage);
  // Read through a second `Storage` while the first is still open, so the id must have reached the
  // disk within `describeDevice`.
  const std::string id = Storage(file).read("uuid").text();
  EXPECT_NE(id, "");
  native.describeDevice(storage);
  EXPECT_EQ(storage.read("uuid").text(), id);
  using std::filesystem::perms;
  // Compares the whole set of permissions: one more for the group or for others fails as well.
  EXPECT_EQ(std::filesystem::status(file).permissions(), perms::owner_read | perms::owner_write);
  std::filesystem::remove(file);
  std::filesystem::remove(file.string() + ".copy");
}

TEST_F(StandInNativeSideTest, AnswersInThePlatformsOwnWay) {
  EXPECT_EQ(android.callBySignature("Api", "ChannelCode", "()I"), Value(2));
  EXPECT_EQ(ios.callWithRecord("SDK", "ChannelCode"), Value(1));

  logInOnAndroid();
  EXPECT_TRUE(heard["status"].flag());
  const Value login = heard;
  logInOnIos();
  // Both platforms must report the same login; iOS gives it by position, with the status first,
  // instead of by name.
  EXPECT_EQ(heard, Value::list({true, login["uid"], login["username"], login["token"]}));

  std::string address;
  android.callBySignature("Dnspod", "query", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;I)V",
                          {"game.example", "1", "key"}, [&](auto& answer) { address = answer; });
  mailroom.deliver();
  EXPECT_EQ(address, "game.example");
  EXPECT_EQ(androidStandIn.calls().back().arguments[0], "game.example");
}

TEST_F(StandInNativeSideTest, FailsWhereThePlatformWould) {
  const std::string text = "Ljava/lang/String;";
  // Each of the next three calls differs from the valid one after them in one point: the spelling
  // of the method, the return type V instead of Z, or the missing argument.
  EXPECT_FALSE(android.callBySignature("Api", "openUrl", "(" + text + ")Z", {"http://a.example"}));
  EXPECT_FALSE(android.callBySignature("Api", "openURL", "(" + text + ")V", {"http://a.example"}));
  EXPECT_FALSE(android.callBySignature("Api", "openURL", "(" + text + ")Z", {}));
  EXPECT_TRUE(android.callBySignature("Api", "openURL", "(" + text + ")Z", {"http://a.example"}));
  // The call by record belongs to iOS and the call by signature to Android, so each must fail on
  // the other platform.
  EXPECT_FALSE(android.callWithRecord("Api", "Channel"));
  EXPECT_FALSE(ios.callBySignature("SDK", "Channel", "()" + text));
}

TEST_F(StandInNativeSideTest, DoesAsTold) {
  for (StandInNativeSide* native : {&androidStandIn, &iosStandIn}) {
    const auto logIn = [&] { return native == &androidStandIn ? logInOnAndroid() : logInOnIos(); };
    const auto status = [&] { return native == &androidStandIn ? heard["status"] : heard[0]; };
    // `Fails` refuses the call itself, whereas `StaysSilent` accepts it and never answers. In both
    // cases `heard` stays without a value, so the result of the call tells them apart.
    native->let("Login", Outcome::Fails);
    EXPECT_FALSE(logIn());
    EXPECT_FALSE(heard.exists());
    native->let("Login", Outcome::StaysSilent);
    EXPECT_TRUE(logIn());
    EXPECT_FALSE(heard.exists());
    native->let("Login", Outcome::IsCancelled);
    EXPECT_TRUE(logIn());
    EXPECT_TRUE(heard.exists());
    EXPECT_FALSE(status().flag(true));
    native->let("Login", Outcome::Succeeds);
    // The answer is set as a record on both platforms, yet iOS must still deliver it as a list: 7
    // is then found at index 0 instead of under "status".
    native->setAnswer("Login", Value::record({{"status", 7}}));
    logIn();
    EXPECT_EQ(status(), 7);
  }
}
}  // namespace
