/*
 * Lays the words out anew whenever the text, the style or the form of a label changes. The setters
 * store their value and call `layOut`, which fills the paragraph and then gives the node the size
 * that the paragraph came to. The size asked for is therefore only the box for the words, not
 * directly the node's size.
 */
#include "engine/Label.h"

Label::Label(std::string_view text, const TextStyle& style) : run_{std::string(text), style} {
  setAnchor({0.5f, 0.5f});
  layOut();
}

void Label::setText(std::string_view text) {
  // The same text again costs no new layout, so it may be set as often as one likes.
  if (text == run_.text) return;
  run_.text = text;
  layOut();
}

void Label::setFont(const std::string& font, float size) {
  run_.style.font = font, run_.style.size = size;
  layOut();
}

void Label::setColor(Color color) {
  run_.style.color = color;
  layOut();
}

void Label::setOutline(float width, Color color) {
  run_.style.outline = width, run_.style.outlineColor = color;
  layOut();
}

void Label::setShadow(Point offset, Color color) {
  run_.style.shadow = offset, run_.style.shadowColor = color;
  layOut();
}

void Label::setSize(Size size) {
  form_.box = size;
  layOut();
}

void Label::setAlignment(Point alignment) {
  form_.alignment = alignment;
  layOut();
}

void Label::setLineHeight(float height) {
  form_.lineHeight = height;
  layOut();
}

void Label::layOut() {
  paragraph_.set({run_}, form_);
  // `Node::` is needed: the label's own `setSize` would store the result as the box and call
  // `layOut` again without end.
  Node::setSize(paragraph_.size());
  changed();
}
