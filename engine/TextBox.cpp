/*
 * Lets the player edit text by touch, keys and composed input. The text is stored as bytes, but
 * caret_ and fixed_, the two ends of the selection, count characters. Edits go through replace(),
 * which changes text_ and calls moveCaret(); that keeps the caret within the text and calls
 * layOut(), which scrolls to the caret. Composed text isn't part of text_, but is laid out and
 * underlined at the caret. startEditing() takes the keyboard through the stage, and stopTyping()
 * ends the editing.
 */
#include "engine/TextBox.h"

#include <SDL.h>

#include <algorithm>
#include <memory>

#include "base/Text.h"
#include "engine/Boxes.h"
#include "engine/Painter.h"
#include "engine/Stage.h"

namespace {
constexpr float kCaretWidth = 2;
constexpr Color kSelected{70, 130, 210, 150};
constexpr double kDoubleClick = 0.4;

void tell(std::function<void()> listener) {  // a copy, as the listener may replace itself while it runs
  if (listener) listener();
}

std::string clipboard() {
  const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
  return text ? text.get() : "";
}

// Keeps just the boxes that a touch on their middle would reach, so that Tab doesn't lead to one
// that is covered.
void collectReachable(Node& family, std::vector<TextBox*>& boxes) {
  if (auto* box = dynamic_cast<TextBox*>(&family))
    if (std::ranges::count(Touches::reached(*Stage::current().scene(), middleOf(*box)), box)) boxes.push_back(box);
  for (const auto& child : family.children()) collectReachable(*child, boxes);
}
}  // namespace

TextBox::TextBox(Size size, const TextStyle& style, bool hasManyLines) : style_(style), hasManyLines_(hasManyLines) {
  setAnchor({0.5f, 0.5f});
  setTouchable(true);
  setSize(size);
}

// Puts the caret at the end and drops what is being composed. Unlike replace(), it doesn't tell
// onChange.
void TextBox::setText(std::string_view text) {
  text_ = text;
  composed_.clear();
  isProposed_ = false;
  moveCaret(characterCount(text));
}

void TextBox::propose(std::string_view text) {
  setText(text);
  // Only now, as setText() clears the flag. It makes startEditing() select the whole text, so that
  // typing replaces it.
  isProposed_ = true;
}

void TextBox::setPlaceholder(std::string_view text, const TextStyle& style) {
  placeholder_ = {std::string(text), style};
  layOut();
}

void TextBox::setPassword(bool isPassword) {
  isPassword_ = isPassword;
  layOut();
}

void TextBox::setSize(Size size) {
  Node::setSize(size);
  layOut();
}

// --- How it looks

void TextBox::layOut() {
  std::string shown = isPassword_ ? std::string(characterCount(text_), '*') : text_;
  // The size of the first caret_ characters is the byte at which to insert, as a character may
  // take several bytes.
  shown.insert(substring(shown, 1, caret_).size(), composed_);
  Paragraph::Form form{.isTyped = true};
  if (hasManyLines_) form.box.width = size().width;
  paragraph_.set({shown.empty() ? placeholder_ : Paragraph::Run{shown, style_}}, form);

  // How far the text is scrolled: so that the caret is visible, and no room stays empty that the text could fill.
  auto scroll = [](float& scrolled, float start, float end, float whole, float room) {
    // In a room of 100, a caret from 150 to 152 scrolls the text by 52. If the text then shrinks
    // to 80, the next line brings that back to 0.
    scrolled = std::min(std::max(scrolled, end - room), start);
    scrolled = std::max(0.f, std::min(scrolled, whole - room));
  };
  Rect caret = shownCaret();
  Size whole = paragraph_.size();
  if (hasManyLines_) {
    float above = whole.height - caret.y - caret.height;
    scroll(scrolled_.y, above, above + caret.height, whole.height, size().height);
  } else {
    // The caret's width counts as text, or the caret would be cut off behind the last letter.
    scroll(scrolled_.x, caret.x, caret.x + kCaretWidth, whole.width + kCaretWidth, size().width);
  }
  changed();
}

Rect TextBox::shownCaret() const { return paragraph_.caret(caret_ + characterCount(composed_)); }

Point TextBox::corner() const {
  // Many lines hang from the top of the box and move up as they are scrolled; a single line is
  // centred in height.
  float room = size().height - paragraph_.size().height;
  return {-scrolled_.x, hasManyLines_ ? room + scrolled_.y : room / 2};
}

bool TextBox::hidesOutside() const {
  return hasManyLines_ ? paragraph_.size().height > size().height : paragraph_.size().width > size().width;
}

