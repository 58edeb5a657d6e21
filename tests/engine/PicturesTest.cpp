/*
 * Loads pictures from a test folder, at once with find or in the background with load, and checks
 * how they are drawn, refused, restored and dropped. Pixels read from the stage show what is
 * drawn; deleting or replacing a file shows whether a picture comes from memory. Background
 * results arrive with the frames, so tests that use load run some frames before they look. The
 * last test drives the workers alone, with a mailroom and no stage.
 */
#include "engine/Pictures.h"

#include <gtest/gtest.h>

#include "TestFolder.h"
#include "TestStage.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/Sprite.h"
#include "engine/Workers.h"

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
  // Alpha 128 is about a half. The glass mixes half of its 200 red with half of the wall's 100
  // green; the glowing one adds its red and leaves the green whole.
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
  // A file that can't be read must still report back, or the count of arrivals would be out of
  // step from 8 on.
  folder.write("7.png", "no picture");
  TestStage test;
  test.stage.mailroom.keepStep();
  Pictures& pictures = *test.stage.pictures;
  Life owner;
  int arrived = 0;
  for (int i = 0; i < kCount; ++i) pictures.load(file(i), owner, [&arrived, i] { EXPECT_EQ(arrived++, i); });
  // Asks for a picture whose order is still waiting. It has to come at once, and the order must
  // later not make a second texture of it, as the comparison below shows.
  const Picture impatient = pictures.find(file(150));

  test.frames(1);
  EXPECT_GT(arrived, 0);
  // The first frame takes only a part of the orders, so a large batch doesn't hold it up.
  EXPECT_LT(arrived, kCount / 2);
  test.frames(10);
  EXPECT_EQ(arrived, kCount);
  EXPECT_EQ(pictures.find(file(150)).texture, impatient.texture);
  removeAll(folder.path);  // a picture that has been read needs its file no more
  EXPECT_TRUE(pictures.find(file(kCount - 1)));
}

// The header of a downloaded picture may claim any size.
TEST(Pictures, ReadNothingButPicturesOfAReasonableSize) {
  TestFolder folder;
  folder.writePicture("small.png", {200, 0, 0});
  std::string huge = readFile(folder.path / "small.png").value();
  // A PNG starts with 8 bytes of signature, 4 of length and 4 of chunk type, so the width begins
  // at byte 16 and the height follows it, 4 bytes each.
  huge.replace(16, 8, 8, '\xFF');  // its width and height
  folder.write("huge.png", huge);
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 20, 20, 24, SDL_PIXELFORMAT_RGB24);
  // A BMP under the name of a PNG: what counts is the content, not the ending.
  SDL_SaveBMP(surface, (folder.path / "other.png").c_str());
  IMG_SaveJPG(surface, (folder.path / "photo.jpg").c_str(), 90);
  SDL_FreeSurface(surface);
  std::string wide = readFile(folder.path / "photo.jpg").value();
  // After the two bytes of the marker come two of length and one of precision, then height and
  // width with two bytes each. 0x1010 makes both 4112.
  wide.replace(wide.find("\xFF\xC0") + 5, 4, "\x10\x10\x10\x10");  // its height and width
  folder.write("wide.jpg", wide);
  TestStage test;
  EXPECT_TRUE(test.stage.pictures->find("small.png"));
  EXPECT_TRUE(test.stage.pictures->find("photo.jpg"));
  EXPECT_TRUE(folder.faults.empty());
  // Each file is asked for three times but may be reported only once, so the failure has to be
  // remembered.
  for (int frame = 0; frame < 3; ++frame)
    for (const char* file : {"huge.png", "wide.jpg", "other.png"}) EXPECT_FALSE(test.stage.pictures->find(file));
  EXPECT_EQ(folder.faults,
            (std::vector<std::string>{"picture cannot be read: huge.png", "picture cannot be read: wide.jpg",
                                      "picture cannot be read: other.png"}))
      << "an animation isn't held up by them again and again";

  folder.writePicture("other.png", {200, 0, 0});
  Life owner;
  test.stage.mailroom.keepStep();
  // load reads the file anew in spite of the remembered failure, and it takes an empty callback.
  test.stage.pictures->load("other.png", owner, {});
  test.frames(2);
  EXPECT_TRUE(test.stage.pictures->find("other.png")) << "it has been read in the background by now";
}

