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
  bool checkName();  // tells him what is wrong with it
  void confirm();

  TextBox& nameBox = InjectView<TextBox>("nameBox");
  Node& randomNameBtn = InjectView("randomNameBtn");
  Node& cover = InjectView("CreateRoleTips");  // while the server is asked
  int headIcon_ = 0;
};

}  // namespace guide
