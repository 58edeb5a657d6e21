/*
 * Checks how touches become taps and how views find the nodes of their layouts. The touch tests
 * show a Yard, send it single touches or whole taps, and read from the story which handlers ran.
 * They cover a finger that leaves its node, a node that leaves its finger, two fingers at once and
 * nodes lying on each other. The layout tests write small XML files into a test folder and build
 * views from them, including layouts that lack a node or are cut short.
 */
#include "core/NodeUtil.h"
#include "tests/engine/TestFolder.h"
#include "tests/ui/TestScene.h"

namespace {
// Scaled to 0.8 the barn is 80 points wide, so (210, 210) lies on it while (600, 600) meets only
// the ground around it.
struct Yard : BaseView {
  Yard() {
    node().setSize({1280, 720});
    barn.setSize({100, 100});
    barn.setPosition({200, 200});
    barn.setScale(0.8f);
  }
  Node& barn = node().add(make<Node>());
};

TEST_F(SceneTest, PressShrinksAndMayBeTakenBack) {
  auto& yard = showScreen<Yard>();
  yard.OnClick(yard.barn, [] { tell("tap"); },
               {.beganFunc = [] { tell("press"); }, .canceledFunc = [] { tell("cancel"); }});
  stage.touch(Touch::Began, {210, 210});
  // A press shrinks the node to 0.95 of its own scale, 0.8 * 0.95 = 0.76, and not to a fixed one.
  // The release must bring back exactly 0.8, or each tap would leave the barn smaller.
  EXPECT_FLOAT_EQ(yard.barn.scaleX(), 0.76f);
  // Leaving the node cancels the press, so the lift that follows is no tap.
  stage.touch(Touch::Moved, {600, 600});
  stage.touch(Touch::Ended, {600, 600});
  EXPECT_FLOAT_EQ(yard.barn.scaleX(), 0.8f);
  tap({210, 210});
  EXPECT_EQ(story(), "press cancel press tap");
  EXPECT_FLOAT_EQ(yard.barn.scaleX(), 0.8f);
}

TEST_F(SceneTest, RestingFingerTapsWhatHasGoneFromUnderIt) {
  auto& yard = showScreen<Yard>();
  yard.OnClick(yard.barn, [] { tell("tap"); });
  tap(yard.barn.toStage({0.5f, 0.5f}));  // the press shrinks the barn, so its rim leaves the finger
  EXPECT_EQ(story(), "tap");
  stage.touch(Touch::Began, {210, 210});
  // The finger has not moved, so its lift still counts as a tap on the barn, although nothing is
  // under it any more.
  yard.barn.setPosition({600, 600});
  stage.touch(Touch::Ended, {210, 210});
  EXPECT_EQ(story(), "tap");
  EXPECT_FLOAT_EQ(NodeUtil::convertDistanceFromPointToInch(320), 1) << "by which a finger rests or drags";
}

// If a second finger could tap meanwhile, it might pay once more behind the spinner, or close the screen beneath a
// dialog that the first finger has opened.
TEST_F(SceneTest, OfTwoFingersOnlyTheFirstLiftedTaps) {
  auto& yard = showScreen<Yard>();
  yard.OnClick(yard.node(), [] { tell("ground"); }, {.isScale = false});
  yard.OnClick(yard.barn, [] { tell("barn"); });
  const Point onBarn{210, 210}, onGround{600, 600};
  // Finger 2 always lifts first and taps the barn; the lift of finger 1 must add nothing, wherever
  // it began. When both press the barn, the scale must not be reduced twice, to 0.722, nor stay
  // reduced.
  for (const Point other : {onBarn, onGround}) {
    stage.touch(Touch::Began, other, 1);
    stage.touch(Touch::Began, onBarn, 2);
    stage.touch(Touch::Ended, onBarn, 2);
    stage.touch(Touch::Ended, other, 1);
    EXPECT_EQ(story(), "barn");
    EXPECT_FLOAT_EQ(yard.barn.scaleX(), 0.8f);
  }
}

TEST_F(SceneTest, BuildingLeavesTheTouchToItsGround) {
  auto& yard = showScreen<Yard>();
  yard.OnClick(yard.node(), [] { tell("ground"); }, {.isScale = false});
  // Unlike OnClick in the test above, this lets the touch go on to the node beneath, so one tap
  // runs both handlers, the barn's first.
  yard.OnClickForBuilding(yard.barn, [] { tell("barn"); });
  tap({210, 210});
  EXPECT_EQ(story(), "barn ground");
}

TEST_F(SceneTest, NodeThatTheLayoutLacksIsReported) {
  TestFolder folder;
  folder.write("csd/view/Fort.xml", R"(<node name="Layer"><text name="title" text="Fort"/></node>)");
  struct Fort : BaseView {
    Fort() : BaseView("view/Fort") {
      OnClick("gate", [] {});
      title.setVisible(false);
    }
    Node& title = InjectView("title");
    // The title is a text, so asking for it as a Sprite is a fault. Members are set before the
    // constructor's body runs, which is why this fault is listed ahead of the gate's.
    Sprite& flag = InjectView<Sprite>("title");
  };
  // Even after a fault the reference has to be a Sprite that takes calls.
  showScreen<Fort>().flag.setGrey(true);
  EXPECT_EQ(folder.faults, (std::vector<std::string>{"Fort lacks the node title, or it is of another kind",
                                                     "Fort lacks the node gate, or it is of another kind"}));
}

TEST_F(SceneTest, ADamagedLayoutLocksNobodyIn) {
  TestFolder folder;
  // The file breaks off inside a tag and has no exitBtn, so the player would have nothing to close
  // the screen with. A tap near the window's corner has to close it instead.
  folder.write("csd/view/Fort.xml", R"(<node name="Layer"><node name="head" at="300 200")");
  struct Fort : BaseView {
    Fort() : BaseView("view/Fort") { OnClose("exitBtn"); }
  };
  showScreen<Fort>();
  frames(2);
  const Size window = stage.size();
  tap({window.width - 5, window.height - 5});
  EXPECT_EQ(runningScene().controllerStack.size(), 0);
}

// A view that lives on a node of another view's layout finds the nodes below that node. A view with a layout of its own
// finds only its own nodes.
TEST_F(SceneTest, NamesBelongToTheirView) {
  TestFolder folder;
  folder.write("csd/view/Frame.xml", R"(<node name="Layer"><text name="title" text="frame"/></node>)");
  folder.write("csd/view/Camp.xml", R"(<node name="Layer">
    <node name="tent1"><text name="owner" text="one"/></node>
    <node name="tent2"><text name="owner" text="two"/></node>
    <node><text name="title" text="camp"/></node></node>)");
  struct Camp : BaseView {
    Camp() : BaseView("view/Camp") {
      // Both tents have an owner. Each lookup starts at its own tent and so finds "one" and then
      // "two".
      for (const char* tent : {"tent1", "tent2"}) tell(InjectCustomView<BaseView>(tent).InjectView("owner").words());
      auto& frame = addView<BaseView>("view/Frame");
      tell(InjectView("title").words() + " " + frame.InjectView("title").words());
    }
  };
  showScreen<Camp>();
  EXPECT_EQ(story(), "one two camp frame");
}
}  // namespace