void TextBox::draw(Painter& painter) {
  Painter::Brush before = painter.brush;
  painter.brush.transform = before.transform * Transform{1, 0, 0, 1, corner().x, corner().y};
  drawSelection(painter);
  paragraph_.draw(painter);
  for (size_t i = 0; i < characterCount(composed_); ++i) {
    Rect from = paragraph_.caret(caret_ + i), to = paragraph_.caret(caret_ + i + 1);
    painter.fill({from.x, from.y, to.x - from.x, 1}, style_.color);
  }
  Rect caret = shownCaret();
  if (showsCaret_) painter.fill({caret.x, caret.y, kCaretWidth, caret.height}, style_.color);
  painter.brush = before;
}

// Draws the selection line by line. Where it continues on the next line, it reaches to the box's edge.
void TextBox::drawSelection(Painter& painter) const {
  auto [first, end] = selection();
  // The inner loop takes at least one step, as `first` begins on the line of `from`, so the outer
  // one ends.
  while (first < end) {
    const Rect from = paragraph_.caret(first);
    while (first < end && paragraph_.caret(first).y == from.y) ++first;
    const Rect to = paragraph_.caret(first);
    const float right = to.y == from.y ? to.x : size().width;
    painter.fill({from.x, from.y, right - from.x, from.height}, kSelected);
  }
}

std::string TextBox::words() const {
  if (text_.empty()) return placeholder_.text;
  return isPassword_ ? std::string(characterCount(text_), '*') : text_;
}

// --- Editing

void TextBox::touched(const Touch& touch) {
  Node::touched(touch);
  bool isTap = touch.phase == Touch::Ended && !touch.dragged;
  // While the box is being edited, a finger that goes down or drags moves the caret, too.
  // Otherwise only a tap counts, so that a drag can begin on the box without opening it.
  if (touch.phase == Touch::Cancelled || !(isEditing_ || isTap)) return;
  // The first click of a double-click may have selected the whole text; the second one leaves it selected.
  const bool isSameClick = isEditing_ && isProposed_ && hasSelection() && touch.time - lastTap_ < kDoubleClick;
  lastTap_ = touch.time;
  if (isSameClick) return;
  Point place = fromStage(touch.at) - corner();
  // With no text, the paragraph holds the placeholder, whose letters are no places for the caret.
  moveCaret(text_.empty() ? 0 : paragraph_.letterAt(place));
  startEditing();
}

void TextBox::startEditing() {
  if (isEditing_) return;
  isEditing_ = showsCaret_ = true;
  if (isProposed_) selectAll();
  Stage::current().startTyping(*this, *this);
  blinking_ = Stage::current().realClock.every(life(), 0.5f, [this](float) {
    showsCaret_ = !showsCaret_;
    changed();
  });
  tell(onBegin);
}

void TextBox::passKeyboard(int steps) {
  std::vector<TextBox*> boxes;
  collectReachable(*Stage::current().scene(), boxes);
  // From top to bottom, then from left to right. The minus is there because y grows upwards.
  std::ranges::sort(boxes, {}, [](TextBox* box) { return std::pair(-middleOf(*box).y, middleOf(*box).x); });
  const int count = int(boxes.size()), place = int(std::ranges::find(boxes, this) - boxes.begin());
  if (place == count) return;
  // Adding count keeps the sum from going negative: among 3 boxes, one step back from place 0
  // gives (0 - 1 + 3) % 3 = 2, the last.
  TextBox& next = *boxes[(place + steps + count) % count];
  next.moveCaret(std::string::npos);
  next.startEditing();
}

// Composed text that wasn't typed yet is lost, and the selection ends, before onEnd hears of it.
void TextBox::stopTyping() {
  isEditing_ = showsCaret_ = false;
  blinking_.stop();
  composed_.clear();
  fixed_ = caret_;
  layOut();
  tell(onEnd);
}

void TextBox::left() {
  if (isEditing_) Stage::current().stopTyping();
}

// A place beyond the text, such as npos, means its end. With `selects`, fixed_ stays and the
// selection reaches from there to the caret.
void TextBox::moveCaret(size_t place, bool selects) {
  caret_ = std::min(place, characterCount(text_));
  if (!selects) fixed_ = caret_;
  showsCaret_ = isEditing_;
  layOut();
}

// Both places count characters and are turned into bytes here. onChange is told last, when text,
// caret and layout agree again.
void TextBox::replace(size_t first, size_t end, std::string_view text) {
  size_t from = substring(text_, 1, first).size(), to = substring(text_, 1, end).size();
  text_.replace(from, to - from, text);
  isProposed_ = false;
  moveCaret(first + characterCount(text));
  tell(onChange);
}

