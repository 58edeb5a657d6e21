/*
 * Paints the children between startStencil() and endStencil(), which gets the shape's picture and
 * place, then restores the brush for whatever is painted next.
 */
#include "engine/Stencil.h"

#include "engine/Painter.h"

void Stencil::paint(Painter& painter) {
  if (!visible() || !opacity()) return;
  painter.startStencil();
  Node::paint(painter);
  Painter::Brush before = painter.brush;
  painter.brush = {before.transform * toParent() * shape_->toParent()};  // opaque, as the children were faded already
  painter.endStencil(shape_->picture(), {0, 0, shape_->size().width, shape_->size().height});
  painter.brush = before;
}
