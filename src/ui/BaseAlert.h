// One message box; Alert.h tells how to show it.
#pragma once
#include "engine/Label.h"
#include "engine/Panel.h"
#include "ui/Alert.h"
#include "ui/BaseDialog.h"

class BaseAlert : public BaseDialog {
 public:
  BaseAlert(const AlertBox& box, Own<Node> content);

 private:
  void setTitle(const AlertBox& box);
  void createBtns(const AlertBox& box);
  void place(Own<Node> content, const AlertBox& box);

  Node& alertPanel = InjectView("alertPanel");  // the box's middle, from which all else is placed
  Panel& background = InjectView<Panel>("background");
  Sprite& borderImage = InjectView<Sprite>("borderImage");
  Sprite& txtBg = InjectView<Sprite>("txtBg");
  Sprite& Title = InjectView<Sprite>("Title");
  Label& titleTxt = InjectView<Label>("titleTxt");
};