void TextBox::type(std::string_view text) {
  compose("");
  const auto [first, end] = selection();
  std::string typed = writable(text);
  // With a limit of 10, 8 characters and 3 of them selected, there is room for 5. The inner min()
  // keeps the unsigned difference from wrapping round when the text is already over the limit.
  size_t room = limit_ - std::min(limit_, characterCount(text_) - (end - first));
  if (characterCount(typed) > room) typed = substring(typed, 1, room);
  if (!typed.empty()) replace(first, end, typed);
}

std::string TextBox::writable(std::string_view text) const {
  std::string typed = replaceAll(replaceAll(text, "\r\n", "\n"), "\t", " ");
  if (!hasManyLines_) {
    while (typed.ends_with('\n')) typed.pop_back();  // a line that was copied as a whole brings its break along
    std::ranges::replace(typed, '\n', ' ');
  }
  Font& font = Stage::current().fonts->find(style_.font, style_.size);
  std::string kept;
  for (std::string_view rest = typed; !rest.empty();) {
    // takeCharacter() shortens `rest`, so the difference in size is the letter's bytes, which are
    // kept as they came.
    const std::string_view from = rest;
    const char32_t letter = takeCharacter(rest);
    // A letter that takes room or has a picture can be typed. An accent takes no room, but has a picture.
    if (letter == '\n' || font.advance(letter) > 0 || font.letter(letter, 0).picture)
      kept += from.substr(0, from.size() - rest.size());
  }
  return kept;
}

void TextBox::compose(std::string_view text) {
  // An empty text leaves the selection alone: type() calls compose("") first and then replaces
  // what is selected.
  if (!text.empty() && hasSelection()) press(Key::Delete, false);
  composed_ = text;
  layOut();
}

void TextBox::selectAll() {
  fixed_ = 0;
  moveCaret(std::string::npos, true);
}

// True only if the clipboard has taken the text, so that Cut deletes nothing that wasn't copied. A
// password is never copied.
bool TextBox::copySelected() const {
  const auto [first, end] = selection();
  return first < end && !isPassword_ &&
         SDL_SetClipboardText(charactersFrom(text_, first + 1, end - first).c_str()) == 0;
}

std::optional<size_t> TextBox::placeAfter(Key key) const {
  const Rect caret = shownCaret();
  const auto lineAt = [&](float y) { return hasManyLines_ ? paragraph_.letterAt({caret.x, y}) : caret_; };
  switch (key) {
    case Key::Left:
      // At place 0 this subtracts 0, as the unsigned caret_ would wrap round.
      return caret_ - (caret_ > 0);
    case Key::Right:
      return caret_ + 1;
    case Key::Up:
      // Aims at the middle of the line above: a caret at y 40, 20 high, gives 70, within 60 to 80.
      // In a single line the caret stays.
      return lineAt(caret.y + caret.height * 1.5f);
    case Key::Down:
      return lineAt(caret.y - caret.height * 0.5f);
    case Key::Home:
      return 0;
    case Key::End:
      return characterCount(text_);
    default:
      return std::nullopt;
  }
}

void TextBox::press(Key key, bool isShift) {
  const auto [first, end] = selection();
  switch (key) {
    case Key::Erase:
    case Key::Delete:
      if (isShift && key == Key::Delete) copySelected();
      if (hasSelection())
        replace(first, end, "");
      else if (key == Key::Erase && caret_ > 0)
        replace(caret_ - 1, caret_, "");
      else if (key == Key::Delete && caret_ < characterCount(text_))
        replace(caret_, caret_ + 1, "");
      break;
    case Key::Enter:
      if (hasManyLines_) return type("\n");
      // The keyboard is given up before onDone runs, so a listener that starts another box doesn't
      // lose it again.
      if (!keepsKeyboard_) Stage::current().stopTyping();
      tell(onDone);
      break;
    case Key::Tab:
      passKeyboard(isShift ? -1 : 1);
      break;
    case Key::All:
      return selectAll();
    case Key::Copy:
      copySelected();
      break;
    case Key::Cut:
      if (copySelected()) replace(first, end, "");
      break;
    case Key::Paste:
      return type(clipboard());
    case Key::Left:
    case Key::Right:
      // Without Shift, an arrow goes to that end of the selection and not one letter on from the
      // caret.
      if (hasSelection() && !isShift) return moveCaret(key == Key::Left ? first : end);
      [[fallthrough]];
    default:
      if (const auto place = placeAfter(key)) moveCaret(*place, isShift);
  }
}
