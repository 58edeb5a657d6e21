/*
 * Runs effects, frame animations and particles on a test stage and checks single pixels at chosen
 * times. The tests write their pictures and effect files into a temporary folder and then move the
 * clock on by seconds or frames. Besides the picture they check the life cycle: that ends and
 * loads are reported the right number of times, that a node may replay or remove itself from its
 * own callback, and that nothing is drawn once all is at rest.
 */
#include "engine/Effect.h"

#include <gtest/gtest.h>

#include "TestFolder.h"
#include "TestStage.h"
#include "engine/FrameAnimation.h"
#include "engine/Panel.h"
#include "engine/Particles.h"

namespace {
constexpr Color kRed{255, 0, 0}, kGreen{0, 255, 0}, kBlack{0, 0, 0};

TEST(Effect, ShowsWhatItsFileTells) {
  TestFolder folder;
  folder.writePicture("red.png", kRed);
  folder.writePicture("green.png", kGreen);
  // The first part glides 100 to the right within a second. The second stands 100 to the left,
  // stretched and leaning. The third has two keys at 0.5, which make its opacity jump from 0 to
  // 255 instead of fading.
  folder.write("arrow.effect", R"({"movements": [{}, {"name": "flying", "length": 1, "loop": true, "parts": [
      {"picture": "red.png", "keys": [{"t": 0}, {"t": 1, "at": [100, 0]}]},
      {"picture": "red.png", "keys": [{"at": [-100, 0], "scale": [1, 5], "lean": 1}]},
      {"frames": ["green.png", "red.png"], "every": 0.25,
       "keys": [{"t": 0.5, "at": [0, 50], "opacity": 0}, {"t": 0.5, "opacity": 255}]}]}]})");
  TestStage test;
  Effect& arrow = test.show().add(make<Effect>("arrow"));
  arrow.setPosition({300, 300});
  EXPECT_EQ(arrow.movementCount(), 2);
  // Needed for the times below: without a set speed an effect runs at half pace, as the AsMade
  // case further down shows, where a length of 0.5 takes a second.
  arrow.setSpeed(1);
  arrow.play("flying");
  test.seconds(0.4);
  // After 0.4 of the second the gliding part has covered 40 of its 100, and the third part is
  // still invisible.
  EXPECT_EQ(test.pixel({340, 300}), kRed);
  EXPECT_EQ(test.pixel({300, 300}), kBlack);
  EXPECT_EQ(test.pixel({300, 350}), kBlack);
  // A lean of 1 shifts a point sideways by as much as it lies away from the middle: 20 in y gives
  // 20 in x, from 200 to 220.
  EXPECT_EQ(test.pixel({220, 320}), kRed);
  EXPECT_EQ(test.pixel({200, 320}), kBlack);
  test.seconds(0.2);
  // At 0.6 the third part has appeared with its green frame; at 0.9 it has changed to the red one.
  EXPECT_EQ(test.pixel({300, 350}), kGreen);
  test.seconds(0.3);
  EXPECT_EQ(test.pixel({300, 350}), kRed);
  test.seconds(0.2);  // the movement has begun again
  // The time is 1.1, which is 0.1 into the second round, so the gliding part is at 310.
  EXPECT_EQ(test.pixel({310, 300}), kRed);
  arrow.play(1, Effect::Once);
  test.seconds(3);
  // Played once, the movement keeps its last pose although its file says "loop". It then causes no
  // more drawing.
  EXPECT_EQ(test.pixel({400, 300}), kRed);
  test.frames(1);
  EXPECT_FALSE(test.stage.drewLastFrame());
}

TEST(Effect, ItsLightsBrightenThingsAndLeaveWhatIsBlack) {
  TestFolder folder;
  folder.writePicture("lamp.png", {255, 102, 0});
  folder.write("fires.effect", R"({"movements": [{"length": 1, "parts": [
      {"picture": "lamp.png", "lights": true, "keys": [{"scale": [20, 20]}]},
      {"picture": "lamp.png", "lights": true, "keys": [{"scale": [20, 20]}]}]}]})");
  TestStage test;
  Scene& scene = test.show();
  scene.add(make<Panel>(Size{100, 100}, Color{40, 50, 60})).setPosition({300, 300});
  Effect& fires = scene.add(make<Effect>("fires"));
  fires.setPosition({300, 300});
  fires.play();
  // Each light multiplies a channel by 1 + light / 255. Red goes 40, 80, 160; green, with 102 /
  // 255 = 0.4, goes 50, 70, 98; blue stays 60.
  EXPECT_EQ(test.pixel({300, 300}), (Color{160, 98, 60}));
  // This point is beyond the panel, where the ground is black and no factor changes 0.
  EXPECT_EQ(test.pixel({300, 360}), kBlack);
}

