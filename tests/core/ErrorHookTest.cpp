/*
 * Throws errors from a screen, a tap, an answer, a motion and a timer, and checks that the game
 * reports each one and goes on. A report goes to the native side, and to the debug panel once
 * `dru.DEBUG` is set. `heard` collects what ran beside the failing calls. At the end come lack of
 * memory and an error that is handed over late.
 */
#include "core/ErrorHook.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "core/Dru.h"
#include "engine/Attempt.h"
#include "engine/Motion.h"
#include "engine/net/StandInNativeSide.h"
#include "tests/engine/TestStage.h"

namespace {
struct Panel : DebugPanel {
  std::string shown;
  void show(const std::string& text) override { shown = text; }
};

struct Screen : View {
  void onEnter() override { throw std::logic_error("in a screen"); }
};

TEST(ErrorHookTest, GameGoesOnAfterAnyError) {
  TestStage test;
  StandInNativeSide native(NativeSide::Platform::Android, test.stage.mailroom);
  Panel panel;
  dru.native = &native;
  dru.debugger = &panel;
  installErrorHook();

  Life life;
  std::vector<std::string> heard;
  const auto fail = [](const char* where) { return [where](auto&&...) { throw std::logic_error(where); }; };
  const auto note = [&heard](const char* what) { return [&heard, what](auto&&...) { heard.push_back(what); }; };
  // Looks at the latest native call. The first line below the message must name this test's file,
  // so the calls come from where the error was thrown, not from where it was caught.
  const auto expectCrash = [&](const std::string& where) {
    ASSERT_FALSE(native.calls().empty());
    const Value told = *Value::parse(native.calls().back().arguments[0].text());
    const std::string message = told["params"]["message"].text();
    EXPECT_EQ(told["action"].text(), "onCrash");
    EXPECT_TRUE(message.starts_with(where + "\n\ttests/core/ErrorHookTest.cpp:")) << message;
  };

  auto scene = make<Scene>();
  Node& button = scene->add(make<Node>());
  button.settle(std::make_unique<Screen>());
  button.setSize({100, 100});
  button.setTouchHandler(fail("in a tap"));
  test.stage.replaceScene(std::move(scene));
  test.frames(1);
  expectCrash("in a screen");
  EXPECT_EQ(panel.shown, "") << "players don't see the panel";
  dru.DEBUG = true;
  test.tap({50, 50});
  expectCrash("in a tap");
  EXPECT_NE(panel.shown.find("in a tap"), std::string::npos);

  test.stage.mailroom.post(fail("in an answer"));
  test.stage.mailroom.post(note("answer"));
  test.frames(2);
  expectCrash("in an answer");
  // The second call must run although the first one threw.
  button.run(Sequence(Call(fail("in a motion")), Call(note("motion"))));
  test.frames(1);
  expectCrash("in a motion");
  test.stage.clock.every(life, 0, fail("in each frame"));
  test.stage.clock.after(life, 0, note("timer"));
  test.frames(1);
  expectCrash("in each frame");
  EXPECT_EQ(heard, (std::vector<std::string>{"answer", "motion", "timer"}));

  // Held weakly, so that the test itself doesn't keep the texture alive when the lack of memory
  // makes the pictures let go of it.
  const std::weak_ptr<Texture> unseen = test.stage.pictures->find("Resources/common/icon/icon_hd.png").texture;
  ASSERT_FALSE(unseen.expired());
  button.run(Call([] { throw std::bad_alloc(); }));
  test.frames(1);
  EXPECT_TRUE(unseen.expired()) << "memory that pictures hold for later is needed now";

  const auto kept = std::make_exception_ptr(std::logic_error("kept"));
  // Another error is thrown and caught after `kept` was made, so the calls noted last aren't those
  // of `kept`. The panel must then show the message alone.
  EXPECT_ANY_THROW(fail("another")());
  onUncaught(kept);
  EXPECT_EQ(panel.shown, "Error\n\tkept") << "the calls of another error would mislead";
  // The hook is global, while the panel and the native side it reports to end with this test.
  onUncaught = nullptr;
  dru = {};
}
}  // namespace
