// What createAwardView makes: a thing in its frame, such as an item's icon or a tank's card. Lists place and label all
// kinds of them alike.
#pragma once
#include <string>

#include "award/AwardItem.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "ui/BaseView.h"

namespace award {

class AwardView : public BaseView {
 public:
  Sprite& fatherSprite = InjectView<Sprite>("fatherSprite");  // the frame; it takes the taps
  Sprite& childSprite = InjectView<Sprite>("childSprite");    // the picture in the frame
  Label& name = InjectView<Label>("name");

  const std::string& getTitle() const { return params_.name; }
  Color getColor() const { return params_.nameTextColor; }
  void showTitle(bool shown) { name.setVisible(shown); }
  // Shows the name in a font of this size, or in a smaller one if the name would be too high for the room.
  void fitName(Size room, float font);
  // Moves the name: an item's above the frame (1) or below it (2), a tank's below the frame (1) or into it (2).
  virtual void setTitlePosition(int) {}
  void setSelected(bool isSelected);  // shows a light around an award that is chosen from a list
  // The size of the award without any scaling.
  float getWidth() const { return fatherSprite.size().width; }
  virtual float getHeight() const { return fatherSprite.size().height + name.size().height; }

 protected:
  using BaseView::BaseView;
  ItemData params_;

 private:
  static constexpr float kRim = 26;  // how much wider and higher than the frame the light is
  Ref<Sprite> light_;
};

}  // namespace award
