/*
 * Types into text boxes on an offscreen stage and checks their text as well as the order of what
 * they report. Each box made by place() adds a word to `heard` when its editing begins, changes,
 * is done or ends, so one string shows the whole course. Keys reach a box in two ways: test.stage
 * takes them directly, while press() sends SDL events that are handled in the next frame. A box
 * has to be tapped before it hears anything.
 */
#include "engine/TextBox.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "TestStage.h"

namespace {
struct TextBoxTest : testing::Test {
  std::string heard;  // outlives the stage, for text boxes still write here when it ends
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

  // Presses a key and sends the same events as a real keyboard.
  void press(SDL_Keycode key, SDL_Keymod held = KMOD_NONE) {
    // The key is also released, as that must not count as a second press. Each event gets a frame
    // of its own.
    for (const auto type : {SDL_KEYDOWN, SDL_KEYUP}) {
      SDL_Event event{};
      event.key = {.type = type, .keysym = {.sym = key, .mod = Uint16(held)}};
      SDL_PushEvent(&event);
      test.frames(1);
    }
  }
};

// Typing goes on in whichever box Tab has reached: the first word lands in the upper box, the
// second in the lower one, and the third back in the upper one. The hidden box lies between them
// and would have swallowed one of the words if Tab stopped there.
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
  // The counter lives inside the listener. It reaches 2 only if the stage calls the same object
  // each time and not a fresh copy.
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
  test.tap({200, 300});  // a second tap on the box doesn't end the editing
  test.tap({50, 50});
  test.stage.type("lost");
  // A box of one line turns the line break into a space.
  EXPECT_EQ(box.text(), "a b");
  // A string typed at once makes one change. The editing ends before the touched node hears of its
  // press, so a button finds the text finished.
  EXPECT_EQ(heard, "begin change end press ");

  heard.clear();
  test.tap({200, 300});
  test.stage.press(Key::Enter);
  box.setTouchable(false);
  test.tap({200, 300});
  box.setTouchable(true);
  test.tap({200, 300});
  // Holding the box in `taken` keeps it alive, so the last "end" comes from leaving the stage and
  // not from its destruction.
  Own<Node> taken = box.take();
  test.stage.type("lost");
  EXPECT_EQ(heard, "begin end done begin end ");
}

TEST_F(TextBoxTest, EditsWholeCharacters) {
  TextBox& box = place<TextBox>({200, 40}, {200, 300});
  box.setPlaceholder("Your name", {});
  // The limit counts characters, not bytes. Each of the Chinese ones takes three bytes in UTF-8.
  box.setLimit(5);
  EXPECT_EQ(box.words(), "Your name");
  test.tap({200, 300});
  test.stage.type("坦克");
  box.compose("hu");  // letters that are to become a character
  // Letters that are still being composed aren't part of the text yet.
  EXPECT_EQ(box.text(), "坦克");
  test.stage.type("虎");
  test.stage.press(Key::Left);
  // The caret stands before the last character, so this erases the one to its left.
  test.stage.press(Key::Erase);
  test.stage.type("a");
  EXPECT_EQ(box.text(), "坦a虎");
  test.stage.type("王王王");
  // Three characters are in place and the limit is 5, so only two of the three typed ones find
  // room.
  EXPECT_EQ(box.text(), "坦a王王虎");
  test.stage.press(Key::Delete);
  // The first press took the character behind the caret. The caret is now at the end, where
  // another press does nothing.
  test.stage.press(Key::Delete);
  EXPECT_EQ(box.text(), "坦a王王");
  test.tap({100 + 18, 300});  // on the right half of the first character: the caret goes behind it
  test.stage.type("b");
  EXPECT_EQ(box.text(), "坦ba王王");
  box.setPassword(true);
  EXPECT_EQ(box.words(), "*****");
}

TEST_F(TextBoxTest, EscapeLeavesTheBoxAndCountsForNothingElse) {
  test.stage.listenToKeys(scene.life(), [this](Key) { heard += "heard "; });
  place<TextBox>({200, 40}, {200, 300});
  test.tap({200, 300});
  press(SDLK_ESCAPE);
  // The listener hears nothing of the press that closed the box, nor of the key's release, which
  // comes when the box has already ended its editing.
  EXPECT_EQ(heard, "begin end ");
  press(SDLK_ESCAPE);
  EXPECT_EQ(heard, "begin end heard ");
}

// The letters are Cyrillic, so a shortcut can be recognised only by the place of its key. The text
// event that comes with each key has to be ignored while Control is held, or it would replace the
// selected text.
TEST_F(TextBoxTest, ShortcutsWorkOnARussianKeyboard) {
  TextBox& box = place<TextBox>({200, 40}, {200, 300});
  test.tap({200, 300});
  test.stage.type("танк");
  const auto pressWithControl = [&](SDL_Scancode place, SDL_Keycode letter, const char* text) {
    SDL_Event key{}, typed{};
    key.key = {.type = SDL_KEYDOWN, .keysym = {.scancode = place, .sym = letter, .mod = KMOD_CTRL}};
    typed.type = SDL_TEXTINPUT;
    SDL_strlcpy(typed.text.text, text, sizeof typed.text.text);
    SDL_PushEvent(&key);
    SDL_PushEvent(&typed);
    test.frames(1);
  };
  pressWithControl(SDL_SCANCODE_A, 0x444, "ф");
  pressWithControl(SDL_SCANCODE_C, 0x441, "с");
  // End drops the selection, so the text is pasted behind the old one and doesn't replace it.
  press(SDLK_END);
  pressWithControl(SDL_SCANCODE_V, 0x43C, "м");
  EXPECT_EQ(box.text(), "танктанк");
}

