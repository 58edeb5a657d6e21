/*
 * Checks how text is measured, broken into lines, coloured and mixed with pictures, in Label,
 * Paragraph, RichText and Digits. Two helpers turn results into something comparable: ink() finds
 * where a saved picture of the stage is bright, and lines() writes line breaks as bars. The other
 * tests compare sizes and positions, or read single pixels of a TestStage. Many expected numbers
 * rest on a Chinese character being as wide as its font size, so that two of size 20 take 40
 * units.
 */
#include <gtest/gtest.h>

#include "TestFolder.h"
#include "TestStage.h"
#include "base/Text.h"
#include "engine/Digits.h"
#include "engine/Label.h"
#include "engine/Placing.h"
#include "engine/RichText.h"

namespace {
// The box around everything bright on the stage, in the stage's units.
Rect ink(Stage& stage) {
  // The process number keeps tests that run side by side from overwriting each other's picture.
  std::string file = std::filesystem::temp_directory_path() / ("ink" + std::to_string(getpid()) + ".png");
  stage.saveShot(file);
  SDL_Surface* shot = IMG_Load(file.c_str());
  std::filesystem::remove(file);
  // The edges start inside out, so the first bright pixel sets all four. Without any, the width
  // and height come out negative.
  int left = shot->w, right = 0, top = shot->h, bottom = 0;
  for (int y = 0; y < shot->h; ++y) {
    for (int x = 0; x < shot->w; ++x) {
      // Only the first byte of a pixel is looked at, which is enough for white words on a dark
      // stage.
      if (static_cast<uint8_t*>(shot->pixels)[y * shot->pitch + x * shot->format->BytesPerPixel] < 100) continue;
      left = std::min(left, x), right = std::max(right, x + 1), top = std::min(top, y),
      bottom = std::max(bottom, y + 1);
    }
  }
  Point scale = stage.pixelsPerUnit();
  // Rows of the picture count downwards but the stage's y goes up, so the lower edge is the height
  // less `bottom`. With one pixel to a unit and 720 rows, ink in rows 500 to 519 gives y = 200 and
  // a height of 20.
  Rect box{left / scale.x, (shot->h - bottom) / scale.y, (right - left) / scale.x, (bottom - top) / scale.y};
  SDL_FreeSurface(shot);
  return box;
}

// The lines of a text in a box as wide as the words `fits`, with a | between them.
std::string lines(const std::string& text, const std::string& fits) {
  Paragraph paragraph;
  // Laid out first without a box, only to learn how wide `fits` is.
  paragraph.set({{fits, {}}}, {});
  paragraph.set({{text, {}}}, {.box = {paragraph.size().width, 0}});
  std::string lines;
  for (int64_t i = 1; i <= int64_t(characterCount(text)); ++i) {
    // caret(i - 1) stands in front of character i. If it is lower than the caret before it,
    // character i begins a new line. In "a\n\nb" that happens at the second line break and at the
    // b, which gives "a||b".
    if (i > 1 && paragraph.caret(i - 1).y < paragraph.caret(i - 2).y) lines += "|";
    if (character(text, i) != "\n") lines += character(text, i);
  }
  return lines;
}

TEST(Label, IsAsLargeAsItSaysOnEveryWindow) {
  Size first;
  for (auto [width, height] : {std::pair(1280, 720), {1920, 1080}, {1024, 768}, {640, 360}}) {
    SCOPED_TRACE(width);
    assets().addFolder(PROJECT_FOLDER "/res");
    assets().addFolder(DRAWN_FOLDER);
    Stage stage({.width = width, .height = height, .offscreen = true});
    auto scene = make<Scene>();
    Label& label = scene->add(make<Label>("HH虎王坦克 illicit LV.30 H", TextStyle{.size = 22}));
    label.setAnchor({0, 0});
    label.setPosition({100.3f, 200.7f});
    stage.replaceScene(std::move(scene));
    stage.frame(0);
    // The first window sets the measure for the others.
    if (!first.width) first = label.size();
    EXPECT_EQ(label.size(), first);
    Rect seen = ink(stage);
    // Letters have a little empty space at their sides, so the ink may begin up to 4 units inside
    // the label, and end as far before its right edge.
    EXPECT_NEAR(seen.x, 100.3 + 2, 2);
    EXPECT_NEAR(seen.x + seen.width, 100.3 + first.width - 2, 2);
    EXPECT_NEAR(seen.y + seen.height / 2, 200.7 + first.height / 2, 2);
  }
}

TEST(Label, BreaksLinesWhereAReaderWould) {
  TestStage test;
  // A space at a break stays on the upper line, even where it no longer fits. A word is split only
  // if it is wider than the whole box, while Chinese may break between any two characters, except
  // that a closing mark never begins a line and an opening bracket never ends one. So the comma in
  // "坦克坦，克" takes the character before it along to the next line. A box too narrow for one
  // character still gets one.
  for (auto [text, fits, expected] : {
           std::tuple("tank and gun", "tank and", "tank and |gun"),
           {"tank and gun", "tank an", "tank |and |gun"},
           {"tank   gun", "tank", "tank   |gun"},
           {"HHHHHHH", "HHH", "HHH|HHH|H"},
           {"坦克坦克坦", "坦克坦", "坦克坦|克坦"},
           {"坦克坦，克", "坦克坦", "坦克|坦，克"},
           {"坦克（坦）", "坦克坦", "坦克|（坦）"},
           {"坦克tank", "坦克坦", "坦克|tank"},
           {"坦克坦克坦。", "坦克坦克", "坦克坦|克坦。"},
           {"坦克坦，克。", "坦克坦克", "坦克坦，|克。"},
           {"坦克坦克坦", "坦克坦克", "坦克坦|克坦"},
           {"坦克坦克\n坦。", "坦克坦克", "坦克坦克|坦。"},
           {"a\n\nb", "abc", "a||b"},
           {"坦", "a", "坦"},
       })
    EXPECT_EQ(lines(text, fits), expected) << text;
}

TEST(Label, ShowsTheBeginningOfWhatNobodyCouldRead) {
  TestStage test;
  test.show();
  std::string endless;
  while (endless.size() < 10'000'000) endless += "all work and no play ";
  Label label(endless);
  label.setSize({400, 0});
  // The height stays limited although text() gives back all ten million bytes.
  EXPECT_LT(label.size().height, 30'000);
  EXPECT_EQ(label.text(), endless);
}

TEST(Label, FollowsItsWordsUntilGivenASize) {
  TestStage test;
  Node& panel = test.show().add(make<Node>());
  panel.setSize({100, 100});
  // This font has no Chinese characters, so another font draws them.
  Label& label = panel.add(make<Label>("坦克", TextStyle{.font = "title", .size = 20}));
  // Designed 10 units from the far edge of a panel 100 wide, the label moves to 190 when the panel
  // grows to 200. The size given here doesn't bind it: new words still change its width.
  label.setPlacing({.across = Placing::Far, .designedIn = {100, 100}, .position = {90, 50}, .size = label.size()});
  panel.setSize({200, 100});
  EXPECT_EQ(label.position().x, 190);
  EXPECT_FLOAT_EQ(label.size().width, 40);
  label.setText("坦克坦克");
  EXPECT_FLOAT_EQ(label.size().width, 80);
  float line = label.size().height;

  // A height of 0 leaves the height to the words. Three characters of 20 fit into 60, so four take
  // two lines.
  label.setSize({60, 0});
  EXPECT_EQ(label.size(), (Size{60, 2 * line}));
  label.setLineHeight(38);
  EXPECT_EQ(label.size(), (Size{60, 76}));
  // With both sides given, not even an empty text changes the size.
  label.setSize({60, 50});
  label.setText("");
  EXPECT_EQ(label.size(), (Size{60, 50}));
}

TEST(Label, StaysReadableWhenThePagesAreFull) {
  TestStage test;
  Scene& scene = test.show();
  TextStyle huge{.size = 200};
  scene.add(make<Label>("■", huge)).setPosition({200, 300});
  Label& other = scene.add(make<Label>("", huge));
  other.setPosition({800, 300});
  for (int i = 0; i < 1500; ++i) {
    int letter = 0x4E00 + i;
    // Writes the letter as three bytes of UTF-8, which is right from 0x800 to 0xFFFF: 0x4E00
    // becomes E4 B8 80.
    other.setText(std::string{char(0xE0 | letter >> 12), char(0x80 | (letter >> 6 & 63)), char(0x80 | (letter & 63))});
    // A frame for each letter, so that every one of them is really drawn.
    test.frames(1);
  }
  other.setText("■");
  EXPECT_EQ(test.pixel({200, 300}), (Color{255, 255, 255}));
  EXPECT_EQ(test.pixel({800, 300}), (Color{255, 255, 255}));
}

TEST(Words, TakeTheTintAndOpacityOfWhatIsAroundThem) {
  TestStage test;
  Node& panel = test.show().add(make<Node>());
  panel.setTint({255, 0, 255});
  panel.setOpacity(128);
  panel
      .add(make<Label>(
          "■", TextStyle{.size = 100, .color = {255, 255, 0}, .shadow = {200, 0}, .shadowColor = {255, 255, 255}}))
      .setPosition({200, 300});
  // Yellow times the tint leaves red, and the white shadow leaves magenta, 200 units to the right.
  // An opacity of 128 over black then halves both.
  EXPECT_EQ(test.pixel({200, 300}), (Color{128, 0, 0}));
  EXPECT_EQ(test.pixel({400, 300}), (Color{128, 0, 128}));
}

TEST(RichText, SetsNodesAmongItsWords) {
  TestStage test;
  RichText& text = test.show().add(make<RichText>());
  text.setLineGap(3);
  text.add("坦克", {.size = 20});
  Node& icon = text.add(make<Node>());
  // The node is gone before clear() comes to it, and clear() has to bear that.
  icon.remove();
  text.clear();
  auto picture = make<Node>();
  picture->setSize({30, 60});
  picture->setAnchor({0.5f, 0.5f});
  picture->setScale(0.5f);
  text.add("坦克", {.size = 20});
  Node& gem = text.add(std::move(picture));
  text.add("50 off", {.size = 20});
  // At half scale the picture is 15 by 30. Its anchor is in the middle, so it stands 7.5 beyond
  // the 40 units of the two characters.
  EXPECT_EQ(gem.position().x, 40 + 7.5f);
  EXPECT_EQ(text.size().height, 30);
  EXPECT_EQ(text.words(), "坦克50 off");

  // 40 + 15 is more than 50, and the words after the picture don't fit beside it either, so there
  // are three lines.
  text.setSize({50, 0});  // now the picture begins the second line
  EXPECT_EQ(gem.position().x, 7.5f);
  EXPECT_EQ(text.size().height, 23 + 3 + 30 + 3 + 23);
  EXPECT_EQ(gem.position().y, 23 + 3 + 15);
  text.clear();
  EXPECT_TRUE(text.children().empty());
}

TEST(RichText, EndsWithDotsWhereItsRoomEnds) {
  TestStage test;
  RichText& text = test.show().add(make<RichText>());
  text.add("坦克", {.size = 20});
  text.add("大战", {.size = 20});
  text.shorten(80);
  EXPECT_EQ(text.size().width, 80);
  // Three characters and the dots would need 80, one more than there is.
  text.shorten(79);
  EXPECT_EQ(text.size().width, 60) << "two characters and the dots";
  text.shorten(10);
  EXPECT_EQ(text.size().width, 20) << "the dots alone";
}

TEST(Digits, ComeFromTheCellsOfAPicture) {
  TestFolder folder;
  TestStage test;
  std::string cells = "P6 60 1 255\n";  // red, green and blue
  // Twenty pixels of each colour make three cells: '-' is red, '0' green and '1' blue.
  for (int i = 0; i < 60; ++i) cells += std::string(i / 20, 0) + "\xff" + std::string(2 - i / 20, 0);
  folder.write("digits.ppm", cells);
  SDL_Surface* picture = IMG_Load((folder.path / "digits.ppm").c_str());
  IMG_SavePNG(picture, (folder.path / "digits.png").c_str());
  SDL_FreeSurface(picture);
  Digits& digits = test.show().add(make<Digits>("digits.png", "-01"));
  digits.setScale(5, 100);
  digits.setPosition({200, 300});
  digits.setText("1-%");
  // '%' has no cell and takes no room. Five times as wide, the '1' reaches from x = 100 to 200 and
  // the '-' from there to 300.
  EXPECT_EQ(digits.size(), (Size{40, 1}));
  EXPECT_EQ(test.pixel({150, 300}), (Color{0, 0, 255}));
  EXPECT_EQ(test.pixel({250, 300}), (Color{255, 0, 0}));
}
}  // namespace
