// Congratulates the player on what he has just received.
#pragma once
#include <functional>

#include "ui/BaseDialog.h"

namespace award {

class AwardGetDialog : public BaseDialog {
 public:
  // `callback` is called after the player has closed the dialog.
  AwardGetDialog(const Value& award, std::function<void()> callback, bool isPub = false);
  void onEnter() override;

 private:
  void confirm();

  std::function<void()> callback_;
  Node& closeBtn = InjectView("closeBtn");
};

}  // namespace award
