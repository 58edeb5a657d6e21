// Announces a function that has just opened.
#pragma once
#include "ui/BaseDialog.h"

namespace levelup {

class FunctionOpenDialog : public BaseDialog {
 public:
  // Its name in the table of opening levels. A guided player is then shown the way there.
  FunctionOpenDialog(const std::string& name, bool isGuided);
};

}  // namespace levelup
