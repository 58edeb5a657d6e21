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
}  // namespace
