// A box to type in: `TextBox` holds one line, `TextArea` many. A tap on it begins the editing, the next touch elsewhere
// ends it before anybody else hears of that touch. A box that isn't touchable can't be edited. Text that finds no room
// scrolls with the caret. The tab key goes on to the next box that a finger could reach.
#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/Keyboard.h"
#include "engine/Node.h"
#include "engine/Paragraph.h"
#include "engine/Timetable.h"

class TextBox : public Node, public Typist {
 public:
  explicit TextBox(Size size = {}, const TextStyle& style = {}) : TextBox(size, style, false) {}

  void setText(std::string_view text);
  const std::string& text() const { return text_; }
  void setPlaceholder(std::string_view text, const TextStyle& style);  // shown while there is no text
  void setPassword(bool isPassword);                                   // shows a * for each character
  void setLimit(size_t characters) { limit_ = characters; }            // no more can be typed

  // The done key also ends the editing.
  std::function<void()> onBegin, onChange, onDone, onEnd;

  void setSize(Size size) override;
  void touched(const Touch& touch) override;
  void draw(Painter& painter) override;
  bool hidesOutside() const override;
  std::string words() const override;  // as they are seen

  void type(std::string_view text) override;
  void compose(std::string_view text) override;
  void press(Key key) override;
  void stopTyping() override;

 protected:
  TextBox(Size size, const TextStyle& style, bool hasManyLines);
  void left() override;

 private:
  void startEditing();
  void passKeyboard(int steps);
  void replace(size_t first, size_t end, std::string_view text);
  void moveCaret(size_t place);
  void layOut();
  Point corner() const;  // where the text's lower left corner stands
  Rect shownCaret() const;

  TextStyle style_;
  Paragraph::Run placeholder_;
  bool hasManyLines_, isPassword_ = false, isEditing_ = false, showsCaret_ = false;
  size_t limit_ = std::string::npos;
  std::string text_, composed_;
  size_t caret_ = 0;  // characters before it
  Paragraph paragraph_;
  Point scrolled_;  // how far the text has moved left and up
  Timetable::Handle blinking_;
};

class TextArea : public TextBox {
 public:
  explicit TextArea(Size size = {}, const TextStyle& style = {}) : TextBox(size, style, true) {}
};
