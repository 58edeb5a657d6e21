#include "engine/TextBox.h"

#include <gtest/gtest.h>

#include "TestStage.h"

namespace {
struct TextBoxTest : testing::Test {
  std::string heard;  // also when the stage ends
  TestStage test;
  Scene& scene = test.show();

  template <class Box>
  Box& place(Size size, Point at) {
    Box& box = scene.add(make<Box>(size, TextStyle{.size = 20}));
    box.setPosition(at);
    box.onBegin = [this] { heard += "begin "; };
    box.onChange = [this] { heard += "change "; };
    box.onDone = [this] { heard += "done "; };
    box.onEnd = [this] { heard += "end "; };
    return box;
  }
};

TEST_F(TextBoxTest, TabGoesRoundTheBoxesThatAFingerCouldReach) {
  TextBox& password = place<TextBox>({200, 40}, {200, 200});
  TextBox& name = place<TextBox>({200, 40}, {200, 300});
  place<TextBox>({200, 40}, {200, 250}).setVisible(false);
  test.tap({200, 300});
  for (const char* typed : {"anna", "secret", "1"}) {
    test.stage.type(typed);
    test.stage.press(Key::Tab);
  }
  EXPECT_EQ(name.text(), "anna1");
  EXPECT_EQ(password.text(), "secret");
}

TEST_F(TextBoxTest, ListenersOfKeysRememberFormerPresses) {
  test.stage.listenToKeys(scene.life(), [this, count = 0](Key) mutable { heard += std::to_string(++count); });
  test.stage.press(Key::Back);
  test.stage.press(Key::Back);
  EXPECT_EQ(heard, "12");
}

TEST_F(TextBoxTest, HearsItsKeyboardUntilSomethingElseIsTouched) {
  TextBox& box = place<TextBox>({200, 40}, {200, 300});
  Node& button = scene.add(make<Node>());
  button.setSize({100, 100});
  button.setTouchHandler([this](const Touch& touch) { heard += touch.phase == Touch::Began ? "press " : ""; });
  test.stage.type("lost");
  test.tap({200, 300});
  test.stage.type("a\nb");
  test.tap({200, 300});  // still the same editing
  test.tap({50, 50});
  test.stage.type("lost");
  EXPECT_EQ(box.text(), "ab");
  EXPECT_EQ(heard, "begin change end press ");

  heard.clear();
  test.tap({200, 300});
  test.stage.press(Key::Enter);
  box.setTouchable(false);
  test.tap({200, 300});
  box.setTouchable(true);
  test.tap({200, 300});
  Own<Node> taken = box.take();
  test.stage.type("lost");
  EXPECT_EQ(heard, "begin end done begin end ");
}

TEST_F(TextBoxTest, EditsWholeCharacters) {
  TextBox& box = place<TextBox>({200, 40}, {200, 300});
  box.setPlaceholder("Your name", {});
  box.setLimit(5);
  EXPECT_EQ(box.words(), "Your name");
  test.tap({200, 300});
  test.stage.type("坦克");
  box.compose("hu");  // letters that are to become a character
  EXPECT_EQ(box.text(), "坦克");
  test.stage.type("虎");
  test.stage.press(Key::Left);
  test.stage.press(Key::Erase);
  test.stage.type("a");
  EXPECT_EQ(box.text(), "坦a虎");
  test.stage.type("王王王");
  EXPECT_EQ(box.text(), "坦a王王虎");
  test.stage.press(Key::Delete);
  test.stage.press(Key::Delete);
  EXPECT_EQ(box.text(), "坦a王王");
  test.tap({100 + 18, 300});  // right of the middle of the first character
  test.stage.type("b");
  EXPECT_EQ(box.text(), "坦ba王王");
  box.setPassword(true);
  EXPECT_EQ(box.words(), "*****");
}

TEST_F(TextBoxTest, ScrollsWithTheCaret) {
  TextBox& line = place<TextBox>({100, 40}, {200, 300});
  test.tap({200, 300});
  test.stage.type("一二三四五六七八九十");  // five of them find room
  test.tap({155, 300});
  test.stage.type("x");
  EXPECT_EQ(line.text(), "一二三四五x六七八九十");

  TextArea& area = place<TextArea>({100, 3 * 23}, {500, 300});
  test.tap({500, 300});
  test.stage.type("1\n2\n3\n4\n5");
  test.stage.press(Key::Enter);
  test.stage.type("6");
  test.tap({455, 300 + 30});  // the first of three visible lines
  test.stage.type("x");
  EXPECT_EQ(area.text(), "1\n2\n3\nx4\n5\n6");
  for (int i = 0; i < 3; ++i) test.stage.press(Key::Up);
  test.tap({455, 300 + 30});
  test.stage.type("y");
  EXPECT_EQ(area.text(), "y1\n2\n3\nx4\n5\n6");
}
}  // namespace
