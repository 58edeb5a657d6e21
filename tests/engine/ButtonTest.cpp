/*
 * Sends touches to a button on a test stage and counts the clicks it makes and the touches that
 * get past it. The screen puts a node of the scene's full size under the button, so a test can
 * tell a touch that was swallowed from one that fell through. Each test builds its own screen, and
 * the counters start at zero.
 */
#include "engine/Button.h"

#include <gtest/gtest.h>

#include "TestStage.h"

namespace {
constexpr Point kOn{500, 300}, kOff{800, 300};

struct ButtonScreen : TestStage {
  Scene& scene = show();
  int clicks = 0, beneath = 0;
  // Comes after `scene` because place() already uses it while the members are being set up.
  Button& button = place();

  Button& place() {
    Node& ground = scene.add(make<Node>());
    ground.setSize(scene.size());
    ground.setTouchHandler([this](const Touch& touch) { beneath += touch.phase == Touch::Ended; });
    // Added after the ground, so it lies above it and is asked first.
    Button& it = scene.add(make<Button>());
    it.setSize({100, 60});
    it.setPosition(kOn);
    it.onClick = [this] { ++clicks; };
    return it;
  }
};

TEST(Button, AnswersWhenReleasedOverIt) {
  ButtonScreen screen;
  screen.tap(kOn);
  EXPECT_EQ(screen.clicks, 1);
  // Neither drag clicks: one ends off the button, the other begins off it.
  screen.drag(kOn, kOff);
  screen.drag(kOff, kOn);
  EXPECT_EQ(screen.clicks, 1);
  screen.drag(kOn, kOn + Point{40, 0});  // the finger slips, but stays on the button
  EXPECT_EQ(screen.clicks, 2);
  screen.stage.touch(Touch::Began, kOn);
  screen.button.setPosition(kOff);  // the button moves away under a resting finger
  screen.stage.touch(Touch::Ended, kOn);
  // The finger itself has not moved, so the release still counts.
  EXPECT_EQ(screen.clicks, 3);
}

TEST(Button, BrightEnabledAndTouchableAreThreeThings) {
  struct Case {
    const char* which;
    bool bright, enabled, touchable;
    int clicks, beneath;
  };
  // A dim button still clicks. A disabled one does not, but keeps the touch to itself. One that is
  // not touchable lets it through to the ground.
  for (const Case& c : {Case{"dim", false, true, true, 1, 0}, Case{"disabled", true, false, true, 0, 0},
                        Case{"not touchable", true, true, false, 0, 1}}) {
    SCOPED_TRACE(c.which);
    ButtonScreen screen;
    screen.button.setBright(c.bright);
    screen.button.setEnabled(c.enabled);
    screen.button.setTouchable(c.touchable);
    screen.tap(kOn);
    EXPECT_EQ(screen.clicks, c.clicks);
    EXPECT_EQ(screen.beneath, c.beneath);
  }
}

TEST(Button, TellsWhoeverShowsAPressThatItIsOver) {
  ButtonScreen screen;
  screen.button.setTouchHandler([&](const Touch& touch) {
    if (touch.phase == Touch::Began) screen.button.setScale(0.95f);
    if (touch.phase == Touch::Ended || touch.phase == Touch::Cancelled) screen.button.setScale(1);
  });
  screen.stage.touch(Touch::Began, kOn);
  EXPECT_EQ(screen.button.scaleX(), 0.95f);
  // The handler has seen Began and must still be told the end, or the button would stay at 0.95.
  // The click itself is dropped.
  screen.button.setEnabled(false);  // as by a reply that arrives while the finger is down
  screen.stage.touch(Touch::Ended, kOn);
  EXPECT_EQ(screen.button.scaleX(), 1);
  EXPECT_EQ(screen.clicks, 0);
}

TEST(Button, KeepsItsCaptionInTheMiddle) {
  ButtonScreen screen;
  screen.button.caption().setText("Enter");
  // The caption was set at the old size and must move to the new middle, half of 200 by 80.
  screen.button.setSize({200, 80});
  EXPECT_EQ(screen.button.caption().position(), (Point{100, 40}));
}
}  // namespace
