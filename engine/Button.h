// A picture that answers to a tap. It looks pressed while a finger is on it.
//
// A button has three independent states. A dim one only looks so. A disabled one doesn't answer, but still stops the
// touch. One that isn't touchable lets the touch through to what lies beneath.
#pragma once
#include <functional>

#include "engine/Label.h"
#include "engine/Sprite.h"

class Button : public Sprite {
 public:
  // A button without a picture for being pressed keeps the normal one; without one for being disabled, it turns grey.
  explicit Button(std::string_view normal = {}, std::string_view pressed = {}, std::string_view disabled = {});
  void setPressedPicture(std::string_view name);
  void setDisabledPicture(std::string_view name);

  Label& caption();  // words on its middle

  bool bright() const { return bright_; }
  void setBright(bool bright);
  bool enabled() const { return enabled_; }
  void setEnabled(bool enabled) { enabled_ = enabled; }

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
