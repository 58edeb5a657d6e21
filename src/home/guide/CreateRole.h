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
  bool checkName();  // tells the player what is wrong with the name
  void confirm();

  TextBox& nameBox = InjectView<TextBox>("nameBox");
  Node& randomNameBtn = InjectView("randomNameBtn");
  Node& cover = InjectView("CreateRoleTips");  // lies over the dialog while the server answers
  int headIcon_ = 0;
};

}  // namespace guide