TEST_F(TextBoxTest, SelectsCopiesAndCutsByKeyboard) {
  TextBox& box = place<TextBox>({200, 40}, {200, 300});
  test.tap({200, 300});
  test.stage.type("虎式坦克");
  press(SDLK_LEFT, KMOD_SHIFT);
  press(SDLK_LEFT, KMOD_SHIFT);
  press(SDLK_x, KMOD_CTRL);
  EXPECT_EQ(box.text(), "虎式");
  press(SDLK_HOME, KMOD_SHIFT);
  // Left goes to the beginning of the selection and drops it, so the two characters cut before are
  // pasted in front.
  press(SDLK_LEFT);
  press(SDLK_v, KMOD_CTRL);
  EXPECT_EQ(box.text(), "坦克虎式");
  press(SDLK_a, KMOD_CTRL);
  press(SDLK_c, KMOD_CTRL);
  test.stage.type("2x ");
  press(SDLK_v, KMOD_CTRL);
  EXPECT_EQ(box.text(), "2x 坦克虎式");
  press(SDLK_HOME);
  // With something selected, Shift and Delete cut it. Here nothing is, so the key only deletes the
  // next character and leaves the clipboard alone.
  press(SDLK_DELETE, KMOD_SHIFT);
  EXPECT_EQ(box.text(), "x 坦克虎式") << "nothing was selected";
  press(SDLK_END, KMOD_SHIFT);
  press(SDLK_DELETE, KMOD_SHIFT);
  EXPECT_EQ(box.text(), "");
  press(SDLK_INSERT, KMOD_SHIFT);

  box.setPassword(true);
  press(SDLK_a, KMOD_CTRL);
  // Cutting from a password neither removes the text nor changes the clipboard. The next paste
  // therefore adds the same words, cut before the box became a password, behind those that are
  // still there.
  press(SDLK_x, KMOD_CTRL);
  press(SDLK_END);
  press(SDLK_v, KMOD_CTRL);
  EXPECT_EQ(box.text(), "x 坦克虎式x 坦克虎式") << "a password isn't copied";
}

TEST_F(TextBoxTest, TypingReplacesAProposal) {
  TextBox& box = place<TextBox>({200, 40}, {200, 300});
  // The proposal is exactly six characters long. If typing didn't replace it, there would be no
  // room for another letter.
  box.setLimit(6);
  for (const bool isDoubleClick : {false, true}) {
    box.propose("Wolf 7");
    test.tap({200, 300});
    // A second tap right after the first must keep the proposal selected, unlike the one further
    // down that comes a second later.
    if (isDoubleClick) test.tap({200, 300});
    test.stage.type("Anna");
    EXPECT_EQ(box.text(), "Anna");
    test.stage.press(Key::Enter);
  }
  // What the player typed isn't a proposal any more, so a tap selects nothing and the new
  // character is added.
  test.tap({200, 300});
  test.stage.type("1");
  EXPECT_EQ(box.text(), "Anna1") << "his own words stay";

  test.stage.press(Key::Enter);
  box.propose("Wolf");
  test.tap({200, 300});
  test.seconds(1);
  test.tap({200, 300});
  test.stage.type("1");
  EXPECT_EQ(box.text(), "Wolf1") << "a later tap only sets the caret";
}

TEST_F(TextBoxTest, TakesWhatCanBeShown) {
  TextBox& line = place<TextBox>({200, 40}, {200, 300});
  TextArea& area = place<TextArea>({200, 100}, {500, 300});
  for (const Point box : {Point{200, 300}, Point{500, 300}}) {
    test.tap(box);
    test.stage.type("Go\U0001F600!\r\nNow\tcafe\u0301\u200D\n");
  }
  // The emoji and the joiner U+200D are dropped, while the accent that combines with its letter
  // stays. A line break or a tab becomes one space, and the break at the end leaves nothing
  // behind.
  EXPECT_EQ(line.text(), "Go! Now cafe\u0301");
  // In an area, \r\n counts as a single line break, and the one at the end is kept.
  EXPECT_EQ(area.text(), "Go!\nNow cafe\u0301\n");
}

TEST_F(TextBoxTest, ScrollsWithTheCaret) {
  TextBox& line = place<TextBox>({100, 40}, {200, 300});
  test.tap({200, 300});
  test.stage.type("一二三四五六七八九十");  // the box has room for five of them
  // The caret at the end has scrolled the box to its last five characters. 5 from the left edge is
  // the left half of the sixth, so the caret goes between the fifth and the sixth.
  test.tap({155, 300});
  test.stage.type("x");
  EXPECT_EQ(line.text(), "一二三四五x六七八九十");

  TextArea& area = place<TextArea>({100, 3 * 23}, {500, 300});
  test.tap({500, 300});
  test.stage.type("1\n2\n3\n4\n5");
  // In an area Enter begins a new line and doesn't end the editing.
  test.stage.press(Key::Enter);
  test.stage.type("6");
  // The lines are 23 high and the area reaches from 265.5 to 334.5. Of six lines the last three
  // are visible, so this tap falls on the fourth.
  test.tap({455, 300 + 30});  // the first of three visible lines
  test.stage.type("x");
  EXPECT_EQ(area.text(), "1\n2\n3\nx4\n5\n6");
  for (int i = 0; i < 3; ++i) test.stage.press(Key::Up);
  test.tap({455, 300 + 30});
  test.stage.type("y");
  EXPECT_EQ(area.text(), "y1\n2\n3\nx4\n5\n6");
}
}  // namespace
