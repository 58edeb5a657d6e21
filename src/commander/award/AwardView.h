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
  Sprite& childSprite = InjectView<Sprite>("childSprite");    // the picture in it
  Label& name = InjectView<Label>("name");

  const std::string& getTitle() const { return params_.name; }
  Color getColor() const { return params_.nameTextColor; }
  void showTitle(bool shown) { name.setVisible(shown); }
  void fitName(Size room, float font);   // in a smaller font if it would run over
  virtual void setTitlePosition(int) {}  // 1 above the frame, 2 below it; others as the kind says
  void setSelected(bool isSelected);     // a light shines around the one that is chosen from a list
  // The size of the award without any scaling.
  float getWidth() const { return fatherSprite.size().width; }
  virtual float getHeight() const { return fatherSprite.size().height + name.size().height; }

 protected:
  using BaseView::BaseView;
  ItemData params_;

 private:
  static constexpr float kRim = 26;  // of the light, on both sides together
  Ref<Sprite> light_;
};

}  // namespace award
