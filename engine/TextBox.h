// A box to type in: `TextBox` holds one line, `TextArea` many. A tap on the box begins the editing; the next touch
// elsewhere ends it before any other node hears of that touch. A box that isn't touchable can't be edited.
// Text too long for the box scrolls with the caret. The tab key goes on to the next box that a finger could reach.
// Characters that no font has can't be typed, and a box of one line turns the line breaks of a pasted text into blanks.
#pragma once
#include <algorithm>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "engine/Keyboard.h"
#include "engine/Node.h"
#include "engine/Paragraph.h"
#include "engine/Timetable.h"

class TextBox : public Node, public Typist {
 public:
  explicit TextBox(Size size = {}, const TextStyle& style = {}) : TextBox(size, style, false) {}

  void setText(std::string_view text);
  void propose(std::string_view text);  // a tap selects all of it, so that typing replaces it
  const std::string& text() const { return text_; }
  void setPlaceholder(std::string_view text, const TextStyle& style);  // shown while there is no text
  void setPassword(bool isPassword);                                   // shows a * for each character
  void setLimit(size_t characters) { limit_ = characters; }            // no more can be typed

  // If true, the done key (Enter) doesn't end the editing, for boxes where another line is likely to follow.
  void setKeepsKeyboard(bool keepsKeyboard) { keepsKeyboard_ = keepsKeyboard; }
  std::function<void()> onBegin, onChange, onDone, onEnd;
  void startEditing();  // as a tap does

  void setSize(Size size) override;
  void touched(const Touch& touch) override;
  void draw(Painter& painter) override;
  bool hidesOutside() const override;
  std::string words() const override;  // what the player sees: a password as asterisks

  void type(std::string_view text) override;
  void compose(std::string_view text) override;
  void press(Key key, bool isShift) override;
  void stopTyping() override;

 protected:
  TextBox(Size size, const TextStyle& style, bool hasManyLines);
  void left() override;

 private:
  void passKeyboard(int steps);
  std::string writable(std::string_view text) const;
  void replace(size_t first, size_t end, std::string_view text);
  std::optional<size_t> placeAfter(Key key) const;
  void moveCaret(size_t place, bool selects = false);
  // Selects the whole text, so that typing replaces it.
  void selectAll();
  bool copySelected() const;  // never a password
  std::pair<size_t, size_t> selection() const { return std::minmax({caret_, fixed_}); }
  bool hasSelection() const { return caret_ != fixed_; }
  void drawSelection(Painter& painter) const;
  void layOut();
  Point corner() const;  // where the text's lower left corner stands
  Rect shownCaret() const;

  TextStyle style_;
  Paragraph::Run placeholder_;
  bool hasManyLines_, isPassword_ = false, isEditing_ = false, showsCaret_ = false;
  bool isProposed_ = false, keepsKeyboard_ = false;
  size_t limit_ = std::string::npos;
  std::string text_, composed_;
  size_t caret_ = 0;  // how many characters stand before it
  size_t fixed_ = 0;  // where the selection began, which reaches to the caret
  double lastTap_ = 0;
  Paragraph paragraph_;
  Point scrolled_;  // how far the text has moved left and up
  Timetable::Handle blinking_;
};

class TextArea : public TextBox {
 public:
  explicit TextArea(Size size = {}, const TextStyle& style = {}) : TextBox(size, style, true) {}
};
