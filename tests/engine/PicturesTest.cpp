#include "engine/Pictures.h"

#include <gtest/gtest.h>

#include "TestFolder.h"
#include "TestStage.h"
#include "engine/Panel.h"

namespace {
TEST(Pictures, LetThroughWhatTheyDontCover) {
  TestFolder folder;
  folder.writePicture("glass.png", {200, 0, 0, 128});
  TestStage test;
  Panel& wall = test.show().add(make<Panel>(Size{200, 200}, Color{0, 100, 0}));
  wall.setPosition({100, 100});
  wall.add(make<Sprite>("glass.png")).setPosition({50, 100});
  Sprite& lamp = wall.add(make<Sprite>("glass.png"));
  lamp.setPosition({150, 100});
  lamp.setGlowing(true);
  Color glass = test.pixel({50, 100}), light = test.pixel({150, 100});
  EXPECT_NEAR(glass.r, 100, 2);
  EXPECT_NEAR(glass.g, 50, 2);
  EXPECT_NEAR(light.r, 100, 2);
  EXPECT_NEAR(light.g, 100, 2);
}

TEST(Pictures, ManyOrderedAtOnceArriveInOrderOverSeveralFrames) {
  constexpr int kCount = 200;
  const auto file = [](int number) { return std::to_string(number) + ".png"; };
  TestFolder folder;
  for (int i = 0; i < kCount; ++i) folder.writePicture(file(i).c_str(), {200, 0, 0});
  folder.write("7.png", "no picture");
  TestStage test;
  test.stage.mailroom.keepStep();
  Pictures& pictures = *test.stage.pictures;
  Life owner;
  int arrived = 0;
  for (int i = 0; i < kCount; ++i) pictures.load(file(i), owner, [&arrived, i] { EXPECT_EQ(arrived++, i); });
  const Picture impatient = pictures.find(file(150));

  test.frames(1);
  EXPECT_GT(arrived, 0);
  EXPECT_LT(arrived, kCount / 2);
  test.frames(10);
  EXPECT_EQ(arrived, kCount);
  EXPECT_EQ(pictures.find(file(150)).texture, impatient.texture);
  removeAll(folder.path);  // it needs its file no more
  EXPECT_TRUE(pictures.find(file(kCount - 1)));
}

TEST(Pictures, AFullShelfSparesWhatIsShownOrKept) {
  TestFolder folder;
  for (const char* file : {"idle.png", "shown.png", "kept.png", "page.png", "new.png"}) folder.writePicture(file, {});
  folder.write("fx.sheet", R"({"picture": "page.png", "frames": {"frame": [0, 0, 1, 1]}})");
  TestStage test;
  Pictures& pictures = *test.stage.pictures;
  pictures.shelfBytes = 0;
  const auto isAtHand = [&](const char* file) { return removeAll(folder.path / file), pictures.has(file); };
  Life game, fight;
  pictures.addSheet("fx");
  pictures.keep("kept.png", game);
  pictures.keep("fx", fight);
  const Picture shown = pictures.find("shown.png");
  for (const char* name : {"idle.png", "frame", "kept.png"}) pictures.find(name);
  EXPECT_FALSE(isAtHand("idle.png"));
  EXPECT_TRUE(isAtHand("page.png"));

  fight.end();
  pictures.find("new.png");
  EXPECT_FALSE(isAtHand("page.png"));
  EXPECT_TRUE(isAtHand("kept.png"));
  EXPECT_TRUE(isAtHand("shown.png"));
}
}  // namespace
