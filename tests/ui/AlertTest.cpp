/*
 * Taps through alert boxes and tips on a test stage and checks what they answer and whether they
 * close. Both live under the alertSingle node of the running scene, so a host without children
 * means that nothing is open. Buttons report through tell(), and story() returns what was told
 * since it was last asked.
 */
#include "engine/Boxes.h"
#include "tests/ui/TestScene.h"
#include "ui/Alert.h"

namespace {
struct AlertTest : SceneTest {
  Node& host = runningScene().alertSingle.node();
  void ask() {
    // Both captions are the same, so only the index passed to the callback can tell the buttons
    // apart.
    alert().show({.title = std::string("Sell?"),
                  .content = std::string("It is your last tank."),
                  .size = {550, 260},
                  .flags = {{"OK"}, {"OK"}},
                  .btnClickFunc = [](int button) { tell(std::to_string(button)); }});
  }
};

TEST_F(AlertTest, TellsButtonsOfOneNameApart) {
  struct Case {
    const char* where;
    Point at;
    const char* answer;
    bool closes;
  };
  ask();
  const auto& buttons = host.find("background")->children();
  ASSERT_EQ(buttons.size(), 2u);
  const Point first = middleOf(*buttons[0]->find("Button_1")), second = middleOf(*buttons[1]->find("Button_1"));
  // Both buttons stand in one row with equal gaps, in the middle of the box.
  EXPECT_EQ(first.y, second.y);
  EXPECT_FLOAT_EQ((first.x + second.x) / 2, stage.centre().x);
  // Two buttons of 152 leave 534 - 304 = 230 for three gaps of about 76.7 each, which puts the
  // middles about 228.7 apart.
  EXPECT_FLOAT_EQ(second.x - first.x, 152 + (534 - 2 * 152) / 3.f);

  for (const Case& c : {Case{"first button", first, "0", true}, Case{"second button", second, "1", true},
                        Case{"beside the box", {3, 717}, "", true}, Case{"on the box", {640, 400}, "", false}}) {
    // A case that closed the box needs a new one.
    if (host.children().empty()) ask();
    tap(c.at);
    EXPECT_EQ(story(), c.answer) << c.where;
    EXPECT_EQ(host.children().empty(), c.closes) << c.where;
  }
}

TEST_F(AlertTest, TipGoesWithTheNextTapBesideIt) {
  showScreen<Screen>("shop");
  auto tip = make<Node>();
  tip->setPosition({300, 300});
  tip->setScale(0.5f);
  Node& more = tip->add(make<Node>());
  more.setSize({100, 100});
  more.setTouchHandler([](const Touch& touch) {
    if (touch.phase == Touch::Ended) tell("more");
  });
  alert().showTip(std::move(tip));
  // Drops anything told so far, so that the next check sees this tap alone.
  story();
  tap({310, 310});
  EXPECT_EQ(story(), "more");
  EXPECT_EQ(host.children().size(), 1u);
  tap({1277, 3});
  EXPECT_EQ(host.children().size(), 0u);
}
}  // namespace
