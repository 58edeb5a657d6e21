// Shows its children only where a picture covers them, as far as the picture's alpha does. The picture has a position
// like a child's, but isn't shown itself.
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
