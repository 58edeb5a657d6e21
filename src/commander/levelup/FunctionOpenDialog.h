// Announces a function that has just opened with a new commander level.
#pragma once
#include "ui/BaseDialog.h"

namespace levelup {

class FunctionOpenDialog : public BaseDialog {
 public:
  // `name` is the function's name in the table function_open. `isGuided`: the button says that the guide leads the
  // player there next.
  FunctionOpenDialog(const std::string& name, bool isGuided);
};

}  // namespace levelup
