#include "engine/Button.h"

#include "engine/Placing.h"
#include "engine/Stage.h"

Button::Button(std::string_view normal, std::string_view pressed, std::string_view disabled) : Sprite(normal) {
  setPressedPicture(pressed);
  setDisabledPicture(disabled);
  setTouchable(true);
}

void Button::setPressedPicture(std::string_view name) {
  pressedPicture_ = Stage::current().pictures->find(name);
  changed();
}

void Button::setDisabledPicture(std::string_view name) {
  disabledPicture_ = Stage::current().pictures->find(name);
  setBright(bright_);
}

Label& Button::caption() {
  if (!caption_) {
    caption_ = add(make<Label>());
    caption_->setPlacing({Placing::Fraction, Placing::Fraction, {0.5f, 0.5f}});
    placeChildren();
  }
  return *caption_;
}

void Button::setBright(bool bright) {
  bright_ = bright;
  setGrey(!bright && !disabledPicture_);
  changed();
}

const Picture& Button::look() const {
  if (!bright_ && disabledPicture_) return disabledPicture_;
  return bright_ && pressed_ && pressedPicture_ ? pressedPicture_ : Sprite::look();
}

void Button::touched(const Touch& touch) {
  if (touch.phase == Touch::Began) answers_ = enabled_;
  if (!answers_) return;
  Touch heard = touch;
  // If the button has been disabled under the finger, its touch handler hears that the press is over.
  if (!enabled_) {
    heard.phase = Touch::Cancelled;
    answers_ = false;
  }
  // A finger that rests still counts as over the button, even if the button has moved away from under it.
  const bool over = !touch.dragged || contains(touch.at);
  pressed_ = over && (heard.phase == Touch::Began || heard.phase == Touch::Moved);
  changed();
  Node::touched(heard);
  if (heard.phase != Touch::Ended || !over || !onClick) return;
  auto click = onClick;  // a copy, as the handler may replace itself while it runs
  click();
}
