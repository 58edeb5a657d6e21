/*
 * Both setters store the value before they call changed(), and draw() fills first so that Sprite's
 * picture covers the colour.
 */
#include "engine/Panel.h"

#include "engine/Painter.h"

Panel::Panel(Size size, Color color) : color_(color) { setSize(size); }

void Panel::setColor(Color color) {
  color_ = color;
  changed();
}

void Panel::setClipping(bool clips) {
  clips_ = clips;
  changed();
}

void Panel::draw(Painter& painter) {
  if (color_.a) painter.fill({0, 0, size().width, size().height}, color_);
  Sprite::draw(painter);
}
