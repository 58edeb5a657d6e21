/*
 * Plays short messages and rising numbers frame by frame and checks where they stand, how they
 * make way for each other and when they end. The tests look at the children of the hint node:
 * covered() gives the edges of a message by its words, and viewOf<Attribute> the number on a
 * label. Time passes only through frames(), seconds() or stage.frame(), so each wait decides which
 * part of a motion is seen.
 */
#include "core/BaseModel.h"
#include "tests/ui/TestScene.h"
#include "ui/Alert.h"
#include "ui/Hint.h"
#include "ui/TabHost.h"

namespace {
// How high the lower and the upper edge of the message with these words lie on the stage; both 0 if it isn't shown.
std::pair<float, float> covered(const std::string& words) {
  for (const auto& toast : hint().node().children()) {
    if (const Node* title = toast->find("Text_title"); !title || title->words() != words) continue;
    const Node& plate = *toast->find("bg");
    // Measured on the stage, so scale and movement of the toast and its parents are included.
    return {plate.toStage({0, 0}).y, plate.toStage({0, plate.size().height}).y};
  }
  return {};
}

TEST_F(SceneTest, ToastOpensRisesAndIsGone) {
  hint().show("Too few diamonds");
  Node& toast = *hint().node().find("Toast");
  // By now the toast has opened to full size and rests; it rises within the next half second and
  // is gone soon after.
  seconds(1.05);
  const float place = toast.position().y;
  EXPECT_FLOAT_EQ(toast.scaleY(), 1);
  EXPECT_EQ(toast.opacity(), 255);
  seconds(0.5);
  EXPECT_GT(toast.position().y, place + 30);
  seconds(0.1);
  EXPECT_TRUE(hint().node().children().empty());
}

TEST_F(SceneTest, MessagesComeAtOnceAndPushOlderOnesUp) {
  constexpr float purse = 720 - 50;
  const std::vector<std::string> told{"First", "Second, which is so long that it needs two lines to be told", "Third",
                                      "Fourth"};
  for (const std::string& words : told) {
    hint().show(words);
    hint().show(words);  // the player taps again
    frames(4);
  }
  // Eight calls with four texts leave three toasts: the same words said again don't stack, and the
  // oldest message has to go.
  EXPECT_EQ(hint().node().children().size(), 3);
  for (int frame = 0; frame < 90; ++frame, frames(1)) {
    float above = purse;
    // The texts run from oldest to newest, so each message must end below the foot of the one
    // before it. The first has to stay under the purse.
    for (const std::string& words : told) {
      const auto [foot, top] = covered(words);
      if (!top) continue;
      EXPECT_LT(top, above + 0.1f) << words << " in frame " << frame;
      above = foot;
    }
  }
}

TEST_F(SceneTest, ADialogCoversWhatWasSaidBefore) {
  const auto ask = [] { alert().show({.title = std::string("Spend 200?"), .size = {550, 280}, .flags = {{"OK"}}}); };
  hint().show("Output raised!");
  seconds(0.4);
  ask();
  seconds(0.2);
  EXPECT_TRUE(hint().node().children().empty());
  hint().show("Press again to exit");
  frames(2);
  // The box is 280 high and stands in the middle, so its lower edge lies 140 below the centre.
  EXPECT_LT(covered("Press again to exit").second, stage.centre().y - 280 / 2);
}

TEST_F(SceneTest, WhatComesTogetherWithADialogStandsBeneathIt) {
  // Once with smooth frames and once with a stutter, where the 0.3 seconds pass in just two
  // frames.
  for (const double frame : {1 / 60., 0.2}) {
    hint().show("No chances left");
    Screen& shop = showDialog<Screen>("shop");
    for (double passed = 0; passed < 0.3; passed += frame) stage.frame(frame);
    const auto [foot, top] = covered("No chances left");
    EXPECT_GT(foot, -5) << frame;
    EXPECT_LT(top, 90) << frame;
    shop.dismiss();
    // Lets the message run out, so the next round starts with an empty hint node.
    seconds(2);
  }
}

TEST_F(SceneTest, WhatWasSaidEndsWithItsScreen) {
  showScreen<Screen>("city");
  for (const bool isDialog : {true, false}) {
    Screen& shop = isDialog ? showDialog<Screen>("shop") : showScreen<Screen>("shop");
    frames(20);
    hint().show("Choose one first");
    hint().show(AwardToast{.num = 50});
    // A Ref doesn't keep its node alive and turns false once the node is gone, which shows below
    // whether the award is still there.
    const Ref<> gain = *hint().node().children().back();
    seconds(0.3);
    // Said right before the screen closes, as the result of a purchase would be. It must outlive
    // the screen, while the older message ends with it.
    hint().show("Bought!");
    shop.dismiss();
    seconds(0.2);
    EXPECT_EQ(covered("Choose one first").second, 0) << isDialog;
    EXPECT_TRUE(gain) << isDialog;
    EXPECT_GT(covered("Bought!").first, stage.centre().y) << isDialog;
    seconds(2);
  }
}

TEST_F(SceneTest, WhatWasSaidBeforeAFightIsntSaidAfterIt) {
  hint().show("To battle!");
  frames(20);
  // A scene on top stands for the fight. The message must not wait beneath it and go on after the
  // return.
  stage.pushScene(make<BaseScene>());
  seconds(3);
  stage.popScene();
  frames(2);
  EXPECT_TRUE(hint().node().children().empty());
}

TEST_F(SceneTest, NumberRollsUpToItsValue) {
  struct Case {
    Value value;
    std::string seen;
  };
  // The steps grow until the last one is cut to the value: 62 is followed by 100. A negative value
  // also starts at 1 and then goes straight to its end.
  for (const Case& c : {Case{100, "1 2 4 7 12 21 36 62 100"}, Case{1, "1"}, Case{-5, "1 -5"}}) {
    auto made = create<Attribute>({.value = c.value, .hasMark = true});
    Ref<> number = made.get();
    hint().showImageToast(std::move(made), ToastMotion::Roll);
    std::string last;
    for (int frame = 0; frame < 120 && number; ++frame) {
      const auto& label = viewOf<Attribute>(*number);
      // Tells a number only when it differs from the last frame's, so the story holds each step
      // once.
      if (auto now = numberText(label.number()); now != std::exchange(last, now)) tell(now);
      frames(1);
    }
    EXPECT_EQ(story(), c.seen);
    EXPECT_FALSE(number);
  }
}

struct RisingNumbersTest : SceneTest {
  RisingNumbersTest() { startLogin("cid", "sign"); }

