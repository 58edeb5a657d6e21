// A picture that answers to a tap. It looks pressed while a finger is on it.
//
// A button has three independent states. A dim button looks disabled, but still answers. A disabled button looks as
// before, but doesn't answer; it still stops the touch. A button that isn't touchable lets the touch through to what
// lies beneath.
#pragma once
#include <functional>

#include "engine/Label.h"
#include "engine/Sprite.h"

class Button : public Sprite {
 public:
  // Without a picture for `pressed`, a pressed button keeps its normal one. Without a picture for `disabled`, a dim
  // button turns grey.
  explicit Button(std::string_view normal = {}, std::string_view pressed = {}, std::string_view disabled = {});
  void setPressedPicture(std::string_view name);
  void setDisabledPicture(std::string_view name);

  Label& caption();  // words on its middle

  bool bright() const { return bright_; }
  void setBright(bool bright);
  bool enabled() const { return enabled_; }
  void setEnabled(bool enabled) { enabled_ = enabled; }
  void setOffered(bool offered) { setBright(offered), setEnabled(offered); }  // false: dim and disabled

  std::function<void()> onClick;  // when a finger lifts over the button

  void touched(const Touch& touch) override;

 protected:
  const Picture& look() const override;

 private:
  Picture pressedPicture_, disabledPicture_;
  Ref<Label> caption_;
  bool bright_ = true, enabled_ = true;
  bool pressed_ = false, answers_ = false;
};