TEST(Effect, AlwaysReportsItsEnd) {
  TestFolder folder;
  folder.write("short.effect", R"({"movements": [{"length": 0.5}]})");
  folder.write("torn.effect", R"({"movements": [{"len)");
  folder.write("odd.effect",
               R"({"sheet": 7, "movements": [{"length": "x", "parts": [{"every": -1, "keys": {"a": 1}}, 3]}]})");
  struct Case {
    const char* name;
    int movement;
    std::optional<float> speed;
    Effect::Times times;
    double seconds;
  };
  TestStage test;
  // The third case asks for movement 3 of an effect that has only one, and still ends after that
  // one's length. Torn, odd and missing files end at once, even when they are to play for ever.
  for (const Case& c : {Case{"short", 0, 1, Effect::Once, 0.5}, Case{"short", 0, {}, Effect::AsMade, 1},
                        Case{"short", 3, 1, Effect::Once, 0.5}, Case{"torn", 0, 1, Effect::Once, 0},
                        Case{"odd", 0, 1, Effect::Once, 0}, Case{"missing", 2, 1, Effect::ForEver, 0}}) {
    SCOPED_TRACE(c.name);
    Ref<Effect> effect = test.show().add(make<Effect>(c.name));
    int ends = 0;
    effect->onEnd = [&] {
      if (++ends == 1) return effect->play(c.movement, c.times);  // its end plays the effect once more
      effect->remove();
    };
    if (c.speed) effect->setSpeed(*c.speed);
    effect->play(c.movement, c.times);
    // Even an effect with nothing to show must not report its end from within play(), where the
    // caller may not be ready for it.
    EXPECT_EQ(ends, 0);
    test.seconds(c.seconds * 0.9);
    EXPECT_EQ(ends, 0);
    // This makes 1.1 times the length. The extra 0.02 lets time pass for the cases whose length is
    // 0.
    test.seconds(c.seconds * 0.2 + 0.02);
    EXPECT_EQ(ends, 1);
    test.seconds(c.seconds + 0.02);
    EXPECT_EQ(ends, 2);
    // The second end has removed the effect from within its own callback, and the Ref notices.
    EXPECT_FALSE(effect);
  }
}

TEST(Effect, LoadsWithExactlyOneReport) {
  TestFolder folder;
  folder.writePicture("red.png", kRed);
  folder.write("sheet.sheet", R"({"picture": "red.png", "frames": {"spark": [0, 0, 5, 5]}})");
  folder.write("spark.effect", R"({"sheet": "sheet", "movements": [{"length": 1, "parts": [{"picture": "spark"}]}]})");
  TestStage test;
  Life owner, gone;
  int ready = 0;
  for (const char* name : {"spark", "spark", "missing"}) Effect::load(name, owner, [&] { ++ready; });
  // The owner ends before the load is done, so this report must not come; it would show as 100 in
  // the count.
  Effect::load("spark", gone, [&] { ready += 100; });
  gone.end();
  EXPECT_EQ(ready, 0);
  // Loading needs real time, so each round waits a millisecond as well as running a frame, and
  // gives up after 1000 rounds.
  for (int wait = 0; ready < 3 && wait < 1000; ++wait, SDL_Delay(1)) test.frames(1);
  // Further frames, in which a surplus report would show itself.
  test.frames(10);
  EXPECT_EQ(ready, 3);
  EXPECT_TRUE(test.stage.pictures->hasFrame("spark"));
  Effect& shown = test.show().add(make<Effect>("spark"));
  Effect::forget("spark");
  EXPECT_FALSE(test.stage.pictures->hasFrame("spark"));
  shown.setPosition({100, 100});
  shown.play();
  EXPECT_EQ(test.pixel({100, 100}), kRed) << "another screen's farewell took its pictures";
}

TEST(FrameAnimation, RunsItsPassesAndRests) {
  TestFolder folder;
  folder.writePicture("lamp_1.png", kRed);
  folder.writePicture("lamp_2.png", kGreen);
  TestStage test;
  auto lamp = [&](int passes) -> FrameAnimation& {
    // The two pictures last 0.5 seconds each, so one pass takes a second.
    auto& node = test.show().add(make<FrameAnimation>("lamp_{}.png", 2, 0.5f, passes));
    node.setPosition({100, 100});
    return node;
  };
  FrameAnimation& blinking = lamp(2);
  int passes = 0;
  blinking.onPass = [&] { ++passes; };
  blinking.start();
  test.seconds(0.25);
  EXPECT_EQ(test.pixel({100, 100}), kRed);
  test.seconds(0.5);
  EXPECT_EQ(test.pixel({100, 100}), kGreen);
  test.seconds(0.5);
  EXPECT_EQ(passes, 1);
  EXPECT_EQ(test.pixel({100, 100}), kRed);
  test.seconds(2);
  EXPECT_EQ(passes, 2);
  // After its last pass the animation shows nothing.
  EXPECT_EQ(test.pixel({100, 100}), kBlack);

  Ref<FrameAnimation> endless = lamp(0);
  endless->setPicture("lamp_2.png");
  endless->start();
  test.seconds(10.25);
  // With 0 passes it never ends: 10.25 seconds are ten passes and a quarter, which is the first
  // picture again.
  EXPECT_EQ(test.pixel({100, 100}), kRed);
  endless->stop();
  // Stopping brings back the picture that was set before the start.
  EXPECT_EQ(test.pixel({100, 100}), kGreen);
  endless->onPass = [&] { endless->remove(); };
  endless->start();
  test.seconds(1.1);
  EXPECT_FALSE(endless);
}

TEST(Particles, EndOrGoOnAsTheirKindDoes) {
  TestFolder folder;
  folder.writePicture("red.png", kRed);
  TestStage test;
  Scene& scene = test.show();
  auto& blast = scene.add(make<Particles>(Particles::Explosion, "red.png", 500));
  test.seconds(0.2);
  EXPECT_TRUE(test.stage.drewLastFrame());
  EXPECT_FALSE(blast.isOver());
  test.seconds(3);
  // An explosion runs out by itself and then needs no more drawing, whereas the sun below shines
  // until stop() and is given two seconds to fade.
  EXPECT_TRUE(blast.isOver());
  EXPECT_FALSE(test.stage.drewLastFrame());

  auto& sun = scene.add(make<Particles>(Particles::Sun, "red.png"));
  sun.setPosition({200, 200});
  test.seconds(3);
  EXPECT_NE(test.pixel({200, 200}), kBlack);
  sun.stop();
  test.seconds(2);
  EXPECT_EQ(test.pixel({200, 200}), kBlack);
}
}  // namespace