  static void gain(int attack, int defense) {
    showSomeImageToast({{.numType = 4, .value = attack}, {.numType = 15, .value = defense}}, {640, 500});
  }

  // The values of all numbers that begin to rise within this time.
  std::vector<double> watch(double seconds) {
    std::vector<double> numbers;
    for (int frame = 0; frame < seconds * 60; ++frame) {
      frames(1);
      if (!hint().node().children().empty())
        numbers.push_back(viewOf<Attribute>(*hint().node().children()[0]).number());
      EXPECT_LE(hint().node().children().size(), 1) << "two at once";
      // Taking the number away at once counts it a single time and makes two in one frame stand
      // out.
      hint().node().removeChildren();
    }
    return numbers;
  }
};

TEST_F(RisingNumbersTest, KeepUpWithABusyFingerAndLoseNothing) {
  gain(7, 5);
  EXPECT_EQ(watch(0.4), std::vector{7.});
  EXPECT_EQ(watch(0.4), std::vector{5.});

  double sum = 0;
  for (int tap = 1; tap <= 100; ++tap) {
    gain(1000, 1);
    // Taps come every 0.1 seconds, faster than numbers rise one by one, and the last wait is
    // longer to let the rest out. Only the sum is checked, so gains may be joined: 100 * (1000 +
    // 1) = 100100.
    for (double number : watch(tap < 100 ? 0.1 : 0.7)) sum += number;
  }
  EXPECT_EQ(sum, 100'100);
}

TEST_F(RisingNumbersTest, EndWithTheLogin) {
  gain(7, 5);
  endLogin();
  EXPECT_TRUE(watch(1).empty());
  startLogin("cid", "sign");
  // If the old queue had survived the login, 7 and 5 would appear before these.
  gain(1, 2);
  EXPECT_EQ(watch(1), (std::vector{1., 2.}));
}

// Each content is made when its tab is first chosen; each showing of a tab calls exactly one of the two callbacks.
TEST_F(SceneTest, TabsKeepTheirContent) {
  struct Hall : BaseView {
    TabHost& host = addView<TabHost>({.tabs = {"Members", "Requests"},
                                      .onCreate =
                                          [](int tab) {
                                            tell("make" + std::to_string(tab));
                                            return make<Node>();
                                          },
                                      .onTabChange = [](int tab) { tell("show" + std::to_string(tab)); }});
  };
  auto& host = showScreen<Hall>().host;
  tap({250, 30});
  tap({250, 30});
  tap({50, 30});
  // The first tab is made with the screen itself. The first tap makes the second tab, and the
  // later taps only show what exists.
  EXPECT_EQ(story(), "make0 make1 show1 show0");
  EXPECT_TRUE(host.views[0]->visible());
  EXPECT_FALSE(host.views[1]->visible());
}
}  // namespace
