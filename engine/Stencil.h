// Shows its family only where a picture covers it, as far as that picture's alpha does. The picture stands in the
// stencil's space like a child, yet is not seen itself.
#pragma once
#include "engine/Sprite.h"

class Stencil : public Node {
 public:
  explicit Stencil(std::string_view picture = {}) : shape_(make<Sprite>(picture)) {}
  Sprite& shape() { return *shape_; }  // to be placed, sized and turned

  void paint(Painter& painter) override;

 private:
  Own<Sprite> shape_;
};
