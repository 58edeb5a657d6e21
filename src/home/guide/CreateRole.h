// A new player chooses his portrait and his name. Then he sees his city for the first time.
#pragma once
#include "engine/TextBox.h"
#include "ui/BaseView.h"

namespace guide {

class CreateRole : public BaseView {
 public:
  CreateRole();

 private:
  void showRoleSelected(int portrait);
  bool checkName();  // false if the name can't be taken; then the player has been told why
  void confirm();

  TextBox& nameBox = InjectView<TextBox>("nameBox");
  Node& randomNameBtn = InjectView("randomNameBtn");
  Node& cover = InjectView("CreateRoleTips");  // lies over the dialog while the server answers
  int headIcon_ = 0;
};

}  // namespace guide