TEST(Pictures, ComeBackWhenTheGraphicsCardHasLostThem) {
  TestFolder folder;
  folder.writePicture("wall.png", {200, 0, 0});
  TestStage test;
  Sprite& wall = test.show().add(make<Sprite>("wall.png"));
  wall.setPosition({100, 100});
  Label& words = test.stage.scene()->add(make<Label>("IIII", TextStyle{.size = 100}));
  words.setPosition({500, 100});
  const auto white = [&] {
    int count = 0;
    // Looks at every second pixel of one row through the words, 100 in all.
    for (float x = 400; x < 600; x += 2) count += test.pixel({x, 100}).r > 200;
    return count;
  };
  test.frames(1);
  const int before = white();
  // Without this, words that were never drawn would pass the last comparison as 0 equals 0.
  EXPECT_GT(before, 0);
  const Texture& texture = *test.stage.pictures->find("wall.png").texture;
  const std::vector<uint32_t> nothing(20 * 20);
  // Empties the texture behind the back of Pictures, as a lost device would. A row is 20 pixels of
  // 4 bytes.
  SDL_UpdateTexture(texture.sdl, nullptr, nothing.data(), 20 * 4);
  EXPECT_EQ(test.pixel({100, 100}).r, 0);
  SDL_Event lost{.type = SDL_RENDER_DEVICE_RESET};
  SDL_PushEvent(&lost);
  test.frames(1);
  EXPECT_EQ(test.pixel({100, 100}).r, 200);
  EXPECT_EQ(white(), before);
}

TEST(Pictures, AFullShelfSparesWhatIsShownOrKept) {
  TestFolder folder;
  for (const char* file : {"idle.png", "shown.png", "kept.png", "page.png", "new.png", "late.png"})
    folder.writePicture(file, {});
  folder.write("fx.sheet", R"({"picture": "page.png", "frames": {"frame": [0, 0, 1, 1]}})");
  TestStage test;
  Pictures& pictures = *test.stage.pictures;
  // With no room at all, a picture stays only if something holds it.
  pictures.shelfBytes = 0;
  // Deletes the file first, so that has can't be answered by a file that could be read again.
  const auto isAtHand = [&](const char* file) { return removeAll(folder.path / file), pictures.has(file); };
  Life game, fight;
  pictures.addSheet("fx");
  pictures.keep("kept.png", game);
  pictures.keep("fx", fight);
  // Holding this Picture is what makes it count as shown.
  const Picture shown = pictures.find("shown.png");
  // frame is a name from the sheet, so this loads page.png, which is kept through the name of the
  // sheet.
  for (const char* name : {"idle.png", "frame", "kept.png"}) pictures.find(name);
  EXPECT_FALSE(isAtHand("idle.png"));
  EXPECT_TRUE(isAtHand("page.png"));

  fight.end();
  // The end of fight only gives page.png free; the next picture to be loaded pushes it out.
  pictures.find("new.png");
  EXPECT_FALSE(isAtHand("page.png"));
  EXPECT_TRUE(isAtHand("kept.png"));
  EXPECT_TRUE(isAtHand("shown.png"));

  // Now there is room for late.png, so only the warning of low memory can be what drops it.
  pictures.shelfBytes = 192 << 20;
  pictures.find("late.png");
  SDL_Event low{.type = SDL_APP_LOWMEMORY};
  SDL_PushEvent(&low);
  test.frames(1);
  EXPECT_FALSE(isAtHand("late.png"));
  EXPECT_TRUE(isAtHand("kept.png"));
}

TEST(Workers, GoOnWhenAPictureFindsNoMemory) {
  // Declared before the workers, so that it outlives them.
  Mailroom mailroom;
  mailroom.keepStep();
  Workers workers(mailroom);
  int told = 0;
  // An exception that escapes from a thread ends the whole program, so the workers have to catch
  // it and still report the job as done.
  for (int picture = 0; picture < 9; ++picture) workers.run([] { throw std::bad_alloc(); }, [&] { ++told; });
  mailroom.deliver();
  EXPECT_EQ(told, 9);
}
}  // namespace
