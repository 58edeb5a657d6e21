// A picture on the stage. A sprite is as large as its picture until it is given a size. If it has a slice rectangle,
// only the middle of the picture stretches; borders and corners keep their width.
#pragma once
#include <string_view>

#include "engine/Node.h"
#include "engine/Pictures.h"

class Sprite : public Node {
 public:
  Sprite();
  explicit Sprite(std::string_view picture);

  // A name without a picture shows nothing. The sprite takes the picture's size, unless setSize was called.
  void setPicture(std::string_view name);
  void setPicture(const Picture& picture);
  const Picture& picture() const { return picture_; }
  void setSize(Size size) override;
  // The part of the picture that stretches, in its pixels from its upper left corner.
  void setSlice(Rect middle);
  void setMirrored(bool across, bool upright = false);
  void setGrey(bool grey);
  void setGlowing(bool glows);  // adds its light to what lies beneath

  void draw(Painter& painter) override;

 protected:
  virtual const Picture& look() const { return isGrey_ ? grey_ : picture_; }  // what it shows now
  float filled_ = 1;  // how much of its width it fills, from the left

 private:
  Picture picture_, grey_;
  Rect slice_;
  bool sized_ = false, sliced_ = false, mirroredAcross_ = false, mirroredUpright_ = false, isGrey_ = false,
       glows_ = false;
};
