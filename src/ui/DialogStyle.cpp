/*
 * Lays out the frames from one FrameParams. Each constructor works on what its base has already
 * placed: first the border and background around `middle_`, then the close button, then the title,
 * then what is special to a style. A later step may therefore override an earlier one.
 */
#include "ui/DialogStyle.h"

#include "engine/Stage.h"

namespace {
constexpr int kBehindContent = -1;
}

DialogBaseStyle::DialogBaseStyle(std::string_view layout, const FrameParams& params)
    : BaseView(layout), middle_(Stage::current().centre() + params.offset) {
  node().setZ(kBehindContent);
  frame.setSize(params.size);
  frame.setPosition(middle_);
  bg.setPosition(middle_);
}

ClosableStyle::ClosableStyle(std::string_view layout, const FrameParams& params) : DialogBaseStyle(layout, params) {
  // Without `onClose` a tap does nothing. An empty handler passed to OnClose would instead dismiss
  // this view, which is the frame alone and not the dialog.
  auto close = [onClose = params.onClose] {
    if (onClose) onClose();
  };
  OnClose(closeBtn, close);
}

TitledStyle::TitledStyle(std::string_view layout, const FrameParams& params) : ClosableStyle(layout, params) {
  // Not counted from `middle_`, unlike in DialogStyle6: a frame of 560 x 540 puts the button at
  // {570, 560}.
  closeBtn.setPosition({params.size.width + 10, params.size.height + 20});
  title_bg.setPosition(middle_ + Point{0, params.size.height / 2});
  bg.setSize({params.size.width - 20, params.size.height - 20});
  title.setVisible(!params.titleUrl.empty());
  setTitle(params.titleUrl);
}

DialogStyle2::DialogStyle2(const FrameParams& params) : TitledStyle("view/style/DialogStyle2", params) {
  float width = params.size.width - 10, top = middle_.y + params.size.height / 2;
  headBg.setSize({width, 100});
  headBg.setPosition({middle_.x, top - 66});
  line.setSize({width, 15});
  line.setPosition({middle_.x, top - 122});
}

void DialogStyle2::changeHeadBgSize(float height) {
  float top = frame.position().y + frame.size().height / 2;
  headBg.setSize({headBg.size().width, height});
  headBg.setPosition({headBg.position().x, top - height / 2});
  line.setPosition({line.position().x, top - height});
}

DialogStyle5::DialogStyle5(const FrameParams& params)
    : DialogBaseStyle("view/style/DialogStyle5", {.size = params.size}) {  // always in the middle of the window
  bg.setSize(params.size);
  // Replaces the size that the base has set, so that the border is 9 wider and 22 higher than the
  // background.
  frame.setSize({params.size.width + 9, params.size.height + 22});
}

DialogStyle6::DialogStyle6(const FrameParams& params) : ClosableStyle("view/style/DialogStyle6", params) {
  bg.setSize(params.size);
  closeBtn.setPosition(middle_ + Point{params.size.width / 2 - 2, params.size.height / 2 + 14});
}
