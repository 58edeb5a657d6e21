/*
 * Writes text with cells cut from one picture: setText() keeps only characters that have a cell
 * and sizes the node to fit, and draw() finds each one's cell by its place in characters_.
 */
#include "engine/Digits.h"

#include "engine/Painter.h"
#include "engine/Stage.h"

Digits::Digits(std::string_view picture, std::string_view characters)
    : picture_(Stage::current().pictures->find(picture)), characters_(characters) {
  setAnchor({0.5f, 0.5f});
  // Ten characters on a picture 200 wide give cells 20 wide.
  cell_ = {picture_.size().width / characters.size(), picture_.size().height};
}

void Digits::setText(std::string_view text) {
  text_ = text;
  shown_.clear();
  for (char character : text)
    if (characters_.find(character) != characters_.npos) shown_ += character;
  setSize({cell_.width * shown_.size(), cell_.height});
  changed();
}

void Digits::draw(Painter& painter) {
  for (size_t i = 0; i < shown_.size(); ++i) {
    Rect cell{cell_.width * characters_.find(shown_[i]), 0, cell_.width, cell_.height};
    painter.draw(picture_, cell, {cell_.width * i, 0, cell_.width, cell_.height});
  }
}
