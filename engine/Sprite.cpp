/*
 * Keeps a picture with its size and looks, and draws them as one piece or as nine. The setters
 * only store what they are given and report the change; draw() puts it together from whatever
 * look() returns. A grey copy is fetched only while the sprite is grey, so both setGrey() and
 * setPicture() have to renew it.
 */
#include "engine/Sprite.h"

#include <algorithm>

#include "engine/Painter.h"
#include "engine/Stage.h"

Sprite::Sprite() { setAnchor({0.5f, 0.5f}); }
Sprite::Sprite(std::string_view picture) : Sprite() { setPicture(picture); }

void Sprite::setPicture(std::string_view name) { setPicture(Stage::current().pictures->find(name)); }

void Sprite::setPicture(const Picture& picture) {
  picture_ = picture;
  if (isGrey_) grey_ = Stage::current().pictures->grey(picture);
  // The base's setSize, as the sprite's own would set sized_ and keep later pictures from changing
  // the size.
  if (!sized_) Node::setSize(picture.size());
  changed();
}

void Sprite::setSize(Size size) {
  sized_ = true;
  Node::setSize(size);
}

void Sprite::setSlice(Rect middle) {
  slice_ = middle;
  sliced_ = true;
  changed();
}

void Sprite::setMirrored(bool across, bool upright) {
  mirroredAcross_ = across, mirroredUpright_ = upright;
  changed();
}

void Sprite::setGrey(bool grey) {
  if (grey == isGrey_) return;
  isGrey_ = grey;
  if (grey) grey_ = Stage::current().pictures->grey(picture_);
  changed();
}

void Sprite::setGlowing(bool glows) {
  glows_ = glows;
  changed();
}

void Sprite::draw(Painter& painter) {
  const Picture& shown = look();
  if (!shown) return;
  Painter::Brush before = painter.brush;
  // A grey picture ignores the brush's colour.
  if (isGrey_) painter.brush.r = painter.brush.g = painter.brush.b = 1;
  painter.brush.glows = glows_;
  // Mirrors within the full width, so a partly filled sprite then fills from the right.
  if (mirroredAcross_) painter.brush.transform = painter.brush.transform * Transform{-1, 0, 0, 1, size().width, 0};
  if (mirroredUpright_) painter.brush.transform = painter.brush.transform * Transform{1, 0, 0, -1, 0, size().height};
  float width = size().width * filled_;
  if (!sliced_) {
    painter.draw(shown, {0, 0, shown.part.width * filled_, shown.part.height}, {0, 0, width, size().height});
  } else {
    // The picture is drawn in three columns and three rows. In a node smaller than the borders, these shrink together.
    auto cut = [](float whole, float start, float middle, float length, float source[4], float target[4]) {
      // With whole 30, start 10 and middle 10, a length of 100 gives targets 0, 10, 90, 100; a
      // length of 10 halves the borders to 0, 5, 5, 10, and the empty middle is skipped below.
      start = std::clamp(start, 0.f, whole);
      float end = std::max(0.f, whole - start - middle), shrink = std::min(1.f, length / std::max(1.f, start + end));
      source[0] = 0, source[1] = start, source[2] = whole - end, source[3] = whole;
      target[0] = 0, target[1] = start * shrink, target[2] = length - end * shrink, target[3] = length;
    };
    float sx[4], tx[4], sy[4], ty[4];
    cut(shown.part.width, slice_.x, slice_.width, width, sx, tx);
    cut(shown.part.height, slice_.y, slice_.height, size().height, sy, ty);
    for (int row = 0; row < 3; ++row) {
      for (int column = 0; column < 3; ++column) {
        Rect part{sx[column], sy[row], sx[column + 1] - sx[column], sy[row + 1] - sy[row]};
        // Rows count from the top, but the node's heights from the bottom.
        Rect to{tx[column], size().height - ty[row + 1], tx[column + 1] - tx[column], ty[row + 1] - ty[row]};
        if (part.width > 0 && part.height > 0 && to.width > 0 && to.height > 0) painter.draw(shown, part, to);
      }
    }
  }
  painter.brush = before;
}
