#include "engine/TextBox.h"

#include <algorithm>

#include "base/Text.h"
#include "engine/Painter.h"
#include "engine/Stage.h"

namespace {
constexpr float kCaretWidth = 2;

void tell(std::function<void()> listener) {  // a copy: it may put another in its place while it runs
  if (listener) listener();
}

Point middleOf(const Node& node) { return node.toStage({node.size().width / 2, node.size().height / 2}); }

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

void TextBox::setText(std::string_view text) {
  text_ = text;
  composed_.clear();
  moveCaret(characterCount(text));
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
  shown.insert(substring(shown, 1, caret_).size(), composed_);
  Paragraph::Form form{.isTyped = true};
  if (hasManyLines_) form.box.width = size().width;
  paragraph_.set({shown.empty() ? placeholder_ : Paragraph::Run{shown, style_}}, form);

  // The caret stays in sight, and no room is left empty that the text could fill.
  auto scroll = [](float& scrolled, float start, float end, float whole, float room) {
    scrolled = std::min(std::max(scrolled, end - room), start);
    scrolled = std::max(0.f, std::min(scrolled, whole - room));
  };
  Rect caret = shownCaret();
  Size whole = paragraph_.size();
  if (hasManyLines_) {
    float above = whole.height - caret.y - caret.height;
    scroll(scrolled_.y, above, above + caret.height, whole.height, size().height);
  } else {
    scroll(scrolled_.x, caret.x, caret.x + kCaretWidth, whole.width + kCaretWidth, size().width);
  }
  changed();
}

Rect TextBox::shownCaret() const { return paragraph_.caret(caret_ + characterCount(composed_)); }

Point TextBox::corner() const {
  float room = size().height - paragraph_.size().height;
  return {-scrolled_.x, hasManyLines_ ? room + scrolled_.y : room / 2};
}

bool TextBox::hidesOutside() const {
  return hasManyLines_ ? paragraph_.size().height > size().height : paragraph_.size().width > size().width;
}

void TextBox::draw(Painter& painter) {
  Painter::Brush before = painter.brush;
  painter.brush.transform = before.transform * Transform{1, 0, 0, 1, corner().x, corner().y};
  paragraph_.draw(painter);
  for (size_t i = 0; i < characterCount(composed_); ++i) {
    Rect from = paragraph_.caret(caret_ + i), to = paragraph_.caret(caret_ + i + 1);
    painter.fill({from.x, from.y, to.x - from.x, 1}, style_.color);
  }
  Rect caret = shownCaret();
  if (showsCaret_) painter.fill({caret.x, caret.y, kCaretWidth, caret.height}, style_.color);
  painter.brush = before;
}

std::string TextBox::words() const {
  if (text_.empty()) return placeholder_.text;
  return isPassword_ ? std::string(characterCount(text_), '*') : text_;
}

// --- Editing

void TextBox::touched(const Touch& touch) {
  Node::touched(touch);
  bool isTap = touch.phase == Touch::Ended && !touch.dragged;
  if (touch.phase == Touch::Cancelled || !(isEditing_ || isTap)) return;
  Point place = fromStage(touch.at) - corner();
  moveCaret(text_.empty() ? 0 : paragraph_.letterAt(place));
  startEditing();
}

void TextBox::startEditing() {
  if (isEditing_) return;
  isEditing_ = showsCaret_ = true;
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
  std::ranges::sort(boxes, {}, [](TextBox* box) { return std::pair(-middleOf(*box).y, middleOf(*box).x); });
  const int count = int(boxes.size()), place = int(std::ranges::find(boxes, this) - boxes.begin());
  if (place == count) return;
  TextBox& next = *boxes[(place + steps + count) % count];
  next.moveCaret(std::string::npos);
  next.startEditing();
}

void TextBox::stopTyping() {
  isEditing_ = showsCaret_ = false;
  blinking_.stop();
  composed_.clear();
  layOut();
  tell(onEnd);
}

void TextBox::left() {
  if (isEditing_) Stage::current().stopTyping();
}

void TextBox::moveCaret(size_t place) {
  caret_ = std::min(place, characterCount(text_));
  showsCaret_ = isEditing_;
  layOut();
}

void TextBox::replace(size_t first, size_t end, std::string_view text) {
  size_t from = substring(text_, 1, first).size(), to = substring(text_, 1, end).size();
  text_.replace(from, to - from, text);
  moveCaret(first + characterCount(text));
  tell(onChange);
}

void TextBox::type(std::string_view text) {
  composed_.clear();
  std::string typed(text);
  std::erase_if(typed, [this](char c) { return uint8_t(c) < ' ' && !(c == '\n' && hasManyLines_); });
  size_t room = limit_ - std::min(limit_, characterCount(text_));
  if (characterCount(typed) > room) typed = substring(typed, 1, room);
  if (!typed.empty()) replace(caret_, caret_, typed);
}

void TextBox::compose(std::string_view text) {
  composed_ = text;
  layOut();
}

void TextBox::press(Key key) {
  size_t count = characterCount(text_);
  Rect caret = shownCaret();
  auto lineAt = [&](float y) { return paragraph_.letterAt({caret.x, y}); };
  switch (key) {
    case Key::Erase:
      if (caret_ > 0) replace(caret_ - 1, caret_, "");
      break;
    case Key::Delete:
      if (caret_ < count) replace(caret_, caret_ + 1, "");
      break;
    case Key::Left:
      moveCaret(caret_ - (caret_ > 0));
      break;
    case Key::Right:
      moveCaret(caret_ + 1);
      break;
    case Key::Up:
      if (hasManyLines_) moveCaret(lineAt(caret.y + caret.height * 1.5f));
      break;
    case Key::Down:
      if (hasManyLines_) moveCaret(lineAt(caret.y - caret.height * 0.5f));
      break;
    case Key::Home:
      moveCaret(0);
      break;
    case Key::End:
      moveCaret(count);
      break;
    case Key::Enter:
      if (hasManyLines_) return type("\n");
      Stage::current().stopTyping();
      tell(onDone);
      break;
    case Key::Tab:
    case Key::BackTab:
      passKeyboard(key == Key::Tab ? 1 : -1);
      break;
    case Key::Back:
    case Key::Escape:
      break;
  }
}
