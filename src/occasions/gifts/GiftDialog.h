// A dialog in a frame, with the picture of its event on the frame's ground.
#pragma once
#include "engine/Sprite.h"
#include "ui/BaseDialog.h"
#include "ui/DialogStyle.h"

namespace gifts {

class GiftDialog : public BaseDialog {
 protected:
  using BaseDialog::BaseDialog;

  // Adds the dialog's frame. The event's picture begins at the frame's upper edge; border and title are drawn over it.
  template <class Style>
  Style& addFrame(Size size, const char* title, const char* picture) {
    Style& frame = addView<Style>({.size = size, .titleUrl = title, .onClose = [this] { dismiss(); }});
    Sprite& shown = frame.bg.add(make<Sprite>(picture));
    shown.setPosition({frame.bg.size().width / 2, frame.bg.size().height - shown.size().height / 2});
    return frame;
  }
};

}  // namespace gifts
