/*
 * Builds a message box from an AlertBox: frame, title, a row of buttons and the content.
 * Everything is sized from box.size, and the content goes in last because its place depends on the
 * title's.
 */
#include "ui/BaseAlert.h"

#include <cassert>

#include "engine/Button.h"
#include "engine/Stage.h"

BaseAlert::BaseAlert(const AlertBox& box, Own<Node> content) : BaseDialog("view/alert/BaseAlert") {
  assert(box.size != Size{});
  isCanceledOnTouchOutside = true;
  Size window = Stage::current().size();
  alertPanel.setPosition({window.width / 2, window.height * 0.55f});
  borderImage.setSize(box.size);
  background.setSize({box.size.width - 16, box.size.height - 16});
  setTitle(box);
  createBtns(box);
  place(std::move(content), box);
}

void BaseAlert::setTitle(const AlertBox& box) {
  titleTxt.setText(box.title.text);
  titleTxt.setColor(box.title.color);
  // Measured from the box's middle: a box 260 high with a title 24 high puts the title at 118 - 28
  // = 90.
  float line = (box.size.height - titleTxt.size().height) / 2 - 28;  // the title's band stays clear of the frame
  titleTxt.setPosition({0, line});
  txtBg.setPosition({0, line});
  if (box.titleUrl.empty()) return;
  titleTxt.setVisible(false);
  Title.setPicture(box.titleUrl);
}

// Puts the buttons in a row, with equal gaps between them and at both ends.
void BaseAlert::createBtns(const AlertBox& box) {
  constexpr float width = 152, height = 43;
  // On a background 514 wide, two buttons leave 514 - 304 = 210, so three gaps of 70, and the
  // buttons begin at 70 and 292. Without buttons the divisor is still 1.
  const float count = float(box.flags.size()), gap = (background.size().width - width * count) / (count + 1);
  for (int i = 0; i < int(box.flags.size()); ++i) {
    const AlertButton& flag = box.flags[i];
    // With isLastRed false, the last button gives true == false and is blue, the others false ==
    // false and are red. A single button counts as the last.
    const bool isLast = i + 1 == int(box.flags.size()), isRed = isLast == box.isLastRed;
    BaseView& skin = addViewTo<BaseView>(background, isRed ? "view/common/Button2" : "view/common/Button1");
    skin.node().setPosition({gap * (i + 1) + width * i, height - skin.node().size().height / 2});
    Button& button = skin.InjectView<Button>("Button_1");
    button.caption().setText(flag.picture.empty() ? flag.label : "");
    button.add(make<Sprite>(flag.picture)).setPosition({77, 31});
    // The callback is copied into the handler, as the box is a reference that may be gone by the
    // time of the tap.
    OnClick(button, [this, i, answer = box.btnClickFunc] {
      if (answer) answer(i);
      dismiss();
    });
  }
}

void BaseAlert::place(Own<Node> content, const AlertBox& box) {
  // Only the height is worked out here; the content keeps its own x.
  Point beneathTitle{content->position().x, titleTxt.position().y - titleTxt.size().height / 2 - 12};
  content->setPosition(box.contentAt.value_or(beneathTitle));
  alertPanel.add(std::move(content));
}
