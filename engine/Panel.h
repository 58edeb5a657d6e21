// An area filled with one colour, with a picture, or not at all. It may hide what its children show outside of it.
#pragma once
#include "engine/Sprite.h"

class Panel : public Sprite {
 public:
  explicit Panel(Size size = {}, Color color = {0, 0, 0, 0});
  void setColor(Color color);  // lies beneath the picture
  Color color() const { return color_; }
  void setClipping(bool clips);

  void draw(Painter& painter) override;
  bool hidesOutside() const override { return clips_; }

 private:
  Color color_;
  bool clips_ = false;
};
